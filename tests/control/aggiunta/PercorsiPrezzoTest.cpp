#include "PrezziProva.h"
#include "Prova.h"

using namespace Qt::StringLiterals;

/// A price follows from what is ordered, not from the entries that led there.
class PercorsiPrezzoTest : public QObject, private PrezziProva
{
    Q_OBJECT

    static std::shared_ptr<Listino> offerto(double prezzo)
    {
        const auto listino = std::make_shared<Listino>();
        listino->setPrezzo(prezzo);
        return listino;
    }

    /// One entry: A, B, or a size of V; then = a quantity, % a discount, @ a price, $ a net one or # an offered one; or
    /// - where the company withdraws it, _ where it only hides all, < where it leaves its category, or > where another
    /// customer gets the order.
    static void immetti(const QString &passo)
    {
        const bool isTaglia = passo[0] == u'S' || passo[0] == u'M';
        const qsizetype posto = passo[0] == u'M';
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(isTaglia ? u"V"_s : passo.first(1)));
        if (AggiuntaOrdine::getArticoliOrdinabiliCorrenti().size() <= posto)
            AggiuntaOrdine::aggiungiVariante({passo.first(1)});
        if (passo[1] == u'-') {
            ArticoloOrdinabile::getFromImageDescriptor(*tessera(passo.first(1)))->getArticolo()->nascondi();
            return Articoli::svuotaCache();
        }
        if (passo[1] == u'_')
            return esegui(u"UPDATE articoli SET nascosto = 1"_s);
        if (passo[1] == u'<')
            return esegui(u"DELETE FROM categorie"_s);
        if (passo[1] == u'>')
            return Ordini::setCliente(*OrdineProva::cliente(u"Bianchi"_s));
        if (passo[1] == u'=')
            AggiuntaOrdine::modificataQuantita(posto, passo.sliced(2), {});
        else if (passo[1] == u'%')
            AggiuntaOrdine::modificatoSconto(passo.sliced(2), false);
        else if (passo[1] == u'#')
            AggiuntaOrdine::setPrezzoListinoCorrente(offerto(passo.sliced(2).toDouble()));
        else
            AggiuntaOrdine::modificatoPrezzoManuale(passo.sliced(2), passo[1] == u'$');
        AggiuntaOrdine::inserisciRighe({}, false);
    }

