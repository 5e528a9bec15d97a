#include "control/prezzi/HelperSconto.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "objects/ordini/RigaOrdine.h"

#include <QRegularExpression>

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
bool isLettera(QChar c)
{
    return (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z');
}

/// [letter] number [%] [(letter)]; anything else is 0.
double getValore(QStringView termine)
{
    termine = termine.trimmed();
    if (!termine.isEmpty() && isLettera(termine.front()))
        termine = termine.sliced(1);
    qsizetype fine = termine.startsWith(u'-') ? 1 : 0;
    while (fine < termine.size() && QStringView(u"0123456789.,").contains(termine[fine]))
        ++fine;
    QStringView resto = termine.sliced(fine);
    if (resto.startsWith(u'%'))
        resto = resto.sliced(1);
    if (resto.startsWith(u" ("))
        resto = resto.sliced(1);
    const bool isNota = resto.size() == 3 && resto[0] == u'(' && isLettera(resto[1]) && resto[2] == u')';
    return resto.isEmpty() || isNota ? HelperNumber::parse(termine.first(fine)) : 0;
}

QString getTipo(QStringView termine)
{
    return termine.size() >= 2 && isLettera(termine.front()) ? termine.first(1).toString()
                                                             : HelperSconto::SCONTO_MANUALE.toString();
}

/// The terms that begin with a letter; all of them without one.
double combina(QStringView sconti, QStringView tipo = {})
{
    double resto = 100;
    for (const QStringView termine : sconti.tokenize(u'+')) {
        if (termine.startsWith(tipo))
            resto -= resto * getValore(termine) / 100;
    }
    return HelperNumber::arrotondaSconto(100 - resto);
}

/// A percentage that leads to a given price, the only one of its line. Rounded, it would lead to another one.
bool isVersoUnPrezzo(QStringView sconti)
{
    return sconti.size() > 1 && u"MUQX"_s.contains(sconti.front()) && !sconti.contains(u'+');
}

/// Without what only marks a net price, and without a promotion that doesn't hold.
QStringView senzaSegni(QStringView sconti)
{
    if (sconti.startsWith("N0+"_L1))
        sconti = sconti.sliced(3);
    return sconti.endsWith("+E0"_L1) ? sconti.chopped(3) : sconti;
}

/// Replaces the first letter with its number by a template, in which they are $1 and $2.
QString riscrivi(const QString &testo, QString modello)
{
    static const QRegularExpression gruppo(u"([A-Za-z])(-?[0-9.,]+)"_s);
    const QRegularExpressionMatch trovato = gruppo.match(testo);
    if (!trovato.hasMatch())
        return testo;
    modello.replace("$1"_L1, trovato.captured(1)).replace("$2"_L1, trovato.captured(2));
    return testo.first(trovato.capturedStart()) + modello + testo.sliced(trovato.capturedEnd());
}

bool isZeroScritto(const QString &sconti)
{
    for (qsizetype i = 1; i < sconti.size(); ++i) {
        if (sconti[i] == u'0' && isLettera(sconti[i - 1]))
            return true;
    }
    return false;
}

struct Stile
{
    Chiave modello;
    Chiave modelloPredefinito;
    Chiave separatore;
    Chiave rappresenta; ///< with a decimal comma, and nothing where there is no discount
    bool rappresentaPredefinito;
};
constexpr Stile STILI[] = {
    {Definizioni::SCONTI_REGEX_ORDINE, u"$1$2", Definizioni::SCONTI_SEPARATORE_ORDINE,
     Definizioni::SCONTI_RAPPRESENTA_ORDINE, true},
    {Definizioni::SCONTI_REGEX_PDF, u"$2", Definizioni::SCONTI_SEPARATORE_PDF, Definizioni::SCONTI_RAPPRESENTA_PDF,
     true},
    {Definizioni::SCONTI_REGEX_EXPORT, u"$2", Definizioni::SCONTI_SEPARATORE_EXPORT,
     Definizioni::SCONTI_RAPPRESENTA_EXPORT, false},
};
} // namespace

