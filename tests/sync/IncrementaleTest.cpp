#include "AziendaEsempio.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ScaricoProva.h"
#include "control/account/Modalita.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/StatiOrdine.h"

using namespace Qt::StringLiterals;

class IncrementaleTest : public QObject
{
    Q_OBJECT

    std::optional<ScaricoProva> s;

    QString nome(const QString &tipo, const QString &coda) const
    {
        return u"catalog_%1_%2_%3"_s.arg(tipo, tipo == "xs"_L1 ? s->CHIAVE_AGENTE : u"Segreta1"_s, coda);
    }
    /// A data file, at the end of its index.
    void pubblica(const QString &tipo, int numero, const QByteArray &elementi)
    {
        const QString file = nome(tipo, u"%1.xml"_s.arg(numero));
        const QString indice = nome(tipo, u"index.txt"_s);
        s->setXML(file, "<type>" + tipo.toLatin1() + "</type>" + elementi);
        s->setFile(indice, QByteArray(s->getFile(indice).value_or("") + file.toLatin1() + "\r\n"));
    }
    QString getDatiRichiesti() const
    {
        QStringList nomi = s->getFileRichiesti().filter(QRegularExpression(u"^catalog_.*xml$"_s));
        return nomi.replaceInStrings(QRegularExpression(u"catalog_([a-z]+)_.*_(\\d+).xml"_s), u"\\1\\2"_s).join(u' ');
    }
    static QByteArray scorta(const QByteArray &codice, const QByteArray &quantita)
    {
        return "<xst><art>" + codice + "</art><qta>" + quantita + "</qta></xst>";
    }
    static QByteArray elimina(const QByteArray &tipo, const QByteArray &codice)
    {
        return "<xel><c>" + codice + "</c><t>" + tipo + "</t></xel>";
    }
    /// The first run has brought A, B, C1 and C2.
    void primaVolta()
    {
        OrdineProva::imposta(u"INCREMENTALE_OTTIMIZZA_PRIMA=0"_s);
        pubblica(u"xar"_s, 1000, s->elementi("xar", "A B"));
        pubblica(u"xs"_s, 1000, s->elementi("xs", "C1 C2"));
        pubblica(u"xst"_s, 1000, scorta("A", "5"));
        QCOMPARE(s->scarica(), u""_s);
    }

private Q_SLOTS:
    void init()
    {
        s.emplace();
        OrdineProva::imposta(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE SuffissoFileAgente=Segreta1"_s);
    }
    void cleanup() { s.reset(); }

    void eachFileIsAppliedOnce()
    {
        primaVolta();
        QVERIFY(contaRighe(u"tipipagamenti"_s) > 0);
        OrdineProva::ordine({OrdineProva::riga(AziendaEsempio::articolo(u"B"_s), 1)}, AziendaEsempio::cliente(u"C1"_s))
            ->salva();
        pubblica(u"xar"_s, 1001,
                 s->elementi("xar", "A D'E F") + elimina("xar", "B") + elimina("xar", "F") + elimina("xar", "?"));
        pubblica(u"xs"_s, 1001, elimina("xs", "C1") + elimina("xs", "C2"));
        pubblica(u"xst"_s, 1001, scorta("D'E", "-3") + scorta("A", "1,5") + scorta("?", "1"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u"xar1001 xs1001 xst1001"_s);
        QCOMPARE(s->codici("articoli") + u' ' + s->codici("soggetti"), u"A B* D'E C1"_s);
        QCOMPARE(s->leggi("SELECT disponibilita FROM articoli ORDER BY codice"), u"5 0 0"_s);
        QVERIFY(s->diario->contiene(u"<elim_ref>"_s) && s->diario->contiene(u"<elim_err>"_s));

        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u""_s);
        QVERIFY(!s->leggi("SELECT codice FROM sincronizzazioni").contains("Segreta1"_L1));
    }

    void onlyANewStockKnowsWhatWasSold()
    {
        primaVolta();
        const auto articolo = AziendaEsempio::articolo(u"A"_s);
        const auto venduto = OrdineProva::ordine({OrdineProva::riga(articolo, 4)}, AziendaEsempio::cliente(u"C1"_s));
        venduto->salva();
        StatiOrdine::setInviato(*venduto, false);
        const auto getOrdinati = [&] { return HelperDisponibilita::getQuantitaOrdinata(articolo->getId()); };
        pubblica(u"xs"_s, 1001, s->elementi("xs", "C3"));
        pubblica(u"xar"_s, 1001, s->elementi("xar", "A", "<pre>3</pre>"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getOrdinati(), 4.0);
        pubblica(u"xst"_s, 1001, "");
        s->setScritto(nome(u"xst"_s, u"1001.xml"_s), "<r>" + scorta("A", "5") + "</r>", 3600);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getOrdinati(), 4.0);

        // It knows of all articles, and as soon as it is stored.
        pubblica(u"xst"_s, 1002, scorta("B", "1"));
        pubblica(u"xst"_s, 1003, scorta("A", "1"));
        s->setGuasto(s->CARTELLA + nome(u"xst"_s, u"1003.xml"_s), ServerProva::Guasto::Taglio);
        for (const QString &richiesti : {u"xst1002 xst1003"_s, u"xst1003"_s}) {
            QVERIFY(!s->scarica().isEmpty());
            QCOMPARE(getDatiRichiesti(), richiesti);
            QCOMPARE(getOrdinati(), 0.0);
        }
    }

    void aCustomerGetsHisOwnRecord()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        OrdineProva::imposta(u"SuffissoFileAgente=Segreta1 SYNC_CODICE_CLIENTE=C9 INCREMENTALE_OTTIMIZZA_PRIMA=0"_s);
        pubblica(u"xar"_s, 1000, s->elementi("xar", "A"));
        const QString file = u"clienteef59a1297ddfd2f632a8b17d124fb366.xml"_s; // the digest of his code
        for (const QString &nome : {u"Io"_s, u"Rinominato"_s}) {
            s->setXML(file, "<xs><cod>C9</cod><den>" + nome.toUtf8() + "</den></xs>");
            QCOMPARE(s->scarica(), u""_s);
            QCOMPARE(s->leggi("SELECT id || codice || denominazione FROM soggetti"), u"1C9"_s + nome);
            QVERIFY(!s->diario->contiene(M::m(MCatalogo::SYNC_NESSUN_PROFILO)));
        }
        s->setXML(file, "");
        QCOMPARE(s->scarica(), u""_s);
        QVERIFY(s->diario->contiene(M::m(MCatalogo::SYNC_NESSUN_PROFILO)));
        s->setFile(file, "<html>");
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("soggetti"), u"C9"_s);
    }

    void whereOnlyVariantsHaveAStockTheirArticlesBringIt()
    {
        OrdineProva::imposta(u"INCREMENTALE_OTTIMIZZA_PRIMA=0 VARIANTI_TABELLA=1"_s);
        const auto articoli = [this](const QByteArray &scorta) {
            return s->elementi("xar", "A", "<xva><va1>S</va1><dis>" + scorta + "</dis></xva>");
        };
        pubblica(u"xar"_s, 1000, articoli("5"));
        pubblica(u"xs"_s, 1000, s->elementi("xs", "C1"));
        QCOMPARE(s->scarica(), u""_s);
        const auto articolo = AziendaEsempio::articolo(u"A"_s);
        const auto venduto = OrdineProva::ordine({OrdineProva::riga(articolo, 4)}, AziendaEsempio::cliente(u"C1"_s));
        venduto->salva();
        StatiOrdine::setInviato(*venduto, false);
        pubblica(u"xar"_s, 1001, articoli("1"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(articolo->getId()), 0.0);
    }

    void theJournalKnowsPlainRows()
    {
        pubblica(u"xar"_s, 1000, s->elementi("xar", "A"));
        pubblica(u"xar"_s, 1001, s->elementi("xar", "B"));
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"INSERT INTO sincronizzazioni VALUES (1, 1, ?)"_s,
                                                          {nome(u"xar"_s, u"1000.xml"_s)});
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u"xar1001"_s);
    }

    void aNewTypeIsClearedOnlyWithItsFirstFile()
    {
        OrdineProva::articolo(u"OLD"_s, 1);
        OrdineProva::cliente(u"coded"_s, [](Soggetto &cliente) { cliente.setCodice(u"OLD"_s); });
        OrdineProva::cliente(u"made here"_s);
        for (int i = 0; i < 5; ++i)
            pubblica(u"xar"_s, 1000 + i, s->elementi("xar", "LISTED"));
        pubblica(u"xs"_s, 1000, "");
        s->setGuasto(s->CARTELLA + nome(u"xar"_s, u"0.xml"_s), ServerProva::Guasto::PaginaWeb);
        const QString errore = s->scarica();
        QVERIFY(!errore.isEmpty() && !errore.contains("Segreta1"_L1));
        QCOMPARE(s->codici("articoli") + s->codici("soggetti"), u"OLDOLD"_s);
        QCOMPARE(contaRighe(u"sincronizzazioni"_s), 0U);

        s->setGuasto(s->CARTELLA + nome(u"xar"_s, u"0.xml"_s), ServerProva::Guasto::Nessuno);
        for (const char *illeggibile : {"<xar><sku>A</sku></xar>", "<articoli><xar><cod>A</cod></xar></articoli>"}) {
            s->setXML(nome(u"xar"_s, u"0.xml"_s), QByteArray("<type>xar</type>") + illeggibile);
            QVERIFY(!s->scarica().isEmpty());
            QCOMPARE(s->codici("articoli"), u"OLD"_s);
        }
        s->setXML(nome(u"xar"_s, u"0.xml"_s), "<type>xar</type>" + s->elementi("xar", "A"));
        s->setXML(nome(u"xar"_s, u"1.xml"_s), "<type>xar</type><last>1</last>" + s->elementi("xar", "B"));
        s->setXML(nome(u"xs"_s, u"0.xml"_s), s->elementi("xs", "C1") + "<xs><den>codeless</den></xs>");
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u"xar0 xar1 xs0"_s);
        QCOMPARE(s->codici("articoli"), u"A B"_s);
        QCOMPARE(s->leggi("SELECT denominazione FROM soggetti ORDER BY 1"), u"C1 codeless made here"_s);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u""_s);
    }

    void articlesThatStartAfreshBringTheirStockAgain()
    {
        primaVolta();
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM sincronizzazioni WHERE codice LIKE '%xar%'"_s);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u"xar1000 xst1000"_s);
        QCOMPARE(s->leggi("SELECT disponibilita FROM articoli ORDER BY codice"), u"5 0"_s);

        ManutenzioneDB::eliminaSoggettiSincrono();
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u"xs1000"_s);
        ManutenzioneDB::eliminaArticoliNonOrdinati();
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u"xar1000 xst1000"_s);
    }

    void anotherCatalogueHidesWhatItLacks()
    {
        OrdineProva::imposta(u"VARIANTI_TABELLA=1"_s);
        primaVolta();
        pubblica(u"xar"_s, 1001, s->elementi("xar", "A", "<cat>old</cat><xva><va1>S</va1><dis>5</dis></xva>"));
        QCOMPARE(s->scarica(), u""_s);
        const auto taglia = OrdineProva::riga(AziendaEsempio::articolo(u"A"_s), 1);
        taglia->setVariante1(u"S"_s);
        const auto ordine = OrdineProva::ordine({taglia});
        ordine->salva();
        OrdineProva::ordine({OrdineProva::riga(AziendaEsempio::articolo(u"B"_s), 1)})->salva();
        s->setFile(nome(u"xar"_s, u"index.txt"_s), "");
        pubblica(u"xar"_s, 2000, s->elementi("xar", "C"));
        pubblica(u"xar"_s, 2001, s->elementi("xar", "A"));
        const QString secondo = s->CARTELLA + nome(u"xar"_s, u"2001.xml"_s);
        s->setGuasto(secondo, ServerProva::Guasto::PaginaWeb);
        QVERIFY(!s->scarica().isEmpty());
        QCOMPARE(s->codici("articoli"), u"A* B* C"_s);
        QCOMPARE(HelperDisponibilita::getEsaurito(*ordine), std::nullopt); // it may be completed meanwhile
        QCOMPARE(contaRighe(u"categorie"_s, u"categoria = 'old'"_s), 0U);
        s->setGuasto(secondo, ServerProva::Guasto::Nessuno);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("articoli"), u"A B* C"_s);
    }

    void aFailedFileIsUndoneAndFetchedAgain()
    {
        primaVolta();
        OrdineProva::articolo(u"A"_s, 1);
        pubblica(u"xar"_s, 1001, s->elementi("xar", "C"));
        pubblica(u"xar"_s, 1002, s->elementi("xar", "D A"));
        const QByteArray primo = *s->getFile(nome(u"xar"_s, u"1001.xml"_s));
        s->setFile(nome(u"xar"_s, u"1001.xml"_s), "<error>No database</error>");
        QVERIFY(!s->scarica().isEmpty());
        s->setFile(nome(u"xar"_s, u"1001.xml"_s), primo);
        QCOMPARE(s->scarica(), u"Codice duplicato in Articoli: A"_s);
        QCOMPARE(s->codici("articoli"), u"A A B C"_s);
        OrdineProva::imposta(u"INCREMENTALE_POP_MAPPA=1"_s);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti(), u"xar1002"_s);

        s->setFile(nome(u"xar"_s, u"index.txt"_s),
                   QByteArray(*s->getFile(nome(u"xar"_s, u"index.txt"_s)) + "../x.xml"));
        QVERIFY(!s->scarica().isEmpty());
        QCOMPARE(s->getFileRichiesti().size(), 3);

        // A run that ends within a call to its provider holds neither of them any longer.
        const std::weak_ptr fornitore = HelperSync::getFornitore();
        s.reset();
        apriCatalogoNuovo();
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
        QTRY_VERIFY(fornitore.expired());
    }

    void anExcuseInPlaceOfAnIndexClearsNothing()
    {
        primaVolta();
        OrdineProva::imposta(u"INCREMENTALE_OTTIMIZZA_PRIMA=1"_s);
        for (const QString &tipo : {u"xs"_s, u"xar"_s}) {
            s->setXML(nome(tipo, u"0.xml"_s), s->elementi(qPrintable(tipo), "Z"));
            for (const QByteArray &scusa : {"Too many requests\n"_ba, " \r\n"_ba}) {
                s->setFile(nome(tipo, u"index.txt"_s), scusa);
                QCOMPARE(s->scarica().isEmpty(), tipo == "xs"_L1);
                QCOMPARE(s->codici("articoli") + u' ' + s->codici("soggetti"), u"A B C1 C2"_s);
            }
        }
    }

    void aCodeLongerThanItsColumnFindsItsArticle()
    {
        const QByteArray codice(60, 'L');
        primaVolta();
        pubblica(u"xar"_s, 1001, s->elementi("xar", codice + ' ' + codice) + scorta(codice, "7"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi("SELECT disponibilita FROM articoli ORDER BY codice"), u"5 0 7"_s);
        pubblica(u"xar"_s, 1002, elimina("xar", codice));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("articoli"), u"A B"_s);
    }

    void aCustomerWithOrdersIsSeenAfterAFreshStart()
    {
        OrdineProva::imposta(u"CLIENTI_NASCONDI_SE_ELIMINA=1"_s);
        primaVolta();
        OrdineProva::ordine({}, AziendaEsempio::cliente(u"C1"_s))->salva();
        HelperSync::getFornitore()->resetClienti();
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(getDatiRichiesti() + u' ' + s->codici("soggetti"), u"xs1000 C1 C2"_s);
    }

    void aBranchIsNotTakenForTheCustomerOfItsCode()
    {
        primaVolta();
        pubblica(
            u"xs"_s, 1001,
            s->elementi("xs", "C1", "<xsa><cod>C2</cod><den>Sede</den></xsa><xsa><cod>C3</cod><den>Altra</den></xsa>")
                + s->elementi("xs", "C2 C3"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi("SELECT denominazione FROM soggetti ORDER BY codice, denominazione"),
                 u"C1 C2 Sede Altra C3"_s);
    }

    void branchesStayWithTheirCustomersWhenAllComeAfresh()
    {
        primaVolta();
        const auto sede = [](const QByteArray &codice, const QByteArray &via) {
            return "<xsa><cod>" + codice + "</cod><ind>" + via + "</ind></xsa>";
        };
        pubblica(u"xs"_s, 1001, s->elementi("xs", "C1", sede("1", "A") + sede("2", "B")));
        QCOMPARE(s->scarica(), u""_s);
        const auto ordine = OrdineProva::ordine({}, AziendaEsempio::cliente(u"C1"_s));
        ordine->setIdSede(s->leggi("SELECT id FROM soggetti WHERE indirizzo = 'A'"));
        ordine->salva();
        s->setFile(nome(u"xs"_s, u"index.txt"_s), "");
        pubblica(u"xs"_s, 1002, s->elementi("xs", "C1", sede("2", "B") + sede("1", "C"))); // one has moved
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi("SELECT indirizzo FROM soggetti WHERE sedeaggiuntiva > 0 ORDER BY 1"), u"B C"_s);
        QCOMPARE(s->leggi("SELECT indirizzo FROM soggetti WHERE id IN (SELECT sede FROM ordini)"), u"C"_s);
    }

    void aCustomerMadeHereTakesTheCodeThatTheCompanyGivesHim()
    {
        primaVolta();
        OrdineProva::imposta(u"CLIENTI_NASCONDI_SE_ELIMINA=1"_s);
        const auto crea = [](const QString &nome, const QString &partitaIva, bool isEliminato = false) {
            return OrdineProva::cliente(nome, [&](Soggetto &cliente) {
                cliente.setPartitaIva(partitaIva);
                cliente.setNascosto(isEliminato);
            });
        };
        const auto bar = crea(u"Bar"_s, u"IT 01234567897"_s);
        crea(u"Bar2"_s, u"IT 01234567897"_s, true);
        crea(u"Gone"_s, u"2"_s, true);
        crea(u"Shop"_s, u"1"_s);
        crea(u"Shop2"_s, u"1"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE soggetti SET partitaiva = substr('34', substr(codice, 2), 1) WHERE codice <> ''"_s);
        crea(u"Branch"_s, u"3"_s); // of C1
        crea(u"Chain"_s, u"5"_s);
        crea(u"Private"_s, u"00000000000"_s);
        // Where several have a number, here or there, nobody knows which is meant.
        pubblica(u"xs"_s, 1001,
                 s->elementi("xs", "C3 C3", "<pi>IT 01234567897</pi>") + s->elementi("xs", "C4 C5", "<pi>5</pi>")
                     + s->elementi("xs", "C6", "<pi>1</pi>") + s->elementi("xs", "C7", "<pi>2</pi>")
                     + s->elementi("xs", "C8", "<pi>3</pi>") + s->elementi("xs", "C9", "<pi>4</pi>")
                     + s->elementi("xs", "CA", "<pi>00000000000</pi>"));
        const auto duranteLAggiornamento = [&, isFatto = false](const QString &riga) mutable {
            if (riga.contains("xs"_L1) && !std::exchange(isFatto, true))
                crea(u"Late"_s, u"4"_s); // a branch of C2
        };
        QCOMPARE(s->scarica(duranteLAggiornamento), u""_s);
        QCOMPARE(AziendaEsempio::cliente(u"C3"_s)->getId(), bar->getId());
        QCOMPARE(s->leggi("SELECT denominazione FROM soggetti WHERE nascosto = 0 ORDER BY 1"),
                 u"Branch C1 C2 C3 C4 C5 C6 C7 C8 C9 CA Chain Late Private Shop Shop2"_s);
        HelperSync::getFornitore()->resetClienti(); // so that all who have a code go before they come again
        s->setFile(nome(u"xs"_s, u"index.txt"_s), "");
        pubblica(u"xs"_s, 1002, s->elementi("xs", "C7 C1", "<pi>3</pi>") + "<xs><den>Branch</den><pi>3</pi></xs>");
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi("SELECT denominazione FROM soggetti WHERE nascosto = 0 ORDER BY 1"),
                 u"Branch C1 C7 Chain Late Private Shop Shop2"_s);
    }

    /// What was cut has cleared the one who had the number, and he comes with the next run.
    void aCustomerMadeHereKeepsHisPlaceAlsoAfterACut()
    {
        primaVolta();
        pubblica(u"xs"_s, 1001, s->elementi("xs", "C3", "<pi>01234567897</pi>"));
        QCOMPARE(s->scarica(), u""_s);
        OrdineProva::cliente(u"Bar"_s, [](Soggetto &cliente) { cliente.setPartitaIva(u"01234567897"_s); });
        s->setFile(nome(u"xs"_s, u"index.txt"_s), ""); // all customers come again
        pubblica(u"xs"_s, 2000, s->elementi("xs", "C1"));
        pubblica(u"xs"_s, 2001, s->elementi("xs", "C3", "<pi>01234567897</pi>"));
        const QString secondo = s->CARTELLA + nome(u"xs"_s, u"2001.xml"_s);
        s->setGuasto(secondo, ServerProva::Guasto::PaginaWeb);
        QVERIFY(!s->scarica().isEmpty());
        s->setGuasto(secondo, ServerProva::Guasto::Nessuno);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi("SELECT denominazione FROM soggetti ORDER BY 1"), u"Bar C1 C3"_s);
    }

    void anOrderThatHasOnlyItsSafetyCopyKeepsItsArticlesAndItsCustomer()
    {
        primaVolta();
        Ordini::setOrdine(OrdineProva::ordine({OrdineProva::riga(AziendaEsempio::articolo(u"B"_s), 1)},
                                              AziendaEsempio::cliente(u"C2"_s)));
        AntiCRASH::dopoAggiuntaRiga();
        Ordini::setOrdine(nullptr); // as after a crash or a restore
        pubblica(u"xar"_s, 1001, elimina("xar", "A") + elimina("xar", "B"));
        pubblica(u"xs"_s, 1001, elimina("xs", "C1") + elimina("xs", "C2"));
        QCOMPARE(s->scarica(), u""_s);
        ManutenzioneDB::eliminaArticoliNonOrdinati();
        QCOMPARE(s->codici("articoli"), u"B*"_s);
        QCOMPARE(s->codici("soggetti"), u"C2"_s);
        AntiCRASH::eliminaOrdineTemporaneo();
    }

    void partsCanBeLeftOut()
    {
        OrdineProva::imposta(u"INCREMENTALE_OTTIMIZZA_PRIMA=0"_s);
        pubblica(u"xar"_s, 1000, s->elementi("xar", "A"));
        pubblica(u"xs"_s, 1000, s->elementi("xs", "C"));
        const auto scarica = [this](const QList<bool> &parti) {
            HelperSync::inizializza(s->diario);
            s->diario->esiti.clear();
            HelperSync::setValoriCheck(parti);
            HelperSync::sincronizza();
            return s->diario->attendi();
        };
        QCOMPARE(scarica({false, true, true, true}), u""_s);
        QCOMPARE(s->getFileRichiesti().filter(u"index"_s), QStringList(nome(u"xs"_s, u"index.txt"_s)));

        const QString dataSospesi = s->leggi("SELECT data FROM datesospesi WHERE data > 0");
        QVERIFY(!dataSospesi.isEmpty());
        QCOMPARE(scarica({true, false, true, true}), u""_s);
        QCOMPARE(s->leggi("SELECT data FROM datesospesi"), dataSospesi);
    }

    void missingPicturesAreFetched()
    {
        const QByteArray figure = "<imm>polo-blu.jpg</imm><im2>assente.jpg</im2>";
        OrdineProva::imposta(u"INCREMENTALE_OTTIMIZZA_PRIMA=0"_s);
        pubblica(u"xar"_s, 1000, s->elementi("xar", "A", figure));
        QCOMPARE(s->scarica(), u""_s);
        auto &coda = GestoreImmaginiAsincrone::getInstance();
        QTRY_COMPARE(coda.getPercentuale(), 100U);
        QCOMPARE(coda.getUltimoStatoDownload(), u"0"_s); // this role's pictures stay on the server

        OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1 IMMAGINI_WORKER=0"_s);
        QCOMPARE(s->scarica(), u""_s);
        QVERIFY(s->getFileRichiesti().contains(u"polo-blu.jpg"_s));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->getFileRichiesti().filter(u".jpg"_s), QStringList(u"assente.jpg"_s));

        // Those that the worker had to leave come also when there are news.
        OrdineProva::imposta(u"IMMAGINI_WORKER=1"_s);
        pubblica(u"xar"_s, 1001, s->elementi("xar", "B"));
        QCOMPARE(s->scarica(), u""_s);
        QTRY_COMPARE(s->getFileRichiesti().filter(u".jpg"_s), QStringList(u"assente.jpg"_s));
    }

    void aDryRunOnlyTells()
    {
        OrdineProva::imposta(u"DEBUG_ARTICOLO=A"_s);
        pubblica(u"xar"_s, 1000, s->elementi("xar", "A"));
        QCOMPARE(s->scarica(), u""_s);
        QVERIFY(s->diario->contiene(u"A modificato in "_s) && !s->diario->contiene(u"Segreta1"_s));
        QCOMPARE(contaRighe(u"articoli"_s) + contaRighe(u"sincronizzazioni"_s) + contaRighe(u"tipipagamenti"_s), 0U);
        QCOMPARE(Preferenze::getPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA), 0);
    }
};

PROVA(IncrementaleTest);
#include "IncrementaleTest.moc"
