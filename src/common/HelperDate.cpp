#include "common/HelperDate.h"

#include "common/testi/M.h"

#include <QDateTime>

#include <cmath>
#include <cstdlib>

using namespace Qt::StringLiterals;

namespace {
constexpr Chiave MESI[] = {M::GENNAIO, M::FEBBRAIO, M::MARZO,     M::APRILE,  M::MAGGIO,   M::GIUGNO,
                           M::LUGLIO,  M::AGOSTO,   M::SETTEMBRE, M::OTTOBRE, M::NOVEMBRE, M::DICEMBRE};
constexpr Chiave GIORNI[] = {M::DOMENICA, M::LUNEDI, M::MARTEDI, M::MERCOLEDI, M::GIOVEDI, M::VENERDI, M::SABATO};

QDateTime locale(qint64 data)
{
    return QDateTime::fromMSecsSinceEpoch(data);
}

struct Campi
{
    int anno = 0;
    int mese = 0;
    int giorno = 0;
    int ora = 0;
    int minuto = 0;
    int secondo = 0;
};

/// The field that a letter of a pattern stands for; null for a letter that stands for itself.
int Campi::*campoDi(QChar lettera)
{
    switch (lettera.unicode()) {
    case u'y':
        return &Campi::anno;
    case u'M':
        return &Campi::mese;
    case u'd':
        return &Campi::giorno;
    case u'H':
        return &Campi::ora;
    case u'm':
        return &Campi::minuto;
    case u's':
        return &Campi::secondo;
    default:
        return nullptr;
    }
}

/// Writes the year in full and every other field on two digits.
QString scrivi(const QDateTime &momento, QStringView modello)
{
    const QDate giorno = momento.date();
    const QTime ora = momento.time();
    const Campi campi{giorno.year(), giorno.month(), giorno.day(), ora.hour(), ora.minute(), ora.second()};
    QString testo;
    for (const QChar lettera : modello) {
        const auto campo = campoDi(lettera);
        if (!campo)
            testo += lettera;
        else if (campo == &Campi::anno)
            testo += QString::number(campi.anno);
        else
            testo += QString::number(campi.*campo).rightJustified(2, u'0');
    }
    return testo;
}

QString scriviSePresente(qint64 data, QStringView modello)
{
    return HelperDate::isInitialized(data) ? scrivi(locale(data), modello) : u""_s;
}

/// Reads a text as long as the pattern, a digit for each letter of a field and any character for the others.
bool leggi(QStringView testo, QStringView modello, Campi &campi)
{
    if (testo.size() != modello.size())
        return false;
    for (qsizetype i = 0; i < testo.size(); ++i) {
        const auto campo = campoDi(modello[i]);
        if (!campo)
            continue;
        const int cifra = testo[i].unicode() - u'0';
        if (cifra < 0 || cifra > 9)
            return false;
        campi.*campo = campi.*campo * 10 + cifra;
    }
    return true;
}

qint64 leggiGiorno(QStringView testo, QStringView modello)
{
    Campi campi;
    if (!leggi(testo, modello, campi))
        return 0;
    const QDate giorno(campi.anno, campi.mese, campi.giorno);
    return giorno.isValid() ? giorno.startOfDay().toMSecsSinceEpoch() : 0;
}
} // namespace

QString HelperDate::getYMD(qint64 data)
{
    return scrivi(locale(data), u"yMd");
}

QString HelperDate::getYMDm(qint64 data)
{
    return scrivi(locale(data), u"y-M-d");
}

QString HelperDate::getDMYnumerico(qint64 data)
{
    return scriviSePresente(data, u"d/M/y");
}

QString HelperDate::getDMYbreve(qint64 data)
{
    if (!isInitialized(data))
        return u""_s;
    const QDateTime momento = locale(data);
    return scrivi(momento, u"dM") + QString::number(momento.date().year()).mid(2);
}

QString HelperDate::getDMY(qint64 data)
{
    if (!isInitialized(data))
        return u""_s;
    const QDate giorno = locale(data).date();
    return QString::number(giorno.day()) + u' ' + getMese(giorno.month() - 1) + u' ' + QString::number(giorno.year());
}

QString HelperDate::getDMYHM(qint64 data)
{
    return isInitialized(data) ? getDMY(data) + u' ' + getHMdp(data) : M::m(M::DATA_NULLA);
}

QString HelperDate::getDMYHMnumerico(qint64 data)
{
    return isInitialized(data) ? scrivi(locale(data), u"d/M/y H:m") : M::m(M::DATA_NULLA);
}