private Q_SLOTS:
    void entries_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("cose");
        QTest::addColumn<QString>("passi");
        QTest::addColumn<QString>("attese");
        const auto caso = [](const char *nome, const QString &impostazioni, const QString &cose, const char *passi,
                             const char *attese) { QTest::newRow(nome) << impostazioni << cose << passi << attese; };

        const QString tetto = u"A scontomax = 12;R sconti = '4';R minimo = 5, sconti = '10'"_s;
        caso("a cap that the rules reach", {}, tetto, "A=5 A=6", "A 6 10 X12");
        caso("goes with their quantity", {}, tetto, "A=5 A=4", "A 4 10 B4");
        caso("also of a group", u"IMAGEDESCRIPTOR_GRUPPO=1&LISTINI_QUANTITA_GRUPPI=1"_s, tetto, "A=2 B=3 B=1",
             "A 2 10 B4, B 1 10 B4");
        caso("one that the user reached stays", {}, u"A scontomax = 12"_s, "A=5 A%40 A=4", "A 4 10 X12");
        caso("so does one on top of the rules", {}, u"A scontomax = 12;R sconti = '7'"_s, "A=1 A%10", "A 1 10 X12");
        caso("and gives the rules back to a lower one", {}, u"A scontomax = 12;R sconti = '7'"_s, "A=1 A%10 A%3",
             "A 1 10 B7+M3");
        caso("one that the agent reached stands by a fixed rule", u"SCONTO_MAX_AGENTE=20"_s,
             u"R sconti = '5', fisso = 1"_s, "A=1 A%40 A=2", "A 2 10 B5+X20");
        const QString alPosto = u"SCONTI_TIPI_MODIFICABILI=MXS&SCONTO_PREDEFINITO_CLIENTE=5&SCONTO_MAX_AGENTE=20"_s;
        caso("the customer's discount stays replaced", alPosto, {}, "A=1 A%40 A=2", "A 2 10 S0+X20");
        caso("and is back with the rules that take its place", alPosto, u"R minimo = 5, sconti = '10'"_s,
             "A=1 A%10 A=5", "A 5 10 Q10+S5");
        caso("also by none", alPosto, {}, "A=1 A%0 A=2", "A 2 10 S0");
        const QString conScaglione = u"A scontomax = 12;B prezzo = 8, quantita = 10;R sconti = "_s;
        caso("a break that displaces it leaves the rules", u"ListiniPrezzoPerQuantita=1"_s, conScaglione + u"'4'"_s,
             "A=1 A@1 A=10", "A 10 8 L0+B4");
        caso("up to the cap", u"ListiniPrezzoPerQuantita=1"_s, conScaglione + u"'20'"_s, "A=1 A@9 A=10",
             "A 10 8 L0+X12");

        const QString due = u"R sconti = '4';R minimo = 5, sconti = '10'"_s;
        caso("a typed price outlasts the rules that it replaced", {}, due, "A=1 A@9 A=2", "A 2 10 M10");
        caso("for a further size too", {}, due, "S=1 S@9 M=1", "V/M 1 10 M10, V/S 1 10 M10");
        caso("and on the customer's price", {}, u"R soggetto = CLIENTE, prezzo = 8"_s, "A=1 A@6 A=2", "A 2 8 M25");
        caso("and on a break", u"ListiniPrezzoPerQuantita=1"_s, u"B prezzo = 8, quantita = 10"_s, "A=10 A@6 A=11",
             "A 11 8 M25");
        caso("a price goes with its rule", {},
             u"R soggetto = CLIENTE, prezzo = 8;R minimo = 5, sconti = '10', fisso = 1"_s, "A=1 A=5", "A 5 10 Q10");
        caso("but not a new rule", {}, due, "A=1 A@9 A=5", "A 5 10 Q10+B4");

        const QString promozione = u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS&CANVASS_CAMPO_ARTICOLO=campo1"
                                   "&CANVASS_DATI=[{\"categorie\":\"x\",\"sconto\":\"10\",\"sconto_netto\":\"1\"}]"_s;
        caso("a promotion lifts no line to its cap", promozione, u"A scontomax = 12;R sconti = '4'"_s, "A=1 A=2",
             "A 2 10 B4+E10");
        const QString netti = promozione + u"&CANVASS_RIMPIAZZA_PREZZI_NETTI=1"_s;
        caso("a net promotion counts once", netti, {}, "M=1 S=1", "V/M 1 9 E0, V/S 1 9 E0");
        caso("and follows a quantity price", netti, u"R minimo = 10, prezzo = 7"_s, "A=10 A=9 B=9 B=10",
             "A 9 9 E0, B 10 6.3 Q0+E0");
        caso("and a typed one", netti, {}, "A=1 A$20", "A 1 18 N0+E0");

        caso("a size's own price is not its neighbour's", {}, u"M prezzo = 12"_s, "M=1 S=1", "V/M 1 12, V/S 1 10");
        caso("nor does a special price that isn't its own take its discounts", u"SCONTO_PREDEFINITO_CLIENTE=5"_s,
             u"M prezzo = 12;R prezzo = 8"_s, "M=1 S=1", "V/M 1 12 S5, V/S 1 8 A0");
        const QString categoria =
            u"X INSERT INTO categorie (articolo, categoria, livello) SELECT id, 'C', 1 FROM articoli"
            " WHERE id NOT IN (SELECT articolo FROM categorie);"
            "X INSERT OR IGNORE INTO sconti (id, categoria, livello, soggetto, sconti)"
            " SELECT 9, 'C', 1, MAX(id), '20' FROM soggetti"_s;
        caso("a withdrawn article keeps its category's discount", u"SCONTI_CATEGORIE=1&CategorieAbilitate=1"_s,
             categoria, "A=3 A- A=2 A=-2", "A -2 10 C20");
        caso("and its price break, whatever its group does",
             u"ListiniPrezzoPerQuantita=1&IMAGEDESCRIPTOR_GRUPPO=1&LISTINI_QUANTITA_GRUPPI=1"_s,
             u"B prezzo = 8, quantita = 10"_s, "A=5 B=6 A- B=7 A=4", "A 4 8 L0, B 7 8 L0");
        caso("but no rule's discount for more than is left", {}, u"R minimo = 10, sconti = '10'"_s, "A=12 A- A=5",
             "A 5 10");
        caso("its group doesn't take its category's discount either",
             u"SCONTI_CATEGORIE=1&CategorieAbilitate=1&IMAGEDESCRIPTOR_GRUPPO=1&LISTINI_QUANTITA_GRUPPI=1&"
             "ListiniPrezzoPerQuantita=1"_s,
             categoria, "A=3 A- B=7", "A 3 10 C20, B 7 10 C20");
        caso("but one that is still sold loses it with its category", u"SCONTI_CATEGORIE=1&CategorieAbilitate=1"_s,
             categoria, "A=3 A< A=2", "A 2 10");
        caso("so does one that another customer gets", u"SCONTI_CATEGORIE=1&CategorieAbilitate=1"_s, categoria,
             "A=3 A- A>", "A 3 10");
        caso("one made on demand keeps no quantity discount", u"VARIANTI_ON_DEMAND=1"_s,
             u"R minimo = 5, sconti = '10'"_s, "S=5 S=4", "V/S 4 10");
        caso("nor beside a typed price", u"VARIANTI_ON_DEMAND=1"_s, u"R minimo = 5, sconti = '10'"_s, "S=5 S@7",
             "V/S 5 10 M30");

        const QString scaglioni = u"ListiniPrezzoPerQuantita=1"_s, percento = u"&LISTINI_SCONTO_PER_QUANTITA=1"_s;
        const QString perTaglia = scaglioni + u"&LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1"_s;
        const QString otto = u"B prezzo = 8, quantita = 10"_s, delCliente = u";R soggetto = CLIENTE, prezzo = "_s;
        caso("a size keeps its break", perTaglia, otto, "M=10 S=1", "V/M 10 8, V/S 1 10");
        caso("a withdrawn one too", perTaglia, otto, "M=12 S=1 V- M=11", "V/M 11 8, V/S 1 10");
        caso("and an article that comes and goes", perTaglia, otto, "A=12 A- A=9 A=10", "A 10 8");
        caso("or costs the customer's own price", scaglioni, otto + delCliente + u'9', "A=12 A- A=11", "A 11 8 L0");
        const QString delDieci = otto + u";R minimo = 10, prezzo = 7"_s;
        caso("but not a rule's price for more than is left", scaglioni, delDieci, "A=12 A- A=9", "A 9 10");
        caso("nor where breaks are percentages", scaglioni + percento, delDieci, "A=12 A- A=9", "A 9 10");
        caso("what is typed then comes off the break", scaglioni, otto, "A=12 A- A%10 A=11", "A 11 8 M10");
        caso("and what corrects it", scaglioni, otto, "A=12 A- A%10 A=11 A%20 A=9", "A 9 8 M20");
        caso("or takes it away", scaglioni, otto, "A=12 A%10 A- A=11 A%0 A=9", "A 9 8");
        caso("also off a size's", scaglioni, otto, "M=12 S=1 V- M%10 M=11", "V/M 11 8 M10, V/S 1 8 M10");
        caso("also off one that is a percentage", scaglioni + percento, otto, "A=12 A- A%10 A=11", "A 11 8 M10");
        caso("and a price stays as typed", scaglioni + percento, otto, "A=12 A@7 A- A=11", "A 11 10 M30");
        caso("a hidden article that is still priced follows its breaks", scaglioni, otto, "A=12 A_ A=5", "A 5 10");
        caso("under a discount for all", perTaglia, otto, "S=1 M=10 S%5", "V/M 10 8 M5, V/S 1 10 M5");
        caso("also as a percentage", perTaglia + percento, otto, "S=1 M=10 S%5", "V/M 10 10 Q20+M5, V/S 1 10 M5");
        caso("a typed price comes off the break", perTaglia, otto, "A=10 A@7 A=11", "A 11 8 M12.5");
        caso("also off one that is a percentage", perTaglia + percento, otto, "A=10 A@7 A=11", "A 11 10 M30");
        caso("but a new break takes its place", perTaglia, otto, "A=1 A@9 A=10", "A 10 8");
        caso("sizes with a break each have it as it was typed", perTaglia, otto, "S=1 M=10 S@7",
             "V/M 10 7 N0, V/S 1 7 N0");
        caso("also one made on demand, whose neighbour comes later", perTaglia + percento + u"&VARIANTI_ON_DEMAND=1"_s,
             otto, "S=10 S@7 M=1", "V/M 1 10 M30, V/S 10 10 M30");
        caso("also a price that was offered", perTaglia, otto, "S=1 M=10 S#9", "V/M 10 9 N0, V/S 1 9 N0");
        caso("and none of them more than the maximum", perTaglia + percento, otto + u";A scontomax = 25"_s,
             "S=1 M=10 S%10", "V/M 10 10 X25, V/S 1 10 M10");
        caso("without a break the customer's price holds", perTaglia, otto + delCliente + u'9', "M=1 S=1",
             "V/M 1 9 D0, V/S 1 9 D0");
        caso("a capped break goes too", perTaglia + percento, otto + u";A scontomax = 12"_s, "A=10 A=9", "A 9 10");
        caso("a break is not taken twice", scaglioni + percento, otto + delCliente + u'9', "A=10 A=11",
             "A 11 9 D0+L11.11");
        caso("and is no percentage of another size's own price", scaglioni + percento, otto + u";M prezzo = 12"_s,
             "M=7 S=6", "V/M 7 12 L20, V/S 6 10 L20");
        caso("and a size that is listed twice counts once", scaglioni,
             otto + u";X UPDATE varianti SET variante1 = 'S' WHERE variante1 = 'M'"_s, "S=5 S=6", "V/S 6 10");
        caso("and raises no price", scaglioni + percento, otto + delCliente + u'7', "A=10", "A 10 7 D0");
        caso("nor the maximum", scaglioni + percento, otto + delCliente + u"7;A scontomax = 12;R sconti = '20'"_s,
             "A=10", "A 10 7 D0+X12");
    }
    void entries()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, cose);
        QFETCH(QString, passi);
        prepara(impostazioni, cose);
        for (const QString &passo : passi.split(u' '))
            immetti(passo);
        QTEST(righe(), "attese");
    }
};

PROVA(PercorsiPrezzoTest);
#include "PercorsiPrezzoTest.moc"
