#include "DiscoPieno.h"
#include "Gzip.h"
#include "Prova.h"
#include "ServerProva.h"
#include "TagliProva.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/rete/HelperURL.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"

#include <QDir>
#include <QRandomGenerator>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

/// What becomes of a request when the network, the server or the disk misbehave, and of large ones.
class TrasferimentoTest : public QObject
{
    Q_OBJECT

    struct Esiti : ProgressListenerVuoto, QStringList
    {
        void completato() override { append(u"ok"_s); }
        void setDati(const std::any &) override { completato(); }
        void errore(const Errore &errore) override { append(errore.messaggio()); }
    };

    std::unique_ptr<ServerProva> m_server;
    std::shared_ptr<Esiti> m_esiti;
    QTemporaryDir m_cartella;
    QString m_file = m_cartella.filePath(u"file"_s);

    QString url() const { return m_server->url(u"/f"_s); }
    static QString perso() { return M::m(MCatalogo::LOGIN_TIMEOUT) + u" (2032)"_s; }
    static QString erroreServer(const QString &dettaglio)
    {
        return M::m(M::HELPERURL_ERRORE_SERVER) + dettaglio + u" (2032)"_s;
    }
    QString esito()
    {
        [this] { QTRY_VERIFY(!m_esiti->isEmpty()); }();
        return std::exchange<QStringList>(*m_esiti, {}).join(u'|');
    }
    static QByteArray casuali(qsizetype quanti)
    {
        QByteArray byte(quanti, 0);
        std::generate(byte.begin(), byte.end(), [caso = QRandomGenerator(7)]() mutable { return char(caso()); });
        return byte;
    }
    /// By this process. Windows neither deletes nor replaces such a file.
    static bool isAperto(const QString &file)
    {
        const QFileInfoList aperti = QDir(u"/proc/self/fd"_s).entryInfoList(QDir::Files | QDir::System);
        return std::ranges::any_of(aperti, [&](const QFileInfo &voce) { return voce.symLinkTarget() == file; });
    }
private Q_SLOTS:
    void init()
    {
        m_server = std::make_unique<ServerProva>();
        m_esiti = std::make_shared<Esiti>();
        HelperFile::scriviByteSuFile(m_file, "before");
    }

    void onlyAWholeReplyReplacesTheFile_data()
    {
        QTest::addColumn<ServerProva::Risposta>("risposta");
        QTest::addColumn<QString>("atteso");
        QTest::addColumn<QByteArray>("contenuto");
        const auto riga = [](const char *nome, const QByteArray &corpo, const QString &atteso,
                             const QByteArray &contenuto = "before", int tagliaDopo = -1) {
            QTest::newRow(nome) << ServerProva::Risposta{.corpo = corpo,
                                                         .intestazioni = {{"Content-Encoding", "gzip"}},
                                                         .tagliaDopo = tagliaDopo,
                                                         .isSenzaMisura = true}
                                << atteso << contenuto;
        };
        const QByteArray catalogo = "<xar><cod>1</cod></xar>"_ba.repeated(400'000) + casuali(20'000);
        const QByteArray compresso = gzip(catalogo);
        riga("gzip", compresso, u"ok"_s, catalogo);
        riga("a third of it", compresso, perso(), "before", int(compresso.size() / 3));
        riga("without its last byte", compresso.chopped(1), perso());
        riga("without any byte", {}, perso());
        riga("two streams and a stray line", gzip("one") + gzip("two") + '\n', u"ok"_s, "onetwo");
        riga("no gzip", "<html>", erroreServer({}));
        const QByteArray lunga = casuali(9'000'000);
        QTest::newRow("plain, without a length")
            << ServerProva::Risposta{.corpo = lunga, .isSenzaMisura = true} << u"ok"_s << lunga;
        QTest::newRow("plain, cut") << ServerProva::Risposta{.corpo = lunga, .tagliaDopo = 8'000'000} << perso()
                                    << "before"_ba;
    }
    void onlyAWholeReplyReplacesTheFile()
    {
        QFETCH(ServerProva::Risposta, risposta);
        QFETCH(QByteArray, contenuto);
        m_server->setRisposta(u"/f"_s, risposta);
        HelperURL(m_esiti).downloadFile(m_file, url());
        QTEST(esito(), "atteso");
        QVERIFY(HelperFile::getByteArray(m_file) == contenuto);
        HelperURL(m_esiti).getStringdaUrl(url());
        QTEST(esito(), "atteso");
    }

