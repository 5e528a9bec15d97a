#include "FusoProva.h"
#include "ImmissioneProva.h"
#include "Prova.h"

#include "common/HelperDate.h"
#include "control/articoli/TestoSql.h"
#include "control/prezzi/GestoreSconti.h"
#include "objects/articoli/Variante.h"

using namespace Qt::StringLiterals;

class GestoreScontiTest : public QObject, private ImmissioneProva
{
    Q_OBJECT

    static void apriConRegole(const QString &impostazioni = {})
    {
        apri(u"SCONTI_ABILITATI=1&SCONTI_CATEGORIE=1&CATEGORIE_ABILITATE=2&CATEGORIA_1_DA_ARTICOLO=0&"_s + impostazioni,
             [](Soggetto &cliente) {
                 cliente.setCodice(u"C1"_s);
                 cliente.setGruppo(u"bar,l'isola"_s);
                 cliente.setListino(u"L"_s);
             });
        const QString id = OrdineProva::articolo(u"A"_s, 10)->getId();
        inserisci<Categoria>(u"categoria = 'Vini', livello = 1, articolo = "_s + id);
        inserisci<Categoria>(u"categoria = 'Rossi', livello = 2, articolo = "_s + id);
        inserisci<Listino>(u"codice = 'L', prezzo = 10, articolo = "_s + id);
        inserisci<Listino>(u"codice = 'BASE', prezzo = 5, articolo = "_s + id);
    }

private Q_SLOTS:
    void choosesWhatGoesTogether_data()
    {
        QTest::addColumn<QString>("candidati"); // "!" marks a fixed rule
        QTest::addColumn<double>("massimo");
        QTest::addColumn<QString>("esclusivi");
        QTest::addColumn<QString>("scelti");
        QTest::newRow("a net price is alone") << u"S10 U5 N0"_s << 100.0 << u""_s << u"N0"_s;
        QTest::newRow("else the last price") << u"S10 U5"_s << 0.0 << u""_s << u"U5"_s;
        QTest::newRow("a fixed price") << u"M3 F S10 C5"_s << 100.0 << u""_s << u"F M3"_s;
        QTest::newRow("the order's for the customer's") << u"S10 R5"_s << 100.0 << u""_s << u"R5"_s;
        QTest::newRow("manual for the maximum") << u"X10 M5"_s << 100.0 << u""_s << u"M5"_s;
        QTest::newRow("capped; prices stay") << u"S30 L Q20"_s << 40.0 << u""_s << u"L XX40"_s;
        QTest::newRow("at the cap") << u"S30 Q20"_s << 44.0 << u""_s << u"Q20 S30"_s;
        QTest::newRow("neighbours merge") << u"Q10 S2 Q5 Q1 Q0"_s << 100.0 << u""_s << u"Q10+5+1 Q S2"_s;
        QTest::newRow("the last greatest") << u"C10 Q15 C15 S1"_s << 100.0 << u"CQ"_s << u"C15 S1"_s;
        QTest::newRow("the first fixed rule") << u"M1 !B5 S2 !D7"_s << 100.0 << u""_s << u"D7 M1"_s;
    }
    void choosesWhatGoesTogether()
    {
        QFETCH(QString, candidati);
        QFETCH(double, massimo);
        QFETCH(QString, esclusivi);
        ListaDi<Sconto> regole;
        for (QString testo : candidati.split(u' ')) {
            const bool isFisso = testo.startsWith(u'!');
            testo.remove(u'!');
            regole.append(SceltaSconti::crea(testo.first(1), testo.sliced(1)));
            regole.last()->setFisso(isFisso);
        }
        const QString prima = SceltaSconti::getScontiStringa(regole);
        QStringList scelti;
        for (const auto &regola : SceltaSconti::scegli(
                 regole, {{}, u"FACQS,ACQS,RS"_s, u"MX"_s, esclusivi, u"M"_s, u"DCQUXABIOPSM"_s, massimo}))
            scelti.append(regola->getTipo() + regola->getSconti());
        QTEST(scelti.join(u' '), "scelti");
        QCOMPARE(SceltaSconti::getScontiStringa(regole), prima); // they are the cache's
    }

