#include "FornitoreOggettiProva.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ScaricoProva.h"
#include "common/dispositivo/PermessoMemoria.h"
#include "common/dispositivo/Properties.h"
#include "sync/Testi.h"

using namespace Qt::StringLiterals;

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