    void aFileWithoutASureEndIsAskedForIt_data()
    {
        QTest::addColumn<int>("tagliaDopo");
        QTest::addColumn<int>("statoResto"); // 0: a server that sends parts
        QTest::addColumn<int>("richieste");
        QTest::addColumn<bool>("isIntero");
        QTest::newRow("whole") << -1 << 0 << 2 << true;
        QTest::newRow("cut between two rows, then whole") << 4 << 0 << 4 << true;
        QTest::newRow("whole, from a server without parts") << -1 << 200 << 2 << true;
        QTest::newRow("cut, from a server without parts") << 4 << 200 << 4 << true;
        for (const int stato : {400, 403, 404, 500, 503})
            QTest::addRow("cut, and refused with %d", stato) << 4 << stato << 2 << false;
    }
    void aFileWithoutASureEndIsAskedForIt()
    {
        QFETCH(int, tagliaDopo);
        QFETCH(int, statoResto);
        QFETCH(bool, isIntero);
        const QByteArray file = "A|a\nB|b\n";
        m_server->setGestore(u"/f"_s, [=, this](const ServerProva::Richiesta &richiesta) -> ServerProva::Risposta {
            const QByteArray parte = richiesta.intestazioni.value("range");
            if (parte.isEmpty()) {
                const bool isPrima = m_server->richieste.size() == 1;
                return {.corpo = file,
                        .intestazioni = {{"Content-Length", isPrima ? "-1" : ""}}, // neither is one
                        .tagliaDopo = isPrima ? tagliaDopo : -1,
                        .isSenzaMisura = true};
            }
            if (statoResto > 0)
                return {.corpo = file, .stato = statoResto, .isSenzaMisura = true};
            const QByteArray resto = file.mid(parte.chopped(1).sliced(6).toInt());
            return {.corpo = resto, .stato = resto.isEmpty() ? 416 : 206};
        });
        HelperURL(m_esiti).downloadFile(m_file, url());
        QCOMPARE(esito(), isIntero ? u"ok"_s : perso());
        QCOMPARE(HelperFile::getByteArray(m_file), isIntero ? file : "before"_ba);
        QByteArrayList parti; // on a busy machine Qt now and then sends the same request again
        for (const ServerProva::Richiesta &richiesta : std::as_const(m_server->richieste))
            parti += richiesta.intestazioni.value("range");
        parti.erase(std::unique(parti.begin(), parti.end()), parti.end());
        QTEST(int(parti.size()), "richieste");
    }

