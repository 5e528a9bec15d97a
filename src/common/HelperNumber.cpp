#include "common/HelperNumber.h"

#include "common/preferenze/PreferenzeStaticheCommon.h"

#include <QLocale>

#include <cmath>
#include <limits>
#include <optional>

using namespace Qt::StringLiterals;

namespace {
constexpr double NAN_ = std::numeric_limits<double>::quiet_NaN();
// These lift values that binary stores a hair below a decimal half. From 10,000 on the hair grows with them.
constexpr double CORREZIONE = 0.00000000001;
constexpr double CORREZIONE_RELATIVA = 1e-15;
constexpr double POTENZE[] = {1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9};
constexpr qsizetype CIFRE_ESATTE = 15;

double correzione(double valore)
{
    return PreferenzeStaticheCommon::isArrotondamentoFix ? std::max(CORREZIONE, CORREZIONE_RELATIVA * std::abs(valore))
                                                         : 0;
}

/// What nearly every number is: a few digits and at most one decimal sign, a point or that other one. A double holds
/// the digits and their power of ten exactly, so the quotient is the nearest one to the text.
inline std::optional<double> leggiCifre(QStringView testo, char16_t separatore)
{
    if (testo.size() > CIFRE_ESATTE)
        return {};
    qint64 cifre = 0;
    qint64 divisore = 0; // until the decimal sign
    for (const QChar carattere : testo) {
        if (const uint cifra = carattere.unicode() - u'0'; cifra < 10) {
            cifre = cifre * 10 + cifra;
            divisore *= 10;
        } else if ((carattere == u'.' || carattere == separatore) && divisore == 0 && testo.size() > 1) {
            divisore = 1;
        } else {
            return {};
        }
    }
    return divisore ? double(cifre) / double(divisore) : double(cifre);
}

/// Any decimal number without blanks: sign, digits with at most one point, exponent.
std::optional<double> leggiDecimale(QStringView testo)
{
    qsizetype letti = 0;
    const auto prendi = [&](char16_t segno) { return letti < testo.size() && testo[letti] == segno && ++letti; };
    const auto prendiSegno = [&] { return prendi(u'+') || prendi(u'-'); };
    const auto prendiCifre = [&] {
        const qsizetype inizio = letti;
        while (letti < testo.size() && testo[letti] >= u'0' && testo[letti] <= u'9')
            ++letti;
        return letti - inizio;
    };

    prendiSegno();
    const qsizetype intere = prendiCifre();
    const qsizetype decimali = prendi(u'.') ? prendiCifre() : 0;
    if (intere + decimali == 0)
        return {};
    if (prendi(u'e') || prendi(u'E')) {
        prendiSegno();
        if (prendiCifre() == 0)
            return {};
    }
    return letti == testo.size() ? std::optional(testo.toDouble()) : std::nullopt;
}

/// The text with its first comma as a point.
QString conPunto(QStringView testo)
{
    QString punto = testo.trimmed().toString();
    const qsizetype virgola = punto.indexOf(u',');
    if (virgola >= 0)
        punto[virgola] = u'.';
    return punto;
}

double potenza(uint decimali)
{
    return POTENZE[std::min(decimali, 9U)];
}

bool isIntero(double valore)
{
    return std::fmod(valore, 1) == 0;
}
} // namespace

double HelperNumber::parse(QStringView testo)
{
    if (const std::optional<double> numero = leggiCifre(testo, u','))
        return *numero;
    return leggiDecimale(conPunto(testo)).value_or(0);
}

qint32 HelperNumber::parseInt(QStringView testo)
{
    constexpr double minimo = std::numeric_limits<qint32>::min();
    constexpr double massimo = std::numeric_limits<qint32>::max();
    return qint32(std::clamp(std::trunc(parse(testo)), minimo, massimo));
}

qint32 HelperNumber::parseIntPositivo(QStringView testo)
{
    return std::max(parseInt(testo), 0);
}

qint32 HelperNumber::parseIntEntro(QStringView testo, qint32 minimo, qint32 massimo)
{
    return std::min(std::max(parseInt(testo), minimo), massimo);
}

qint32 HelperNumber::getInt(QStringView testo)
{
    QString cifre = u"0"_s;
    for (const QChar carattere : testo) {
        if (carattere >= u'0' && carattere <= u'9')
            cifre.append(carattere);
    }
    return parseInt(cifre);
}

double HelperNumber::parseImpostazione(QString testo)
{
    if (testo.count(u',') == 1 && !testo.contains(u'.'))
        testo.replace(u',', u'.');
    return parseRigoroso(testo.endsWith(u'%') ? testo.chopped(1) : testo);
}