    void findsTheRules_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("regole"); // parted by ";"
        QTest::addColumn<QString>("riga"); // of 5 pieces
        const auto caso = [](const char *nome, const QString &impostazioni, const QString &regole,
                             const QString &riga) { QTest::newRow(nome) << impostazioni << regole << riga; };
        const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
        const qint64 mattina = HelperDate::getDataMinOrario(adesso), sera = HelperDate::getDataMaxOrario(adesso);
        const QString due = u"articolo = 'A', sconti = '5'; articolo = 'A', sconti = '2'"_s;
        caso("of the article", {}, due, u"10 B5+B2"_s);
        caso("only its first", u"SCONTI_ARTICOLO_SINGOLO=1"_s, due, u"10 B5"_s);
        caso("a net price", {}, u"articolo = 'A', prezzo = 7; categoria = 'Vini', sconti = '5'"_s, u"7 A0"_s);
        caso("or one that is the greatest", u"SCONTI_MASSIMO_ESCLUSIVO=AD"_s,
             u"articolo = 'A', prezzo = 7, sconti = '30'; articolo = 'A', sconti = '5', soggetto = CLIENTE"_s,
             u"7 A0"_s);
        caso("a stored kind", {}, u"articolo = 'A', sconti = '5', tipo = 'G'"_s, u"10 G5"_s);
        caso("the whole day", {},
             u"articolo = 'A', sconti = '5', datainizio = %1, datafine = %2"_s.arg(sera).arg(mattina), u"10 B5"_s);
        caso("yesterday's", {}, u"articolo = 'A', sconti = '5', datafine = %1"_s.arg(mattina - 1), u"10"_s);
        caso("the customer's", {},
             u"articolo = 'A', sconti = '5', soggetto = CLIENTE; articolo = 'A', sconti = '9', soggetto = 7"_s,
             u"10 D5"_s);
        caso("the customer's, of an old database", {}, u"articolo = 'A', sconti = '', sconto = 5, soggetto = CLIENTE"_s,
             u"10 D5"_s);
        caso("not for him", u"SCONTI_ESCLUSIONI=1"_s,
             u"articolo = 'A', sconti = '5', note = 'C0,C1'; articolo = 'A', sconti = '2', note = 'C10'"_s, u"10 B2"_s);
        const QString gruppi =
            u"articolo = 'A', sconti = '5', gruppo = 'gru_l''isola'; sconti = '2', gruppo = 'gru_bar';"
            "sconti = '9', gruppo = 'gru_hotel'"_s;
        caso("his groups'", u"SCONTI_GRUPPI_CLIENTI=1"_s, gruppi, u"10 T5+W2"_s);
        caso("without groups", {}, gruppi, u"10"_s);
        const QString quantita =
            u"articolo = 'A', sconti = '1', minimo = 5; articolo = 'A', sconti = '9', minimo = 1, massimo = 4;"
            "articolo = 'A', sconti = '2', minimo = 1, massimo = 5, soggetto = CLIENTE"_s;
        caso("by quantity, his first", {}, quantita, u"10 Q2+Q1"_s);
        caso("only when already there", u"SCONTI_SOLO_GIA_PRESENTI=Q"_s, quantita, u"10"_s);
        const QString categorie =
            u"categoria = 'Vini', livello = 1, sconti = '9', soggetto = CLIENTE; categoria = 'Rossi', sconti = '3';"
            "categoria = 'Rossi', sconti = '4', minimo = 0.01; categoria = 'Rossi', sconti = '6', minimo = 5"_s;
        caso("the deepest category's best", {}, categorie, u"10 C4"_s);
        caso("by quantity too", u"SCONTI_CATEGORIE_QUANTITA=1"_s, categorie, u"10 C6"_s);
        caso("all categories'", u"SCONTI_CATEGORIE_UNICO=0"_s, categorie, u"10 C3+C4+C9"_s);
        caso("the cheaper of two equals", {},
             u"categoria = 'Vini', sconti = '5', prezzo = 7; categoria = 'Vini', sconti = '5', prezzo = 8"_s,
             u"7 C0"_s);
        caso("an ignored category", u"SCONTI_CATEGORIE_IGNORA=x,VIN"_s, categorie, u"10"_s);
        caso("his 0 hides the general one", {},
             u"categoria = 'Vini', sconti = '5'; categoria = 'Vini', sconti = '0', soggetto = CLIENTE"_s, u"10"_s);
        caso("levels together", u"SCONTI_CATEGORIE_MULTIPLE=12"_s, u"categoria = '1|Vini|2|Rossi', sconti = '5'"_s,
             u"10 C5"_s);
        const QString listini =
            u"SCONTI_LISTINI_SENZA_QUANTITA=1&%1=1"_s.arg(Definizioni::LISTINI_ABILITATI.toString());
        caso("the list's", listini, u"gruppo = 'xli_L', sconti = '5'; gruppo = 'xli_X', sconti = '9'"_s, u"10 K5"_s);
        caso("for the article", listini,
             u"gruppo = 'xli_L', sconti = '2', articolo = 'A'; gruppo = 'xli_L', sconti = '5'"_s, u"10 K2"_s);
        caso("a mark-up counts once", u"SCONTI_RICARICO_SU_LISTINO=BASE"_s,
             u"articolo = 'A', tipo = 'J', sconti = '-20'; articolo = 'A', sconti = '5'"_s, u"6 J0+B5"_s);
        const QString altro = u"SCONTI_RICARICO_SU_LISTINO=ALTRO"_s; // which doesn't price the article
        caso("and not on any other price", altro, u"articolo = 'A', tipo = 'J', sconti = '-50'"_s, u"10"_s);
        caso("where its sign makes it a surcharge", altro + u"&SCONTI_RICARICO_SU_LISTINO_J=0"_s,
             u"articolo = 'A', sconti = '-50'"_s, u"10 B-50"_s);
        caso("also one known by its sign", u"SCONTI_RICARICO_SU_LISTINO=BASE&SCONTI_RICARICO_SU_LISTINO_J=0"_s,
             u"articolo = 'A', sconti = '-20', soggetto = CLIENTE"_s, u"6 J0"_s);
        caso("and in an old database", u"SCONTI_RICARICO_SU_LISTINO=BASE&SCONTI_RICARICO_SU_LISTINO_J=0"_s,
             u"articolo = 'A', sconti = '', sconto = -20, soggetto = CLIENTE"_s, u"6 J0"_s);
        caso("the later mark-up",
             u"SCONTI_RICARICO_SU_LISTINO=BASE&SCONTI_RICARICO_SU_LISTINO_J=0&SCONTI_CATEGORIE_MULTIPLE=1"_s,
             u"categoria = '1|Vini', sconti = '-10'; categoria = '1|Vini', sconti = '-20'"_s, u"6 J0"_s);
    }
    void findsTheRules()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, regole);
        QFETCH(QString, riga);
        apriConRegole(impostazioni);
        for (const QString &regola : regole.split(u';'))
            inserisci<Sconto>(regola);
        ordina(tessera(u"A"_s), u"5"_s);
        QCOMPARE(righe(), u"A 5 "_s + riga);
    }

    void aLoginsSettingsHoldAtOnceAndEndNoOffer()
    {
        FusoProva orologio;
        orologio.vaiDaMezzanotte(-30);
        apriConRegole(u"SCONTI_RICARICO_SU_LISTINO=BASE"_s);
        inserisci<Sconto>(u"articolo = 'A', tipo = 'J', sconti = '-20'"_s);
        const qint64 sera = QDateTime::currentMSecsSinceEpoch() - 3'600'000;
        inserisci<Sconto>(u"articolo = 'A', sconti = '5', datafine = %1"_s.arg(sera));
        ordina(tessera(u"A"_s), u"5"_s);
        QCOMPARE(righe(), u"A 5 6 J0+B5"_s);
        const auto cliente = Ordini::getCliente();
        orologio.vaiDaMezzanotte(30);
        Preferenze::setPreferenzaString(Definizioni::SCONTI_RICARICO_SU_LISTINO, u"L"_s);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA);
        ordina(tessera(u"A"_s), u"6"_s);
        QCOMPARE(righe(), u"A 6 12 J0+B5"_s); // as it was promised
        Ordini::nuovoOrdine({});
        Ordini::setCliente(*cliente);
        ordina(tessera(u"A"_s), u"5"_s);
        QCOMPARE(righe(), u"A 5 12 J0"_s);
    }

    void aSpecialPriceIsNotDiscountedByItsOwnRule_data()
    {
        QTest::addColumn<int>("massimo"); // for the article
        QTest::newRow("any discount") << 100;
        QTest::newRow("less than the rule tells") << 12;
    }
    void aSpecialPriceIsNotDiscountedByItsOwnRule()
    {
        QFETCH(int, massimo);
        apriConRegole();
        esegui(u"UPDATE articoli SET scontomax = %1"_s.arg(massimo));
        inserisci<Sconto>(u"articolo = 'A', prezzo = 4.5, sconti = '55'"_s); // 10 less 55 %
        const auto a = tessera(u"A"_s);
        QCOMPARE(PrezziEffettivi::getPrezzoEffettivo(*a), 4.5);
        ordina(a, u"5"_s);
        QCOMPARE(PrezziEffettivi::getPrezzoEffettivo(*a), 4.5);
    }

    void aRuleThatOnlyCarriesDataTakesNoDiscountAway()
    {
        apriConRegole();
        inserisci<Sconto>(u"articolo = 'A', sconti = '10'"_s);
        inserisci<Sconto>(u"articolo = 'A', note = '6'"_s);
        const auto a = tessera(u"A"_s);
        QCOMPARE(PrezziEffettivi::getPrezzoEffettivo(*a), 9.0);
        ordina(a, u"5"_s);
        QCOMPARE(PrezziEffettivi::getPrezzoEffettivo(*a), 9.0);
    }

    void theCatalogueFollowsTheCustomer()
    {
        apriConRegole(u"SCONTI_DATI_OPZIONALI=step;campo2"_s);
        inserisci<Sconto>(u"articolo = 'A', sconti = '10', soggetto = CLIENTE, note = '6,Offerta'"_s);
        const auto a = tessera(u"A"_s);
        QCOMPARE(GestoreSconti::getPrezzoScontato(*a), 9.0);
        QCOMPARE(GestoreSconti::getTipiSconti(*a), u"D"_s);
        QCOMPARE(a->getStep(), 6.0);
        QCOMPARE(a->getCampo2(), u"Offerta"_s);
        QCOMPARE(GestoreSconti::getCodiciArticoloScontiCliente(Ordini::getCliente()->getId()), QStringList{u"A"_s});

        const auto altro = OrdineProva::cliente(u"Bianchi"_s);
        Ordini::setCliente(*altro);
        QVERIFY(!GestoreSconti::isSconto(*a));
        altro->setSconti(u"S20"_s); // edited while his order is open
        altro->salva();
        QCOMPARE(GestoreSconti::getScontoEffettivo(*a), 20.0);
        esegui(u"UPDATE articoli SET scontomax = 15"_s);
        Articoli::svuotaCache(false);
        QCOMPARE(GestoreSconti::getScontoEffettivo(*a), 15.0);
    }

    void aPackGoesWithTheRuleThatBroughtIt()
    {
        apriConRegole(u"SCONTI_DATI_OPZIONALI=step"_s);
        inserisci<Sconto>(u"articolo = 'A', sconti = '10', minimo = 12, note = '4'"_s);
        const auto a = tessera(u"A"_s);
        const double suo = a->getStep();
        ordina(a, u"12"_s);
        QCOMPARE(a->getStep(), 4.0);
        AggiuntaOrdine::aggiungiID(tessera(u"A"_s), 1); // in its packs, as long as there are enough
        QCOMPARE(righe(), u"A 16 10 Q10"_s);
        ordina(a, u"5"_s);
        QCOMPARE(a->getStep(), suo);
    }

    void aCustomersOwnPackIsAWholeOne()
    {
        for (const QString &altra : {u""_s, u"VARIANTI_TABELLA=1"_s, u"RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1"_s}) {
            apriConRegole(u"SCONTI_DATI_OPZIONALI=step&"_s + altra);
            esegui(u"UPDATE articoli SET step = 10"_s);
            inserisci<Sconto>(u"articolo = 'A', sconti = '10', soggetto = CLIENTE, note = '25'"_s);
            AggiuntaOrdine::aggiungiID(tessera(u"A"_s), 1);
            QCOMPARE(righe(), u"A 25 10 D10"_s);
            AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
            QVERIFY(AggiuntaOrdine::isQuantitaMinimaEsatta());
            AggiuntaOrdine::modificataQuantita(0, u"30"_s, {});
            AggiuntaOrdine::inserisciRighe({}, true);
            QCOMPARE(righe(), u"A 50 10 D10"_s);
        }
    }

    void aTileTellsTheSameOnceItIsReadAgain()
    {
        apri(u"VARIANTI_TABELLA=1&ListiniAbilitati=1&ListiniProponiUltimoPrezzo=1"_s);
        const QString id = articolo(u"A"_s)->getIdArticolo();
        inserisci<Variante>(u"variante1 = 'S', prezzo = 8, articolo = "_s + id);
        inserisci<Variante>(u"variante1 = 'M', prezzo = 9, articolo = "_s + id);
        const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
        for (const QString &pezzi : {u"3"_s, u"0"_s}) { // in a second order, the last price of S is none of M
            const auto a = tessera(u"A"_s);
            ordina(a, pezzi);
            const double prezzo = PrezziEffettivi::getPrezzoEffettivo(*a);
            Articoli::svuotaCache();
            QCOMPARE(PrezziEffettivi::getPrezzoEffettivo(*tessera(u"A"_s)), prezzo);
            QCOMPARE(AggiuntaOrdine::getPrezziUnita(*tessera(u"A"_s)), (QList<double>{8, 9}));
            Ordini::getOrdine()->salva();
            Ordini::setOrdine(std::make_shared<Ordine>());
            Ordini::setCliente(*cliente);
        }
    }

    void aTilesLastPriceKnowsNoOtherArticlesList()
    {
        apri(u"VARIANTI_TABELLA=1&VARIANTI_LISTINI=1&ListiniAbilitati=1&ListiniProponiUltimoPrezzo=1"_s,
             [](Soggetto &cliente) { cliente.setListino(u"L"_s); });
        const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
        for (const QString &codice : {u"A"_s, u"B"_s}) {
            const QString id = articolo(codice)->getIdArticolo();
            for (const QString &riga : {u"codice = 'L', prezzo = 10"_s, u"codice = 'M', prezzo = 10"_s})
                inserisci<Listino>(riga + ", articolo = "_L1 + id);
            for (const QString &taglia : {u"S"_s, u"T"_s})
                inserisci<Variante>(u"variante1 = '%1', listini = 'M=8', articolo = %2"_s.arg(taglia, id));
        }
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::modificatoPrezzoManualeGUI(u"7"_s, false);
        AggiuntaOrdine::modificataQuantita(0, u"1"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        Ordini::getOrdine()->salva();
        Ordini::setOrdine(std::make_shared<Ordine>());
        Ordini::setCliente(*cliente);

        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"B"_s));
        const auto altro = std::make_shared<Listino>();
        altro->setCodice(u"M"_s);
        altro->setPrezzo(10);
        AggiuntaOrdine::setPrezzoListinoCorrente(altro);
        QCOMPARE(PrezziEffettivi::getPrezzoEffettivo(*tessera(u"A"_s)), 7.0);
        QCOMPARE(AggiuntaOrdine::getPrezziUnita(*tessera(u"A"_s)), (QList<double>{7, 7}));
    }

    void aTileTellsWhatItsFirstPressCosts_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("regola");
        QTest::addColumn<QString>("attesa"); // price, discount and kinds
        QTest::newRow("from one piece") << u""_s << u"minimo = 1, sconti = '12'"_s << u"8.80 12 Q"_s;
        QTest::newRow("from the step") << u""_s << u"minimo = 6, sconti = '12'"_s << u"8.80 12 Q"_s;
        QTest::newRow("in single pieces") << u"OrdinaConfezioni=0"_s << u"minimo = 6, sconti = '12'"_s << u"10.00 0 "_s;
        QTest::newRow("a price") << u""_s << u"minimo = 6, prezzo = 7"_s << u"7.00 0 Q"_s;
        QTest::newRow("a break of the list")
            << u"ListiniPrezzoPerQuantita=1&ListiniAbilitati=1"_s << u"minimo = 1, sconti = '0'"_s << u"8.00 0 LQ"_s;
        QTest::newRow("without the group") << u"IMAGEDESCRIPTOR_GRUPPO=1&LISTINI_QUANTITA_GRUPPI=1&ListiniAbilitati=1"_s
                                           << u"minimo = 7, sconti = '12'"_s << u"10.00 0 "_s;
    }
    void aTileTellsWhatItsFirstPressCosts()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, regola);
        QFETCH(QString, attesa);
        apriConRegole(impostazioni);
        inserisci<Sconto>(u"articolo = 'A', "_s + regola);
        for (const char *scaglione : {"prezzo = 9, quantita = 2", "prezzo = 8, quantita = 5",
                                      "prezzo = 7, quantita = 12", "prezzo = 0, quantita = 6"})
            inserisci<Listino>(u"codice = 'L', %1, articolo = %2"_s.arg(QLatin1StringView(scaglione),
                                                                        tessera(u"A"_s)->getIdArticolo()));
        ordina(articolo(u"B"_s, u"gruppo = 'G'"_s), u"6"_s);
        esegui(u"UPDATE articoli SET step = 6, gruppo = 'G' WHERE codice = 'A'"_s);
        Articoli::svuotaCache();
        const auto a = tessera(u"A"_s);
        QCOMPARE(u"%1 %2 %3"_s.arg(QString::number(PrezziEffettivi::getPrezzoEffettivo(*a), 'f', 2))
                     .arg(PrezziEffettivi::getScontoEffettivo(*a))
                     .arg(PrezziEffettivi::getTipiScontiEffettivi(*a)),
                 attesa);
        QCOMPARE(GestoreSconti::isSconto(*a), !attesa.endsWith(u' '));
    }

    void articlesWithoutACodeHavePricesOfTheirOwn()
    {
        apri({}, [](Soggetto &cliente) { cliente.setSconti(u"S20"_s); });
        QStringList id;
        for (const QString &codice : {u"A"_s, u"B"_s, u"C"_s})
            id.append(articolo(codice)->getIdArticolo());
        esegui(u"UPDATE articoli SET scontomax = 5 WHERE codice = 'C'"_s);
        esegui(u"UPDATE articoli SET codice = ''"_s);
        Articoli::svuotaCache();
        const auto leggi = [&id](qsizetype i) {
            return GestoreCategorie::getTessere(u"articoli.id = ?"_s, {id[i]}).value(0);
        };
        const auto getPrezzi = [&] {
            return QList<double>{PrezziEffettivi::getPrezzoEffettivo(*leggi(0)),
                                 PrezziEffettivi::getPrezzoEffettivo(*leggi(1)),
                                 PrezziEffettivi::getPrezzoEffettivo(*leggi(2))};
        };
        QCOMPARE(getPrezzi(), (QList<double>{8, 8, 9.5}));
        AggiuntaOrdine::setImageDescriptorCorrente(leggi(0));
        AggiuntaOrdine::modificatoPrezzoManuale(u"7"_s, false);
        AggiuntaOrdine::modificataQuantita(0, u"2"_s, u"0"_s);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(getPrezzi(), (QList<double>{7, 8, 9.5}));
        Articoli::svuotaCache(); // the lines are read anew
        QCOMPARE(getPrezzi(), (QList<double>{7, 8, 9.5}));
    }

    void aFailedQueryLeavesNoEmptyCache()
    {
        apriConRegole();
        inserisci<Sconto>(u"articolo = 'A', sconti = '10'"_s);
        esegui(u"ALTER TABLE sconti RENAME TO altrove"_s);
        QVERIFY_THROWS_EXCEPTION(std::exception, GestoreSconti::getScontiArticolo(u"A"_s));
        esegui(u"ALTER TABLE altrove RENAME TO sconti"_s);
        QCOMPARE(GestoreSconti::getScontiArticolo(u"A"_s).size(), 1);
    }

    void theGroupConditionBindsItsGroups()
    {
        apriConRegole(u"SCONTI_GRUPPI_CLIENTI=1"_s);
        for (const QString &gruppo : {u"''"_s, u"'gru_l''isola'"_s, u"'gru_hotel'"_s})
            inserisci<Sconto>(u"gruppo = "_s + gruppo);
        for (const auto &[cliente, attese] : {std::pair(Ordini::getCliente(), 2), {nullptr, 1}}) {
            TestoSql sql;
            sql.testo = "SELECT id FROM sconti WHERE "_L1 + GestoreSconti::getCondizioneGruppo(sql, cliente.get());
            QVERIFY(!sql.testo.contains(u"isola"));
            QCOMPARE(ResolverGenerico::getInstance().getValoriCampoQuery(sql.testo, sql.valori).size(), attese);
        }
    }

    void offersEveryFirstCategoryForEditing()
    {
        apriConRegole(u"SCONTI_MODIFICABILI_CATEGORIA1=1"_s);
        inserisci<Sconto>(u"categoria = 'Vini', sconti = '9'"_s);
        const auto cliente = Ordini::getCliente();
        const ListaDi<Sconto> regole = GestoreSconti::getScontiCategorieModificabili(cliente.get());
        QCOMPARE(regole.size(), 1);
        regole.first()->setSconti(u"5"_s);
        regole.first()->salva();
        QCOMPARE(GestoreSconti::getScontiStringa(GestoreSconti::getScontiCategorieModificabili(cliente.get())),
                 u"C5"_s);
    }

    void listsManualDiscounts()
    {
        apriConRegole(u"SCONTO_MANUALE_LISTA_UNICA=10;20%2B5;0"_s);
        inserisci<Sconto>(u"articolo = 'A', sconti = '12.5'"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        QCOMPARE(GestoreSconti::getScontiManualiLista().join(u'|'), u"10|20+5|"_s);
        Preferenze::setPreferenzaNumber(Definizioni::SCONTO_MANUALE_LISTA_INCREMENTO, 5);
        QCOMPARE(GestoreSconti::getScontiManualiLista().join(u'|').remove(u'%'), u"0|5|10|12.5"_s);
        Preferenze::setPreferenzaNumber(Definizioni::SCONTO_MANUALE_LISTA_INCREMENTO, 1e-300);
        QCOMPARE(GestoreSconti::getScontiManualiLista().last(), u"12.5"_s);
    }
};

PROVA(GestoreScontiTest);
#include "GestoreScontiTest.moc"
