#include "Prova.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"

using namespace Qt::StringLiterals;

/// No field takes a number for another one.
class NumeroDigitatoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void eachFieldTakesWhatItReadsAsMeant_data()
    {
        QTest::addColumn<QString>("campi"); // that take it: a whole number, a price with two decimals, one with three,
                                            // a quantity with two, a percentage
        for (const auto &[testo, campi] : {
                 std::pair{"1000", "intero prezzo millesimi quantita sconto"},
                 {"", "intero prezzo millesimi quantita sconto"},
                 {"0,00", "intero prezzo millesimi quantita sconto"},
                 {"12,5", "intero prezzo millesimi quantita sconto"},
                 {"1000,000", "intero prezzo millesimi quantita sconto"},
                 {"1.000", "millesimi"},
                 {"1,000", "millesimi sconto"},
                 {" -1,000 ", "millesimi sconto"},
                 {"250,000", "millesimi sconto"},
                 {"1,250", "millesimi quantita sconto"},
                 {"33,333", "millesimi quantita sconto"},
                 {"0,500", "intero prezzo millesimi quantita sconto"},
                 {",125", "intero prezzo millesimi quantita sconto"},
                 {"0.125", "intero prezzo millesimi quantita sconto"},
                 {"1,000.00", ""},
                 {"1.000,00", ""},
                 {"1,000,000", ""},
                 {"10+5", "quantita"},
                 {"5+1,000", ""},
                 {"5+1,250", "quantita"},
                 {"50 euro", ""},
             })
            QTest::newRow(testo) << QString::fromLatin1(campi);
    }
    void eachFieldTakesWhatItReadsAsMeant()
    {
        const QString testo = QString::fromLatin1(QTest::currentDataTag());
        QStringList campi;
        for (const auto &[campo, isFrainteso] :
             {std::pair{u"intero"_s, NumeroDigitato::isFrainteso(testo, 0)},
              {u"prezzo"_s, NumeroDigitato::isFrainteso(testo, 2)},
              {u"millesimi"_s, NumeroDigitato::isFrainteso(testo, 3)},
              {u"quantita"_s, NumeroDigitato::isQuantitaFraintesa(testo, 2)},
              {u"sconto"_s, NumeroDigitato::isLettoMale(testo, 2, HelperNumber::parse(testo))}}) {
            if (!isFrainteso)
                campi += campo;
        }
        QTEST(campi.join(u' '), "campi");
    }
};

PROVA(NumeroDigitatoTest);
#include "NumeroDigitatoTest.moc"
