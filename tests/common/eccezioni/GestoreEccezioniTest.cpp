#include "common/eccezioni/GestoreEccezioni.h"

#include "CicloTerra.h"
#include "Prova.h"
#include "ServerProva.h"
#include "common/Ganci.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

class GestoreEccezioniTest : public QObject
{
    Q_OBJECT

private:
    std::unique_ptr<ServerProva> m_server;

    QString testo(const char *elemento) const
    {
        const DocumentoXML documento = HelperXML::analizza(m_server->richieste.last().corpo);
        return QString::fromUtf8(documento->document_element().child_value(elemento));
    }

private Q_SLOTS:
    void initTestCase() { QCoreApplication::setApplicationVersion(u"1.2.10"_s); }

    void init()
    {
        m_server = std::make_unique<ServerProva>();
        CicloTerra::get() = {};
        Ganci::get().urlEccezioni = [this](bool) { return m_server->url(u"/trace/"_s); };
        CicloTerra::get().eccezioniIgnorate = [] { return QStringList{u"hit test"_s, u"#2035"_s}; };
    }

    void theReportTellsAll()
    {
        CicloTerra::get().schermataAttiva = u"OrdiniView"_s;
        const qint64 prima = QDateTime::currentMSecsSinceEpoch();
        GestoreEccezioni::gestisciEccezione({7, u"a < b"_s, u"riga 1"_s}, u"ditta, ag Rossi"_s);
        QTRY_COMPARE(m_server->richieste.size(), 1);
        const ServerProva::Richiesta richiesta = m_server->richieste.first();
        QCOMPARE(richiesta.metodo, "POST"_ba);
        QVERIFY(richiesta.corpo.startsWith("<eccezionetrasmessa>\n  <versione>"));
        QCOMPARE(testo("versione"), u"01.02.10"_s);
        QVERIFY(testo("data").toLongLong() >= prima);
        QCOMPARE(testo("chiaveattivazione"), Preferenze::getApplicationId());
        QCOMPARE(testo("eccezione"), u"ditta, ag Rossi OrdiniView - 7: a < b - riga 1"_s);
        QCOMPARE(testo("det"), u"ditta, ag Rossi"_s);
        QCOMPARE(testo("vie"), u"OrdiniView"_s);
    }

    void messages_data()
    {
        QTest::addColumn<QString>("messaggio");
        QTest::addColumn<QString>("atteso"); // "": not sent
        QTest::newRow("plain") << u"guasto"_s << u"- 0: guasto -"_s;
        QTest::newRow("none") << QString() << u"- 0: null -"_s;
        QTest::newRow("ignored") << u"Error #2035: not found"_s << u""_s;
        QTest::newRow("nearly ignored") << u"Hit Test"_s << u"- 0: Hit Test -"_s;
        QTest::newRow("query") << u"(https://a.it/b?q=Mario Rossi&pw=x y) no"_s << u"- 0: (https://a.it/b -"_s;
        QTest::newRow("quoted") << u"\"ftp://io:p@ss@a.it/b#c\" and http://d"_s
                                << u"- 0: \"ftp://a.it/b\" and http://d -"_s;
    }
    void messages()
    {
        QFETCH(QString, messaggio);
        QFETCH(QString, atteso);
        GestoreEccezioni::gestisciEccezioneNascosta(Errore(messaggio, 5));
        if (atteso.isEmpty()) {
            QTest::qWait(200);
            QVERIFY(m_server->richieste.isEmpty());
            return;
        }
        QTRY_COMPARE(m_server->richieste.size(), 1);
        QCOMPARE(testo("eccezione"), atteso);
    }

    void failingHelpersStopNothing()
    {
        const auto fallisci = [] { throw Errore(u"hook"_s); };
        CicloTerra::get().eccezioniIgnorate = [=]() -> QStringList {
            fallisci();
            return {};
        };
        GestoreEccezioni::gestisciEccezioneNascosta(u"senza filtro"_s);
        QTRY_COMPARE(m_server->richieste.size(), 1);
        CicloTerra::get().gestisciEccezione = [=](const EccezioneNonGestita &) { fallisci(); };
        GestoreEccezioni::gestisciEccezioneNascosta(u"persa"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, GestoreEccezioni::gestisciEccezioneGui(Errore(), nullptr));
    }

    void aStormDiesDown()
    {
        // The limit of 20 a minute counts what the other tests sent, too, and a new minute may begin meanwhile. The
        // details of a report fail and are reported in turn; the service fails, too.
        int chiamate = 0;
        CicloTerra::get().gestisciEccezione = [&chiamate](const EccezioneNonGestita &eccezione) {
            ++chiamate;
            GestoreEccezioni::gestisciEccezioneNascosta(u"dettagli"_s);
            GestoreEccezioni::gestisciEccezione(eccezione);
        };
        for (int i = 0; i < 1000; ++i)
            GestoreEccezioni::gestisciEccezioneNascosta(u"ancora"_s);
        QCOMPARE(chiamate, 1000);
        QTRY_VERIFY(!m_server->richieste.isEmpty());
        QTest::qWait(300);
        QVERIFY2(m_server->richieste.size() <= 40, QByteArray::number(m_server->richieste.size()));
    }
};

PROVA(GestoreEccezioniTest);
#include "GestoreEccezioniTest.moc"
