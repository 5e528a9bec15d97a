#include "common/HelperDate.h"

#include "common/testi/M.h"

#include <QDateTime>
#include <QRegularExpression>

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

QString scriviSePresente(qint64 data, const QString &modello)
{
    return HelperDate::isInitialized(data) ? locale(data).toString(modello) : u""_s;
}

/// The numbers that a text of this form holds, from 1 on; none of another text.
QList<int> leggi(QStringView testo, const QRegularExpression &forma)
{
    QList<int> numeri;
    for (const QString &cifre : forma.match(testo.toString()).capturedTexts())
        numeri << cifre.toInt();
    return numeri;
}

qint64 getInizio(const QDate &giorno)
{
    return giorno.isValid() ? giorno.startOfDay().toMSecsSinceEpoch() : 0;
}
} // namespace

QString HelperDate::getYMD(qint64 data)
{
    return locale(data).toString(u"yyyyMMdd"_s);
}

QString HelperDate::getYMDm(qint64 data)
{
    return locale(data).toString(u"yyyy-MM-dd"_s);
}

QString HelperDate::getDMYnumerico(qint64 data)
{
    return scriviSePresente(data, u"dd/MM/yyyy"_s);
}

QString HelperDate::getDMYbreve(qint64 data)
{
    return scriviSePresente(data, u"ddMMyy"_s);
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
    return isInitialized(data) ? locale(data).toString(u"dd/MM/yyyy HH:mm"_s) : M::m(M::DATA_NULLA);
}

QString HelperDate::getHMdp(qint64 data)
{
    return scriviSePresente(data, u"HH:mm"_s);
}

QString HelperDate::getHMSdp(qint64 data)
{
    return scriviSePresente(data, u"HH:mm:ss"_s);
}

QString HelperDate::getHMS(qint64 data)
{
    return scriviSePresente(data, u"HHmmss"_s);
}

QString HelperDate::getHM(qint64 data, const QString &separatore)
{
    return getHMdp(data).replace(u':', separatore);
}

QString HelperDate::getYmdhms(qint64 data)
{
    return (isInitialized(data) ? locale(data) : QDateTime::currentDateTime()).toString(u"yyyyMMddHHmmss"_s);
}

QString HelperDate::getYmdhmsUTC(qint64 data)
{
    return isInitialized(data) ? locale(data).toUTC().toString(u"yyyy-MM-dd HH:mm:ss"_s) : QString();
}

qint64 HelperDate::getFromYMD(QStringView testo)
{
    static const QRegularExpression forma(uR"(\A(\d{4})(\d\d)(\d\d)\z)"_s);
    const QList<int> numeri = leggi(testo, forma);
    return getInizio(QDate(numeri.value(1), numeri.value(2), numeri.value(3)));
}

qint64 HelperDate::getFromDMYm(QStringView testo)
{
    static const QRegularExpression forma(uR"((?s)\A(\d\d).(\d\d).(\d{4})\z)"_s);
    const QList<int> numeri = leggi(testo, forma);
    return getInizio(QDate(numeri.value(3), numeri.value(2), numeri.value(1)));
}

qint64 HelperDate::getFromYMDHMSm(QStringView testo)
{
    static const QRegularExpression forma(uR"((?s)\A(\d{4}).(\d\d).(\d\d).(\d\d).(\d\d).(\d\d)\z)"_s);
    const QList<int> numeri = leggi(testo, forma);
    const QDate giorno(numeri.value(1), numeri.value(2), numeri.value(3));
    const QTime ora(numeri.value(4), numeri.value(5), numeri.value(6));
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