bool HelperSconto::isQuantita(QStringView tipo)
{
    return tipo == SCONTO_QUANTITA || tipo == SCONTO_QUANTITA_LISTINI || tipo == SCONTO_QUANTITA_VARIANTI;
}

bool HelperSconto::isZeroIgnorabile(QStringView tipo)
{
    return !tipo.isEmpty() && tipo != SCONTO_MANUALE && tipo != SCONTO_MASSIMO;
}

double HelperSconto::getSconto(const QString &sconti)
{
    const QStringView veri = senzaSegni(sconti);
    return isVersoUnPrezzo(veri) ? getValore(veri) : combina(veri);
}

double HelperSconto::getScontoSpecifico(const QString &sconti, QStringView tipo)
{
    return combina(sconti, tipo);
}

double HelperSconto::getScontoDaVector(const ListaDi<Sconto> &regole)
{
    return getSconto(getScontiDaVector(regole));
}

double HelperSconto::getPrezzoScontato(double prezzo, const QString &sconti)
{
    return HelperNumber::calcolaPrezzoScontato(prezzo, getSconto(sconti));
}

double HelperSconto::getScontoApplicato(double prezzoListino, double prezzoNetto)
{
    return prezzoListino == 0 ? 0 : 100 - prezzoNetto / prezzoListino * 100;
}

double HelperSconto::getScontoTra(double prezzoIniziale, double prezzoFinale)
{
    const double sconto = HelperNumber::calcolaSconto(prezzoIniziale, prezzoFinale);
    return std::isfinite(sconto) ? sconto : 0;
}

QString HelperSconto::getScontiSpecifici(const QString &sconti, QStringView tipo)
{
    QStringList valori;
    for (const QStringView termine : QStringView(sconti).tokenize(u'+')) {
        if (termine.startsWith(tipo))
            valori.append(HelperNumber::getTesto(getValore(termine)));
    }
    return getScontiTesto(valori);
}

QStringList HelperSconto::getScontiNormalizzati(const QString &sconti, bool virgola, bool soloValori, bool isIntero)
{
    QStringList normalizzati;
    for (const QStringView termine : QStringView(sconti).tokenize(u'+')) {
        const QString tipo = getTipo(termine);
        const double valore = isIntero ? getValore(termine) : HelperNumber::arrotondaSconto(getValore(termine));
        if (valore == 0 && !isZeroIgnorabile(tipo))
            continue;
        QString testo = HelperNumber::getTesto(valore);
        if (!soloValori)
            testo = tipo + (virgola ? testo.replace(u'.', u',') : testo);
        normalizzati.append(testo);
    }
    return normalizzati;
}

QString HelperSconto::getTipiSconti(const QString &sconti)
{
    QString tipi;
    for (const QString &termine : getScontiNormalizzati(sconti, false)) {
        if (!tipi.contains(termine.front()))
            tipi.append(termine.front());
    }
    return tipi;
}

double HelperSconto::getScontoLivello(const QString &sconti, int livello, bool mantieniZero)
{
    for (const QStringView termine : QStringView(sconti).tokenize(u'+')) {
        const double valore = getValore(termine);
        if ((valore != 0 || mantieniZero) && --livello == 0)
            return valore;
    }
    return 0;
}

QString HelperSconto::parse(const QString &sconti)
{
    if (sconti.isEmpty())
        return u"0"_s;
    QStringList valori;
    for (const QStringView termine : QStringView(sconti).tokenize(u'+')) {
        if (const double valore = getValore(termine))
            valori.append(HelperNumber::getTesto(valore));
    }
    return getScontiTesto(valori);
}

QStringList HelperSconto::getVectorScontiValidi(const QString &sconti, const QString &separatore)
{
    if (sconti.isEmpty())
        return {};
    QStringList validi = sconti.split(separatore);
    std::transform(validi.cbegin(), validi.cend(), validi.begin(), &HelperSconto::parse);
    return validi;
}

