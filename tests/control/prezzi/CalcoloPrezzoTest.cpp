#include "Prova.h"

#include "control/prezzi/CalcoloPrezzo.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/PrezziRiga.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

/// What a piece costs, by the article's price, the customer's rules and what the user has given. No order, no screen.
class CalcoloPrezzoTest : public QObject
{
    Q_OBJECT

    using Tipo = Accordo::Tipo;

    /// One rule: a kind, a percentage, "=" a price, ">" the quantity from which it holds; "!" marks a fixed one.
    static std::shared_ptr<Sconto> regola(const QString &testo)
    {
        static const QRegularExpression forma(u"^(!?)([A-Z])([0-9.]*)(?:=([0-9.]+))?(?:>([0-9]+))?$"_s);
        const QRegularExpressionMatch parti = forma.match(testo);
        Q_ASSERT(parti.hasMatch());
        const auto regola = SceltaSconti::crea(parti.captured(2), parti.captured(3), parti.captured(4).toDouble());
        regola->setFisso(!parti.captured(1).isEmpty());
        regola->setMinimo(parti.captured(5).toDouble());
        return regola;
    }

    /// "max15", "modMXS", "incCQ", "comQ", and "percento", "conregole" or "scontata" for price breaks that are
    /// discounts, a chosen list with the rules' percentages, and a quantity's price that is a discount.
    static CalcoloPrezzo::Impostazioni impostazioni(const QString &testo)
    {
        CalcoloPrezzo::Impostazioni valori;
        valori.criteri.incompatibili = u"FACQS,ACQS,RS"_s;
        valori.criteri.modificabili = u"MX"_s;
        valori.criteri.compatibiliFisso = u"M"_s;
        valori.criteri.ordinamento = u"DCQUXABIOPSM"_s;
        for (const QString &voce : testo.split(u' ', Qt::SkipEmptyParts)) {
            const QString valore = voce.sliced(3);
            if (voce == u"percento")
                valori.isScaglioniNetti = false;
            else if (voce == u"conregole")
                valori.isListinoConSconti = true;
            else if (voce == u"scontata")
                valori.isPrezzoQuantitaNetto = false;
            else if (voce.startsWith(u"max"))
                valori.criteri.massimo = valori.scontoConsentito = valore.toDouble();
            else if (voce.startsWith(u"mod"))
                valori.criteri.modificabili = valore;
            else if (voce.startsWith(u"inc"))
                valori.criteri.esclusivi = valore;
            else
                valori.prezziCompatibili = valore;
        }
        return valori;
    }

    static CalcoloPrezzo::Domanda domanda(double prezzo, const QString &regole, const QString &altre, double pezzi)
    {
        ListaDi<Sconto> tutte;
        for (const QString &testo : regole.split(u' ', Qt::SkipEmptyParts))
            tutte.append(regola(testo));
        return {.articolo = {.prezzo = prezzo, .comune = prezzo},
                .quantita = pezzi,
                .pezzi = pezzi,
                .regole =
                    [tutte](double quantita, double) {
                        ListaDi<Sconto> valide = tutte;
                        valide.removeIf([&](const auto &una) { return quantita < una->getMinimo(); });
                        return valide;
                    },
                .impostazioni = impostazioni(altre)};
    }

    /// The price of a piece, the discounts, and the amount of so many pieces.
    static QString risposta(const CalcoloPrezzo::Domanda &domanda)
    {
        const CalcoloPrezzo::Termini termini = CalcoloPrezzo::calcola(domanda);
        const PrezziRiga riga{termini.prezzo, domanda.pezzi, HelperSconto::getSconto(termini.sconti)};
        return u"%1 %2 %3"_s
            .arg(QString::number(riga.unitarioScontato(), 'f', 2), termini.sconti,
                 QString::number(riga.totaleScontato(), 'f', 2))
            .simplified();
    }

private Q_SLOTS:
    void halfACentOfATypedPriceGoesUp()
    {
        // No percentage of six decimals leads exactly to these prices.
        for (const auto &[pieno, prezzo, chili] :
             {std::tuple(2.64, 1.55, 2.5), {18.99, 13.29, 4.5}, {18.99, 13.29, -4.5}}) {
            const PrezziRiga digitata{prezzo, chili};
            QCOMPARE((PrezziRiga{pieno, chili, digitata.getScontoDa(pieno, 2)}.totaleScontato()),
                     digitata.totaleScontato());
        }
    }

