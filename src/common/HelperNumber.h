#pragma once

#include <QHash>
#include <QString>
#include <QVariant>

/// Reads, rounds and writes amounts; chains discounts. A text that is no number counts as 0 here.
class HelperNumber
{
public:
    using Mappa = QHash<QString, QVariant>;

    static double parse(QStringView testo);
    static qint32 parseInt(QStringView testo);
    static qint32 parseIntPositivo(QStringView testo);
    static qint32 parseIntEntro(QStringView testo, qint32 minimo, qint32 massimo);
    static qint32 getInt(QStringView testo);
    /// The strict reader of XML: 0x10, Infinity and blanks around are numbers, a comma gives NaN.
    static double parseRigoroso(QStringView testo);
    /// The same, of a text in a setting: companies write 12,5 as well as 12.5, and 15%.
    static double parseImpostazione(QString testo);
    static qint32 getIntRigoroso(double valore);

    static double arrotonda(double valore, uint decimali);
    static double arrotondaDifetto(double valore, uint decimali);
    static double arrotondaIntermedio(double valore);
    static double arrotondaCalcolo(double valore);
    static double arrotondaQuantita(double valore);
    static double arrotondaSconto(double valore);
    static double arrotondaTotale(double valore);
    /// Without the dust that sums of binary fractions leave: 0.1 + 0.2 - 0.3 must not stay in an order.
    static double pulisci(double valore);

    static QString rappresenta(double valore, int decimali, int decimaliSeIntero = -1);
    static QString rappresentaIntermedio(double valore);
    static QString rappresentaQuantita(double valore);
    /// With all the decimals that it takes: what is charged stands there, and whoever reads it goes on from it.
    static QString rappresentaQuantitaEsatta(double valore);
    static QString rappresentaTotale(double valore);
    static QString rappresentaAliquota(double valore);
    static QString rappresentaSconto(double percentuale);
    /// The shortest digits that read back as the same number, with a point; what data and file names carry.
    static QString getTesto(double valore);
    /// The same for what was worked out: 135.62 where binary fractions leave 135.61999999999998.
    static QString getTestoCalcolato(double valore);

    static double parseSconto(const QString &testo);
    static double sommaSconti(const QList<double> &percentuali);
    static double calcolaSconto(double prezzoIniziale, double prezzoFinale);
    static double calcolaPrezzoScontato(double prezzo, double percentuale);
    static double calcolaMarginePercentuale(double ricavo, double costo);

    static double calcolaAltezzaProporzionale(double altezzaRiquadro, double larghezzaRiquadro, double altezza,
                                              double larghezza);
    static double calcolaLarghezzaProporzionale(double altezzaRiquadro, double larghezzaRiquadro, double altezza,
                                                double larghezza);

    static double getFromMappa(const Mappa *mappa, const QString &chiave, double predefinito = 0);
    static double aggiungiNumberMappa(Mappa *mappa, const QString &chiave, double quantita, double predefinito = 0);
    static double getSommaMappa(const Mappa *mappa);
    /// 15 characters whose text order is the order of the numbers.
    static QString getStringaOrdinamento(double valore);
};