QString HelperSconto::setSconto(const QString &sconti, const QString &valori, QStringView tipo, bool mantieniZero)
{
    if (tipo.isEmpty())
        tipo = SCONTO_MANUALE;
    QStringList termini = sconti.split(u'+', Qt::SkipEmptyParts);
    termini.removeIf([&](const QString &termine) { return termine.startsWith(tipo); });
    for (const QStringView pezzo : QStringView(valori).tokenize(u'+', Qt::SkipEmptyParts)) {
        const double valore = HelperNumber::arrotondaSconto(getValore(pezzo));
        if (valore != 0 || mantieniZero || isZeroIgnorabile(tipo))
            termini.append(tipo.toString() + HelperNumber::getTesto(valore));
    }
    return getScontiTesto(termini);
}

void HelperSconto::setScontoRiga(RigaOrdine *riga, const QString &valori, QStringView tipo)
{
    if (riga)
        riga->setSconti(setSconto(riga->getSconti(), valori, tipo));
}

QString HelperSconto::getScontiDaVector(const ListaDi<Sconto> &regole)
{
    QStringList termini;
    for (const std::shared_ptr<Sconto> &regola : regole) {
        for (const QString &valore : getScontiNormalizzati(regola->getSconti(), false, true))
            termini.append(regola->getTipo() + valore);
    }
    return getScontiTesto(termini);
}

QString HelperSconto::rappresenta(const QString &sconti, Forma forma, bool mostraZero)
{
    const Stile &stile = STILI[forma];
    const QString modello = Preferenze::getPreferenzaString(stile.modello, stile.modelloPredefinito);
    if (mostraZero && isZeroScritto(sconti))
        return riscrivi(sconti, modello);

    const bool isRappresenta = Preferenze::getPreferenzaBoolean(stile.rappresenta, stile.rappresentaPredefinito);
    // Whoever reads an export works the price out again. The only discount of a line was rounded first, unless it leads
    // to a price.
    const bool isIntero = forma == TIPO_EXPORT && (isVersoUnPrezzo(sconti) || sconti.contains(u'+'));
    QStringList termini = getScontiNormalizzati(sconti, isRappresenta, false, isIntero);
    std::ranges::stable_sort(termini, [](const QString &a, const QString &b) { return ordinaScontiInterno(a, b) < 0; });
    for (QString &termine : termini)
        termine = riscrivi(termine, modello);
    termini.removeIf([&](const QString &termine) { return termine.isEmpty() || (!mostraZero && termine == u'0'); });
    if (termini.isEmpty())
        return isRappresenta ? u""_s : u"0"_s;
    return termini.join(Preferenze::getPreferenzaString(stile.separatore, u"+"_s));
}

QStringList HelperSconto::getLegenda(const QString &sconti)
{
    QStringList righe;
    for (const QChar tipo : getTipiSconti(sconti))
        righe.append(M::m(MCatalogo::SCONTO_LEGENDA_PREFISSO + QString(tipo)));
    return righe.isEmpty() ? QStringList{M::m(MCatalogo::SCONTO_LEGENDA_NESSUNO)} : righe;
}

int HelperSconto::ordinaScontiInterno(const QString &a, const QString &b)
{
    const auto posizione = [](const QString &termine) {
        return termine.isEmpty() ? -2 : PreferenzeStatiche::ordinamentoSconti.indexOf(termine.front());
    };
    const qsizetype differenza = posizione(a) - posizione(b);
    return differenza < 0 ? -1 : differenza > 0 ? 1 : 0;
}

void HelperSconto::test()
{
    QString sconti = u"M10%+A25"_s;
    for (const Chiave tipo : {SCONTO_ARTICOLO_IMPORTO, SCONTO_MANUALE, SCONTO_SOGGETTO}) {
        for (const QString &valori : {u"16+4"_s, u"0"_s, u""_s})
            sconti = setSconto(sconti, valori, tipo);
    }
}
