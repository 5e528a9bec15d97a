/*
 * Checks that an order placed in customer mode takes its prices, shipping, discounts, document
 * type and payments from the company's settings and database, while agent mode mostly keeps what
 * was entered. A typical test fixes the settings, builds an order as an agent would, switches the
 * mode and then brings the order back through the application's own calls before comparing. The
 * mode and the current order in Ordini are shared state, so the moment of the switch is part of
 * each scenario. Data tables pair customer rows with agent rows, which shows that a restriction
 * comes from the mode and not from the settings alone.
 */
#include "control/GestioneProva.h"

#include "common/file/HelperXML.h"
#include "common/rete/HelperURL.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/clienti/Clienti.h"
#include "control/clienti/SospesoOverlay.h"
#include "control/prezzi/Accordo.h"
#include "control/prezzi/RegoleSconto.h"
#include "control/scarico/RegoleSync.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Spedizione.h"

using namespace Qt::StringLiterals;

/// A customer who orders for himself pays what the company's rules say, whatever he typed, saved, copied or reopened.
class OrdiniDelClienteTest : public GestioneProva
{
    Q_OBJECT

    std::shared_ptr<Soggetto> m_cliente;

    // The mode belongs to the application, not to an order, so objects built before the call are
    // read, saved and priced under the new mode after it. Tests use this to prepare as an agent
    // what a customer then reopens.
    static void daCliente(bool isCliente = true)
    {
        Modalita::setModalita(isCliente ? Modalita::MODALITA_CLIENTE : Modalita::MODALITA_AGENTE);
    }

    // Saving the same code twice is meant to work: two calls with PESO, at 7 and 9, give one
    // method two possible costs. The code also serves as the description.
    static void salvaModo(const QString &codice, double costo)
    {
        Spedizione modo;
        modo.setCodice(codice);
        modo.setDescrizione(codice);
        modo.setCostofisso(costo);
        modo.salva();
    }

    // With the default quantity the goods are worth 2 × 10 = 20, the figure on which the
    // percentage shipping rule is worked out. The order belongs to the customer made in init(), so
    // that must have run.
    std::shared_ptr<Ordine> getBozza(double quantita = 2) const
    {
        return OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), quantita)}, m_cliente);
    }

    /// The ways by which an order comes back to the form.
    static std::shared_ptr<Ordine> riapri(const std::shared_ptr<Ordine> &ordine, const QString &modo)
    {
        // Saves first and then makes a freshly read order the current one, so that a value held
        // only by the old object can't pass the test.
        if (modo == u"saved") {
            ordine->salva();
            Ordini::setOrdine(OrdineProva::riletto(*ordine));
        } else if (modo == u"recovered") {
            // Goes through the XML text of the backup copy without touching the database, a second
            // path by which typed values could return.
            const auto recuperato = std::make_shared<Ordine>();
            recuperato->getFromXML(HelperXML::analizza(ordine->getTestoCopia().toUtf8())->child(Ordine::XML_ROOT));
            Ordini::setOrdine(recuperato);
        } else if (modo == u"copied") {
            // No setOrdine() is needed here, because the duplicate becomes the current order by
            // itself. The lines below rely on that.
            Ordini::getDuplicaOrdine(*ordine);
        }
        // The recalculation runs on the current order, whichever branch set it, and not on the
        // argument. Callers must therefore go on with the returned order, since the one they
        // passed in may keep its old amounts.
        Ordini::getOrdine()->ricalcola(false, true);
        return Ordini::getOrdine();
    }