    void answers_data()
    {
        QTest::addColumn<double>("prezzo");
        QTest::addColumn<QString>("regole");
        QTest::addColumn<QString>("altre");
        QTest::addColumn<Accordo>("accordo");
        QTest::addColumn<double>("quando"); // the quantity at which it was given
        QTest::addColumn<double>("pezzi");
        QTest::addColumn<QString>("attesa");
        double prezzo = 10;
        const auto caso = [&](const char *nome, const char *regole, const char *altre, const Accordo &accordo,
                              double quando, double pezzi, const char *attesa) {
            QTest::newRow(nome) << prezzo << QString::fromLatin1(regole) << QString::fromLatin1(altre) << accordo
                                << quando << pezzi << QString::fromLatin1(attesa);
        };
        const auto daPrezzo = [](double valore) { return Accordo{.tipo = Tipo::Prezzo, .prezzo = valore}; };
        const auto netto = [](double valore) { return Accordo{.tipo = Tipo::PrezzoNetto, .prezzo = valore}; };
        const auto sconto = [](const char *valori) {
            return Accordo{.tipo = Tipo::Sconto, .sconti = QString::fromLatin1(valori)};
        };
        const auto alMassimo = [](Accordo accordo) {
            accordo.isAlMassimo = true;
            return accordo;
        };
        const Accordo niente, vuoto{.tipo = Tipo::SenzaSconti}, listino{.listino = u"K"_s};
        const Accordo daDieci{.tipo = Tipo::PrezzoQuantita, .prezzo = 8, .minimo = 10, .isOfferto = true};

        caso("the rules", "S5 Q10>5", "", niente, 4, 6, "8.55 Q10+S5 51.30");
        caso("from the first piece", "Q12>1", "", niente, 1, 1, "8.80 Q12 8.80");
        caso("a price below the break", "L=8>5", "", daPrezzo(7), 10, 11, "7.00 M12.5 77.00");
        caso("one above it", "L=8>5", "", netto(9.5), 10, 11, "9.50 N0 104.50");
        caso("a price stays below a new break", "L=8>5", "", daPrezzo(7), 4, 5, "7.00 M12.5 35.00");
        caso("and is what it was at its own quantity", "L=8>5", "", daPrezzo(7), 4, 4, "7.00 M30 28.00");
        caso("another yields to it", "L=8>5", "", daPrezzo(9), 4, 5, "8.00 L0 40.00");
        caso("and comes back", "L=8>5", "", daPrezzo(9), 4, 4, "9.00 M10 36.00");
        caso("a price above the customer's", "S5 Q10>5", "", daPrezzo(9.8), 2, 3, "9.80 M2 29.40");
        caso("yields to a rule", "S5 Q10>5", "", daPrezzo(9.8), 2, 5, "8.55 Q10+S5 42.75");
        caso("a discount", "S5", "", sconto("10"), 2, 2, "8.55 S5+M10 17.10");
        caso("yields", "Q10>5", "", sconto("5"), 2, 5, "9.00 Q10 45.00");
        caso("or stays alone", "Q10>5", "", sconto("25"), 2, 5, "7.50 M25 37.50");
        caso("one beside a break", "L=8>5 L=7>12", "", sconto("5"), 5, 12, "6.65 L0+M5 79.80");
        caso("but not beside a new one", "L=8>5 L=7>12", "", sconto("5"), 2, 5, "8.00 L0 40.00");
        caso("an emptied price", "S5", "", vuoto, 2, 3, "10.00 30.00");
        caso("a forced price", "L=8>5", "", netto(9), 2, 5, "9.00 N0 45.00");
        caso("a special price without another", "D=8", "", vuoto, 1, 1, "8.00 8.00");
        caso("as low as allowed", "", "max15", alMassimo(daPrezzo(8.5)), 2, 3, "8.50 X15 25.50");
        caso("at each quantity", "L=8>5", "max15", daPrezzo(7), 5, 4, "8.50 X15 34.00");
        caso("as much as allowed", "S10", "", alMassimo(sconto("20")), 1, 1, "7.20 S10+X20 7.20");
        caso("in the customer's place", "S5", "modMXS", sconto("10"), 1, 2, "9.00 S0+M10 18.00");
        caso("a quantity's price", "S5 Q=8>10", "", daDieci, 10, 11, "8.00 Q0 88.00");
        caso("below its quantity", "S5 Q=8>10", "", daDieci, 10, 9, "9.50 S5 85.50");
        caso("as a discount", "S5", "scontata", daDieci, 10, 11, "8.00 Q20 88.00");
        caso("an earlier purchase", "", "", {.tipo = Tipo::Acquisto, .prezzo = 9, .sconti = u"5"_s}, 1, 1,
             "8.55 N0+M5 8.55");
        caso("a price break is no discount to be given twice", "L=8>5", "percento comL", sconto("25"), 2, 5,
             "7.50 M25 37.50");

        prezzo = 9;
        caso("a list", "S5", "", listino, 1, 2, "9.00 18.00");
        caso("with the rules", "S5", "conregole", listino, 1, 2, "8.55 S5 17.10");
        caso("with its breaks", "S5 L=7>5", "", listino, 1, 5, "6.65 L0+S5 33.25");

        prezzo = 249.9;
        caso("a price to the cent", "", "", daPrezzo(220), 10, 10, "220.00 M11.9648 2200.00");
        caso("so is the last one", "S5 U11.9648", "", niente, 10, 10, "220.00 U11.9648 2200.00");
        caso("and the lowest that is allowed", "", "max11.97", daPrezzo(200), 100, 100, "219.99 X11.9688 21999.00");

        prezzo = 0;
        caso("without a price a new line has none", "S5", "", niente, 1, 1, "0.00 N0 0.00");
        caso("but what was given stays", "S5", "", daPrezzo(7), 1, 5, "7.00 N0 35.00");
    }
    void answers()
    {
        QFETCH(double, prezzo);
        QFETCH(QString, regole);
        QFETCH(QString, altre);
        QFETCH(Accordo, accordo);
        QFETCH(double, quando);
        QFETCH(double, pezzi);
        CalcoloPrezzo::Domanda allora = domanda(prezzo, regole, altre, quando);
        allora.accordo = accordo;
        accordo.quantita = accordo.pezzi = quando;
        accordo.daSole = prezzo == 0 ? 10 : CalcoloPrezzo::getDaSole(allora).getUnitario(); // it had one then
        CalcoloPrezzo::Domanda adesso = domanda(prezzo, regole, altre, pezzi);
        adesso.accordo = accordo;
        QTEST(risposta(adesso), "attesa");
    }