    /// As a script makes it: in chunks, and each time of another length.
    void anXmlTellsItsEndItself_data()
    {
        QTest::addColumn<QByteArray>("inizio");
        QTest::addColumn<int>("tagliaDopo");
        QTest::addColumn<int>("richieste");
        QTest::addColumn<bool>("isIntero");
        const auto taglia = [](const char *nome, const QByteArray &prima, const QByteArray &dopo) {
            QTest::newRow(nome) << prima + dopo << int(prima.size()) << 3 << true;
        };
        const QByteArray documento = "<?xml version=\"1.0\"?>\n<r><a>1</a></r>\n";
        QTest::newRow("whole") << documento << -1 << 1 << true;
        QTest::newRow("all that may stand in one") << "\xEF\xBB\xBF<!DOCTYPE r [<!ENTITY e '1'>]><r><a b='/>' c=\">\"/>"
                                                      "<!-- <a> --><![CDATA[<a>]]><?p <a> ?></r>\n<?p?> "_ba
                                                   << -1 << 1 << true;
        QTest::newRow("Latin-1, entities of HTML") << "<r><a>caff\xE8 &egrave; & t\xE9</a></r>"_ba << -1 << 1 << true;
        QTest::newRow("large") << "<r>" + "<a>\xC3\xA8</a>"_ba.repeated(100'000) + "</r>" << -1 << 1 << true;
        taglia("cut between two rows", "<r><a>1</a>", "<a>2</a></r>");
        taglia("cut in the last tag", "<r><a>1</a></r", ">");
        taglia("cut behind an element with the root's name", "<r><r>1</r>", "</r>");
        taglia("cut behind the root's end in a comment", "<r><!-- </r> -->", "</r>");
        taglia("cut behind the root's end in CDATA", "<r><![CDATA[</r>]]>", "</r>");
        QTest::newRow("cut in what follows the root") << documento << int(documento.size()) + 5 << 3 << true;
        QTest::newRow("rows without a root") << "<a/>\n<a/>\n"_ba << -1 << 4 << false;
        QTest::newRow("no XML") << "A|<b>a</b>\n"_ba << -1 << 4 << false;
        QTest::newRow("UTF-16, which nobody reads") << "\xFF\xFE<\0r\0/\0>\0"_ba << -1 << 4 << false;
    }
    void anXmlTellsItsEndItself()
    {
        QFETCH(QByteArray, inizio);
        QFETCH(int, tagliaDopo);
        QFETCH(bool, isIntero);
        QByteArray ultima;
        m_server->setGestore(u"/f"_s, [&](const ServerProva::Richiesta &) -> ServerProva::Risposta {
            const auto quante = m_server->richieste.size();
            ultima = inizio + "<!-- " + QByteArray(quante, 'x') + " ms -->";
            return {.corpo = ultima, .tagliaDopo = quante == 1 ? tagliaDopo : -1, .isSenzaMisura = true};
        });
        HelperURL(m_esiti).downloadFile(m_file, url());
        QCOMPARE(esito(), isIntero ? u"ok"_s : perso());
        QVERIFY(HelperFile::getByteArray(m_file) == (isIntero ? ultima : "before"_ba));
        QTEST(int(m_server->richieste.size()), "richieste");
    }

    void aFileThatChangesMeanwhileIsFetchedAnewOnce()
    {
        // It shrinks, so that the server has nothing at the place that is asked for.
        for (const int cambi : {1, 9}) {
            m_server->richieste.clear();
            HelperFile::scriviByteSuFile(m_file, "before");
            m_server->setGestore(u"/f"_s, [=, this](const ServerProva::Richiesta &richiesta) -> ServerProva::Risposta {
                const QByteArray file(20 - std::min<qsizetype>(m_server->richieste.size() / 2, cambi), 'x');
                if (!richiesta.intestazioni.contains("range"))
                    return {.corpo = file, .isAPezzi = true};
                return {.stato = 416,
                        .intestazioni = {{"Content-Range", "bytes */" + QByteArray::number(file.size())}}};
            });
            HelperURL(m_esiti).downloadFile(m_file, url());
            QCOMPARE(esito(), cambi == 1 ? u"ok"_s : perso());
            QCOMPARE(HelperFile::getByteArray(m_file), cambi == 1 ? QByteArray(19, 'x') : "before"_ba);
            QCOMPARE(m_server->richieste.size(), 4);
        }
    }

    void aReplyCutAnywhereIsNeverWhole_data() { TagliProva::aggiungiModi(); }
    void aReplyCutAnywhereIsNeverWhole()
    {
        QFETCH(ServerProva::Risposta, modo);
        QByteArray file;
        for (int riga = 0; riga < 3000; ++riga)
            file += QByteArray::number(riga) + "|article|9.90\n";
        TagliProva tagli(modo);
        m_server->setGestore(u"/f"_s, [&](const ServerProva::Richiesta &richiesta) -> ServerProva::Risposta {
            const QByteArray parte = richiesta.intestazioni.value("range");
            if (parte.isEmpty())
                return tagli.taglia(file);
            const QByteArray resto = file.mid(parte.chopped(1).sliced(6).toInt());
            return {.corpo = resto, .stato = resto.isEmpty() ? 416 : 206};
        });
        for (int i = TagliProva::quanti(10); i > 0; --i) {
            HelperURL(m_esiti).downloadFile(m_file, url());
            QCOMPARE(esito(), perso());
            QCOMPARE(HelperFile::getByteArray(m_file), "before"_ba);
        }
    }

    void aCutThatTheClientMissesIsNotWhole()
    {
        Trasferimento *altro = Trasferimento::avvia({QNetworkRequest(QUrl(url())), {}, {}}, 1000, {});
        auto *cliente = qobject_cast<QNetworkAccessManager *>(altro->parent());
        altro->annulla();
        ServerFrettoloso frettoloso;
        const QString tagliato = frettoloso.rispondi(*cliente);
        HelperURL(m_esiti).downloadFile(m_file, tagliato);
        QCOMPARE(esito(), perso());
        QCOMPARE(HelperFile::getByteArray(m_file), "before"_ba);
    }

    void aFileIsAsOldAsItsWriting_data()
    {
        QTest::addColumn<QByteArray>("conservata");
        QTest::addColumn<qint64>("eta");
        QTest::newRow("from the server") << ""_ba << qint64(3'600'000);
        QTest::newRow("from a cache on the way") << "7200"_ba << qint64(10'800'000);
    }
    void aFileIsAsOldAsItsWriting()
    {
        QFETCH(QByteArray, conservata);
        m_server->setRisposta(u"/f"_s, {.corpo = "after",
                                        .intestazioni = {{"Last-Modified", "Mon, 07 Dec 2026 08:00:00 GMT"},
                                                         {"Date", "Mon, 07 Dec 2026 09:00:00 GMT"},
                                                         {"Age", conservata}}});
        qint64 eta = -1;
        HelperURL richiesta(m_esiti);
        richiesta.setFunctionEta([&eta](qint64 arrivata) { eta = arrivata; });
        richiesta.downloadFile(m_file, url());
        QCOMPARE(esito(), u"ok"_s);
        QTEST(eta, "eta");
    }

    void onlySuccessReplacesTheFile_data()
    {
        QTest::addColumn<int>("stato");
        QTest::addColumn<QByteArray>("corpo");
        QTest::addColumn<QByteArray>("destinazione");
        QTest::addColumn<bool>("isBuono");
        QTest::newRow("no content") << 204 << ""_ba
                                    << ""_ba << false;
        QTest::newRow("a part of it") << 206 << "aft"_ba
                                      << ""_ba << false;
        QTest::newRow("a choice") << 300 << "one or two?"_ba
                                  << "/altro"_ba << false;
        QTest::newRow("moved nowhere") << 302 << "moved"_ba
                                       << ""_ba << false;
        QTest::newRow("not modified") << 304 << ""_ba
                                      << "/altro"_ba << false;
        QTest::newRow("created, which is no redirect") << 201 << "after"_ba
                                                       << "/altro"_ba << true;
    }
    void onlySuccessReplacesTheFile()
    {
        QFETCH(int, stato);
        QFETCH(QByteArray, corpo);
        QFETCH(QByteArray, destinazione);
        QFETCH(bool, isBuono);
        ServerProva::Risposta risposta{.corpo = corpo, .stato = stato};
        if (!destinazione.isEmpty())
            risposta.intestazioni.append({"Location", destinazione});
        m_server->setRisposta(u"/f"_s, risposta);
        HelperURL(m_esiti).downloadFile(m_file, url());
        QCOMPARE(esito(), isBuono ? u"ok"_s : erroreServer(u": %1"_s.arg(stato)));
        QCOMPARE(HelperFile::getByteArray(m_file), isBuono ? corpo : "before"_ba);
        HelperURL(m_esiti).getStringdaString(url(), u"order"_s);
        QCOMPARE(esito() == u"ok"_s, isBuono);
        QCOMPARE(m_server->richieste.size(), 2);
    }

    void aFullDiskFailsTheDownload()
    {
        m_server->setRisposta(u"/f"_s, {.corpo = QByteArray(2000, 'x')});
        HelperURL(m_esiti).downloadFile(m_file, url());
        const QString ottenuto = (DiscoPieno(1000), esito());
        QVERIFY(ottenuto != u"ok"_s && !ottenuto.contains(u"2032"_s));
        QCOMPARE(HelperFile::getByteArray(m_file), "before"_ba);
    }

    void aTextIsDecodedAcrossItsPieces()
    {
        const QByteArray testo = "€😀\xEF\xBB\xBFè"_ba.repeated(100'000);
        m_server->setRisposta(u"/f"_s, {.corpo = "\xEF\xBB\xBF" + testo + "\xE8", .pezzi = 7, .pausa = 5});
        HelperURL(m_esiti).downloadFile(m_file, url(), true, {}, true);
        QCOMPARE(esito(), u"ok"_s);
        QVERIFY(HelperFile::getByteArray(m_file) == testo + "è");
    }

    void aPostGoesOnce_data()
    {
        QTest::addColumn<QString>("corpo");
        QTest::newRow("an order") << u"order"_s;
        QTest::newRow("without a body") << u""_s;
    }
    void aPostGoesOnce()
    {
        QFETCH(QString, corpo);
        m_server->setRisposta(u"/f"_s, {.tagliaDopo = 0});
        HelperURL(m_esiti).getStringdaString(url().replace(u"://"_s, u"://io:p%40ss@"_s), corpo);
        QCOMPARE(esito(), perso());
        QCOMPARE(m_server->richieste.size(), 1);
        QCOMPARE(m_server->richieste.first().intestazioni.value("authorization"), "Basic " + "io:p@ss"_ba.toBase64());
    }

    void aBodyIsNotHandedToAnotherServer()
    {
        ServerProva altraPorta;
        for (const QString &altrove : {m_server->urlAltroHost(u"/altro"_s), altraPorta.url(u"/altro"_s)}) {
            for (const int stato : {301, 307, 308}) {
                m_server->setRisposta(u"/f"_s, {.stato = stato, .intestazioni = {{"Location", altrove.toLatin1()}}});
                HelperURL(m_esiti).getStringdaParametriPOST(url(), {u"pass"_s}, {u"segreta"_s});
                QCOMPARE(esito(), u"%1: %2 (2032)"_s.arg(M::m(M::HELPERURL_ERRORE_SERVER)).arg(stato));
            }
        }
        QCOMPARE(m_server->richieste.size() + altraPorta.richieste.size(), 6);
    }

    void aLargeFileIsSentPieceByPiece()
    {
        const QByteArray foto = casuali(1'000'001);
        HelperFile::scriviByteSuFile(m_file, foto);
        m_server->setRisposta(u"/f"_s, {.stato = 307, .intestazioni = {{"Location", "/arrivo"}}});
        m_server->setRisposta(u"/arrivo"_s, {.corpo = "<ok/>"});
        HelperURL(m_esiti).getXMLdaPostFile(url(), {m_file});
        QFile::remove(m_file); // it is open by now
        QCOMPARE(esito(), u"ok"_s);
        QVERIFY(m_server->richieste.last().campi().value(u"file0"_s).toLatin1() == foto.toBase64());
    }

    void aSentFileIsClosedOnceTheAnswerIsTold()
    {
        m_server->setRisposta(u"/f"_s, {.corpo = "<ok/>"});
        std::optional<bool> isChiuso;
        const auto arrivato = [&](const DocumentoXML &) { isChiuso = !isAperto(m_file); };
        HelperURL(Esito().dati<DocumentoXML>(arrivato)).getXMLdaPostFile(url(), {m_file});
        QVERIFY(isAperto(m_file));
        QTRY_VERIFY(isChiuso);
        QVERIFY(*isChiuso);
    }

    void aFileThatShrinksIsNotDelivered()
    {
        RichiestaURL richiesta{QNetworkRequest(QUrl(url())), {}, "--part"_ba};
        richiesta.corpo->aggiungiFile(m_file);
        QVERIFY(QFile::resize(m_file, 2));
        HelperURL(m_esiti).getStringdaRequest(richiesta);
        QVERIFY(esito().contains(u"2032"_s));
        QVERIFY(m_server->richieste.isEmpty());
    }
};

PROVA(TrasferimentoTest);
#include "TrasferimentoTest.moc"
