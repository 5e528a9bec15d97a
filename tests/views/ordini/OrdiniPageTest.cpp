#include "control/GestioneProva.h"
#include "objects/clienti/Visita.h"
#include "views/FinestraProva.h"
#include "views/FotocameraProva.h"
#include "views/PopupProva.h"
#include "views/SchermataProva.h"
#include "views/camera/GestoreCamera.h"
#include "views/ordini/AnteprimaOrdineView.h"
#include "views/ordini/PopupFirma2.h"
#include "views/ordini/PopupFoto.h"
#include "views/picking/PopupArticoloPicking.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

/// The list, the signature, the preview, the photo and the picking in the window, touched as a person does.
class OrdiniPageTest : public GestioneProva
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> finestra;
    QPointingDevice *dito = QTest::createTouchDevice();
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

    /// Once it takes touches.
    QQuickItem *attendi(const QString &nome) const
    {
        const auto isPronta = [&] { return finestra->trova(nome) && finestra->trova(nome)->isEnabled(); };
        if (!QTest::qWaitFor([&] { return isPronta() && finestra->isInRiposo(); }, 60'000))
            qFatal("%s never came", qPrintable(nome));
        finestra->finestra->grabWindow();
        return finestra->trova(nome);
    }
    /// Fingers go from points of an item, each by its own way.
    void trascina(const QQuickItem *voce, const QList<QLineF> &vie) const
    {
        constexpr int PASSI = 10;
        for (int passo = 0; passo <= PASSI + 1; ++passo) {
            auto tocco = QTest::touchEvent(finestra->finestra, dito, false);
            for (int i = 0; i < vie.size(); ++i) {
                const QPoint punto = voce->mapToScene(vie.at(i).pointAt(std::min(1.0, 1.0 * passo / PASSI))).toPoint();
                passo == 0 ? tocco.press(i, punto) : passo > PASSI ? tocco.release(i, punto) : tocco.move(i, punto);
            }
            tocco.commit();
        }
    }
    static QImage getFirma(const QString &testo) { return QImage::fromData(QByteArray::fromBase64(testo.toLatin1())); }

private Q_SLOTS:
    void initTestCase()
    {
        apriAccount();
        qputenv("QML_NO_TOUCH_COMPRESSION", "1"); // else the clock decides which moves arrive
        FotocameraProva::installa();
        SchermataProva::sostituisci("CatalogoHomeView");
        SchermataProva::sostituisci("OrdineView");
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowExposed(finestra->finestra));
        PagineProva::accelera(10);
    }
    void init()
    {
        apriAccount();
        navigatore.avvia(u"homeView"_s);
    }
    void cleanup() { QTRY_VERIFY(!GestorePopup::getInstance().getUltimo()); }
    void cleanupTestCase() { finestra.reset(); }

    void aPhoneShowsTheLastLineOfARow_data()
    {
        QTest::addColumn<QString>("evento");
        QTest::newRow("the orders") << u"goOrdini"_s;
        QTest::newRow("those to pick") << u"goPicking"_s;
    }
    void aPhoneShowsTheLastLineOfARow()
    {
        QFETCH(QString, evento);
        const QSize prima = finestra->finestra->size();
        const auto comEra = qScopeGuard([&] { finestra->finestra->resize(prima); });
        finestra->finestra->resize(390, 844);
        OrdineProva::imposta(u"DESCRIZIONE_ORDINI=[cust]\nOrdine_di_vendita_[numo]_del_giorno_[data]\n[tota]"_s);
        salvato(u"B"_s);
        SchermataProva::attiva()->vai(evento);
        const auto testi = attendi(u"riga0"_s)->findChildren<QQuickItem *>();
        const auto conTotale = std::ranges::find_if(
            testi, [](const QQuickItem *voce) { return voce->property("text").toString().endsWith(u"24,40"); });
        QVERIFY(conTotale != testi.end() && (*conTotale)->property("lineCount").toInt() > 2);
        QVERIFY(!(*conTotale)->property("truncated").toBool());
    }

    void aPhoneShowsWhatEmptiesAFilter()
    {
        const QSize prima = finestra->finestra->size();
        const auto comEra = qScopeGuard([&] { finestra->finestra->resize(prima); });
        finestra->finestra->resize(390, 844);
        SchermataProva::attiva()->vai(u"goOrdini"_s);
        const auto isInVista = [this] {
            const QQuickItem *annulla = finestra->trova(u"annullaDate"_s);
            return annulla && annulla->mapToScene({annulla->width(), 0}).x() <= finestra->finestra->width();
        };
        for (const QString &data : {u"dataInizio"_s, u"dataFine"_s}) {
            QVERIFY(finestra->toccaAppena(data));
            QVERIFY(GestorePopup::getInstance().indietro());
            QVERIFY(finestra->riposa());
            QTRY_VERIFY2(isInVista(), qPrintable(data));
        }
        for (const QSize &girato : {QSize(844, 390), QSize(390, 844)}) {
            finestra->finestra->resize(girato);
            QTRY_COMPARE(int(finestra->finestra->contentItem()->width()), girato.width());
            QVERIFY(finestra->riposa());
            QTRY_VERIFY(isInVista());
        }
    }

    void theMenuOfARowGoesWithItWhenThePhoneIsTurned()
    {
        const QSize prima = finestra->finestra->size();
        const auto comEra = qScopeGuard([&] { finestra->finestra->resize(prima); });
        finestra->finestra->resize(390, 844);
        salvato(u"B"_s);
        SchermataProva::attiva()->vai(u"goOrdini"_s);
        QVERIFY(finestra->toccaAppena(u"menu"_s));
        const auto getDestra = [this](const QString &nome) {
            const QQuickItem *voce = finestra->trova(nome);
            return voce->mapToScene({voce->width(), 0}).x();
        };
        QTRY_COMPARE(finestra->trova(u"riga0"_s)->property("text").toString(), M::m(MCatalogo::ORDINI_COPIA_ORDINE));
        finestra->finestra->resize(844, 390);
        QTRY_VERIFY(getDestra(u"menu"_s) > 800 && getDestra(u"riga0"_s) > 800);
        GestorePopup::getInstance().indietro();
    }

    void theButtonForANewOrderHidesNoMenuOfATurnedPhone()
    {
        const QSize prima = finestra->finestra->size();
        const auto comEra = qScopeGuard([&] { finestra->finestra->resize(prima); });
        salvato(u"B"_s);
        for (const QSize &misura : {QSize(512, 288), QSize(427, 240), QSize(667, 375)}) {
            if (misura.height() > 300) // with room for two orders: the last one's menu is touched
                salvato(u"B"_s);
            navigatore.avvia(u"ordiniView"_s);
            finestra->finestra->resize(misura);
            QTRY_COMPARE(finestra->finestra->contentItem()->size(), misura);
            QVERIFY(finestra->toccaAppena(u"menu"_s));
            QCOMPARE(navigatore.getActiveScreenID(), u"ordiniView");
            QTRY_COMPARE(finestra->trova(u"riga0"_s)->property("text").toString(),
                         M::m(MCatalogo::ORDINI_COPIA_ORDINE));
            GestorePopup::getInstance().indietro();
            QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        }
    }

    void theListFiltersAndItsButtonsNeverOpenTheOrder()
    {
        salvato(u"B"_s);
        const auto completato = salvato(u"C"_s);
        SchermataProva::attiva()->vai(u"goOrdini"_s);
        QCOMPARE(attendi(u"riga1"_s)->height(), 85);
        QVERIFY(finestra->toccaAppena(u"stato"_s));
        QVERIFY(finestra->toccaAppena(u"stato2"_s));
        QTRY_VERIFY(!finestra->trova(u"riga1"_s) && !finestra->trova(u"stato2"_s));
        QVERIFY(attendi(u"totale"_s)->property("text").toString().contains(u"24,40"));

        const QScopedValueRollback gancio(GanciCatalogo::get().creaPDFOrdine);
        ProgressListenerPtr inCorso;
        GanciCatalogo::get().creaPDFOrdine = [&](auto, auto, bool, auto listener) { inCorso = listener; };
        for (const QString &bottone : {u"condividi"_s, u"condividi"_s, u"menu"_s})
            QVERIFY(finestra->toccaAppena(bottone));
        QCOMPARE(navigatore.getActiveScreenID(), u"ordiniView");
        QVERIFY(finestra->toccaAppena(u"riga0"_s));
        QCOMPARE(Ordini::getOrdine()->getId(), completato->getId());
    }

    void onlyThePadThatWasWrittenOnIsStored()
    {
        imposta(u"ORDINE_SECONDA_FIRMA=1"_s);
        const auto ordine = salvato([](Ordine &nuovo) { nuovo.setFirma1(u"prima"_s); });
        Ordini::setOrdine(ordine);
        PopupFirma2::apri();
        trascina(attendi(u"firma1"_s), {{20, 20, 90, 60}});
        QVERIFY(finestra->toccaAppena(u"annulla"_s));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());

        PopupFirma2::apri();
        const QQuickItem *tavoletta = attendi(u"firma2"_s);
        const QSize misura = tavoletta->size().toSize();
        trascina(attendi(u"firma1"_s), {{20, 20, 20, 20}}); // a touch is no signature
        trascina(tavoletta, {{50, 40, 250, 40}});
        const QPoint scritto = tavoletta->mapToScene({200, 40}).toPoint();
        QVERIFY(qGray(finestra->finestra->grabWindow().pixel(scritto)) < 160);
        trascina(tavoletta, {{100, 5, 300, -45}});
        finestra->premi(Qt::Key_Escape); // a stroke from the edge of the glass
        QVERIFY(finestra->toccaAppena(u"ok"_s));

        QCOMPARE(ordine->getFirma1(), u"prima");
        const QImage firma = getFirma(ordine->getFirma2());
        QCOMPARE(firma.size(), misura);
        QVERIFY(qGray(firma.pixel(200, 40)) < 160);
        QCOMPARE(firma.pixelColor(280, 3), QColor(0x404040)); // along the edge
        QCOMPARE(firma.pixelColor(280, 0), Qt::white);
        QCOMPARE(firma.pixelColor(0, 60), Qt::white);
    }

    void aHandThatRestsBesideThePadKeepsNoFingerFromSigning()
    {
        imposta(u"ORDINE_SECONDA_FIRMA=1"_s);
        const auto ordine = salvato(u"B"_s);
        Ordini::setOrdine(ordine);
        PopupFirma2::apri();
        const QQuickItem *tavoletta = attendi(u"firma1"_s);
        const QPoint mano = tavoletta->mapToScene({200, tavoletta->height() + 12}).toPoint();
        QPoint polso = finestra->trova(u"firma2"_s)->mapToScene({200, 40}).toPoint();
        auto tocco = QTest::touchEvent(finestra->finestra, dito, false);
        tocco.press(0, mano).commit();
        for (const int riga : {30, 60}) {
            for (int passo = 0; passo <= 10; ++passo) {
                const QPoint punto = tavoletta->mapToScene({50.0 + 10 * passo, double(riga)}).toPoint();
                tocco.stationary(0);
                passo == 0 ? tocco.press(2, punto) : passo < 10 ? tocco.move(2, punto) : tocco.release(2, punto);
                if (riga == 30 && passo == 5) // it comes to rest on the other pad
                    tocco.press(1, polso);
                else if (riga > 30 || passo > 5)
                    tocco.move(1, polso += QPoint(3, 0));
                tocco.commit();
            }
        }
        tocco.release(0, mano).release(1, polso).commit();
        QVERIFY(finestra->tocca(u"ok"_s));
        const QImage firma = getFirma(ordine->getFirma1());
        QVERIFY(!firma.isNull());
        for (const QPoint scritto : {QPoint(60, 30), QPoint(130, 30), QPoint(60, 60), QPoint(130, 60)})
            QVERIFY(qGray(firma.pixel(scritto)) < 160);
        QVERIFY(ordine->getFirma2().isEmpty());
    }

    void aSignatureSurvivesANarrowerPad()
    {
        Firma firma;
        firma.setFoglio({600, 200}, 2);
        firma.appoggia({100, 100});
        firma.trascina({594, 100});
        firma.setFoglio({300, 200}, 2);
        QCOMPARE(firma.getImmagine().size(), QSize(600, 400));
        QCOMPARE(firma.getImmagine().pixelColor(590, 100), QColor(0x404040));
    }

    void thePreviewFollowsButtonsAndFingers()
    {
        for (int i = 0; i < 2; ++i) {
            Ordini::anteprima().emplaceBack([i] {
                QImage pagina(PaginaAnteprima::DIMENSIONI, QImage::Format_RGB32);
                pagina.fill(i == 0 ? Qt::white : Qt::red);
                return pagina;
            });
        }
        navigatore.avvia(u"anteprimaOrdineView"_s);
        auto *vista = qobject_cast<AnteprimaOrdineView *>(navigatore.getActiveView());
        QVERIFY(finestra->toccaAppena(u"successiva"_s));
        QTRY_VERIFY(vista->isFerma());
        QCOMPARE(finestra->finestra->grabWindow().pixelColor(250, 400), Qt::red);

        const QRectF adattata = vista->getPosto();
        trascina(attendi(u"palco"_s), {{200, 300, 140, 300}, {300, 300, 360, 300}});
        QVERIFY(vista->isFerma() && vista->getPosto().width() > 1.3 * adattata.width());
        const double y = vista->getPosto().y();
        trascina(attendi(u"palco"_s), {{200, 400, 200, 300}});
        QVERIFY(vista->getPosto().y() < y - 50);
        QTest::mouseDClick(finestra->finestra, Qt::LeftButton, {}, {250, 400});
        QTRY_COMPARE(vista->getPosto(), adattata);
    }

    void theCameraRunsOnlyWhileItIsShown()
    {
        const FotocameraProva &fotocamera = FotocameraProva::installa();
        QString foto;
        GestoreCamera::getInstance().setListener(Esito().dati<QString>([&](const QString &nome) { foto = nome; }));
        GestoreCamera::getInstance().getImmagineSingola();
        QVERIFY(fotocamera.isAccesa());
        QVERIFY(finestra->toccaAppena(u"otturatore"_s));
        QVERIFY(QFile::exists(foto));
        QTRY_VERIFY(!fotocamera.isAccesa());
    }

    void aDesktopChoosesAFile()
    {
        const QTemporaryDir cartella;
        const QString file = cartella.filePath(u"ordine.pdf"_s);
        HelperFile::scriviByteSuFile(cartella.filePath(u"a parte.exe"_s), "MZ");
        HelperFile::scriviByteSuFile(file, "%PDF");
        const auto visita = std::make_shared<Visita>();
        PopupFoto::apri(visita);
        QVERIFY(finestra->toccaAppena(u"scatta"_s));
        auto *dialogo = finestra->finestra->findChild<QObject *>(u"sceltaFoto"_s);
        QVERIFY(dialogo);
        QTRY_VERIFY(dialogo->property("visible").toBool());
        dialogo->setProperty("currentFolder", QUrl::fromLocalFile(cartella.path()));
        const auto getVoce = [](const QString &testo) -> QQuickItem * {
            for (QWindow *una : QGuiApplication::topLevelWindows()) { // later versions of Qt give the dialog its own
                for (QQuickItem *voce : PagineProva::getVisibili(qobject_cast<QQuickWindow *>(una)->contentItem())) {
                    if (voce->property("text") == testo)
                        return voce;
                }
            }
            return nullptr;
        };
        QTRY_VERIFY(getVoce(u"ordine.pdf"_s));
        const QQuickItem *voce = getVoce(u"ordine.pdf"_s);
        voce->window()->grabWindow();
        QVERIFY(!getVoce(u"a parte.exe"_s));
        QTest::mouseDClick(voce->window(), Qt::LeftButton, {}, voce->mapToScene({5, 5}).toPoint());
        QVERIFY(finestra->toccaAppena(u"conferma"_s));
        QVERIFY(visita->isAllegato());
        finestra->finestra->requestActivate(); // as a desktop does once such a dialog has gone
        QVERIFY(QTest::qWaitForWindowActive(finestra->finestra));
    }

    void pickingShowsTheLinesAndStoresNothing()
    {
        const auto taglia = OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 3);
        taglia->setVarianti({u"M"_s});
        QCOMPARE(PopupArticoloPicking(*taglia).property("dettagli"), u"A M"_s);
        const auto ordine = OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Cartone"_s, 1, 2.5), taglia});
        ordine->salva();
        const auto prima = OrdineProva::riletto(*ordine);
        SchermataProva::attiva()->vai(u"goPicking"_s);
        QVERIFY(finestra->toccaAppena(u"riga0"_s));
        QCOMPARE(attendi(u"riga1"_s)->property("titolo").toString(), u"Cartone");
        QVERIFY(finestra->toccaAppena(u"modifica"_s));
        QCOMPARE(attendi(u"quantita"_s)->property("text").toString(), u"2.5");
        finestra->premi(Qt::Key_Escape);
        QVERIFY(finestra->toccaAppena(u"conferma"_s));
        QTRY_VERIFY(finestra->trova(u"fascia"_s));
        QVERIFY(finestra->toccaAppena(u"completa"_s));
        QCOMPARE(navigatore.getActiveScreenID(), u"pickingView");
        QCOMPARE(OrdineProva::riletto(*ordine)->getTs(), prima->getTs());
    }
};

PROVA(OrdiniPageTest);
#include "OrdiniPageTest.moc"