    void theOrderOfTheRulesChangesNoPrice_data()
    {
        QTest::addColumn<QString>("regole");
        QTest::addColumn<QString>("altre");
        QTest::addColumn<QString>("attesa");
        QTest::newRow("a price between discounts") << u"Q10>5 Q=8>10 Q15>20"_s << u""_s << u"6.12"_s;
        QTest::newRow("other kinds between them") << u"G10 T5 G20"_s << u""_s << u"6.84"_s;
        QTest::newRow("equal ones that exclude each other") << u"C30=6 C30 Q30=6.5 Q20"_s << u"incCQ"_s << u"6.00"_s;
        QTest::newRow("two prices") << u"D=8 T=7.5 D5"_s << u""_s << u"7.13"_s;
    }
    void theOrderOfTheRulesChangesNoPrice()
    {
        QFETCH(QString, regole);
        QFETCH(QString, altre);
        QStringList ordine = regole.split(u' ');
        ordine.sort();
        do {
            const QString prezzo = risposta(domanda(10, ordine.join(u' '), altre, 20)).section(u' ', 0, 0);
            QTEST(prezzo, "attesa");
        } while (std::next_permutation(ordine.begin(), ordine.end()));
    }

    void theFirstOfSeveralFixedRulesStays()
    {
        QCOMPARE(risposta(domanda(10, u"!Q=8 !Q30"_s, {}, 1)), u"8.00 Q0 8.00"_s);
        QCOMPARE(risposta(domanda(10, u"!Q30 !Q=8"_s, {}, 1)), u"7.00 Q30 7.00"_s);
    }
};

PROVA(CalcoloPrezzoTest);
#include "CalcoloPrezzoTest.moc"
