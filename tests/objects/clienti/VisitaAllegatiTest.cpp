#include "Prova.h"
#include "common/Ganci.h"
#include "common/file/HelperFile.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Visita.h"

#include <QDir>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

/// The picture and the document of a visit, as files.
class VisitaAllegatiTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<QTemporaryDir> m_cartella;

    QString scrivi(const QString &nome, const QByteArray &contenuto) const
    {
        HelperFile::scriviByteSuFile(m_cartella->filePath(nome), contenuto);
        return m_cartella->filePath(nome);
    }

    static std::shared_ptr<Visita> salvata(const QString &allegato)
    {
        const auto visita = std::make_shared<Visita>();
        visita->setIdProposto(u"42"_s);
        visita->setAllegato(allegato);
        visita->salva();
        visita->setAllegato({});
        return visita;
    }

    static QString cartellaVisite() { return HelperFile::getCartellaInterna() + "/visite"_L1; }
    static QStringList file() { return QDir(cartellaVisite()).entryList(QDir::Files); }
    static QByteArray contenuto(const QString &nome)
    {
        return HelperFile::getByteArray(cartellaVisite() + u'/' + nome);
    }
    static QImage immagine() { return QImage(4, 3, QImage::Format_RGB32); }

private Q_SLOTS:
    void init()
    {
        apriCatalogoNuovo();
        Preferenze::setPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA, u"7"_s);
        QDir(cartellaVisite()).removeRecursively();
        m_cartella = std::make_unique<QTemporaryDir>();
    }

    void keepsAPictureAndADocument()
    {
        const auto visita = salvata(scrivi(u"Scan.PDF"_s, "documento"));
        visita->setAllegato(scrivi(u"foto.JPG"_s, "foto"));
        visita->setBitmapData(immagine()); // the chosen file wins
        visita->salva();
        QCOMPARE(file(), (QStringList{u"7_42.jpg"_s, u"7_42.pdf"_s}));
        QCOMPARE(contenuto(u"7_42.pdf"_s), "documento"_ba);
        QCOMPARE(contenuto(u"7_42.jpg"_s), "foto"_ba);
        QCOMPARE(visita->getFileAllegati(),
                 (QStringList{cartellaVisite() + "/7_42.jpg"_L1, cartellaVisite() + "/7_42.pdf"_L1}));
    }

    void refusesOtherFilesButKeepsTheVisit()
    {
        const auto visita = std::make_shared<Visita>();
        visita->setBitmapData(immagine());
        visita->setAllegato(scrivi(u"foto.jpeg"_s, "foto"));
        QVERIFY(!visita->isFileImmagineAllegato() && visita->isAllegato());
        try {
            visita->salva();
            QFAIL("accepted");
        } catch (const Errore &errore) {
            QVERIFY2(errore.messaggio().contains("jpeg"_L1) && !errore.messaggio().contains(u'['), errore.what());
        }
        QCOMPARE(contaRighe(u"visite"_s), 1U);
        QVERIFY(visita->isFileImmagineAllegato());
    }

    void takingThePictureAwayDeletesItOnce()
    {
        const auto visita = salvata(scrivi(u"foto.jpg"_s, "foto"));
        visita->setBitmapData({});
        QCOMPARE(file().size(), 1);
        visita->salva();
        QCOMPARE(file(), QStringList());

        HelperFile::scriviByteSuFile(visita->getFileAllegatoForzato(u"jpg"_s), "di un altro dispositivo");
        visita->salva();
        QCOMPARE(file().size(), 1);

        visita->setBitmapData({});
        visita->setAllegato(scrivi(u"nuova.jpg"_s, "nuova"));
        visita->salva();
        QCOMPARE(contenuto(u"7_42.jpg"_s), "nuova"_ba);
    }

    /// A stick was pulled out since, or a program holds the file's place.
    void whatCantBeStoredReplacesNothing()
    {
        const auto visita = salvata(scrivi(u"foto.jpg"_s, "foto"));
        const auto salvaConOrdine = [&visita] {
            Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
            visita->salva();
            punto.conferma();
        };
        const QString documento = scrivi(u"Ordine.PDF"_s, "documento");
        visita->sostituisciAllegati({}, documento);
        QVERIFY(QFile::remove(documento));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, salvaConOrdine());
        salvaConOrdine();
        QCOMPARE(file(), QStringList(u"7_42.jpg"_s));

        const QString posto = cartellaVisite() + "/7_42.pdf"_L1;
        QVERIFY(QDir().mkdir(posto));
        visita->sostituisciAllegati({}, scrivi(u"Ordine.PDF"_s, "documento"));
        QVERIFY_THROWS_EXCEPTION(Errore, visita->salva());
        QCOMPARE(file(), QStringList(u"7_42.jpg"_s));
        QVERIFY(QDir().rmdir(posto));
        salvaConOrdine();
        QCOMPARE(file(), QStringList(u"7_42.pdf"_s));
    }

    void whatIsStoredNoLongerNeedsTheFileThatWasChosen()
    {
        const auto visita = salvata({});
        for (const QString &scelto : {u"Ordine.PDF"_s, u"foto.jpg"_s}) {
            const QString origine = scrivi(scelto, "scelto");
            visita->setBitmapData(immagine());
            visita->setAllegato(origine);
            {
                const Transazioni::Punto annullata(ResolverGenerico::getInstance().getTransazioni());
                visita->salva();
            }
            visita->salva();
            QVERIFY(QFile::remove(origine));
            visita->salva();
            QCOMPARE(contenuto("7_42."_L1 + HelperFile::getEstensione(scelto).toLower()), "scelto"_ba);
        }
    }

    void filesFollowTheirTransaction_data()
    {
        QTest::addColumn<bool>("confermata");
        QTest::addColumn<QByteArray>("sostituita");
        QTest::newRow("committed") << true << "nuova"_ba;
        QTest::newRow("undone") << false << "vecchia"_ba;
    }
    void filesFollowTheirTransaction()
    {
        QFETCH(bool, confermata);
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        std::optional<Transazioni::Punto> punto;
        const auto concludi = [&] {
            if (confermata)
                punto->conferma();
            punto.reset();
        };
        const auto visita = salvata(scrivi(u"vecchia.jpg"_s, "vecchia"));
        punto.emplace(resolver.getTransazioni());
        visita->setAllegato(scrivi(u"nuova.jpg"_s, "nuova"));
        visita->salva();
        QCOMPARE(contenuto(u"7_42.jpg"_s), "vecchia"_ba);
        concludi();
        QTEST(contenuto(u"7_42.jpg"_s), "sostituita");
        QCOMPARE(file().size(), 1);

        visita->setAllegato({});
        punto.emplace(resolver.getTransazioni());
        visita->elimina();
        QCOMPARE(file().size(), 1);
        concludi();
        QCOMPARE(file().isEmpty(), confermata);
        QCOMPARE(contaRighe(u"visite"_s), confermata ? 0U : 1U);
        if (!confermata) {
            visita->setBitmapData({});
            punto.emplace(resolver.getTransazioni());
            visita->salva();
            punto.reset();
            QCOMPARE(file().size(), 1);
            visita->salva(); // the same save, repeated
            QVERIFY(file().isEmpty());
        }
    }

    void livesWhereTheSettingSays()
    {
        const auto visita = salvata(scrivi(u"foto.jpg"_s, "foto"));
        PreferenzeStatiche::isCartellaVisiteInterna = false;
        PreferenzeStaticheCommon::cartellaImmagini = m_cartella->filePath(u"immagini"_s);
        QCOMPARE(visita->getFileAllegatoForzato(u"jpg"_s), u""_s);
        QVERIFY(!visita->isAllegato() && visita->getFileAllegati().isEmpty());
        visita->setBitmapData(immagine());
        QVERIFY_THROWS_EXCEPTION(Errore, visita->salva()); // nowhere to keep it

        QDir().mkpath(PreferenzeStaticheCommon::cartellaImmagini);
        visita->salva();
        QCOMPARE(visita->getFileAllegati(), QStringList(m_cartella->filePath(u"immagini/visite/7_42.jpg"_s)));
    }

    /// Logins spell it as somebody typed it, settings as the company does; and there may have been no login yet.
    void theCompanysCapitalsMakeNoDifference()
    {
        const auto diventa = [](const QString &azienda) {
            Preferenze::setPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA, azienda);
        };
        diventa(u""_s);
        const auto visita = salvata(scrivi(u"foto.jpg"_s, "foto"));
        HelperFile::scriviStringaSuFile(cartellaVisite() + "/Acme_b_7.jpg"_L1, u"di un'altra"_s);
        for (const QString &azienda : {u"Acme"_s, u"acme"_s}) {
            diventa(azienda);
            QVERIFY(visita->isFileImmagineAllegato());
            QCOMPARE(file(), (QStringList{azienda + "_42.jpg"_L1, u"Acme_b_7.jpg"_s}));
        }
        QCOMPARE(Visita::getAllegatiInterni(u"ACME"_s).size(), 1);
    }

    void deliversThePicture()
    {
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        QList<QSize> immagini;
        QStringList errori;
        listener->setFunctionSetDati([&](const std::any &dati) { immagini += std::any_cast<QImage>(dati).size(); });
        listener->setFunctionErrore([&](const Errore &errore) { errori += errore.messaggio(); });

        auto visita = std::make_shared<Visita>();
        QVERIFY(visita->getBitmapDataSyncAsync(listener).isNull());
        visita->getBitmapDataAsync(listener);
        QCOMPARE(errori, QStringList(u"Nessun allegato"_s));
        visita->setBitmapData(immagine());
        visita->salva();
        QCOMPARE(visita->getBitmapDataSyncAsync(listener).size(), QSize(4, 3));
        visita->getBitmapDataAsync(listener);
        QCOMPARE(immagini.size(), 1);

        visita = ResolverGenerico::getInstance().getOggetto<Visita>(visita->getId());
        QVERIFY(visita->getBitmapDataSyncAsync(listener).isNull());
        visita->getBitmapDataAsync(listener);
        QTRY_COMPARE(immagini, QList<QSize>(3, QSize(4, 3)));
        QCOMPARE(errori.size(), 1);
    }

    void filesThePhotoOfACollection()
    {
        Ganci::get().suffissoAccount = [] { return u"_anna"_s; };
        const auto visita = salvata({});
        const QString posto = HelperFile::getCartellaInterna() + "/_anna_incasso_42.jpg"_L1;
        visita->assegnaFile({});
        visita->assegnaFile(scrivi(u"scatto.jpg"_s, "uno"));
        QVERIFY(!QFile::exists(m_cartella->filePath(u"scatto.jpg"_s)));
        QVERIFY_THROWS_EXCEPTION(Errore, visita->assegnaFile(scrivi(u"scatto.jpg"_s, "due")));
        QCOMPARE(HelperFile::getByteArray(posto), "uno"_ba);
        visita->elimina();
        QVERIFY(QFile::exists(posto));
    }
};

PROVA(VisitaAllegatiTest);
#include "VisitaAllegatiTest.moc"