private Q_SLOTS:
    // Qt Test runs this before each data row, so shipping methods, articles and price changes of
    // one row don't add up in the next.
    void init()
    {
        apriAccount();
        // The 10 % discount is behind most expected prices: 10 becomes 9.0, 7 becomes 6.3 and 8
        // becomes 7.2.
        m_cliente = OrdineProva::cliente(u"Rossi"_s, [](Soggetto &cliente) {
            cliente.setIdProposto(u"1"_s);
            cliente.setSconti(u"10"_s);
        });
    }

    void shippingCostsThatWereTypedHoldNoLonger_data()
    {
        // The typed cost is 1 in each row and no company cost equals 1. An expected 1.0 therefore
        // means that the typed cost was kept, and any other number that it was replaced.
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("modo"); // the shipping method
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<double>("costo");
        const QString modi = u"SpeseSpedizioneAbilitate=1 SpedizioniAbilitate=1 "_s;
        const QString regola = u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE "
                               "SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=50"_s;
        QTest::newRow("the method's") << modi << u"CORR"_s << true << 12.0;
        // The typed 1 matches neither of the two PESO costs, 7 and 9, so the first one saved is
        // taken.
        QTest::newRow("with bands of weight") << modi << u"PESO"_s << true << 7.0;
        QTest::newRow("no method") << modi << u""_s << true << 0.0;
        QTest::newRow("one that is gone") << modi << u"X"_s << true << 0.0;
        // Half of the goods' value: 50 % of 2 × 10 is 10.
        QTest::newRow("a rule's") << regola << u""_s << true << 10.0;
        QTest::newRow("an agent's stay") << modi << u"CORR"_s << false << 1.0;
        // Here the method doesn't dictate a cost, so even a customer's order keeps the 1. The next
        // row gets the same result because the method is free text.
        QTest::newRow("methods that set none") << modi + u"SPEDIZIONI_IMPOSTA_COSTO=0"_s << u"CORR"_s << true << 1.0;
        QTest::newRow("a method that is typed") << modi + u"SPEDIZIONI_TESTO_LIBERO=1"_s << u"CORR"_s << true << 1.0;
    }
    void shippingCostsThatWereTypedHoldNoLonger()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, modo);
        QFETCH(bool, cliente);
        imposta(impostazioni);
        salvaModo(u"CORR"_s, 12);
        salvaModo(u"PESO"_s, 7);
        salvaModo(u"PESO"_s, 9);
        for (const QString &via : {u"saved"_s, u"recovered"_s}) {
            // The loop's previous pass may have left customer mode on, and the cost has to be
            // typed as an agent before the mode under test begins.
            daCliente(false);
            const auto ordine = getBozza();
            ordine->setSpedizione(modo);
            ordine->setSpeseSpedizione(1, true);
            ordine->setSpeseSpedizioneManuali(true);
            daCliente(cliente);
            const auto riaperto = riapri(ordine, via);
            QTEST(riaperto->getSpeseSpedizione(), "costo");
            // The manual flag has to follow the amount: still set where the typed 1 survived,
            // cleared where the company's cost took its place. A flag left on a replaced cost
            // would present it as typed.
            QCOMPARE(riaperto->isSpeseSpedizioneManuali(), riaperto->getSpeseSpedizione() == 1);
            // Changing the state and saving again must not bring the typed cost back, so the
            // amount is also compared after another reading.
            riaperto->setStato(u"C"_s);
            riaperto->salva();
            QTEST(OrdineProva::riletto(*riaperto)->getSpeseSpedizione(), "costo");
        }
    }

    void aBandThatHeChoseStays()
    {
        daCliente();
        imposta(u"SpeseSpedizioneAbilitate=1 SpedizioniAbilitate=1"_s);
        salvaModo(u"PESO"_s, 7);
        salvaModo(u"PESO"_s, 9);
        const auto ordine = getBozza();
        // Unlike the typed 1 of the test above, 9 is one of the costs saved for PESO. It counts as
        // a choice between bands and must not fall back to the first one, 7.
        ordine->setSpedizione(u"PESO"_s);
        ordine->setSpeseSpedizione(9);
        QCOMPARE(riapri(ordine, u"saved"_s)->getSpeseSpedizione(), 9.0);
        QCOMPARE(riapri(ordine, u"copied"_s)->getSpeseSpedizione(), 9.0);
    }

    void aCopyCostsWhatItCostsToday_data()
    {
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<QString>("righe");
        QTest::addColumn<double>("merce");
        // For the customer the goods are 2 × 9.90 + 3 × 18.00 = 73.80; with shipping (73.80 + 12)
        // × 1.22 = 104.676, rounded to 104.68. The line discount M50, the free goods, the order's
        // discounts, the payment costs and the typed shipping are all left out.
        QTest::addColumn<double>("ivato");
        // 2 A at 11 and 3 B at 20 less his 10 %, and 12 of shipping, with VAT
        QTest::newRow("a customer's") << true << u"A 2+0 9.90 S10,B 3+0 18.00 S10"_s << 73.8 << 104.68;
        // The agent's copy keeps the old price of A: 2 × 5 + 3 × 20 + 5 = 75, less 10 % is 67.50,
        // less 5 is 62.50. Adding 3 of shipping and 4 of payment costs gives 69.50, and × 1.22
        // makes 84.79.
        QTest::newRow("an agent's") << false << u"A 2+0 5.00 M50,A/Omaggio 1+0 0.00 Q100,B 3+1 20.00 Q0,X 1+0 5.00 Q0"_s
                                    << 62.5 << 84.79;
    }
    void aCopyCostsWhatItCostsToday()
    {
        QFETCH(bool, cliente);
        QFETCH(QString, righe);
        QFETCH(double, merce);
        imposta(u"SpeseSpedizioneAbilitate=1 SpedizioniAbilitate=1 TIPI_DOCUMENTO_ABILITA=1"_s);
        salvaModo(u"CORR"_s, 12);
        const auto a = OrdineProva::articolo(u"A"_s, 10), b = OrdineProva::articolo(u"B"_s, 20),
                   x = OrdineProva::articolo(u"X"_s, 5);
        // The variant "Omaggio" marks a line of free goods. It has the same article as the first
        // line, so the printed variant is what tells the two apart.
        const auto omaggio = OrdineProva::riga(a, 1, u"Q100"_s);
        omaggio->setVariante1(u"Omaggio"_s);
        const auto ordine = OrdineProva::ordine(
            {OrdineProva::riga(a, 2, u"M50"_s), OrdineProva::riga(b, 3, {}, 1), omaggio, OrdineProva::riga(x, 1)},
            m_cliente);
        ordine->setTipoDocumento(u"FI"_s);
        ordine->setSpedizione(u"CORR"_s);
        ordine->setScontoPercentuale(10);
        ordine->setScontoImporto(5);
        ordine->setSpeseSpedizione(3, true);
        ordine->setSpeseSpedizioneManuali(true);
        ordine->setSpesePagamento(4);
        ordine->setNota(u"al piano"_s);
        ordine->salva();
        // The price changes after the order is saved, so the copy shows which one it used: 11 less
        // 10 % is 9.90 for the customer, while the agent's 5.00 is half of the old 10.
        esegui(u"UPDATE articoli SET prezzo = 11 WHERE codice = 'A'"_s);
        esegui(u"UPDATE articoli SET nascosto = 1 WHERE codice = 'X'"_s); // gone, but for this order
        daCliente(cliente);

        const auto copia = Ordini::getDuplicaOrdine(*OrdineProva::riletto(*ordine));
        QStringList trovate;
        for (const std::shared_ptr<RigaOrdine> &riga : copia->getRighe(false)) {
            const QString variante = riga->getVariante1().isEmpty() ? u""_s : u'/' + riga->getVariante1();
            trovate += u"%1%2 %3+%4 %5 %6"_s.arg(riga->getCodiceArticolo(), variante)
                           .arg(riga->getQuantita())
                           .arg(riga->getQuantitaOmaggio())
                           .arg(riga->getPrezzoUnitarioScontato(), 0, 'f', 2)
                           .arg(riga->getSconti());
        }
        // Sorting makes the comparison independent of the order of the lines. A space sorts before
        // a slash, so plain A comes ahead of A/Omaggio.
        trovate.sort();
        QCOMPARE(trovate.join(u','), righe);
        QCOMPARE(copia->getTotaleScontato(), merce);
        QTEST(copia->getTotaleIvato(), "ivato");
        // The customer's copy turns into a plain order even though the source was an FI document
        // and document types are enabled.
        QCOMPARE(copia->getTipoDocumento(), cliente ? u"OR"_s : u"FI"_s);
        QCOMPARE(copia->getNota() + copia->getSpedizione(), u"al pianoCORR"_s);
    }

    void aCopyHoldsWhatIsOnSale_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("articoli"); // code and group; "-" marks a hidden one, "*" a free one
        QTest::addColumn<QString>("copiati");
        const QString pacchetti = u"ARTICOLI_PACCHETTO=1 ARTICOLI_PACCHETTO_NASCOSTI=1"_s;
        QTest::newRow("gone") << u""_s << u"A -B"_s << u"A"_s;
        // B is hidden but shares BOX7 with A, which is on sale, so it is copied along. C has no
        // group and D's group has no visible article in the order, so both are dropped.
        QTest::newRow("a deposit with its crate") << pacchetti << u"A/BOX7,1 -B/BOX7,2 -C -D/BOX8,1"_s << u"A B"_s;
        // The only visible member of BOX7 is a free line, which isn't copied, so nothing is left
        // to bring the hidden A and B along.
        QTest::newRow("without it") << pacchetti << u"-A/BOX7,1 -B/BOX7,2 *C/BOX7,1 D"_s << u"D"_s;
        QTest::newRow("where hidden ones aren't sold")
            << u"ARTICOLI_PACCHETTO=1"_s << u"A/BOX7,1 -B/BOX7,2"_s << u"A"_s;
        // S is on sale, so its hidden components B and C stay although the line of S itself is
        // free and is dropped. D is listed without a quantity and A isn't listed at all, so
        // neither is copied.
        QTest::newRow("components") << u"VARIANTI_GRUPPO=1"_s << u"*S/B=2|C=1|D -A -B -C -D"_s << u"B C"_s;
        QTest::newRow("of a set that is gone") << u"VARIANTI_GRUPPO=1"_s << u"-S/B=2 -B A"_s << u"A"_s;
        QTest::newRow("where all are shown") << u"ARTICOLI_MOSTRA_NASCOSTI_SEMPRE=1"_s << u"-A -B"_s << u"A B"_s;
    }
    void aCopyHoldsWhatIsOnSale()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, articoli);
        imposta(impostazioni);
        ListaDi<RigaOrdine> righe;
        for (const QString &voce : articoli.split(u' ')) {
            // The markers are stripped from the code only; the tests on the first character below
            // still read the whole entry. Everything after the first slash is the group, and
            // entries are split at spaces, so a group can't contain one.
            const auto articolo = OrdineProva::articolo(voce.section(u'/', 0, 0).remove(u'-').remove(u'*'), 10, 22,
                                                        [&voce](Articolo &nuovo) {
                                                            nuovo.setGruppo(voce.section(u'/', 1));
                                                            nuovo.setNascosto(voce.startsWith(u'-'));
                                                        });
            righe += OrdineProva::riga(articolo, 2);
            if (voce.startsWith(u'*'))
                righe.last()->setVariante1(u"Omaggio"_s);
        }
        const auto ordine = OrdineProva::ordine(righe, m_cliente);
        ordine->salva();
        daCliente();
        QStringList copiati;
        for (const auto &riga : Ordini::getDuplicaOrdine(*OrdineProva::riletto(*ordine))->getRighe(false)) {
            copiati += riga->getCodiceArticolo();
            // Each copied line costs 10 less the customer's 10 %, including hidden articles that
            // came along with others.
            QCOMPARE(riga->getPrezzoUnitarioScontato(), 9.0);
        }
        copiati.sort();
        QTEST(copiati.join(u' '), "copiati");
    }

    void goodsThatHeNamedByAnArticlesCodeAreNotOrdered_data()
    {
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<QString>("rifiuto");
        QTest::newRow("a customer") << true << u"a 1: "_s + M::m(T::FUORI_MAGAZZINO_CODICE_ARTICOLO);
        QTest::newRow("an agent") << false << u""_s;
    }
    void goodsThatHeNamedByAnArticlesCodeAreNotOrdered()
    {
        QFETCH(bool, cliente);
        imposta(u"FUORI_MAGAZZINO=1 FUORI_MAGAZZINO_CLIENTE=1"_s);
        const auto ordine = getBozza();
        const auto libera = OrdineProva::rigaFuoriMagazzino(u"Tè"_s, 0.01);
        // The code typed as "a 1" has to be recognised as article A1, so the comparison must
        // overlook case and spaces.
        libera->setCodiceForzato(u"a 1"_s);
        ordine->setRigheFuoriMagazzino({libera});
        ordine->salva();
        // The article is created after the order was saved, so the clash can only be found when
        // the order is reopened or copied.
        OrdineProva::articolo(u"A1"_s, 30); // an Update brought it
        daCliente(cliente);
        for (const QString &via : {u"saved"_s, u"copied"_s}) {
            const auto riaperto = riapri(OrdineProva::riletto(*ordine), via);
            riaperto->getNumeroOrdine();
            // isOrdineSalvabile() gives the reason for a refusal, and an empty text means that the
            // order may be saved.
            QTEST(riaperto->isOrdineSalvabile(), "rifiuto");
        }
    }

    void hisFirstPriceListHoldsUntilHeChooses_data()
    {
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<QString>("listini");
        QTest::addColumn<QString>("primo");
        QTest::addColumn<double>("prezzo");
        // List L1 holds 7, less 10 % is 6.3; L2 holds 8, which gives 7.2. With no list chosen, the
        // agent's row starts from the article's own 10 and gets 9.0.
        QTest::newRow("a customer's") << true << u"L1,L2"_s << u"L1"_s << 6.3;
        QTest::newRow("his only one") << true << u"L2"_s << u"L2"_s << 7.2;
        QTest::newRow("an agent chooses") << false << u"L1,L2"_s << u""_s << 9.0;
    }
    void hisFirstPriceListHoldsUntilHeChooses()
    {
        QFETCH(bool, cliente);
        QFETCH(QString, listini);
        imposta(u"ListiniAbilitati=1 LISTINI_MULTIPLI_CLIENTE=1"_s);
        m_cliente->setListino(listini);
        m_cliente->salva();
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        for (const QString &voce : {u"'L1', 7"_s, u"'L2', 8"_s}) {
            // Each entry fills two columns, the list's code and the price. MAX without grouping
            // returns one row even from an empty table, where IFNULL turns its null into 0, so the
            // first id is 1.
            esegui(
                u"INSERT INTO listini (id, articolo, codice, prezzo, quantita) SELECT IFNULL(MAX(id), 0) + 1, %1, %2, 0 FROM listini"_s
                    .arg(articolo->getId(), voce));
        }
        daCliente(cliente);
        Ordini::nuovoOrdine({});
        Ordini::setCliente(*m_cliente);
        Ordini::getOrdine()->setRighe({OrdineProva::riga(articolo, 1)});
        // The line was built without regard to the price list, so it is repriced once the order
        // has its customer and lines.
        AggiuntaOrdine::riprezzaRighe();
        const auto getPrezzo = [] { return Ordini::getOrdine()->getRighe(false).first()->getPrezzoUnitarioScontato(); };
        QTEST(Ordini::getOrdine()->getListino(), "primo");
        QTEST(getPrezzo(), "prezzo");
        Ordini::setListino(u"L2"_s);
        // Choosing a list reprices the lines already in the order, with no further call to
        // riprezzaRighe().
        QCOMPARE(getPrezzo(), 7.2);
    }

    void theDefaultDiscountIsForThoseWhomAgentsEnter()
    {
        imposta(u"SCONTO_PREDEFINITO_CLIENTE=15"_s);
        // The discount is read while the mode isn't yet the customer's. The same setting then has
        // to give an empty discount to a person created in customer mode.
        QCOMPARE(Soggetto().getSconti(), u"15"_s);
        daCliente();
        QCOMPARE(Soggetto().getSconti(), u""_s);
    }

    void anOfferThatHasEndedDoesntComeBack_data()
    {
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<int>("server"); // the company's day at the last Update, from today; -1: unknown
        QTest::addColumn<int>("dispositivo"); // and the device's
        QTest::addColumn<int>("offerte"); // one ends tomorrow
        QTest::newRow("the date is right") << true << 0 << 0 << 1;
        // The offer ends tomorrow, and the last Update is known to have happened five days ahead
        // of the device's present clock. For a customer the later day counts, so the offer is
        // over.
        QTest::newRow("set back after the Update") << true << 5 << 5 << 0;
        QTest::newRow("and before it") << true << 5 << 0 << 0;
        // The server's day wins over the device's: the device recorded five days ahead, but the
        // company's date was today, so the offer still holds.
        QTest::newRow("ahead by mistake at the Update") << true << 0 << 5 << 1;
        // Without a server date the day recorded by the device is all there is, and five days
        // ahead ends the offer.
        QTest::newRow("after an Update of an older database") << true << -1 << 5 << 0;
        QTest::newRow("an agent's device") << false << 5 << 5 << 1;
    }
    void anOfferThatHasEndedDoesntComeBack()
    {
        QFETCH(bool, cliente);
        QFETCH(int, server);
        QFETCH(int, dispositivo);
        QFETCH(int, offerte);
        OrdineProva::articolo(u"A"_s, 10);
        Sconto offerta;
        offerta.setArticolo(u"A"_s);
        offerta.setSconti(u"50"_s);
        offerta.setDataFine(fraGiorni(1));
        offerta.salva();
        if (server >= 0) {
            ServerProva azienda;
            // The company's day travels in the Date header of an HTTP reply, so the test serves
            // one with the wanted day instead of changing the clock.
            const QByteArray data = ServerProva::getDataHTTP(QDateTime::currentDateTimeUtc().addDays(server));
            azienda.setRisposta(u"/catalogo"_s, {.corpo = "<r/>", .intestazioni = {{"Date", data}}});
            HelperURL(ascolta().dati<QString>([this](const QString &testo) {
                m_esiti += testo;
            })).getStringdaUrl(azienda.url(u"/catalogo"_s));
            // The request is asynchronous. Waiting for the body makes sure that the reply has
            // arrived before the Update is noted as successful.
            QTRY_COMPARE(m_esiti, QStringList{u"<r/>"_s});
            RegoleSync::notificaInizioSync();
            RegoleSync::notaRiuscita();
        }
        // Written after the simulated Update, so that the row's value stands whatever day that
        // Update recorded.
        Preferenze::setPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA, double(fraGiorni(dispositivo)));
        daCliente(cliente);
        QCOMPARE(RegoleSconto::getScontiArticolo(u"A"_s).size(), offerte);
        // The category of discounted articles has to agree with the price rules, or it would show
        // an offer that no longer applies.
        QCOMPARE(GestoreCategorie::getImageDescriptor({M::m(T::CATEGORIA_SCONTI)})->size(), offerte);
    }

    void hisDocumentsBecomeOrdersAlone_data()
    {
        QTest::addColumn<QString>("tipi");
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<bool>("atteso");
        QTest::newRow("a quote") << u"PR,OR"_s << true << true;
        // The setting pairs a source type with a target. A customer may turn PR into OR, but not
        // into FI, although the company's setting allows it.
        QTest::newRow("an invoice") << u"PR,FI"_s << true << false;
        QTest::newRow("an agent's") << u"PR,FI"_s << false << true;
    }
    void hisDocumentsBecomeOrdersAlone()
    {
        QFETCH(QString, tipi);
        QFETCH(bool, cliente);
        QFETCH(bool, atteso);
        imposta(u"ORDINI_TRASFORMA="_s + tipi);
        const auto ordine = getBozza();
        ordine->setTipoDocumento(u"PR"_s);
        ordine->salva();
        daCliente(cliente);
        Ordini::setOrdine(ordine);
        QCOMPARE(Ordini::isTrasformabile(), atteso);
        // Asking isTrasformabile() isn't enough: the conversion itself must refuse too, and leave
        // the document as PR.
        if (!atteso)
            QVERIFY_THROWS_EXCEPTION(EccezioneUtente, Ordini::trasforma());
        QCOMPARE(ordine->getTipoDocumento(), u"PR"_s);
        Ordini::nuovoOrdine({}, u"FI"_s);
        QCOMPARE(Ordini::getOrdine()->getTipoDocumento(), cliente ? u"OR"_s : u"FI"_s);
    }

    /// Neither what an older database let him write, nor a down payment.
    void nothingOfHisCountsAsPaid()
    {
        imposta(u"INCASSI_ABILITATI=1 INCASSI_SU_ESTRATTO=1 ACCONTO_DURANTE_ORDINE=1 VISITE_INVIA=1 "
                "VISITE_INVIA_ORDINI=1"_s);
        const auto incasso = std::make_shared<Visita>();
        incasso->setIdSoggetto(m_cliente->getId());
        incasso->setAcconto(30);
        incasso->setDataEffettiva(fraGiorni(0));
        incasso->setCampi(uR"({"1":30})"_s);
        incasso->salva();
        const auto ordine = getBozza();
        // The order's down payment of 20 is held by its visit. With the separate collection of 30
        // it makes the 50 expected below, and two visits to send.
        ordine->getVisita()->setAcconto(20);
        ordine->setStato(u"C"_s);
        ordine->salva();
        // A new statement is built at each call, so the total is worked out under the mode in
        // force at that moment.
        const auto getPagato = [this] {
            SospesoOverlay estratto;
            estratto.inizializza(m_cliente.get(), true);
            return estratto.getTotaleAvere();
        };
        QCOMPARE(Visita::getVisiteDaInviare().size(), 2);
        QCOMPARE(getPagato(), 50.0);

        daCliente();
        // The settings still enable collections; customer mode alone has to turn these flags off.
        QVERIFY(!PreferenzeStatiche::isIncassi && !PreferenzeStatiche::isVisiteView);
        QCOMPARE(Visita::getVisiteDaInviare().size(), 0);
        QCOMPARE(getPagato(), 0.0);
        const auto salvato = OrdineProva::riletto(*ordine);
        QCOMPARE(salvato->getAcconto(), 0.0);
        QVERIFY(!salvato->getVisita()->toObject().contains("acc"_L1));
        QVERIFY(!incasso->isIncassoSalvabile());
        // Saved while its down payment reads as 0. The agent's total must still be 30 + 20 = 50
        // afterwards, so this save must not overwrite the stored 20.
        salvato->salva();
        daCliente(false);
        QCOMPARE(getPagato(), 50.0); // an agent's money outlives a change of mode
    }

    void theFieldsWithAmountsAreTheCompanys_data()
    {
        QTest::addColumn<QString>("impostazione");
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<bool>("riservato");
        QTest::newRow("a shipping table") << u"SPEDIZIONE_GESTORE_IMPORTO_CUSTOM=2"_s << true << true;
        QTest::newRow("shipping costs") << u"SPEDIZIONE_GESTORE_CAMPO_NUMERO=2"_s << true << true;
        QTest::newRow("what he bought before") << u"CANVASS_CAMPO_RISULTATO=campo2"_s << true << true;
        QTest::newRow("the least margin") << u"ORDINE_MARGINE_PERCENTUALE_CAMPO=2"_s << true << true;
        // The rule points to field 1 here, so field 2 stays the customer's to fill in.
        QTest::newRow("another field") << u"SPEDIZIONE_GESTORE_CAMPO_NUMERO=1"_s << true << false;
        QTest::newRow("an agent") << u"SPEDIZIONE_GESTORE_CAMPO_NUMERO=2"_s << false << false;
    }
    void theFieldsWithAmountsAreTheCompanys()
    {
        QFETCH(QString, impostazione);
        QFETCH(bool, cliente);
        QFETCH(bool, riservato);
        imposta(impostazione + u" CLIENTE_CAMPO_OBBLIGATO_CLIENTE_CAMPO2=1"_s);
        daCliente(cliente);
        QCOMPARE(Clienti::isCampoRiservato(T::CLIENTE_CAMPO2), riservato);
        // Saving an order asks for what is missing: not for this, which would otherwise keep him from ordering.
        const QList<DatoMancante> mancanti = Clienti::getDatiMancanti(m_cliente.get(), false);
        // The field is compulsory by the settings, so it is listed as missing once, unless it is
        // reserved.
        QCOMPARE(std::ranges::count(mancanti, T::CLIENTE_CAMPO2.toString(), &DatoMancante::codice), riservato ? 0 : 1);
        // Writes the value directly, as if the form had offered the field. A reserved field has to
        // ignore it, which is checked on the customer read back by the id proposed in init().
        Clienti::setDatiMancanti(*m_cliente, {{T::CLIENTE_CAMPO2.toString(), {}, u"0=0"_s}});
        QCOMPARE(Clienti::getFromId(u"1"_s)->getCampo2(), riservato ? u""_s : u"0=0"_s);
    }
};

// The class with Q_OBJECT is defined in a .cpp file, so the moc output is included after it;
// without that its meta-object functions would be undefined at link time.
PROVA(OrdiniDelClienteTest);
#include "OrdiniDelClienteTest.moc"
