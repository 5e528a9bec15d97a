#include "control/GestioneProva.h"

#include "control/aggiunta/AggiuntaOrdine.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/TesseraProva.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"

using namespace Qt::StringLiterals;

class OrdineCorrenteTest : public GestioneProva
{
    Q_OBJECT

    static std::shared_ptr<Soggetto> cliente(const QString &listino, const QString &pagamento = {})
    {
        return OrdineProva::cliente(u"Rossi"_s, [&](Soggetto &cliente) {
            cliente.setListino(listino);
            cliente.setPagamento(pagamento);
        });
    }
    static std::shared_ptr<Ordine> nuovoPer(const Soggetto &cliente)
    {
        Ordini::nuovoOrdine({});
        Ordini::setCliente(cliente);
        return Ordini::getOrdine();
    }
    static void prezza(const QString &articolo, const QString &listino, int prezzo)
    {
        esegui(u"INSERT INTO listini (articolo, codice, soggetto, quantita, prezzo)"
               " SELECT id, '%1', 0, 0, %2 FROM articoli WHERE codice = '%3'"_s.arg(listino)
                   .arg(prezzo)
                   .arg(articolo));
    }
    static QString consentiti() { return Ordini::filtraListiniString({u"L3"_s, u"L2"_s, u"L1"_s}).join(u' '); }

private Q_SLOTS:
    void init() { apriAccount(); }

    void theCustomerBringsHisPriceLists_data()
    {
        QTest::addColumn<bool>("isMultipli");
        QTest::addColumn<QString>("suoi");
        QTest::addColumn<QString>("listino");
        QTest::addColumn<QString>("offerti");
        QTest::newRow("two to choose from") << true << u"L1,L2"_s << u""_s << u"L2 L1"_s;
        QTest::newRow("one") << true << u"L2"_s << u"L2"_s << u"L2"_s;
        QTest::newRow("none") << true << u""_s << u"BASE"_s << u"L3 L2 L1"_s;
        QTest::newRow("one for each customer") << false << u"L1,L2"_s << u"L1,L2"_s << u"L3 L2 L1"_s;
    }
    void theCustomerBringsHisPriceLists()
    {
        QFETCH(bool, isMultipli);
        QFETCH(QString, suoi);
        Preferenze::setPreferenzaBoolean(D::LISTINI_ABILITATI, true);
        Preferenze::setPreferenzaBoolean(D::LISTINI_MULTIPLI_CLIENTE, isMultipli);
        imposta(u"LISTINO_DEFAULT=BASE"_s);
        nuovoPer(*cliente(u"L3"_s));
        Ordini::setCliente(*cliente(suoi));
        QTEST(Ordini::getCodiceListinoCorrente(), "listino");
        QTEST(consentiti(), "offerti");
    }

