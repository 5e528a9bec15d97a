#include "Prova.h"
#include "ServerProva.h"
#include "TagliProva.h"
#include "objects/CatalogoProva.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "control/articoli/GestoreCategorieGrafiche.h"
#include "control/immagini/DownloadWorker.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/immagini/ResizeWorker.h"

#include <QBuffer>
#include <QDir>
#include <QImageReader>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

class ImmaginiTest : public QObject
{
    Q_OBJECT

    using Scelta = GestoreImmaginiArticoli;
    using P = PreferenzeStatiche;
    std::unique_ptr<ServerProva> m_server;

    static GestoreImmaginiAsincrone &coda() { return GestoreImmaginiAsincrone::getInstance(); }
    static QString file(const QString &nome) { return PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome; }
    static QString url(const QString &nome) { return QUrl::fromLocalFile(file(nome)).toString(QUrl::FullyEncoded); }
    static QSize misura(const QString &nome) { return QImage::fromData(leggi(nome)).size(); }
    static QByteArray leggi(const QString &nome)
    {
        return QFile::exists(file(nome)) ? HelperFile::getByteArray(file(nome)) : QByteArray();
    }
    static QByteArray figura(int larghezza, int altezza, const char *formato = "jpeg")
    {
        QImage immagine(larghezza, altezza, QImage::Format_ARGB32);
        immagine.fill(Qt::transparent);
        QBuffer byte;
        immagine.save(&byte, formato);
        return byte.data();
    }
    void ricarica(uint motivo)
    {
        // Between the reading of the settings and the queue's turn
        const int ascolto = AnnuncioRicarica::ascolta(FaseRicarica::CategorieSelezionate, [this](unsigned) {
            P::urlBase = m_server->url(u"/"_s);
            P::isImmaginiRemote = false;
        });
        P::inizializza(motivo);
        AnnuncioRicarica::smetti(ascolto);
    }
    /// The server sends the first half and then nothing for a long time.
    void iniziaSenzaFinire(const QString &percorso)
    {
        m_server->setRisposta(u'/' + percorso, {.corpo = figura(1000, 500), .pezzi = 10'000, .pausa = 500});
        coda().aggiungiImmagineDownload(percorso, true);
        QTRY_VERIFY(!m_server->richieste.isEmpty());
        m_server->setRisposta(u'/' + percorso, {figura(1000, 500)});
    }

private Q_SLOTS:
    void init()
    {
        m_server = std::make_unique<ServerProva>();
        apriCatalogoNuovo();
        ricarica(P::MOTIVO_AVVIO_APPLICAZIONE);
        HelperFile::eliminaCartella(file({}));
        QDir().mkpath(file({}));
        QVERIFY(P::isAnteprime);
    }
    void cleanup() { coda().chiudi(); }

    void fetchesAPictureAndItsThumbnail()
    {
        const QString percorso = u"foto/2024/a.jpg"_s;
        iniziaSenzaFinire(percorso);
        QVERIFY(!QFile::exists(file(u"a.jpg"_s)));
        ricarica(P::MOTIVO_AVVIO_APPLICAZIONE);
        QCOMPARE(QDir(file({})).entryList(QDir::Files | QDir::Hidden).filter(u"a.jpg"_s), QStringList());

        QSignalSpy arrivi(&Scelta::getAvvisi(), &Scelta::immagineArrivata);
        coda().aggiungiImmagineDownload(percorso, true);
        QTRY_COMPARE(arrivi.size(), 2);
        QCOMPARE(misura(u"a.jpg"_s), QSize(1000, 500));
        QCOMPARE(misura(u"thumbs/a.jpg"_s), QSize(330, 165));
        QCOMPARE(Scelta::getUrlImmagineNome(percorso, true), url(u"thumbs/a.jpg"_s));

        m_server->setRisposta(u'/' + percorso, {figura(500, 1000)});
        coda().aggiungiImmagineDownload(percorso, true);
        QFile anteprima(file(u"thumbs/a.jpg"_s));
        QVERIFY(anteprima.open(QIODevice::ReadWrite)); // whatever the grain of the file system's clock
        anteprima.setFileTime(QDateTime::currentDateTime().addSecs(-10), QFileDevice::FileModificationTime);
        anteprima.close();
        coda().aggiungiImmagineDownload(percorso, true, true);
        QTRY_COMPARE(misura(u"thumbs/a.jpg"_s), QSize(165, 330));
        QCOMPARE(m_server->richieste.size(), 3);

        QTRY_COMPARE(coda().getPercentuale(), 100U);
        QCOMPARE(coda().getUltimoStatoDownload(), u"2/2"_s);
    }

    void picturesThatAreThereOnlyGetTheirThumbnails()
    {
        for (const QString &nome : {u"a.jpg"_s, u"b.jpg"_s, u"c.jpg"_s}) {
            HelperFile::scriviByteSuFile(file(nome), figura(20, 20));
            coda().aggiungiImmagineDownload("foto/"_L1 + nome, nome != u"b.jpg"_s);
        }
        QTRY_VERIFY(QFile::exists(file(u"thumbs/a.jpg"_s)) && QFile::exists(file(u"thumbs/c.jpg"_s)));
        QVERIFY(!QFile::exists(file(u"thumbs/b.jpg"_s)) && m_server->richieste.isEmpty());
    }

    void aReplacedPictureNeverShowsItsOldThumbnail()
    {
        QDir().mkpath(file(u"thumbs"_s));
        QFile anteprima(file(u"thumbs/a.jpg"_s));
        QVERIFY(anteprima.open(QIODevice::WriteOnly));
        anteprima.setFileTime(QDateTime::currentDateTime().addSecs(-10), QFileDevice::FileModificationTime);
        HelperFile::scriviByteSuFile(file(u"a.jpg"_s), "one of which no thumbnail can be made");
        QCOMPARE(Scelta::getUrlImmagineNome(u"a.jpg"_s, true), url(u"a.jpg"_s));
    }

    void aNumberSignBelongsToTheName()
    {
        m_server->setRisposta(u"/filo#12.jpg"_s, {figura(10, 10)});
        coda().aggiungiImmagineDownload(u"filo#12.jpg"_s, true);
        ricarica(P::MOTIVO_PREFERENZA_MANUALE);
        QTRY_COMPARE(Scelta::getUrlImmagineNome(u"filo#12.jpg"_s, true), url(u"thumbs/filo#12.jpg"_s));
    }

    void reloadKeepsOrDropsWhatWaits_data()
    {
        QTest::addColumn<uint>("motivo");
        QTest::addColumn<bool>("isTenuta");
        QTest::newRow("company's settings") << P::MOTIVO_PREFERENZE_AZIENDA << true;
        QTest::newRow("a setting") << P::MOTIVO_PREFERENZA_MANUALE << true;
        QTest::newRow("another server") << P::MOTIVO_CAMBIO_SERVER << false;
        QTest::newRow("another account") << P::MOTIVO_CAMBIO_ACCOUNT << false;
    }
    void reloadKeepsOrDropsWhatWaits()
    {
        QFETCH(uint, motivo);
        iniziaSenzaFinire(u"a.jpg"_s);
        m_server->setRisposta(u"/foto/b.jpg"_s, {figura(10, 10)});
        m_server->setRisposta(u"/ultima.jpg"_s, {figura(10, 10)});
        coda().aggiungiImmagineDownload(u"foto/b.jpg"_s, false);
        const QPointer prima(&coda());
        ricarica(P::MOTIVO_SYNC);
        ricarica(P::MOTIVO_TIPO_DOCUMENTO);
        QVERIFY(prima);
        ricarica(motivo);
        coda().aggiungiImmagineDownload(u"ultima.jpg"_s, true);
        QTRY_VERIFY(QFile::exists(file(u"thumbs/ultima.jpg"_s)));
        QTEST(QFile::exists(file(u"thumbs/a.jpg"_s)), "isTenuta");
        QTEST(QFile::exists(file(u"b.jpg"_s)), "isTenuta");
    }

    void whatWaitsNeverReachesTheNextCompany()
    {
        iniziaSenzaFinire(u"a.jpg"_s);
        m_server->setRisposta(u"/ultima.jpg"_s, {figura(10, 10)});
        // A switch reads the new company's settings before the reload that ends it.
        MemoriaAccount::chiudi();
        ricarica(P::MOTIVO_PREFERENZE_AZIENDA);
        coda().aggiungiImmagineDownload(u"ultima.jpg"_s, true);
        QTRY_VERIFY(QFile::exists(file(u"thumbs/ultima.jpg"_s)));
        QVERIFY(!QFile::exists(file(u"a.jpg"_s)));
    }

    void failedFetchLeavesWhatWasThere()
    {
        HelperFile::scriviByteSuFile(file(u"a.jpg"_s), "vecchia");
        m_server->setRisposta(u"/tagliata"_s, {.corpo = figura(1000, 500), .tagliaDopo = 300});
        m_server->setGestore(u"/tagliata_senza_misura"_s, [](const auto &richiesta) -> ServerProva::Risposta {
            const bool isResto = richiesta.intestazioni.contains("range");
            return {.corpo = figura(1000, 500), .tagliaDopo = isResto ? -1 : 300, .isSenzaMisura = true};
        });
        m_server->setRisposta(u"/errore"_s, {"pagina", 500});
        m_server->setRisposta(u"/portale"_s,
                              {.corpo = "<!DOCTYPE html><html>Log in to this network</html>", .pezzi = 10});
        m_server->setRisposta(u"/vuota"_s, {" \r\n"});
        m_server->setRisposta(u"/spazzatura"_s, {"\x7f<\x01\xfe"});
        m_server->setRisposta(u"/buona"_s, {figura(10, 10)});
        DownloadWorker lavoratore;
        QStringList risposte;
        connect(&lavoratore, &DownloadWorker::risposta, this, [&](const QString &testo) { risposte.append(testo); });
        lavoratore.riceviTesto(u"o"_s);
        for (const QString &sorgente : {m_server->url(u"/tagliata"_s), m_server->url(u"/tagliata_senza_misura"_s),
                                        m_server->url(u"/errore"_s), m_server->url(u"/portale"_s),
                                        m_server->url(u"/vuota"_s), m_server->url(u"/spazzatura"_s), url(u"a.jpg"_s)}) {
            lavoratore.riceviTesto(sorgente + u'|' + file(u"a.jpg"_s));
            QTRY_COMPARE(risposte, (QStringList{"404|"_L1 + sorgente, u"200|"_s}));
            risposte.clear();
        }
        QCOMPARE(leggi(u"a.jpg"_s), "vecchia");
        lavoratore.riceviTesto(m_server->url(u"/buona|"_s) + file(u"assente/b.jpg"_s));
        QTRY_COMPARE(risposte.value(0), "403|"_L1 + file(u"assente/b.jpg"_s));

        m_server->setRisposta(u"/a_pezzi"_s, {.corpo = figura(1000, 500), .isAPezzi = true});
        lavoratore.riceviTesto(m_server->url(u"/a_pezzi|"_s) + file(u"a.jpg"_s));
        QTRY_COMPARE(misura(u"a.jpg"_s), QSize(1000, 500));

        risposte.clear();
        const QString sparito = u"http://127.0.0.2:9/a.jpg"_s; // no server there, and the ring turns meanwhile
        lavoratore.riceviTesto(sparito + u'|' + file(u"a.jpg"_s));
        QTRY_COMPARE_WITH_TIMEOUT(risposte, (QStringList{"404|"_L1 + sparito, u"200|"_s}), 30'000);
    }

    void whatGetsNoAnswerNowIsAskedForLater()
    {
        bool isOra = false;
        m_server->setPortiere([&](const auto &richiesta) -> ServerProva::Risposta {
            const int stato = richiesta.percorso.mid(1, 3).toInt();
            isOra |= stato == 200;
            if (isOra)
                return {figura(10, 10)};
            return {.corpo = QByteArray(5000, 'x'), .stato = stato, .tagliaDopo = stato == 0 ? 0 : -1};
        });
        DownloadWorker lavoratore;
        QStringList risposte;
        connect(&lavoratore, &DownloadWorker::risposta, this, [&](const QString &testo) { risposte.append(testo); });
        for (const QString &nome : {u"000.jpg"_s, u"429.jpg"_s, u"503.jpg"_s, u"200.jpg"_s})
            lavoratore.aggiungiImmagine({m_server->url(u'/' + nome), file(nome)});
        for (const bool sovrascrivi : {false, true}) // it waits already
            lavoratore.aggiungiImmagine({m_server->url(u"/200.jpg"_s), file(u"200.jpg"_s), sovrascrivi});
        lavoratore.aggiungiImmagine({m_server->url(u"/200/nuova.jpg"_s), file(u"200.jpg"_s), true}); // it has moved
        QTRY_COMPARE(risposte, (QStringList{u"200|200.jpg"_s, u"200|200.jpg"_s, u"200|000.jpg"_s, u"200|429.jpg"_s,
                                            u"200|503.jpg"_s, u"200|"_s}));
    }

    void aServerThatComesBackBringsWhatWasLeft()
    {
        bool isTornato = false;
        m_server->setPortiere([&](const auto &richiesta) -> ServerProva::Risposta {
            const bool isSana = isTornato && richiesta.percorso != "/cattiva.jpg"_L1;
            return {.corpo = figura(10, 10), .tagliaDopo = isSana ? -1 : 0};
        });
        DownloadWorker lavoratore;
        QStringList risposte;
        connect(&lavoratore, &DownloadWorker::risposta, this, [&](const QString &testo) { risposte.append(testo); });
        const auto chiedi = [&](const QString &nome) {
            lavoratore.aggiungiImmagine({m_server->url(u'/' + nome), file(nome)});
        };
        for (const QString &nome : {u"a.jpg"_s, u"cattiva.jpg"_s, u"b.jpg"_s}) // four rests later the bad one is first
            chiedi(nome);
        QTRY_COMPARE_WITH_TIMEOUT(risposte.value(3), u"200|"_s, 30'000);
        isTornato = true;
        QTimerEvent riposato(0);
        QCoreApplication::sendEvent(&lavoratore, &riposato);
        QTRY_COMPARE(risposte.size(), 6); // the bad one again, the end, and
        lavoratore.getPercentuale();
        QCOMPARE(risposte.last(), u"202|100|0|3"_s);

        chiedi(u"b.jpg"_s); // as the next download does
        QTRY_VERIFY(QFile::exists(file(u"a.jpg"_s)) && QFile::exists(file(u"b.jpg"_s)));
        lavoratore.getPercentuale();
        QVERIFY(risposte.last().endsWith("|3"_L1));
        QCOMPARE(lavoratore.chiudi().size(), 1);
    }

    void aNetworksLoginPageEndsNoWaitForTheServer()
    {
        bool isRete = false;
        m_server->setPortiere([&](const auto &) -> ServerProva::Risposta {
            return {.corpo = "<html>Log in to this network</html>", .tagliaDopo = isRete ? -1 : 0};
        });
        DownloadWorker lavoratore;
        QSignalSpy risposte(&lavoratore, &DownloadWorker::risposta);
        for (const QString &nome : {u"a.jpg"_s, u"b.jpg"_s, u"c.jpg"_s})
            lavoratore.aggiungiImmagine({m_server->url(u'/' + nome), file(nome)});
        QTRY_COMPARE_WITH_TIMEOUT(risposte.size(), 4, 30'000);
        isRete = true;
        QTimerEvent riposato(0);
        QCoreApplication::sendEvent(&lavoratore, &riposato);
        QTRY_VERIFY(risposte.size() > 4 && risposte.last()[0] == u"200|"_s);
        QCOMPARE(lavoratore.chiudi().size(), 2);
    }

    void aPictureThatBreaksOffIsAskedForAgain()
    {
        m_server->setPortiere([&](const auto &) -> ServerProva::Risposta {
            return {.corpo = figura(1000, 500), .tagliaDopo = m_server->richieste.size() == 1 ? 300 : -1};
        });
        coda().aggiungiImmagineDownload(u"a.jpg"_s, false);
        QTRY_COMPARE(misura(u"a.jpg"_s), QSize(1000, 500));
    }

    void onlyAnAnswerThatHasBegunIsWaitedFor()
    {
        const QByteArray corpo = figura(1000, 500);
        int richieste = 0;
        QTcpServer server;
        server.listen(QHostAddress::LocalHost);
        connect(&server, &QTcpServer::newConnection, this, [&] {
            QTcpSocket *presa = server.nextPendingConnection();
            if (++richieste == 1) // is lost
                return;
            presa->write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + QByteArray::number(corpo.size())
                         + "\r\n\r\n" + corpo.first(2500));
            QTimer::singleShot(1500, presa, [=] { presa->write(corpo.sliced(2500)); }); // as in a tunnel
        });
        DownloadWorker lavoratore(500);
        for (const QString &nome : {u"a.jpg"_s, u"b.jpg"_s})
            lavoratore.aggiungiImmagine({u"http://127.0.0.1:%1/"_s.arg(server.serverPort()) + nome, file(nome)});
        for (const QString &nome : {u"b.jpg"_s, u"a.jpg"_s})
            QTRY_COMPARE_WITH_TIMEOUT(misura(nome), QSize(1000, 500), 30'000);
    }

    void aSlowServerLosesNoPictureBetweenThoseOfAQuickOne()
    {
        m_server->setGestoreCartella(
            u"/lenta"_s, [](const auto &) -> ServerProva::Risposta { return {.corpo = figura(10, 10), .pausa = 500}; });
        m_server->setGestoreCartella(u"/svelta"_s,
                                     [](const auto &) -> ServerProva::Risposta { return {figura(10, 10)}; });
        DownloadWorker lavoratore(150);
        QStringList risposte;
        connect(&lavoratore, &DownloadWorker::risposta, this, [&](const QString &testo) { risposte.append(testo); });
        for (int i = 0; i < 7; ++i) {
            const QString nome = QString::number(i) + ".jpg"_L1;
            lavoratore.aggiungiImmagine({m_server->urlAltroHost("/lenta"_L1 + nome), file("lenta"_L1 + nome)});
            lavoratore.aggiungiImmagine({m_server->url("/svelta"_L1 + nome), file("svelta"_L1 + nome)});
        }
        QTRY_VERIFY_WITH_TIMEOUT(risposte.contains("200|"_L1), 60'000);
        QCOMPARE(risposte.filter(u"404|"_s), QStringList());
    }

    void picturesThatAreGoneHoldUpNoOther()
    {
        int richieste = 0;
        m_server->setPortiere([&](const auto &richiesta) -> ServerProva::Risposta {
            if (++richieste % 2 == 1)
                return {.stato = 429};
            if (richiesta.percorso == "/c.jpg"_L1)
                return {figura(10, 10)};
            return {.stato = 404};
        });
        for (int i = 0; i < 9; ++i)
            coda().aggiungiImmagineDownload(QString::number(i) + ".jpg"_L1, false);
        coda().aggiungiImmagineDownload(u"c.jpg"_s, false);
        QTRY_VERIFY(QFile::exists(file(u"c.jpg"_s)));
    }

    void aCutThatTheClientMissesLeavesNoPicture()
    {
        m_server->setRisposta(u"/a.jpg"_s, {figura(10, 10)});
        DownloadWorker lavoratore;
        QStringList risposte;
        connect(&lavoratore, &DownloadWorker::risposta, this, [&](const QString &testo) { risposte.append(testo); });
        lavoratore.aggiungiImmagine({m_server->url(u"/a.jpg"_s), file(u"a.jpg"_s)});
        QTRY_COMPARE(risposte, (QStringList{u"200|a.jpg"_s, u"200|"_s}));
        ServerFrettoloso frettoloso;
        const QString tagliata = frettoloso.rispondi(*lavoratore.findChild<QNetworkAccessManager *>());
        lavoratore.aggiungiImmagine({tagliata, file(u"tagliata.jpg"_s)});
        QTRY_COMPARE(risposte.value(2), "404|"_L1 + tagliata);
    }

    void makesThumbnails_data()
    {
        QTest::addColumn<QByteArray>("byte");
        QTest::addColumn<QSize>("attesa");
        QTest::newRow("small ones grow") << figura(20, 20, "png") << QSize(250, 250);
        QTest::newRow("fractions are cut") << figura(999, 500, "png") << QSize(250, 125);
        QTest::newRow("a thin one keeps a pixel") << figura(1, 2000, "png") << QSize(1, 250);
        QTest::newRow("no picture") << "<html>"_ba << QSize();
        QByteArray enorme = figura(16, 16);
        enorme.replace(enorme.indexOf("\xFF\xC0") + 5, 4, "\xF0\x01\xF0\x01");
        QTest::newRow("four thousand million pixels") << enorme << QSize();
    }
    void makesThumbnails()
    {
        QFETCH(QByteArray, byte);
        QFETCH(QSize, attesa);
        HelperFile::scriviByteSuFile(file(u"a.gif"_s), byte);
        ResizeWorker lavoratore;
        QSignalSpy risposte(&lavoratore, &ResizeWorker::risposta);
        for (const QString &testo : {u"r250"_s, u"rx"_s, u"a|b|c"_s, file(u"a.gif|"_s) + file(u"t.png"_s)})
            lavoratore.riceviTesto(testo);
        QTRY_COMPARE(risposte.size(), 2);
        QCOMPARE(risposte[0][0].toString(),
                 attesa.isValid() ? "200|"_L1 + url(u"t.png"_s) : "500|"_L1 + url(u"a.gif"_s));
        QCOMPARE(QFile::exists(file(u"t.png"_s)), attesa.isValid());
        if (!attesa.isValid())
            return;
        const QImage anteprima = QImage::fromData(leggi(u"t.png"_s), "jpeg");
        QCOMPARE(anteprima.size(), attesa);
        QCOMPARE(anteprima.pixelColor(0, 0), QColor(Qt::white));
    }

    void choosesWhatIsShown()
    {
        QDir().mkpath(file(u"thumbs"_s));
        QDir().mkpath(file(u"foto"_s));
        for (const QString &nome :
             {u"a.jpg"_s, u"foto/a.jpg"_s, u"thumbs/sparita.jpg"_s, u"../fuori.jpg"_s, u"d.jpg"_s})
            HelperFile::scriviByteSuFile(file(nome), "figura");
        QCOMPARE(Scelta::getUrlImmagineNome(u"foto/a.jpg"_s, true), url(u"foto/a.jpg"_s));
        QCOMPARE(Scelta::getUrlImmagineNome(u"altre/a.jpg"_s, true), url(u"a.jpg"_s));
        QCOMPARE(Scelta::getUrlImmagineNome(u"sparita.jpg"_s, true, false), u""_s);
        QCOMPARE(Scelta::getUrlImmagineNome(u"../fuori.jpg"_s, false, false), u""_s);
        P::immagineDefault = u"d.jpg"_s;
        QCOMPARE(Scelta::getUrlImmagineNome({}, true), url(u"d.jpg"_s));

        P::isImmaginiRemote = true;
        P::urlImmagini = u"https://ditta.example/"_s;
        QCOMPARE(Scelta::getUrlImmagineNome(u"foto/b.jpg"_s, true), u"https://ditta.example/foto/b.jpg"_s);
        QCOMPARE(Scelta::getUrlImmagineNome(u"n#1.jpg"_s, true), u"https://ditta.example/n%231.jpg"_s);
        const QString altrove = u"https://foto.example/b.jpg"_s;
        QCOMPARE(Scelta::getUrlImmagineNome(altrove, true), altrove);
        QCOMPARE(Scelta::getUrlImmagineNome(u"a.jpg"_s, true), url(u"a.jpg"_s));
        P::urlImmagini.clear();
        QCOMPARE(Scelta::getUrlImmagineNome(url(u"../fuori.jpg"_s), false, false), u""_s);
    }

    void readsThePicturesOfCategories()
    {
        QByteArray xml;
        for (const char *voce : {"Uomo 1.jpg", "Uomo 2.jpg", "Uomo manca.jpg", "immagineCustom manca.jpg",
                                 "immagineCustom 1.jpg", "immagineCustom 2.jpg", "donna 1.jpg"})
            xml += "<xcg><cat>" + QByteArray(voce).replace(' ', "</cat><imm>") + "</imm></xcg>";
        HelperFile::scriviByteSuFile(file(u"categories.xml"_s), "<r>" + xml + "</r>");
        HelperFile::scriviByteSuFile(file(u"1.jpg"_s), "figura");
        HelperFile::scriviByteSuFile(file(u"2.jpg"_s), "figura");
        const auto tessere = GestoreCategorieGrafiche::getCategorieGrafiche({u"Uomo"_s, u"Donna"_s});
        QCOMPARE(tessere[0].image.fileName(), u"2.jpg"_s);
        QVERIFY(tessere[1].image.isEmpty());
        ricarica(P::MOTIVO_SYNC);
        QCOMPARE(Scelta::getUrlFallback(), url(u"1.jpg"_s));
    }
};

PROVA(ImmaginiTest);
#include "ImmaginiTest.moc"
