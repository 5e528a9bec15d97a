#include "Prova.h"

#include "common/dispositivo/Properties.h"
#include "common/dispositivo/ReaderNativo.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/MCatalogo.h"

using namespace Qt::StringLiterals;

class BarcodeReaderTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<ProgressListenerVuoto> m_listener;
    std::shared_ptr<Reader> m_lettore;
    QStringList m_eventi;
    ScannerPiattaforma::Risultato m_risultato;

private Q_SLOTS:
    void init()
    {
        m_eventi.clear();
        m_lettore.reset();
        m_listener = std::make_shared<ProgressListenerVuoto>();
        m_listener->setFunctionSetDati([this](const std::any &dati) {
            m_lettore = std::any_cast<std::shared_ptr<Reader>>(dati);
            m_eventi << u"lettore"_s;
        });
        m_listener->setFunctionErrore([this](const Errore &errore) { m_eventi << errore.messaggio(); });
        ScannerPiattaforma::get() = {};
        Preferenze::setPreferenzaString(Definizioni::BARCODE_CODIFICHE, u""_s);
    }

    void asksForTheCamera_data()
    {
        QTest::addColumn<QString>("sistema");
        QTest::addColumn<bool>("concesso");
        QTest::addColumn<bool>("risposta");
        QTest::addColumn<QStringList>("eventi");
        const QString android = u"Linux 5.10"_s;
        const QString ios = u"iPhone OS 17.0 iPhone15,2"_s;
        QTest::newRow("granted before") << android << true << false << QStringList{u"lettore"_s};
        QTest::newRow("granted now") << android << false << true << QStringList{u"chiesto"_s, u"lettore"_s};
        QTest::newRow("refused") << ios << false << false << QStringList{u"chiesto"_s, u"CAMERA_PERMISSION"_s};
        QTest::newRow("desktop") << u"Windows 11"_s << false << false << QStringList{u"lettore"_s};
    }
    void asksForTheCamera()
    {
        QFETCH(QString, sistema);
        QFETCH(bool, concesso);
        QFETCH(bool, risposta);
        Properties::testoSistema = [=] { return sistema; };
        Properties::setInstance(std::make_shared<Properties>());
        ScannerPiattaforma::get().isPermessoConcesso = [=] { return concesso; };
        ScannerPiattaforma::get().richiediPermesso = [this, risposta](const std::function<void(bool)> &funzione) {
            m_eventi << u"chiesto"_s;
            funzione(risposta);
        };
        Reader::getInstance(m_listener);
        QTEST(m_eventi, "eventi");
    }

    void choosesTheSymbologies_data()
    {
        QTest::addColumn<bool>("isQr");
        QTest::addColumn<QString>("impostazione");
        QTest::addColumn<QString>("codifiche");
        QTest::newRow("usual") << false << u""_s << u"CODE_128;CODE_39;EAN_13;EAN_8;UPC_E"_s;
        QTest::newRow("set, as they are") << false << u"EAN_13, ITF,"_s << u"EAN_13; ITF;"_s;
        QTest::newRow("QR") << true << u"EAN_13"_s << u"QR_CODE"_s;
    }
    void choosesTheSymbologies()
    {
        QFETCH(bool, isQr);
        QFETCH(QString, impostazione);
        Preferenze::setPreferenzaString(Definizioni::BARCODE_CODIFICHE, impostazione);
        QString aperte;
        ScannerPiattaforma::get().isSupportato = [] { return true; };
        ScannerPiattaforma::get().apri = [&](const QStringList &codifiche, const QString &, const auto &) {
            aperte = codifiche.join(u';');
        };
        const auto lettore = std::make_shared<ReaderNativo>();
        lettore->setQr(isQr);
        lettore->start();
        QTEST(aperte, "codifiche");
    }

    void handsOverWhatItReads()
    {
        ScannerPiattaforma::get().isSupportato = [] { return true; };
        ScannerPiattaforma::get().apri = [this](const QStringList &, const QString &, const auto &risultato) {
            m_risultato = risultato;
        };
        const auto schermata = std::make_shared<ProgressListenerVuoto>();
        schermata->setFunctionSetDati([this](const std::any &dati) { m_eventi << std::any_cast<QString>(dati); });
        auto lettore = std::make_shared<ReaderNativo>();
        lettore->start();
        lettore->setListener(schermata);
        m_risultato(u"8001234567890"_s);
        lettore->setListener({});
        m_risultato(u"perso"_s);
        lettore->setListener(schermata);
        lettore.reset();
        m_risultato(u"8009876543210"_s);
        QCOMPARE(m_eventi, QStringList({u"8001234567890"_s, u"8009876543210"_s}));
    }

    void saysThatThereIsNoScanner() { QVERIFY_THROWS_EXCEPTION(Errore, std::make_shared<ReaderNativo>()->start()); }
};

PROVA(BarcodeReaderTest);
#include "BarcodeReaderTest.moc"
