#include "Prova.h"

#include "common/file/HelperFile.h"
#include "common/immagini/HelperFirma.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/MCatalogo.h"

#include <QBuffer>
#include <QDir>

using namespace Qt::StringLiterals;

namespace {
struct OrdineProva : IOrdineFirmabile
{
    OrdineProva(const QString &id, double totale) : id(id), totale(totale) { }

    QString getId() const override { return id; }
    double getTotaleScontato() override { return totale; }
    void setFirmaBD(const QImage &immagine, uint indice) override
    {
        firma = immagine;
        indiceFirma = indice;
    }
    bool isOrdineEsistente(const QString &altro) const override { return memorizzati.contains(altro); }

    QString id;
    double totale;
    QStringList memorizzati;
    QImage firma;
    uint indiceFirma = 0;
};
} // namespace

class HelperFirmaTest : public QObject
{
    Q_OBJECT

    QDir m_cartella;

    void scrivi(const QStringList &nomi, bool isImmagine = true)
    {
        QImage immagine(30, 20, QImage::Format_RGB32);
        immagine.fill(Qt::blue);
        for (const QString &nome : nomi) {
            if (isImmagine)
                QVERIFY(immagine.save(m_cartella.filePath(nome)));
            else
                HelperFile::scriviStringaSuFile(m_cartella.filePath(nome), u"testo"_s);
        }
    }
    QStringList file() const { return m_cartella.entryList({u"sig*"_s}, QDir::Files, QDir::Name); }

private Q_SLOTS:
    void init()
    {
        m_cartella.setPath(HelperFile::getCartellaInterna());
        for (const QString &nome : file())
            m_cartella.remove(nome);
        PreferenzeStatiche::isFirmaAbilitata = true;
    }

    void bindsAFileToOrderAndTotal_data()
    {
        QTest::addColumn<QString>("id");
        QTest::addColumn<double>("totale");
        QTest::addColumn<QStringList>("memorizzati");
        QTest::addColumn<QStringList>("presenti");
        QTest::addColumn<bool>("firmato");
        QTest::addColumn<QStringList>("rimasti");
        QTest::newRow("its total, and an older one")
            << u"4021"_s << 99.9 << QStringList{} << QStringList{u"sig402199.9.png"_s, u"sig402150.png"_s} << true
            << QStringList{u"sig402199.9.png"_s};
        QTest::newRow("another total") << u"4021"_s << 120.0 << QStringList{} << QStringList{u"sig402199.9.png"_s}
                                       << false << QStringList{};
        QTest::newRow("the file of a longer id")
            << u"12"_s << 50.0 << QStringList{u"123"_s} << QStringList{u"sig123100.png"_s, u"sig1260.png"_s} << false
            << QStringList{u"sig123100.png"_s};
        QTest::newRow("one name for two orders")
            << u"12"_s << 3100.0 << QStringList{u"123"_s} << QStringList{u"sig123100.png"_s} << false
            << QStringList{u"sig123100.png"_s};
        QTest::newRow("the same from the other")
            << u"123"_s << 100.0 << QStringList{u"12"_s} << QStringList{u"sig123100.png"_s} << false
            << QStringList{u"sig123100.png"_s};
        QTest::newRow("no order has the other id")
            << u"123"_s << 100.0 << QStringList{} << QStringList{u"sig123100.png"_s} << true
            << QStringList{u"sig123100.png"_s};
        QTest::newRow("no total") << u"12"_s << 1.0 << QStringList{}
                                  << QStringList{u"sig12.png"_s, u"sig12007.png"_s, u"sig12bis.png"_s} << false
                                  << QStringList{u"sig12.png"_s, u"sig12007.png"_s, u"sig12bis.png"_s};
        QTest::newRow("not stored") << u"0"_s << 50.0 << QStringList{} << QStringList{u"sig050.png"_s} << false
                                    << QStringList{u"sig050.png"_s};
    }
    void bindsAFileToOrderAndTotal()
    {
        QFETCH(QString, id);
        QFETCH(double, totale);
        QFETCH(QStringList, memorizzati);
        QFETCH(QStringList, presenti);
        OrdineProva ordine(id, totale);
        ordine.memorizzati = memorizzati + QStringList{id};
        scrivi(presenti);
        QTEST(HelperFirma::isFirmatoLegacy(&ordine), "firmato");
        QFETCH(QStringList, rimasti);
        rimasti.sort();
        QCOMPARE(file(), rimasti);
    }

    void leavesFilesAloneWhenSwitchedOff()
    {
        PreferenzeStatiche::isFirmaAbilitata = false;
        scrivi({u"sig750.png"_s, u"sig760.png"_s});
        const auto ordine = std::make_shared<OrdineProva>(u"7"_s, 50);
        QVERIFY(!HelperFirma::isFirmatoLegacy(ordine.get()));
        QCOMPARE(file().size(), 2);

        int risposte = 0;
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionSetDati([&](const std::any &dati) { risposte += dati.has_value() ? 100 : 1; });
        HelperFirma::caricaFirmaLegacy(ordine, listener);
        QCOMPARE(risposte, 1);
    }

    void loadsTheFile()
    {
        scrivi({u"sig750.png"_s});
        const auto ordine = std::make_shared<OrdineProva>(u"7"_s, 50);
        HelperFirma::caricaFirmaLegacy(ordine);
        QTRY_COMPARE(ordine->firma.size(), QSize(30, 20));
        QCOMPARE(ordine->indiceFirma, 1U);

        scrivi({u"sig750.png"_s}, false);
        QString errore;
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionErrore([&](const Errore &uno) { errore += uno.messaggio(); });
        HelperFirma::caricaFirmaLegacy(ordine, listener);
        QTRY_COMPARE(errore, M::m(MCatalogo::HELPERFIRMA_ERRORE));
    }

    void decodesAStoredSignature()
    {
        QBuffer png;
        QImage(12, 8, QImage::Format_RGB32).save(&png, "PNG");
        QSize dimensioni;
        QString errore;
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionSetDati([&](const std::any &dati) { dimensioni = std::any_cast<QImage>(dati).size(); });
        listener->setFunctionErrore([&](const Errore &uno) { errore = uno.messaggio(); });
        HelperFirma::caricaFirmaStringAsincrono(QString::fromLatin1(png.data().toBase64()), listener);
        QTRY_COMPARE(dimensioni, QSize(12, 8));
        HelperFirma::caricaFirmaStringAsincrono(u"bm8="_s, listener);
        QTRY_VERIFY(QRegularExpression(u"^\\d+ .+"_s).match(errore).hasMatch());
    }
};

PROVA(HelperFirmaTest);
#include "HelperFirmaTest.moc"
