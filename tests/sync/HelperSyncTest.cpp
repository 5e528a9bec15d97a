#include "FornitoreOggettiProva.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ScaricoProva.h"
#include "common/dispositivo/PermessoMemoria.h"
#include "common/dispositivo/Properties.h"
#include "sync/Testi.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

/// The requests to the service, the provider's engine and the decisions that all share.
class HelperSyncTest : public QObject
{
    Q_OBJECT

    std::optional<ScaricoProva> s;

    QString esegui(void (*operazione)(const ProgressListenerPtr &))
    {
        s->diario = std::make_shared<DiarioProva>();
        operazione(s->diario);
        return s->diario->attendi();
    }
    static auto suSistema(const QString &sistema)
    {
        const auto prima = std::exchange(Properties::testoSistema, [sistema] { return sistema; });
        Properties::setInstance(std::make_shared<Properties>());
        return qScopeGuard([prima] {
            Properties::testoSistema = prima;
            Properties::setInstance(std::make_shared<Properties>());
        });
    }

private Q_SLOTS:
    void init() { s.emplace(); }
    void cleanup() { s.reset(); }

    void remoteSettings_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QString>("errore");
        QTest::addColumn<QString>("valore");
        const QByteArray voci =
            R"("sets":[{"tipo":"e","chiave":"K","valore":5},{"tipo":"x","chiave":"K","valore":"6"}])";
        QTest::newRow("a number, and another kind") << QByteArray('{' + voci + '}') << u""_s << u"5"_s;
        QTest::newRow("refused") << QByteArray(R"({"err":"E",)" + voci + '}') << u"E"_s << u""_s;
        QTest::newRow("nothing to set") << "{}"_ba << u""_s << u""_s;
        QTest::newRow("cut") << QByteArray('{' + voci) << u"EXTRA: errore parse"_s << u""_s;
        QTest::newRow("null") << "null"_ba << u"EXTRA: parse null"_s << u""_s;
    }
    void remoteSettings()
    {
        QFETCH(QByteArray, risposta);
        s->setRisposta(u"/catalogo/extra/"_s, {.corpo = risposta});
        QTEST(esegui(&HelperSync::getPreferenze), "errore");
        QTEST(Preferenze::getPreferenzaString(u"K"), "valore");
    }

    void theTablesStayUnlessNewOnesCome()
    {
        OrdineProva::imposta(u"TABELLE_GENERICHE_ABILITATE=1"_s);
        QCOMPARE(esegui(&HelperSync::getTabelleGeneriche), u""_s);
        s->setFile(u"tabelle.xml"_s, std::nullopt);
        QCOMPARE(esegui(&HelperSync::getTabelleGeneriche), u""_s);
        QVERIFY(s->diario->contiene(M::m(MCatalogo::TABELLA_GENERICA_NESSUN_DATO)));
        s->setGuasto(u"/catalogo/sync_file/"_s, ServerProva::Guasto::PaginaWeb);
        QVERIFY(esegui(&HelperSync::getTabelleGeneriche).startsWith("TABELLE: errore XML "_L1));
        QCOMPARE(contaRighe(u"tabelle"_s), 3U);
    }

    void orderStatesChangeOneColumn()
    {
        OrdineProva::imposta(u"ORDINI_ELIMINAZIONE_REMOTA=1"_s);
        for (int i = 0; i < 3; ++i)
            OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 1), 1)})->salva();
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            uR"(UPDATE ordini SET numeroordine = rowid, stato = IIF(rowid = 3, 'C', 'I'), ts = 7, stato3 = '{"t":"old","tvg":"9"}')"_s);
        s->statiOrdini = "<xor><num>1</num><ser>A01</ser><st2>P</st2><stt>Partito</stt></xor>"
                         "<xor><num>1</num><ser>B02</ser><st2>Z</st2></xor>"
                         "<xor><num>2</num><st2>Z</st2></xor><xor><num>3</num><st2>Z</st2><tra>X1</tra></xor>";
        QCOMPARE(esegui(&HelperSync::getStatoOrdini), u""_s);
        QCOMPARE(s->leggi("SELECT ts || stato || stato3 FROM ordini ORDER BY numeroordine"),
                 uR"(7I{"d":"Partito","s":"P","t":"","tvg":"9"} 7C{"d":"","s":"Z","t":"X1","tvg":"9"})"_s);
        QCOMPARE(s->diario->righe.last(), Testi::conNumero(MCatalogo::STATO_ORDINI_AGGIORNATI, 2));
        const QString scritte = s->leggi("SELECT total_changes()");
        QCOMPARE(esegui(&HelperSync::getStatoOrdini), u""_s);
        QCOMPARE(s->leggi("SELECT total_changes()"), scritte);

        s->setGuasto(u"/catalogo/stato_ordini/"_s, ServerProva::Guasto::Spazzatura);
        QCOMPARE(esegui(&HelperSync::getStatoOrdini), u""_s);
        QCOMPARE(s->diario->righe.last(), Testi::con(MCatalogo::STATO_ORDINI_ERRORE, u"xml error"_s));
    }

    void conditionsEndWithTheirFirstMissingFile()
    {
        OrdineProva::imposta(u"ORDINE_SECONDA_FIRMA=1"_s);
        s->setFile(u"condizioni.png"_s, s->getFile(u"logo.jpg"_s));
        QCOMPARE(esegui(&HelperSync::getCondizioniVendita), u""_s);
        s->setFile(u"condizioni.txt"_s, std::nullopt);
        QVERIFY(!esegui(&HelperSync::getCondizioniVendita).isEmpty());
        QCOMPARE(s->getFileRichiesti().join(u' '), u"condizioni.txt condizioni.png condizioni.txt"_s);
    }

    void eachUpdateFindsTheCompanysServer_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("whole files") << u"AGENTE_CONTROLLA_CODICE=1"_s;
        QTest::newRow("what has changed")
            << u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE INCREMENTALE_OTTIMIZZA_PRIMA=0"_s;
    }
    void eachUpdateFindsTheCompanysServer()
    {
        QFETCH(QString, impostazioni);
        ServizioEsempio proprio;
        QMap<QString, QString> installazione = s->getInstallazione();
        installazione.insert(u"SERVER_INVIO"_s, proprio.url({}));
        installa(installazione);
        OrdineProva::imposta(impostazioni);
        const auto pubblica = [](ServizioEsempio &server, const QString &codice) {
            const QByteArray articoli = ScaricoProva::elementi("xar", codice.toLatin1());
            const QString nome = u"catalog_xar_-agenti_"_s;
            server.setFile(ScaricoProva::CATALOGO, "<r>" + articoli + "</r>");
            server.setFile(nome + u"index.txt"_s, QString(nome + codice + u".xml"_s).toLatin1());
            server.setFile(nome + codice + u".xml"_s, "<r><type>xar</type>" + articoli + "</r>");
        };
        pubblica(*s, u"100"_s);
        pubblica(proprio, u"200"_s);
        const auto isSoloChiesto = [this] {
            return std::ranges::all_of(s->richieste, [](const auto &una) { return una.percorso == u"/server/"; });
        };

        // The server of before knows the company no more.
        s->setRisposta(u"/server/"_s, {.corpo = "6"});
        const std::optional<QByteArray> utenti = s->getFile(u"auth.xml"_s);
        s->setFile(u"auth.xml"_s, std::nullopt);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("articoli"), u"200"_s);
        QVERIFY(isSoloChiesto());
        for (const ServerProva::Guasto guasto : {ServerProva::Guasto::PaginaWeb, ServerProva::Guasto::Taglio}) {
            s->setGuasto(u"/server/"_s, guasto);
            QCOMPARE(s->scarica(), u""_s);
            QVERIFY(isSoloChiesto());
        }

        s->setGuasto(u"/server/"_s, ServerProva::Guasto::Nessuno);
        s->setRisposta(u"/server/"_s, {.corpo = "0"});
        s->setFile(u"auth.xml"_s, utenti);
        proprio.richieste.clear();
        QCOMPARE(s->scarica(), u""_s);
        QVERIFY(s->codici("articoli").contains("100"_L1));
        QVERIFY(proprio.richieste.isEmpty());
    }

    void aServerThatTheCompanyHasLeftDismissesNobody_data()
    {
        QTest::addColumn<QString>("impostazione");
        QTest::newRow("at once") << u"LOGIN_ASSENTE_AUTODISTRUZIONE=1"_s;
        QTest::newRow("in two days") << u"LOGIN_ASSENTE_SOFT=1"_s;
    }
    void aServerThatTheCompanyHasLeftDismissesNobody()
    {
        QFETCH(QString, impostazione);
        const QByteArray nessuno = "<utenti><user/></utenti>";
        ServizioEsempio lasciato;
        QMap<QString, QString> installazione = s->getInstallazione();
        installazione.insert(u"SERVER_INVIO"_s, lasciato.url({}));
        installa(installazione);
        OrdineProva::imposta(u"AGENTE_CONTROLLA_CODICE=1 "_s + impostazione);
        const auto isCongedato = [] {
            return !Modalita::isModalitaAgente() || Preferenze::getPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO) > 0;
        };
        s->setRisposta(u"/server/"_s, {.corpo = "6"});
        QCOMPARE(s->scarica(), u""_s);

        lasciato.setFile(u"auth.xml"_s, nessuno);
        s->setGuasto(u"/server/"_s, ServerProva::Guasto::Taglio);
        QCOMPARE(s->scarica(), M::m(MCatalogo::LOGIN_ERRORE));
        QVERIFY(!isCongedato());
        s->setGuasto(u"/server/"_s, ServerProva::Guasto::Nessuno);
        s->setRisposta(u"/server/"_s, {.corpo = "0"});
        QCOMPARE(s->scarica(), u""_s);

        s->setFile(u"auth.xml"_s, nessuno);
        QVERIFY(!s->scarica().isEmpty() && isCongedato());
    }

    void whatAProviderLeavesIsDoneWholeOrNotAtAll()
    {
        const auto fornitore = FornitoreOggettiProva::installa();
        const auto ordinato = OrdineProva::articolo(u"A"_s, 1);
        OrdineProva::ordine({OrdineProva::riga(ordinato, 1)})->salva();
        const auto nuovo = std::make_shared<Articolo>();
        nuovo->setCodice(u"C"_s);
        fornitore->aggiornati = {nuovo};
        fornitore->eliminati = {ordinato, OrdineProva::articolo(u"B"_s, 1), nullptr};
        s->avvia();
        fornitore->download->completato();
        QCOMPARE(s->diario->attendi(), u"Oggetto nullo o non DBObject"_s);
        QCOMPARE(s->codici("articoli"), u"A B"_s);

        fornitore->eliminati.removeLast();
        s->avvia();
        fornitore->download->completato();
        fornitore->download->errore(Errore(u"a second answer"_s));
        QCOMPARE(s->diario->attendi(), u""_s);
        QCOMPARE(s->codici("articoli"), u"A* C"_s);
        QCOMPARE(contaRighe(u"sincronizzazioni"_s), 0U);
    }

    void aLargeCatalogueIsNotSearchedWhileTyping()
    {
        const auto aggiungi = [](int quanti) {
            ResolverGenerico::getInstance().eseguiQueryUpdate(
                u"WITH RECURSIVE n(i) AS (SELECT 1 UNION SELECT i + 1 FROM n WHERE i < ?)"
                " INSERT INTO articoli (id) SELECT ABS(RANDOM()) FROM n"_s,
                {quanti});
            HelperSync::disattivaRicercaVeloce();
            return Preferenze::getPreferenzaString(Definizioni::RICERCA_AUTOMATICA_SEARCH_INPUT);
        };
        QCOMPARE(aggiungi(400), u""_s);
        QCOMPARE(aggiungi(1), u"0"_s);
        QCOMPARE(aggiungi(3000), u"0"_s);
        QVERIFY(PreferenzeStatiche::isCorrelatiAbilitati); // the company has chosen
    }

    void aStoresReviewerLearnsTheSizeFirst()
    {
        const auto sistema = suSistema(u"iPhone OS 17"_s);
        QCoreApplication::setApplicationVersion(QDate::currentDate().addDays(-7).toString(u"yy.M.d"));
        QVERIFY(!HelperSync::isAppleTest());
        QCoreApplication::setApplicationVersion(QDate::currentDate().addDays(-3).toString(u"yy.M.d"));
        QVERIFY(HelperSync::isAppleTest());

        OrdineProva::imposta(u"DIMENSIONE_PREFISSATA=0"_s);
        s->setRisposta(u"/size/"_s, {.corpo = "2600000"});
        QVERIFY(!HelperSync::inizializza(s->diario));
        QTRY_VERIFY(s->diario->contiene(Testi::conNumero(MCatalogo::DIMENSIONE_SYNC_MB, 3)));
        QVERIFY(HelperSync::inizializza(s->diario));
    }

    void theStorageIsAskedForAfterItsExplanation()
    {
        using Stato = PermessoMemoria::Stato;
        const auto sistema = suSistema(u"Linux Android 14"_s);
        PermessoMemoria::getStato = [] { return Stato::Sconosciuto; };
        PermessoMemoria::richiedi = [](const auto &risposta) { risposta(Stato::Negato); };
        QStringList mostrati;
        HelperSync::chiediAutorizzazione(true, [&](const QString &testo, const std::function<void()> &seguito) {
            mostrati.append(testo);
            if (seguito)
                seguito();
        });
        QCOMPARE(mostrati, (QStringList{M::m(MCatalogo::PERMISSION_SPIEGAZIONE), M::m(MCatalogo::PERMISSION_NEGATA)}));
    }
};

PROVA(HelperSyncTest);
#include "HelperSyncTest.moc"
