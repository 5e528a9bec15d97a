/*
 * Checks the rules that decide whether an order may be started, filled and sent, and how its
 * lines, balance and tracking link are presented. Each test starts from the account opened by
 * init, sets the configuration as text through imposta or as single preferences, and then asks the
 * class under test for its answer. Where that answer is a message, an empty text means that
 * nothing stands in the way. Rules with many cases take them from a _data method, whose columns
 * the test of the same name fetches.
 */
#include "control/GestioneProva.h"

#include "common/HelperDate.h"
#include "control/ordini/DateConsegna.h"
#include "control/ordini/GestoreTracking.h"
#include "control/ordini/OrdinamentoRighe.h"
#include "objects/articoli/Listino.h"

using namespace Qt::StringLiterals;

class RegoleOrdineTest : public GestioneProva
{
    Q_OBJECT

private Q_SLOTS:
    void init() { apriAccount(); }

    void deliveryDatesFollowTheRules_data()
    {
        QTest::addColumn<QString>("criteri");
        QTest::addColumn<QString>("categorie");
        QTest::addColumn<QString>("giorni");
        const QString misti = uR"([{"data":"10/03/2024","categorie":"X"},{"data":"12/03/2024","categorie":"X,Y"},
                                  {"data":"14/03/2024","categorie":"Z"},{"data":"20/03/2024"}])"_s;
        // Dates without categories suit any order and come first, which is why 20 precedes 10 and
        // 12.
        QTest::newRow("one category") << misti << u"X"_s << u"20 10 12"_s;
        // Only dates valid for both X and Y remain: 10 is for X alone and drops out. The category
        // altra has no dates of its own and does not restrict the choice.
        QTest::newRow("what two share") << misti << u"X Y altra"_s << u"20 12"_s;
        QTest::newRow("nothing shared") << misti << u"X Z"_s << u"20"_s;
        // Seen from 5 March, a limit of 4 March has passed and one of 5 March still holds on its
        // last day. A limit that is no date rules its entry out instead of being ignored.
        QTest::newRow("limits")
            << uR"([{"data":"10/03/2024","limite":"04/03/2024"},{"data":"11/03/2024","limite":"05/03/2024"},
                                       {"data":"12/03/2024","limite":"mai"}])"_s
            << u""_s << u"11"_s;
        // No entry here yields a day. The categorie given as the number 5 neither matches the
        // category "5" nor turns its date into one for all orders.
        QTest::newRow("bad entries") << uR"([{"data":"1/3/24"},{},7,{"data":"10/03/2024","categorie":5}])"_s << u"5"_s
                                     << u""_s;
        QTest::newRow("no array") << uR"({"data":"10/03/2024"})"_s << u""_s << u""_s;
    }
    void deliveryDatesFollowTheRules()
    {
        QFETCH(QString, criteri);
        QFETCH(QString, categorie);
        QStringList giorni;
        // The fixed day 5 March 2024 stands for today, so the cases do not depend on the clock.
        // Joining the days without sorting them makes their order part of the check.
        for (const qint64 data :
             DateConsegna::calcola(criteri, giorno(2024, 3, 5), [&] { return categorie.split(u' '); }))
            giorni += HelperDate::getDMYnumerico(data).left(2);
        QTEST(giorni.join(u' '), "giorni");
    }

    void anOrderGoesOnlyWithADateThatStillHolds()
    {
        imposta(u"ORDINI_CONTROLLA_DATA_CONSEGNA=1 DATA_PREVISTA_CRITERI_CAMPO=libero2"_s);
        const auto fresco =
            OrdineProva::articolo(u"A"_s, 1, 22, [](Articolo &articolo) { articolo.setCampo2(u"fresco"_s); });
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(fresco, 1)});
        ordine->setNumeroOrdine(7);
        const auto con = [&ordine](qint64 consegna) {
            ordine->setDataPrevista(consegna);
            return Ordini::controllaInviabile(*ordine);
        };
        // The message is prefixed with the order number, 7 here.
        const QString errata = u"7: "_s + M::m(T::ORDINE_DATA_CONSEGNA_ERRATA);
        // Both answers must be empty for the joined text to be empty: no date is fine as long as
        // none is required, and tomorrow is early enough.
        QCOMPARE(con(0) + con(fraGiorni(1)), u""_s);
        QCOMPARE(con(fraGiorni(0)), errata);
        // From here on a date is required and the article's category fresco allows only the third
        // day, so tomorrow, accepted a moment ago, becomes wrong.
        imposta(uR"(DataConsegnaObbligata=1 DATA_PREVISTA_CRITERI=[{"categorie":"fresco","data":"%1"}])"_s.arg(
            HelperDate::getDMYnumerico(fraGiorni(3))));
        QCOMPARE(con(0), u"7: "_s + M::m(T::ORDINE_DATA_CONSEGNA_MANCANTE));
        QCOMPARE(con(fraGiorni(1)), errata);
        QCOMPARE(con(fraGiorni(3)), u""_s);
    }

    void theMarginMustReachItsMinimum_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<bool>("conIgnoto");
        QTest::addColumn<bool>("isValido");
        // The order built below sells 10 pieces at 10 and gives 2 more away, each costing 5: 100 -
        // 12 x 5 = 40. Reaching the minimum exactly is enough.
        QTest::newRow("just the amount") << u"ORDINE_MARGINE_IMPORTO=40"_s << false << true;
        QTest::newRow("below the amount") << u"ORDINE_MARGINE_IMPORTO=40.01"_s << false << false;
        // Measured on the cost, not on the sales: 40 / 60 is 66.67 percent, between the 66 here
        // and the 67 of the next case.
        QTest::newRow("a percentage of the cost") << u"ORDINE_MARGINE_PERCENTUALE=66"_s << false << true;
        QTest::newRow("below it") << u"ORDINE_MARGINE_PERCENTUALE=67"_s << false << false;
        // The customer's campo1 holds "50,5", with a decimal comma, and takes precedence over the
        // general minimum of 1, which a margin of 40 would reach.
        QTest::newRow("the customer's own")
            << u"ORDINE_MARGINE_IMPORTO=1 ORDINE_MARGINE_IMPORTO_CAMPO=1"_s << false << false;
        // Campo 2 was not filled in for the customer, so the general 41 applies and 40 falls
        // short.
        QTest::newRow("he has none") << u"ORDINE_MARGINE_IMPORTO=41 ORDINE_MARGINE_IMPORTO_CAMPO=2"_s << false << false;
        // Article B has no cost. By default that lets the order through, even with a minimum far
        // out of reach; the next case turns this off.
        QTest::newRow("an unknown cost") << u"ORDINE_MARGINE_IMPORTO=99"_s << true << true;
        QTest::newRow("which stops it") << u"ORDINE_MARGINE_IMPORTO=1 ORDINE_MARGINE_PROCEDI_SEMPRE=0"_s << true
                                        << false;
        // Leaving B out brings the margin back to 40. Counting it as free of cost would give 50
        // and wrongly pass 41.
        QTest::newRow("or is left out") << u"ORDINE_MARGINE_IMPORTO=41 ORDINE_MARGINE_IGNORA_INVALIDE=1"_s << true
                                        << false;
    }
    void theMarginMustReachItsMinimum()
    {
        QFETCH(QString, impostazioni);
        QFETCH(bool, conIgnoto);
        imposta(impostazioni);
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        // The price under the list code _CU is what the margin takes as the cost of a piece.
        esegui(u"INSERT INTO listini (id, codice, articolo, prezzo) VALUES (1, '_CU', %1, 5)"_s.arg(articolo->getId()));
        // The line at 0 must not count as one of unknown cost, or the cases without article B
        // would pass whatever the minimum.
        ListaDi<RigaOrdine> righe{OrdineProva::riga(articolo, 10, {}, 2),
                                  OrdineProva::rigaFuoriMagazzino(u"gratis"_s, 0)};
        if (conIgnoto)
            righe += OrdineProva::riga(OrdineProva::articolo(u"B"_s, 10), 1);
        const auto ordine = OrdineProva::ordine(
            righe, OrdineProva::cliente(u"Rossi"_s, [](Soggetto &cliente) { cliente.setCampo1(u"50,5"_s); }));
        QTEST(Ordini::isMargineValido(ordine.get()), "isValido");
    }

    void articlesWaitForWhatTheCompanyRequires()
    {
        Preferenze::setPreferenzaBoolean(D::LISTINI_ABILITATI, true);
        imposta(u"ClienteObbligato=1 MULTIAZIENDA_ABILITATO=1 LISTINO_OBBLIGATORIO=1 SEDE_OBBLIGATORIA=1"_s);
        // Starts with no customer. Each answer below names just the first thing missing, in the
        // order customer, company, price list, site, so the steps cannot be swapped.
        Ordini::nuovoOrdine({});
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), M::m(T::ORDINE_SELEZIONA_CLIENTE));
        Ordini::setCliente(*OrdineProva::cliente());
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), M::m(T::ORDINE_SELEZIONA_AZIENDA));
        Ordini::setAzienda(u"01"_s);
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), M::m(T::ORDINE_SELEZIONA_LISTINO));
        Ordini::getOrdine()->setListino(u"L1"_s);
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), M::m(T::ORDINE_SELEZIONA_SEDE));
        Ordini::setSede(OrdineProva::cliente());
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), u""_s);
    }

    void anOldCatalogueTakesNoOrder()
    {
        imposta(u"CATALOGO_SCADUTO_TIMEOUT=%1"_s.arg(3 * HelperDate::MILLISECONDS_PER_DAY));
        // The first entry fixes the type for the whole list: with a plain 0 it would be a pair of
        // int, too narrow for the times that follow. Zero stands for no successful synchronisation
        // yet and counts as expired; with a limit of three days, four days ago is too old and two
        // is not.
        for (const auto &[ultima, isScaduto] :
             {std::pair(qint64(0), true), {fraGiorni(-4), true}, {fraGiorni(-2), false}}) {
            Preferenze::setPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA, double(ultima));
            QCOMPARE(Ordini::isOrdinePossibile(), isScaduto ? M::m(T::ORDINI_CATALOGO_SCADUTO) : u""_s);
        }
    }

    void theBalanceShowsWithTheCreditLimit()
    {
        const auto cliente = OrdineProva::cliente(u"Rossi"_s, [](Soggetto &cliente) { cliente.setFidomax(1000); });
        Ordini::setOrdine(OrdineProva::ordine({}, cliente));
        QCOMPARE(Ordini::getDescrizioneSospeso(), u""_s);
        // The open balance is the total less what was paid, 200 - 50 = 150. The credit limit is
        // already set on the customer but shows only once its setting is on.
        esegui(u"INSERT INTO sospesi (id, soggetto, totale, saldato) VALUES (1, %1, 200, 50)"_s.arg(cliente->getId()));
        QCOMPARE(Ordini::getDescrizioneSospeso(), u"150,00"_s);
        imposta(u"FIDO_ABILITATO=1"_s);
        QCOMPARE(Ordini::getDescrizioneSospeso(), u"150,00 / 1000,00"_s);
    }

    void linesComeInTheConfiguredOrder_data()
    {
        QTest::addColumn<QString>("campo");
        QTest::addColumn<bool>("isInverti");
        QTest::addColumn<QString>("attese");
        QTest::newRow("descending") << u"codice"_s << false << u"CBA"_s;
        QTest::newRow("ascending") << u"codice"_s << true << u"ABC"_s;
        // Compared as texts, "10" comes before "3" and "3" before "9.5", hence A, C, B; as numbers
        // the order would be C, B, A.
        QTest::newRow("numbers as texts") << u"numerico1"_s << true << u"ACB"_s;
        QTest::newRow("without a category last") << u"categoria1descrizione"_s << false << u"ABC"_s;
        // A text that names no known field leaves the lines as they were added: B, A, C.
        QTest::newRow("no field: as stored") << u"1; DROP TABLE righe"_s << false << u"BAC"_s;
    }
    void linesComeInTheConfiguredOrder()
    {
        QFETCH(QString, campo);
        QFETCH(bool, isInverti);
        // The handwritten line adds no code to the joined text, but it takes index 0, so righe[2]
        // below is article A, the only one with a category.
        ListaDi<RigaOrdine> righe{OrdineProva::rigaFuoriMagazzino(u"a mano"_s, 1)};
        for (const std::pair<QString, double> &dati : {std::pair(u"B"_s, 9.5), {u"A"_s, 10}, {u"C"_s, 3}})
            righe += OrdineProva::riga(
                OrdineProva::articolo(dati.first, 1, 22,
                                      [&](Articolo &articolo) { articolo.setNumerico1(dati.second); }),
                1);
        esegui(u"INSERT INTO categorie (id, articolo, livello, categoria) VALUES (1, %1, 1, 'Vini')"_s.arg(
            righe[2]->getIdArticolo()));
        const auto ordine = OrdineProva::ordine(righe);
        ordine->salva();
        Preferenze::setPreferenzaString(D::ORDINA_RIGHE_NUOVO_CAMPO, campo);
        Preferenze::setPreferenzaBoolean(D::ORDINA_RIGHE_NUOVO_INVERTI, isInverti);
        QString codici;
        for (const auto &riga : OrdinamentoRighe::getRigheOrdine(*ordine))
            codici += riga->getCodiceArticolo();
        QTEST(codici, "attese");
    }

    void aTrackingCodeLeadsToAWebPage_data()
    {
        QTest::addColumn<QString>("codice");
        QTest::addColumn<QString>("url");
        // Rule 2 replaces only the matched B1 and keeps the rest of the code, so "-B2" stays at
        // the end of the address.
        QTest::newRow("the first match only") << u"B1-B2"_s << u"https://corriere.example/?c=1-B2"_s;
        QTest::newRow("an address as it came") << u"http://altro.example/7"_s << u"http://altro.example/7"_s;
        // Rule 3 hands back any text with a colon inside, so this case and the next show that the
        // result itself is checked: it needs a web scheme and a host.
        QTest::newRow("a file") << u"file://host/etc/passwd"_s << u""_s;
        QTest::newRow("no host") << u"https:///x"_s << u""_s;
        // Rule 5 would match Z9, but there is no rule 4 and the search ends at the first missing
        // number.
        QTest::newRow("behind the gap") << u"Z9"_s << u""_s;
    }
    void aTrackingCodeLeadsToAWebPage()
    {
        QFETCH(QString, codice);
        // Rule 1 is a lone bracket, not a valid expression, and must not keep rule 2 from being
        // tried. The space closing the first literal separates two settings once the literals are
        // joined.
        imposta(
            uR"(ORDINE_TRACKING_REGEXS_1=( ORDINE_TRACKING_REGEXS_2=B(\d) ORDINE_TRACKING_REGEXR_2=https://corriere.example/?c=$1 )"
            "ORDINE_TRACKING_REGEXS_3=.+:.+ ORDINE_TRACKING_REGEXR_3=$& ORDINE_TRACKING_REGEXS_5=Z ORDINE_TRACKING_REGEXR_5=https://z.example/"_s);
        QTEST(GestoreTracking::getUrl(codice), "url");
    }
};

PROVA(RegoleOrdineTest);
#include "RegoleOrdineTest.moc"
