#include "control/ciclo/HelperUpdate.h"
#include "InstallazioneProva.h"
#include "Prova.h"
#include "ServerProva.h"
#include "common/preferenze/Preferenze.h"

#include <QDesktopServices>

using namespace Qt::StringLiterals;

class HelperUpdateTest : public QObject
{
    Q_OBJECT

    /// The test's server speaks no TLS.
    struct InChiaro : HelperUpdate
    {
        void scarica(const QString &file, const QString &url, const ProgressListenerPtr &listener) override
        {
            ultimo = listener;
            HelperUpdate::scarica(file, QString(url).replace(u"https:"_s, u"http:"_s), listener);
        }
        std::weak_ptr<ProgressListener> ultimo; ///< gone when its download has ended
    };

    std::unique_ptr<ServerProva> m_server;
    std::shared_ptr<InChiaro> m_helper;
    QStringList m_sentito; ///< by the listener, the updater and the browser

    /// What is heard until the step's download has ended.
    QString esegui(void (HelperUpdate::*passo)())
    {
        m_helper->setListener(
            Esito(this).dati<QString>([this](const QString &versione) { m_sentito += versione; }).completato([this] {
                m_sentito += u"fine"_s;
            }));
        (*m_helper.*passo)();
        if (!QTest::qWaitFor([this] { return m_helper->ultimo.expired(); }, 60'000))
            return u"no end"_s;
        return std::exchange(m_sentito, {}).join(u' ');
    }
    QString controlla(const QByteArray &pubblicata)
    {
        m_server->setRisposta(u"/app-app.xml"_s,
                              {.corpo = "<a xmlns='urn:a'><versionNumber xmlns='urn:b'>9</versionNumber><versionNumber>"
                                        + pubblicata + "</versionNumber></a>"});
        return esegui(&HelperUpdate::controllaAggiornamento);
    }

public Q_SLOTS:
    void apri(const QUrl &indirizzo) { m_sentito += indirizzo.scheme() + indirizzo.path(); }

private Q_SLOTS:
    void init()
    {
        QCoreApplication::setApplicationName(u"app"_s);
        QCoreApplication::setApplicationVersion(u"1.2.99"_s);
        Preferenze::eliminaPreferenze();
        m_server = std::make_unique<ServerProva>();
        m_helper = std::make_shared<InChiaro>();
        installa({{u"CARTELLA_AGGIORNAMENTI"_s, m_server->url({}).replace(u"http:"_s, u"https:"_s)}});
        HelperUpdate::installatore = {u".pkg"_s, [this](const QString &pacchetto, const QString &versione) {
                                          m_sentito += HelperFile::getStringaDaFile(pacchetto) + u'@' + versione;
                                          throw Errore(u"not signed"_s);
                                      }};
        QDesktopServices::setUrlHandler(u"https"_s, this, "apri");
    }
    void cleanup() { QDesktopServices::unsetUrlHandler(u"https"_s); }

    void versionsCompareAsNumbers()
    {
        QCOMPARE(controlla("1.2.99.0"), u""_s);
        QCOMPARE(controlla("1.1.200"), u""_s);
        QCOMPARE(controlla("2/../../x"), u"fine"_s);
        QCOMPARE(controlla(""), u"fine"_s);
        QCOMPARE(esegui(&HelperUpdate::scaricaAggiornamento), u"fine"_s);
        QCOMPARE(controlla("1.2.100"), u"01.02.100"_s);
    }

    void onlyAWholePackageIsHandedOverAndOnlyOnce()
    {
        m_server->setRisposta(u"/app_010300.pkg"_s, {.corpo = "pacchetto", .tagliaDopo = 4});
        QCOMPARE(controlla("1.3.0"), u"01.03.00"_s);
        QCOMPARE(esegui(&HelperUpdate::scaricaAggiornamento), u"fine"_s);
        QCOMPARE(esegui(&HelperUpdate::scaricaAggiornamento), u"https/app_010300.pkg"_s);

        m_server->setRisposta(u"/app_010301.pkg"_s, {.corpo = "pacchetto"});
        QCOMPARE(controlla("1.3.1"), u"01.03.01"_s);
        QCOMPARE(esegui(&HelperUpdate::scaricaAggiornamento), u"pacchetto@1.3.1 fine"_s);
    }

    void nothingIsFetchedWithoutHttpsOrAnUpdater()
    {
        const auto installatore = std::exchange(HelperUpdate::installatore, {});
        QCOMPARE(controlla("2"), u"fine"_s);
        HelperUpdate::installatore = installatore;
        installa({{u"CARTELLA_AGGIORNAMENTI"_s, m_server->url({})}});
        QCOMPARE(controlla("2"), u"fine"_s);
        QVERIFY(m_server->richieste.isEmpty());
    }
};

PROVA(HelperUpdateTest);
#include "HelperUpdateTest.moc"