QString HelperDate::getHMdp(qint64 data)
{
    return scriviSePresente(data, u"H:m");
}

QString HelperDate::getHMSdp(qint64 data)
{
    return scriviSePresente(data, u"H:m:s");
}

QString HelperDate::getHMS(qint64 data)
{
    return scriviSePresente(data, u"Hms");
}

QString HelperDate::getHM(qint64 data, const QString &separatore)
{
    return isInitialized(data) ? scrivi(locale(data), u"H") + separatore + scrivi(locale(data), u"m") : u""_s;
}

QString HelperDate::getYmdhms(qint64 data)
{
    return scrivi(isInitialized(data) ? locale(data) : QDateTime::currentDateTime(), u"yMdHms");
}

QString HelperDate::getYmdhmsUTC(qint64 data)
{
    return isInitialized(data) ? scrivi(locale(data).toUTC(), u"y-M-d H:m:s") : QString();
}

qint64 HelperDate::getFromYMD(QStringView testo)
{
    return leggiGiorno(testo, u"yyyyMMdd");
}

qint64 HelperDate::getFromDMYm(QStringView testo)
{
    return leggiGiorno(testo, u"dd/MM/yyyy");
}

qint64 HelperDate::getFromYMDHMSm(QStringView testo)
{
    Campi campi;
    if (!leggi(testo, u"yyyy-MM-dd HH:mm:ss", campi))
        return 0;
    const QDate giorno(campi.anno, campi.mese, campi.giorno);
    const QTime ora(campi.ora, campi.minuto, campi.secondo);
    return giorno.isValid() && ora.isValid() ? QDateTime(giorno, ora).toMSecsSinceEpoch() : 0;
}

bool HelperDate::isSameDay(qint64 a, qint64 b)
{
    return locale(a).date() == locale(b).date();
}

qint64 HelperDate::getDataMinOrario(qint64 data)
{
    return locale(data).date().startOfDay().toMSecsSinceEpoch();
}

qint64 HelperDate::getDataMaxOrario(qint64 data)
{
    return locale(data).date().endOfDay().toMSecsSinceEpoch();
}

int HelperDate::getDifferenzaGiorni(qint64 a, qint64 b)
{
    return int(std::abs(locale(a).date().daysTo(locale(b).date())));
}

int HelperDate::getGiorniDa1900(qint64 data)
{
    // Two more than the days passed: the first day is 1, and the serial days of spreadsheets know a 29 February 1900.
    return int(QDate(1900, 1, 1).daysTo(locale(data).date())) + 2;
}

double HelperDate::getTrascorsi(double momento)
{
    const double adesso = double(QDateTime::currentMSecsSinceEpoch());
    return momento > adesso ? adesso : adesso - momento;
}

qint64 HelperDate::getProssimaOraIntera(qint64 adesso)
{
    constexpr qint64 MINUTO = 60'000;
    if (!isInitialized(adesso))
        adesso = QDateTime::currentMSecsSinceEpoch();
    const int minuti = locale(adesso).time().minute();
    return adesso - adesso % MINUTO + (minuti == 0 ? 0 : 60 - minuti) * MINUTO;
}

QString HelperDate::getMese(int mese)
{
    return mese >= 0 && mese < 12 ? M::m(MESI[mese]) : u""_s;
}

QString HelperDate::getGiornoSettimana(int giorno)
{
    return giorno >= 0 && giorno < 7 ? M::m(GIORNI[giorno]) : u""_s;
}

int HelperDate::getNumGiorni(const QString &nomeMese, int anno)
{
    if (nomeMese == M::m(M::FEBBRAIO))
        return isBisestile(anno) ? 29 : 28;
    for (const Chiave mese : {M::APRILE, M::GIUGNO, M::SETTEMBRE, M::NOVEMBRE}) {
        if (nomeMese == M::m(mese))
            return 30;
    }
    return 31;
}

bool HelperDate::isBisestile(int anno)
{
    return anno % (anno % 100 == 0 ? 400 : 4) == 0;
}

int HelperDate::getOffsetGiorni(int giorno)
{
    return (giorno + 6) % 7;
}

qint64 HelperDate::getDate(double millisecondi)
{
    constexpr double ULTIMO_MOMENTO = 8.64e15; // a hundred million days from the epoch
    return std::abs(millisecondi) <= ULTIMO_MOMENTO ? qint64(millisecondi) : 0;
}