double HelperNumber::parseRigoroso(QStringView testo)
{
    testo = testo.trimmed();
    if (testo.isEmpty())
        return 0;
    if (const std::optional<double> numero = leggiCifre(testo, u'.'))
        return *numero;
    if (testo.startsWith("0x"_L1, Qt::CaseInsensitive)) {
        double valore = 0;
        for (const QChar cifra : testo.mid(2)) {
            const int peso = u"0123456789abcdef"_s.indexOf(cifra.toLower());
            if (peso < 0)
                return NAN_;
            valore = valore * 16 + peso;
        }
        return testo.size() > 2 ? valore : NAN_;
    }
    if (testo == "Infinity"_L1 || testo == "+Infinity"_L1)
        return std::numeric_limits<double>::infinity();
    if (testo == "-Infinity"_L1)
        return -std::numeric_limits<double>::infinity();
    return leggiDecimale(testo).value_or(NAN_);
}

qint32 HelperNumber::getIntRigoroso(double valore)
{
    if (!std::isfinite(valore))
        return 0;
    const double resto = std::fmod(std::trunc(valore), 4294967296.0);
    return qint32(quint32(qint64(resto)));
}

double HelperNumber::arrotonda(double valore, uint decimali)
{
    const double fattore = potenza(decimali);
    return std::floor((valore + correzione(valore)) * fattore + 0.5) / fattore;
}

double HelperNumber::arrotondaDifetto(double valore, uint decimali)
{
    const double fattore = potenza(decimali);
    return std::floor(valore * fattore) / fattore;
}

double HelperNumber::arrotondaIntermedio(double valore)
{
    return arrotonda(valore, PreferenzeStaticheCommon::decimaliIntermedi);
}

double HelperNumber::arrotondaCalcolo(double valore)
{
    const uint decimali = PreferenzeStaticheCommon::decimaliCalcolo;
    return arrotonda(valore, decimali ? decimali : PreferenzeStaticheCommon::decimaliIntermedi);
}

double HelperNumber::arrotondaQuantita(double valore)
{
    return arrotonda(valore, PreferenzeStaticheCommon::decimaliQuantita);
}

double HelperNumber::arrotondaSconto(double valore)
{
    return arrotonda(valore, PreferenzeStaticheCommon::decimaliSconto);
}

double HelperNumber::arrotondaTotale(double valore)
{
    return arrotonda(valore, PreferenzeStaticheCommon::decimaliTotali);
}

double HelperNumber::pulisci(double valore)
{
    constexpr double FATTORE = 1e9;
    constexpr double SENZA_POLVERE = 1e6; // from here on a double has no room for the ninth decimal
    // Adding 0 turns a negative zero into a plain one.
    return std::abs(valore) < SENZA_POLVERE ? std::round(valore * FATTORE) / FATTORE + 0.0 : valore;
}

QString HelperNumber::rappresenta(double valore, int decimali, int decimaliSeIntero)
{
    if (std::isnan(valore))
        return u"NaN"_s;
    if (decimaliSeIntero < 0)
        decimaliSeIntero = decimali;
    if (decimaliSeIntero == 0 && isIntero(valore))
        return QString::number(valore == 0 ? 0.0 : valore, 'f', 0);
    return QString::number(valore + correzione(valore), 'f', std::clamp(decimali, 0, 20)).replace(u'.', u',');
}

QString HelperNumber::rappresentaIntermedio(double valore)
{
    return rappresenta(valore, int(PreferenzeStaticheCommon::decimaliIntermedi));
}

QString HelperNumber::rappresentaQuantita(double valore)
{
    return rappresenta(valore, PreferenzeStaticheCommon::decimaliQuantita);
}

QString HelperNumber::rappresentaQuantitaEsatta(double valore)
{
    const int decimali = std::max(3, PreferenzeStaticheCommon::decimaliQuantita); // as of 7 pieces in packs of 6
    const double quantita = arrotonda(valore, uint(decimali));
    return arrotondaQuantita(quantita) == quantita ? rappresentaQuantita(quantita)
                                                   : getTesto(quantita).replace(u'.', u',');
}

QString HelperNumber::rappresentaTotale(double valore)
{
    return rappresenta(valore, int(PreferenzeStaticheCommon::decimaliTotali));
}

QString HelperNumber::rappresentaAliquota(double valore)
{
    return rappresenta(valore, int(PreferenzeStaticheCommon::decimaliAliquota));
}

QString HelperNumber::rappresentaSconto(double percentuale)
{
    const QString simbolo = PreferenzeStaticheCommon::isSimboloPercentuale ? u"%"_s : QString();
    for (const QString &predefinito : std::as_const(PreferenzeStaticheCommon::scontiPredefiniti)) {
        const double valore = parseSconto(predefinito);
        if (valore != 0 && arrotondaIntermedio(valore) == arrotondaIntermedio(percentuale))
            return predefinito + simbolo;
    }
    return rappresenta(percentuale, PreferenzeStaticheCommon::decimaliSconto,
                       PreferenzeStaticheCommon::decimaliScontoRappresentato)
           + simbolo;
}