    void anOrderLeavesAPriceListThatTheCompanyHasGivenUp_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("suoi");
        QTest::addColumn<QString>("scelto");
        QTest::addColumn<QString>("atteso");
        QTest::addColumn<double>("prezzo");
        const auto caso = [](const char *nome, const QString &scelto, const QString &atteso, double prezzo,
                             const QString &impostazioni = {}, const QString &suoi = u"L26"_s) {
            QTest::newRow(nome) << impostazioni << suoi << scelto << atteso << prezzo;
        };
        caso("another name, and a price that was forgotten", u""_s, u"L27"_s, 9);
        caso("chosen and still there", u"OUTLET"_s, u"OUTLET"_s, 7);
        caso("chosen and gone", u"SALE"_s, u"L27"_s, 9);
        caso("chosen, and only what is out of the catalogue has a price left", u"OLD"_s, u"L27"_s, 9);
        caso("chosen, and all at 0: samples", u"ZERO"_s, u"ZERO"_s, 0);
        caso("another name, and the old one is all at 0", u""_s, u"L27"_s, 9, {}, u"ZERO"_s);
        caso("several that stand in for each other", u""_s, u"OUTLET,L27"_s, 9, u"LISTINI_MULTIPLI_FALLBACK=1"_s,
             u"OUTLET,L26"_s);
        caso("the same, when orders didn't tell who had chosen them", u"OUTLET,SALE"_s, u"OUTLET,L27"_s, 9,
             u"LISTINI_MULTIPLI_FALLBACK=1"_s, u"OUTLET,L26"_s);
        caso("the user chooses anew", u"L26"_s, u""_s, 10, u"LISTINI_MULTIPLI_CLIENTE=1"_s, u"L26,OUTLET"_s);
        caso("one of his own, which nobody else has", u"OUTLET"_s, u"OUTLET"_s, 7, u"LISTINI_MULTIPLI_CLIENTE=1"_s,
             u"L26,OUTLET"_s);
        caso("nobody's any more, but whole", u""_s, u"WHOLE"_s, 6, {}, u"WHOLE"_s);
        caso("in discount rules alone", u"RULES"_s, u"RULES"_s, 0);
        caso("in variants alone", u"SIZES"_s, u"SIZES"_s, 0, u"VARIANTI_LISTINI=1"_s);
    }
    /// What is added would cost 0.
    void anOrderLeavesAPriceListThatTheCompanyHasGivenUp()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, suoi);
        QFETCH(QString, scelto);
        QFETCH(QString, atteso);
        imposta(u"ListiniAbilitati=1 "_s + impostazioni);
        for (const QString &codice : {u"A"_s, u"B"_s})
            OrdineProva::articolo(codice, 10);
        prezza(u"A"_s, u"L26"_s, 8);
        OrdineProva::articolo(u"C"_s, 10, 22, [](Articolo &vecchio) { vecchio.setNascosto(true); });
        prezza(u"C"_s, u"OLD"_s, 8);
        const auto ordine = nuovoPer(*cliente(suoi));
        if (!scelto.isEmpty())
            Ordini::setListino(scelto);
        const QString listino = ordine->getListino();
        ordine->setStato(u"C"_s);
        ordine->salva();

        for (const QString &codice : {u"L26"_s, u"WHOLE"_s, u"ZERO"_s})
            esegui(u"UPDATE soggetti SET listino = REPLACE(listino, '%1', 'L27')"_s.arg(codice));
        esegui(u"INSERT INTO sconti (id, gruppo) VALUES (1, 'xli_RULES')"_s);
        esegui(u"INSERT INTO varianti (id, articolo, listini) VALUES (1, 1, 'L27=5;SIZES=6')"_s);
        Ordini::setOrdine(OrdineProva::riletto(*ordine));
        QCOMPARE(Ordini::getCodiceListinoCorrente(), listino); // half an Update: nothing has the new one's prices yet
        prezza(u"B"_s, u"L27"_s, 9);
        prezza(u"B"_s, u"OUTLET"_s, 7);
        prezza(u"B"_s, u"WHOLE"_s, 6);
        prezza(u"B"_s, u"ZERO"_s, 0);
        Ordini::lasciaListinoSparito();
        QCOMPARE(Ordini::getCodiceListinoCorrente(), atteso);
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), atteso.isEmpty() ? M::m(T::ORDINE_SELEZIONA_LISTINO) : u""_s);
        QCOMPARE(Ordini::getOrdine()->getListino(), listino);
        QVERIFY(!Ordini::isNecessarioSalvataggio(*Ordini::getOrdine())); // whoever only looks at it

        AggiuntaOrdine::aggiungiID(getTessera(u"B"_s), 1);
        QTEST(Ordini::getRigheAttuali().first()->getPrezzo(), "prezzo");
        QCOMPARE(Ordini::getOrdine()->getListino(), listino);
        const auto copia = Ordini::getDuplicaOrdine(*Ordini::getOrdine()); // a new order
        QCOMPARE(copia->getListino(), scelto.isEmpty() ? atteso : listino);
    }

    void anOrderStaysInPriceListsThatPriceAllOfItsCustomersNewOnes_data()
    {
        QTest::addColumn<QString>("prima");
        QTest::addColumn<QString>("poi");
        QTest::newRow("fewer") << u"OUTLET,L26"_s << u"OUTLET"_s;
        QTest::newRow("none: standard prices") << u"L26"_s << u""_s;
        QTest::newRow("one that an Update has left without prices") << u"L26"_s << u"RULES"_s;
    }
    void anOrderStaysInPriceListsThatPriceAllOfItsCustomersNewOnes()
    {
        QFETCH(QString, prima);
        QFETCH(QString, poi);
        imposta(u"ListiniAbilitati=1 LISTINI_MULTIPLI_FALLBACK=1"_s);
        for (const QString &codice : {u"A"_s, u"B"_s}) {
            OrdineProva::articolo(codice, 10);
            prezza(codice, u"L26"_s, 8);
        }
        prezza(u"A"_s, u"OUTLET"_s, 7);
        const auto ordine = nuovoPer(*cliente(prima));
        ordine->salva();
        esegui(u"UPDATE soggetti SET listino = '%1'"_s.arg(poi));
        esegui(u"INSERT INTO sconti (id, gruppo) VALUES (1, 'xli_RULES')"_s);
        Ordini::setOrdine(OrdineProva::riletto(*ordine));
        AggiuntaOrdine::aggiungiID(getTessera(u"B"_s), 1);
        QCOMPARE(Ordini::getRigheAttuali().first()->getPrezzo(), 8.0);
        QCOMPARE(Ordini::getOrdine()->getListino(), prima);
    }

    /// Customers are "name/VAT number/price list/town". The first is hidden, with his old code.
    void aDraftGoesOnInThePriceListOfItsCustomersNewCode_data()
    {
        QTest::addColumn<QString>("clienti");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("by his name") << u"Rossi/1/L1 ROSSI/1/L2 Verdi/1/L3"_s << u"L2"_s;
        QTest::newRow("now at standard prices") << u"Rossi/1/L1 Rossi/1/"_s << u""_s;
        QTest::newRow("renamed, and his list is gone") << u"Rossi/1/GONE Verdi/1/L2"_s << u"L2"_s;
        QTest::newRow("half a catalogue") << u"Rossi/1/GONE Verdi/1/GONE2"_s << u"GONE"_s;
        QTest::newRow("closed, beside another shop") << u"Rossi/1/L1 Verdi/1/L2"_s << u"L1"_s;
        QTest::newRow("closed, beside one with a list") << u"Rossi/1/ Verdi/1/L2"_s << u""_s;
        QTest::newRow("closed, and the chain's other shop") << u"Rossi/1/L1 Rossi/1/L2/Bari"_s << u"L1"_s;
        QTest::newRow("his list is gone, beside the chain's other shop")
            << u"Rossi/1/GONE Rossi/1/L2 Rossi/1/L1/Bari"_s << u"L2"_s;
        QTest::newRow("moved, and his list is gone") << u"Rossi/1/GONE Rossi/1/L2/Bari Verdi/1/L1"_s << u"L2"_s;
        QTest::newRow("either of two") << u"Rossi/1/GONE Rossi/1/L2 Rossi/1/"_s << u"GONE"_s;
        QTest::newRow("another private person") << u"Rossi/00000000000/GONE Verdi/00000000000/L2"_s << u"GONE"_s;
        QTest::newRow("a private person") << u"Rossi/00000000000/L1/Bari/1 Rossi/00000000000/L2/Bari/1"_s << u"L2"_s;
        QTest::newRow("his namesake in town") << u"Rossi/00000000000/L1/Bari Rossi/00000000000/L2/Bari"_s << u"L1"_s;
        QTest::newRow("another one of his name") << u"Rossi/00000000000/L1 Rossi/00000000000/L2"_s << u"L1"_s;
    }
    void aDraftGoesOnInThePriceListOfItsCustomersNewCode()
    {
        QFETCH(QString, clienti);
        OrdineProva::articolo(u"A"_s, 10);
        prezza(u"A"_s, u"L1"_s, 8);
        prezza(u"A"_s, u"L2"_s, 7);
        ListaDi<Soggetto> salvati;
        for (const QString &testo : clienti.split(u' ')) {
            salvati += OrdineProva::cliente(testo.section(u'/', 0, 0), [&](Soggetto &cliente) {
                cliente.setCodice(QString::number(salvati.size()));
                cliente.setPartitaIva(testo.section(u'/', 1, 1));
                cliente.setListino(testo.section(u'/', 2, 2));
                cliente.setComune(testo.section(u'/', 3, 3));
                cliente.setIndirizzo(testo.section(u'/', 4));
            });
        }
        const auto ordine = nuovoPer(*salvati.first());
        salvati.first()->nascondi();
        Ordini::lasciaListinoSparito();
        QTEST(QString(ordine->getCliente()->getListino()), "atteso");
    }

    void aDraftLeavesAShippingMethodWithTheListThatHadIt()
    {
        imposta(u"ListiniAbilitati=1 SpeseSpedizioneAbilitate=1"_s);
        OrdineProva::articolo(u"A"_s, 10);
        prezza(u"A"_s, u"L1"_s, 8);
        const auto ordine = nuovoPer(*cliente(u"L1"_s));
        AggiuntaOrdine::aggiungiID(getTessera(u"A"_s), 1);
        Spedizione modo;
        modo.setCodice(u"CORRIERE"_s);
        modo.setCostofisso(5);
        modo.setListini(u"L1"_s);
        modo.salva();
        Ordini::setSpedizione(*ordine, modo);
        ordine->ricalcola(false);
        QCOMPARE(ordine->getTotaleImponibile(), 13.0);
        ordine->salva();
        esegui(u"UPDATE listini SET codice = 'L2'"_s);
        esegui(u"UPDATE soggetti SET listino = 'L2'"_s);
        Ordini::lasciaListinoSparito();
        QCOMPARE(Ordini::getCodiceListinoCorrente(), u"L2"_s);
        QCOMPARE(ordine->getSpedizione(), u""_s);
        QCOMPARE(ordine->getTotaleImponibile(), 8.0);

        for (const bool isFirmato : {true, false}) { // what was accepted stays
            const auto accettato = OrdineProva::riletto(*ordine);
            accettato->setFirma1(isFirmato ? u"aW8="_s : u""_s);
            accettato->setStato(isFirmato ? u"B"_s : u"C"_s);
            accettato->salva();
            Ordini::setOrdine(OrdineProva::riletto(*accettato));
            QCOMPARE(Ordini::getCodiceListinoCorrente(), u"L2"_s);
            QCOMPARE(Ordini::getOrdine()->getSpedizione(), u"CORRIERE"_s);
            QCOMPARE(Ordini::getOrdine()->getTotaleImponibile(), 13.0);
        }
    }

    void nobodyIsAskedForAPriceListThatHeCannotChoose()
    {
        imposta(u"ListiniAbilitati=1 LISTINI_MULTIPLI_CLIENTE=1"_s);
        nuovoPer(*cliente(u"RULES,MORE"_s));
        Ordini::setListino(u"L26"_s);
        esegui(u"INSERT INTO sconti (id, gruppo) VALUES (1, 'xli_RULES')"_s);
        Ordini::lasciaListinoSparito();
        QCOMPARE(Ordini::getCodiceListinoCorrente(), u""_s);
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), u""_s);
    }

    void aChosenPriceListThatWasMissingForOneUpdateIsBack()
    {
        imposta(u"ListiniAbilitati=1"_s);
        for (const QString &codice : {u"A"_s, u"B"_s})
            OrdineProva::articolo(codice, 10);
        prezza(u"B"_s, u"L1"_s, 9);
        nuovoPer(*cliente(u"L1"_s));
        Ordini::setListino(u"OUTLET"_s);
        AggiuntaOrdine::aggiungiID(getTessera(u"B"_s), 1); // which it doesn't price
        Ordini::lasciaListinoSparito();
        QCOMPARE(Ordini::getCodiceListinoCorrente(), u"L1"_s);
        AggiuntaOrdine::aggiungiID(getTessera(u"B"_s), 1);
        AggiuntaOrdine::aggiungiID(getTessera(u"A"_s), 1); // which the customer's doesn't price
        Ordini::getOrdine()->salva();
        prezza(u"A"_s, u"OUTLET"_s, 6);
        prezza(u"B"_s, u"OUTLET"_s, 7);
        Ordini::setOrdine(OrdineProva::riletto(*Ordini::getOrdine()));
        QCOMPARE(Ordini::getCodiceListinoCorrente(), u"OUTLET"_s);
        QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), 2 * 9.0 + 6);
    }

    void aCustomerWhoseListsGetOtherNamesMeanwhileIsAskedForOne()
    {
        imposta(u"ListiniAbilitati=1 LISTINI_MULTIPLI_CLIENTE=1"_s);
        OrdineProva::articolo(u"B"_s, 10);
        prezza(u"B"_s, u"L26"_s, 8);
        nuovoPer(*cliente(u"L26,OUTLET"_s));
        Ordini::setListino(u"L26"_s);
        esegui(u"UPDATE soggetti SET listino = 'L27,SALE'"_s);
        esegui(u"UPDATE listini SET codice = 'L27'"_s);
        Ordini::lasciaListinoSparito();
        QCOMPARE(Ordini::isAggiungiArticoliPossibile(), M::m(T::ORDINE_SELEZIONA_LISTINO));
    }

    void aCustomerWhoWasOnScreenDuringAnUpdateHasHisNewPriceList()
    {
        imposta(u"ListiniAbilitati=1"_s);
        OrdineProva::articolo(u"B"_s, 10);
        const auto mostrato = cliente(u"L26"_s);
        esegui(u"UPDATE soggetti SET listino = 'L27'"_s);
        prezza(u"B"_s, u"L27"_s, 9);
        nuovoPer(*mostrato);
        AggiuntaOrdine::aggiungiID(getTessera(u"B"_s), 1);
        QCOMPARE(Ordini::getRigheAttuali().first()->getPrezzo(), 9.0);
    }

    void aCustomersNewVatRateHoldsFromTheUpdateOn()
    {
        OrdineProva::articolo(u"A"_s, 10);
        nuovoPer(*cliente(u""_s));
        esegui(u"UPDATE soggetti SET aliquota = 4"_s);
        Ordini::lasciaListinoSparito();
        AggiuntaOrdine::aggiungiID(getTessera(u"A"_s), 1);
        QCOMPARE(Ordini::getRigheAttuali().first()->getAliquotaIva(), 4.0);
    }

    void whatNobodyHasAcceptedIsTaxedByTodaysRates_data()
    {
        const QString articoli = u"UPDATE articoli SET aliquotaiva = 10"_s;
        QTest::addColumn<QString>("stato");
        QTest::addColumn<QString>("novita");
        QTest::addColumn<double>("ivato");
        QTest::addColumn<double>("copia");
        QTest::newRow("a draft") << u"B"_s << articoli << 23.2 << 23.2;
        QTest::newRow("of a customer with a rate of his own")
            << u"B"_s << u"UPDATE soggetti SET aliquota = 4"_s << 20.8 << 20.8;
        QTest::newRow("of an article that is gone") << u"B"_s << u"DELETE FROM articoli"_s << 24.4 << 24.4;
        QTest::newRow("a completed order") << u"C"_s << articoli << 23.7 << 23.2;
    }
    void whatNobodyHasAcceptedIsTaxedByTodaysRates()
    {
        QFETCH(QString, stato);
        QFETCH(QString, novita);
        OrdineProva::articolo(u"A"_s, 10);
        const auto ordine = nuovoPer(*cliente({}));
        AggiuntaOrdine::aggiungiID(getTessera(u"A"_s), 1);
        const auto posa = OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 10);
        posa->setAliquotaIva(15); // the customer's, or the general one, at that time
        ordine->setRigheFuoriMagazzino({posa});
        ordine->setStato(stato);
        ordine->salva();
        esegui(novita);
        Ordini::lasciaListinoSparito();
        QTEST(ordine->getTotaleIvato(), "ivato");
        QTEST(Ordini::getDuplicaOrdine(*ordine)->getTotaleIvato(), "copia");
    }

    void aNewGeneralRateLeavesTheTotalOfACompletedOrder()
    {
        const auto ordine = salvato([](Ordine &ordine) {
            ordine.setSpeseSpedizione(10, true);
            ordine.setSpesePagamento(5);
            ordine.setStato(u"C"_s);
            ordine.ricalcola(false, true);
        });
        QCOMPARE(ordine->getTotaleIvato(), 42.7);
        imposta(u"AliquotaIVA=10"_s);
        const auto riletto = OrdineProva::riletto(*ordine);
        QCOMPARE(riletto->getTotaleIvato(), 42.7);
        pugi::xml_document documento;
        Ordine storico; // fetched back from the company
        storico.getFromXMLnoID(riletto->toXMLCompleto(documento));
        QCOMPARE(storico.getTotaleIvato(), 42.7);
        riletto->ricalcola(false, true); // it was changed
        QCOMPARE(riletto->getTotaleIvato(), 40.9);
        const auto senzaSpese = OrdineProva::riletto(*ordine); // they come back at the rate of that day
        senzaSpese->setSpeseSpedizione(0, true);
        senzaSpese->setSpesePagamento(0);
        senzaSpese->ricalcola(false, true);
        senzaSpese->setSpesePagamento(5);
        senzaSpese->ricalcola(true, true);
        QCOMPARE(senzaSpese->getTotaleIvato(), 29.9);
        esegui(u"UPDATE ordini SET stato = 'B'"_s);
        QCOMPARE(OrdineProva::riletto(*ordine)->getTotaleIvato(), 40.9);
        imposta(u"ORDINI_RICALCOLO_OPZIONALE=1"_s); // a draft is only added up there, too
        QCOMPARE(OrdineProva::riletto(*ordine)->getTotaleIvato(), 40.9);
    }

    void whoeverChoosesACustomersNewPriceListHasTheOrderInItButForWhatWasAgreed()
    {
        imposta(u"ListiniAbilitati=1"_s);
        for (const QString &codice : {u"RULES"_s, u"TYPED"_s, u"LIST"_s, u"UNKNOWN"_s, u"GONE"_s, u"HISTORY"_s})
            OrdineProva::articolo(codice, 10);
        prezza(u"LIST"_s, u"L2"_s, 5);
        const auto ordine = nuovoPer(*cliente({}));
        const auto ordina = [](
                                const QString &codice, const std::function<void()> &accorda = [] {}) {
            AggiuntaOrdine::setImageDescriptorCorrente(getTessera(codice));
            accorda();
            AggiuntaOrdine::modificataQuantita(0, u"1"_s, {});
            AggiuntaOrdine::inserisciRighe({}, false);
        };
        for (const QString &codice : {u"RULES"_s, u"UNKNOWN"_s, u"GONE"_s})
            ordina(codice);
        ordina(u"TYPED"_s, [] { AggiuntaOrdine::modificatoPrezzoManualeGUI(u"7"_s, false); });
        ordina(u"LIST"_s, [] {
            const auto scelto = std::make_shared<Listino>();
            scelto->setCodice(u"L2"_s);
            scelto->setPrezzo(5);
            AggiuntaOrdine::setPrezzoListinoCorrente(scelto);
        });
        ordina(u"HISTORY"_s);
        const auto storica = ordine->getRighe(false).last(); // which doesn't tell its list
        storica->setAccordo({});
        storica->setPrezzo(8);

        esegui(u"DELETE FROM articoli WHERE codice = 'GONE'"_s);
        esegui(u"UPDATE soggetti SET listino = 'L1'"_s);
        const auto prezzi = [&ordine] {
            QStringList prezzi;
            for (const auto &riga : ordine->getRighe(false))
                prezzi += riga->getCodiceArticolo() + u'=' + QString::number(riga->getPrezzoUnitarioScontato());
            prezzi.sort();
            return prezzi.join(u' ');
        };
        Ordini::lasciaListinoSparito();
        QCOMPARE(prezzi(), u"GONE=10 HISTORY=8 LIST=5 RULES=10 TYPED=7 UNKNOWN=10"_s);
        for (const int prezzo : {9, 6}) { // chosen once more, the list changes nothing
            for (const QString &codice : {u"RULES"_s, u"TYPED"_s, u"LIST"_s, u"HISTORY"_s}) {
                esegui(
                    u"DELETE FROM listini WHERE codice = 'L1' AND articolo = (SELECT id FROM articoli WHERE codice = '%1')"_s
                        .arg(codice));
                prezza(codice, u"L1"_s, prezzo);
            }
            Ordini::setListino(u"L1"_s);
            QCOMPARE(prezzi(), u"GONE=10 HISTORY=8 LIST=5 RULES=9 TYPED=7 UNKNOWN=10"_s);
        }
    }

    void whatALostPriceListGaveAwayGetsItsPrice_data()
    {
        QTest::addColumn<QString>("stato");
        QTest::addColumn<double>("prezzo");
        QTest::newRow("in a draft") << u"B"_s << 9.0;
        QTest::newRow("unless that was agreed to") << u"C"_s << 0.0;
    }
    void whatALostPriceListGaveAwayGetsItsPrice()
    {
        QFETCH(QString, stato);
        imposta(u"ListiniAbilitati=1"_s);
        for (const QString &codice : {u"A"_s, u"B"_s})
            OrdineProva::articolo(codice, 10);
        const auto ordine = nuovoPer(*cliente(u"L26"_s));
        AggiuntaOrdine::aggiungiID(getTessera(u"A"_s), 1);
        ordine->setStato(stato);
        ordine->salva();
        AggiuntaOrdine::aggiungiID(getTessera(u"B"_s), 1); // while an Update brings the new lists
        QCOMPARE(ordine->getTotaleScontato(), 0.0);
        esegui(u"UPDATE soggetti SET listino = 'L27'"_s);
        for (const QString &codice : {u"A"_s, u"B"_s})
            prezza(codice, u"L27"_s, 9);
        Ordini::lasciaListinoSparito();
        QTEST(ordine->getRighe(false).first()->getPrezzo(), "prezzo");
        QCOMPARE(ordine->getRighe(false).last()->getPrezzo(), 9.0);
    }

    void whatWasAddedWhileHisPriceListWasMissingGetsItsPrice()
    {
        imposta(u"ListiniAbilitati=1"_s);
        OrdineProva::articolo(u"A"_s, 10);
        const auto ordine = nuovoPer(*cliente(u"L1"_s));
        AggiuntaOrdine::aggiungiID(getTessera(u"A"_s), 1);
        QCOMPARE(ordine->getTotaleScontato(), 0.0);
        prezza(u"A"_s, u"L1"_s, 9);
        Ordini::lasciaListinoSparito();
        QCOMPARE(ordine->getTotaleScontato(), 9.0);
    }

    /// Settings may have the new name later than the catalogue.
    void aDraftHasThePromotionsOfItsPriceListUnderEitherName()
    {
        imposta(u"ListiniAbilitati=1 GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS CANVASS_CAMPO_ARTICOLO=campo1"_s);
        OrdineProva::articolo(u"A"_s, 10, 22, [](Articolo &a) { a.setCampo1(u"X"_s); });
        prezza(u"A"_s, u"L26"_s, 8);
        const auto ordine = nuovoPer(*cliente(u"L26"_s));
        AggiuntaOrdine::aggiungiID(getTessera(u"A"_s), 1);
        esegui(u"UPDATE soggetti SET listino = 'L27'"_s);
        esegui(u"UPDATE listini SET codice = 'L27'"_s);
        Ordini::lasciaListinoSparito();
        for (const auto &[listino, totale] : {std::pair(u"L26"_s, 7.2), {u"L27"_s, 7.2}, {u"L28"_s, 8.0}}) {
            imposta(uR"(CANVASS_DATI=[{"categorie":"X","listino":"%1","sconto":"10"}])"_s.arg(listino));
            ordine->ricalcola(false);
            QCOMPARE(ordine->getTotaleScontato(), totale);
        }
        // Its own list may only be missing for one Update: then the order keeps what it has.
        imposta(uR"(CANVASS_DATI=[{"categorie":"X","listino":"L27","sconto":"5"},)"
                R"({"categorie":"X","listino":"L26","sconto":"10"}])"_s);
        ordine->ricalcola(false);
        QCOMPARE(ordine->getTotaleScontato(), 7.2);
    }

    void aReopenedOrderTakesRateAndListsAgainAndNothingElse()
    {
        Preferenze::setPreferenzaBoolean(D::LISTINI_ABILITATI, true);
        imposta(u"LISTINI_MULTIPLI_CLIENTE=1"_s);
        const auto estero = cliente(u"L1,L2"_s, u"RB"_s);
        estero->setAliquota(0);
        estero->setIgnoraControlli(true);
        estero->salva();
        const auto ordine = salvato([&](Ordine &ordine) { ordine.setCliente(estero.get()); });
        const auto unita = ArticoloOrdinabile::getFromImageDescriptor(*getTessera(u"A"_s));

        Ordini::setOrdine(OrdineProva::riletto(*ordine));
        QCOMPARE(AggiuntaOrdine::getAliquotaIva(*unita), 0.0);
        QCOMPARE(consentiti(), u"L2 L1"_s);
        QCOMPARE(Ordini::getOrdine()->getTipoPagamento(), u""_s);
        Ordini::nuovoOrdine({});
        QCOMPARE(AggiuntaOrdine::getAliquotaIva(*unita), 22.0);
        QCOMPARE(consentiti(), u"L3 L2 L1"_s);
    }

    void theDefaultBranchComesOnlyWithANewCustomer()
    {
        imposta(u"SEDI_IMPOSTA_PREDEFINITA=1 SEDI_SEGNALA_NULLA=1"_s);
        const auto rossi = cliente({});
        for (const QString &nome : {u"Prima"_s, u"Seconda"_s, u"Chiusa"_s}) {
            OrdineProva::cliente(nome, [&](Soggetto &sede) {
                sede.setGenitore(*rossi);
                sede.setGruppo(u"default"_s);
                sede.setNascosto(nome == "Chiusa"_L1); // an older order went there
            });
        }
        nuovoPer(*rossi);
        QCOMPARE(Ordini::getSede()->getDenominazione(), u"Seconda"_s);
        esegui(u"UPDATE soggetti SET denominazione = 'Terza' WHERE denominazione = 'Seconda'"_s); // by an Update
        QCOMPARE(Ordini::getSede()->getDenominazione(), u"Terza"_s);
        Ordini::setCliente(*cliente({}));
        QVERIFY(!Ordini::getSede());
        QCOMPARE(Ordini::getDescrizioneSede(), u""_s);

        Ordini::setCliente(*rossi);
        Ordini::setSede(nullptr);
        Ordini::setCliente(*rossi);
        QCOMPARE(Ordini::getDescrizioneSede(), M::m(T::SEDE_NESSUNA));
    }

    void aSignatureCountsForWhoGaveIt()
    {
        const auto rossi = cliente({});
        nuovoPer(*rossi);
        Ordini::getOrdine()->setFirma1(u"aW8="_s);
        Ordini::getOrdine()->setFirma2(u"aW8="_s);
        Ordini::setCliente(*rossi);
        QVERIFY(Ordini::getOrdine()->isFirmato());
        Ordini::setCliente(*cliente({}));
        QVERIFY(!Ordini::getOrdine()->isFirmato());
        QCOMPARE(Ordini::getOrdine()->getFirma2(), u""_s);
    }

    void theNoteOfACustomersRecordGoesWithHim()
    {
        imposta(u"ORDINE_NOTA_DA_LIBERO_CLIENTE=1"_s);
        const auto conNota = [](const QString &nota) {
            return OrdineProva::cliente(nota, [&nota](Soggetto &cliente) { cliente.setCampo1(nota); });
        };
        const auto ordine = nuovoPer(*conNota(u"mornings"_s));
        QCOMPARE(ordine->getNota(), u"mornings"_s);
        ordine->salva();
        esegui(u"UPDATE soggetti SET campo1 = 'evenings'"_s); // by an Update
        Ordini::setOrdine(OrdineProva::riletto(*ordine));
        Ordini::setCliente(*conNota(u"ring twice"_s));
        QCOMPARE(Ordini::getOrdine()->getNota(), u"ring twice"_s);
        Ordini::getOrdine()->setNota(u"ring twice, then wait"_s);
        Ordini::setCliente(*conNota(u"back door"_s));
        QCOMPARE(Ordini::getOrdine()->getNota(), u"ring twice, then wait"_s);
    }

    void thePaymentAndItsDiscountFollowTheCustomer()
    {
        imposta(u"SCONTI_PAGAMENTO=1 MULTIAZIENDA_ABILITATO=1"_s);
        TipoPagamento contanti;
        contanti.setCodice(u"CO"_s);
        contanti.setSconti(u"10+10"_s);
        contanti.salva();
        const auto rossi = cliente({}, u"CO"_s);
        const auto ordine = nuovoPer(*rossi);
        QCOMPARE(ordine->getScontoPercentuale(), 19.0);
        Ordini::setCliente(*cliente({}, u"XX"_s));
        QCOMPARE(ordine->getTipoPagamento(), u"XX"_s);
        QCOMPARE(ordine->getScontoPercentuale(), 0.0);

        for (const QString &azienda : {u""_s, u"02"_s}) {
            salvato([&](Ordine &ordine) {
                ordine.setCliente(rossi.get());
                ordine.setAzienda(azienda);
                ordine.setTipoPagamento(u"RB"_s + azienda);
            });
        }
        imposta(u"PAGAMENTI_RICORDA_ULTIMO=1"_s);
        QCOMPARE(nuovoPer(*rossi)->getTipoPagamento(), u"RB"_s);
        Ordini::setAziendaPreselezionata(u"02"_s);
        QCOMPARE(Ordini::getOrdine()->getTipoPagamento(), u"RB02"_s);
        Ordini::setAziendaPreselezionata(u"03"_s);
        QCOMPARE(Ordini::getOrdine()->getAzienda(), u"02"_s);
        QCOMPARE(nuovoPer(*rossi)->getAzienda(), u"03"_s);
        QCOMPARE(Ordini::getOrdine()->getTipoPagamento(), u"CO"_s);

        QCOMPARE(nuovoPer(*rossi)->getScontoPercentuale(), 0.0);
        Ordini::setAzienda(u"03"_s); // another payment, and so its discount
        QCOMPARE(Ordini::getOrdine()->getScontoPercentuale(), 19.0);

        Ordini::setPagamentoSconto(*nuovoPer(*rossi), u"XX"_s);
        for (const char *attesi : {"02 XX", "03 CO"}) { // one that was picked stays with the first company
            Ordini::setAzienda(QString::fromLatin1(attesi).first(2));
            QCOMPARE(Ordini::getOrdine()->getTipoPagamento(), QString::fromLatin1(attesi).sliced(3));
        }
    }

    void aCustomerWhoOrdersGetsTheDiscountThatHeWasGiven()
    {
        for (const QString &codice : {u"CO"_s, u"AN"_s}) {
            TipoPagamento tipo;
            tipo.setCodice(codice);
            tipo.setSconti(u"5"_s);
            tipo.salva();
        }
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        for (const bool isASceltaSua : {false, true}) {
            imposta(u"SCONTI_PAGAMENTO=1 SCONTO_PERCENTUALE_CLIENTE=%1"_s.arg(int(isASceltaSua)));
            const auto io = cliente({}, u"CO"_s);
            Ordini::setOrdine(std::make_shared<Ordine>());
            Ordini::setCliente(*io);
            QCOMPARE(Ordini::getOrdine()->getScontoPercentuale(), 5.0);
            Ordini::setPagamentoSconto(*Ordini::getOrdine(), u"AN"_s);
            QCOMPARE(Ordini::getOrdine()->getScontoPercentuale(), isASceltaSua ? 5.0 : 0.0);
        }
    }

    void aCustomersMethodHasItsCostAgainAfterAPromotion()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        imposta(u"SpeseSpedizioneAbilitate=1 SpedizioniAbilitate=1 GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS "
                "CANVASS_CAMPO_ARTICOLO=campo1 "
                R"(CANVASS_DATI=[{"categorie":"X","pezzi_minimo":4,"trasporto":0}])"_s);
        Spedizione modo;
        modo.setCodice(u"CORRIERE"_s);
        for (const int costo : {8, 12}) { // up to 5 kg, and above
            modo.setId(u"0"_s);
            modo.setCostofisso(costo);
            modo.salva();
        }
        const auto articolo = OrdineProva::articolo(u"A"_s, 10, 22, [](Articolo &a) { a.setCampo1(u"X"_s); });
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(articolo, 4)});
        Ordini::setSpedizione(*ordine, modo);
        for (const int pezzi : {4, 4, 3}) {
            ordine->getRighe(false).first()->setQuantita(pezzi);
            ordine->ricalcola(false);
            QCOMPARE(ordine->getSpeseSpedizione(), pezzi == 4 ? 0.0 : 12.0);
        }
    }

    void freeGoodsFollowTheCustomerAndStayFree_data()
    {
        QTest::addColumn<bool>("isRigaPropria");
        QTest::newRow("a quantity of the article's line") << false;
        QTest::newRow("a line of their own") << true;
    }
    void freeGoodsFollowTheCustomerAndStayFree()
    {
        QFETCH(bool, isRigaPropria);
        Preferenze::setPreferenzaBoolean(D::LISTINI_ABILITATI, true);
        imposta(u"OMAGGI_ABILITATI=1 OMAGGI_GESTIONE_NUOVA=%1"_s.arg(int(!isRigaPropria)));
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        esegui(u"INSERT INTO listini (id, articolo, codice, soggetto, quantita, prezzo) VALUES (1, %1, 'L1', 0, 0, 8)"_s
                   .arg(articolo->getId()));
        const auto estero = cliente(u"L1"_s);
        estero->setAliquota(4);
        estero->setIgnoraControlli(true);
        estero->salva();

        const QString sconti = isRigaPropria ? u"Q100"_s : u""_s;
        const auto riga = OrdineProva::riga(articolo, isRigaPropria, sconti, !isRigaPropria);
        if (isRigaPropria)
            riga->setVariante1(M::m(T::OMAGGIO_VARIANTE));
        Ordini::setOrdine(OrdineProva::ordine({riga}));
        Ordini::setCliente(*estero);
        AggiuntaOrdine::sostituisciSconti(u"50"_s);
        QCOMPARE(riga->getAliquotaIva(), 4.0);
        QCOMPARE(riga->getPrezzo(), 8.0);
        QCOMPARE(riga->getSconti(), sconti);
        QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), 0.0);
    }

    void offersThePricesThatMayBeChosen_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("all") << u""_s << u"standard minimo L1 L2 _Q _CU"_s;
        QTest::newRow("locked") << u"LISTINI_BLOCCATI=1"_s << u"standard minimo L1"_s;
        QTest::newRow("locked but for quantities")
            << u"LISTINI_BLOCCATI=1 LISTINI_MOSTRA_SCONTI_QUANTITA=1 LISTINI_MOSTRA_STANDARD=0"_s << u"minimo L1 _Q"_s;
        QTest::newRow("the customer's") << u"LISTINI_MULTIPLI_CLIENTE=1"_s << u"standard minimo L1 _CU"_s;
    }
    void offersThePricesThatMayBeChosen()
    {
        QFETCH(QString, impostazioni);
        Preferenze::setPreferenzaBoolean(D::LISTINI_ABILITATI, true);
        imposta(impostazioni);
        nuovoPer(*cliente(u"L1"_s));
        const QHash<QString, QString> finti{{u"standard"_s, M::m(T::IMAGE_DESCRIPTOR_PREZZO_STANDARD)},
                                            {u"minimo"_s, M::m(T::IMAGE_DESCRIPTOR_PREZZO_MINIMO)}};
        ListaDi<Listino> listini{nullptr};
        for (const QString &nome : u"standard minimo L1 L2 _Q _CU"_s.split(u' ')) {
            listini += std::make_shared<Listino>();
            listini.last()->setCodice(finti.contains(nome) ? u""_s : nome);
            listini.last()->setDescrizione(finti.value(nome, nome));
        }
        QStringList offerti;
        for (const auto &listino : Ordini::filtraListini(listini))
            offerti += finti.key(listino->getDescrizione(), listino->getCodice());
        QTEST(offerti.join(u' '), "attesi");
    }

    void aCustomerOrdersOnlyForHimself()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        esegui(u"DELETE FROM soggetti"_s);
        QVERIFY(!Ordini::nuovoOrdine(ascolta()) && !Ordini::getOrdine());
        QCOMPARE(m_esiti, QStringList{M::m(T::MODALITA_CLIENTE_NON_INSERITO)});
        OrdineProva::cliente(u"Io"_s, [](Soggetto &io) { io.setIdProposto(u"1"_s); });
        QVERIFY(Ordini::nuovoOrdine(ascolta()));
        QCOMPARE(Ordini::getCliente()->getDenominazione(), u"Io"_s);
    }

    void settingsAndStockFollowTheDocumentType()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 ARTICOLI_NASCONDI_INDISPONIBILI=1 DISPONIBILITA_SEDE_CAMPO=2 "
                "DISPONIBILITA_SEDE_TIPIDOCUMENTO=FI,DD|OR ARTICOLI_FILTRA_INSEGNA_FI=1"_s);
        Ordini::nuovoOrdine({}, u"FI"_s);
        QVERIFY(PreferenzeStatiche::isFiltraInsegna);
        QCOMPARE(PreferenzeStatiche::nascondiIndisponibiliCampo, u"numerico2"_s);
        Ordini::getOrdine()->setTipoDocumento(u"PR"_s);
        QVERIFY(!PreferenzeStatiche::isFiltraInsegna);
        QCOMPARE(PreferenzeStatiche::nascondiIndisponibiliCampo, u"disponibilita"_s);

        Ordini::setOrdine(salvato([](Ordine &ordine) { ordine.setTipoDocumento(u"DD"_s, false); }));
        QCOMPARE(PreferenzeStatiche::nascondiIndisponibiliCampo, u"numerico2"_s);
        Ordini::nuovoOrdine({});
        QCOMPARE(PreferenzeStatiche::nascondiIndisponibiliCampo, u"disponibilita"_s);
    }
};

PROVA(OrdineCorrenteTest);
#include "OrdineCorrenteTest.moc"