QString HelperNumber::getTesto(double valore)
{
    if (std::isnan(valore))
        return u"NaN"_s;
    if (std::isinf(valore))
        return valore > 0 ? u"Infinity"_s : u"-Infinity"_s;
    const double grandezza = std::abs(valore);
    if (grandezza == 0)
        return u"0"_s;
    if (grandezza >= 1e-6 && grandezza < 1e21)
        return QString::number(valore, 'f', QLocale::FloatingPointShortest);
    QString testo = QString::number(valore, 'e', QLocale::FloatingPointShortest);
    const qsizetype esponente = testo.indexOf(u'e') + 2; // past the sign
    if (testo.size() > esponente + 1 && testo[esponente] == u'0')
        testo.remove(esponente, 1);
    return testo;
}

QString HelperNumber::getTestoCalcolato(double valore)
{
    constexpr int CIFRE = 15; // what a double surely holds
    constexpr int DECIMALI = 9; // beyond those of any price or quantity
    constexpr double POLVERE = 1e-14; // the share of a result that is the arithmetic's
    const double grandezza = std::abs(valore);
    if (!std::isfinite(valore) || grandezza >= 1e15)
        return getTesto(valore);
    const int intere = grandezza < 1 ? 0 : int(std::log10(grandezza)) + 1;
    const double inteso = QString::number(valore, 'f', std::min(CIFRE - intere, DECIMALI)).toDouble();
    return getTesto(std::abs(inteso - valore) <= POLVERE * (100 + grandezza) ? inteso : valore);
}

double HelperNumber::parseSconto(const QString &testo)
{
    if (!testo.contains(u'+'))
        return parse(testo);
    QList<double> percentuali;
    for (const QStringView pezzo : QStringView(testo).split(u'+'))
        percentuali.append(parse(pezzo));
    return sommaSconti(percentuali);
}

double HelperNumber::sommaSconti(const QList<double> &percentuali)
{
    double resto = 100;
    for (const double percentuale : percentuali)
        resto -= resto * percentuale / 100;
    return arrotondaSconto(100 - resto);
}

double HelperNumber::calcolaSconto(double prezzoIniziale, double prezzoFinale)
{
    return arrotondaSconto((prezzoIniziale - prezzoFinale) / prezzoIniziale * 100);
}

double HelperNumber::calcolaPrezzoScontato(double prezzo, double percentuale)
{
    return prezzo - prezzo * percentuale / 100;
}

double HelperNumber::calcolaMarginePercentuale(double ricavo, double costo)
{
    return ricavo <= 0 || costo <= 0 ? 0 : (ricavo - costo) / costo * 100;
}

double HelperNumber::calcolaAltezzaProporzionale(double altezzaRiquadro, double larghezzaRiquadro, double altezza,
                                                 double larghezza)
{
    return altezza * std::min(altezzaRiquadro / altezza, larghezzaRiquadro / larghezza);
}

double HelperNumber::calcolaLarghezzaProporzionale(double altezzaRiquadro, double larghezzaRiquadro, double altezza,
                                                   double larghezza)
{
    return larghezza * std::min(altezzaRiquadro / altezza, larghezzaRiquadro / larghezza);
}

double HelperNumber::getFromMappa(const Mappa *mappa, const QString &chiave, double predefinito)
{
    if (!mappa)
        return predefinito;
    const auto valore = mappa->constFind(chiave);
    if (valore == mappa->constEnd() || !valore->isValid())
        return predefinito;
    return valore->typeId() == QMetaType::QString ? parse(valore->toString()) : valore->toDouble();
}

double HelperNumber::aggiungiNumberMappa(Mappa *mappa, const QString &chiave, double quantita, double predefinito)
{
    if (!mappa)
        return predefinito;
    const double somma = getFromMappa(mappa, chiave, predefinito) + quantita;
    mappa->insert(chiave, somma);
    return somma;
}

double HelperNumber::getSommaMappa(const Mappa *mappa)
{
    double somma = 0;
    if (mappa) {
        for (auto voce = mappa->keyBegin(); voce != mappa->keyEnd(); ++voce)
            somma += getFromMappa(mappa, *voce);
    }
    return somma;
}

QString HelperNumber::getStringaOrdinamento(double valore)
{
    const QString intero = QString::number(std::trunc(valore), 'f', 0);
    const QString resto = QString::number(std::fmod(valore, 1), 'f', QLocale::FloatingPointShortest);
    return intero.rightJustified(10, u'0') + resto.section(u'.', 1).leftJustified(5, u'0', true);
}
