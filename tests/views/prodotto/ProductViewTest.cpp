#include "views/prodotto/ProductView.h"
#include "AziendaEsempio.h"
#include "ProdottoProva.h"
#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "views/FinestraProva.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/PopupOk.h"
#include "views/prodotto/PopupZoom.h"

using namespace Qt::StringLiterals;

class ProductViewTest : public QObject, ProdottoProva
{
    Q_OBJECT

    static ProductView *prodotto(const QString &codice)
    {
        Articoli::inizializza();
        Articoli::caricaArticoli();
        Articoli::setIndice(Articoli::getArticoli()->indexOf(tessera(codice)->getIdArticolo()));
        return mostra<ProductView>(u"goProduct"_s, tessera(codice));
    }
    static void apriEsempio()
    {
        apri();
        AziendaEsempio::carica();
        Ordini::setOrdine(std::make_shared<Ordine>());
        Ordini::setCliente(*AziendaEsempio::cliente(u"C001"_s));
    }

private Q_SLOTS:
    void cleanup() { leggiPopup(); }

    void stepsFromWhereTheCatalogueStands()
    {
        apri(u"DESCRIZIONE_PRODUCT1=[code]"_s);
        for (const QString &codice : {u"A"_s, u"B"_s, u"B-SEPARATORE"_s, u"C"_s, u"D"_s})
            articolo(codice, u"descrizione = codice"_s);
        esegui(u"UPDATE articoli SET correlato = 'x' WHERE codice IN ('A', 'D')"_s);
        ProductView *vista = prodotto(u"A"_s);
        QString visti;
        const auto sfoglia = [&](int verso) {
            vista->sfoglia(verso);
            visti += vista->property("descrizione").toString();
        };
        sfoglia(-1);
        vista->apriCorrelato(0);
        QCOMPARE(vista->property("descrizione"), u"D"_s);
        for (int i = 0; i < 4; ++i)
            sfoglia(1);
        QCOMPARE(visti, u"ABCDD"_s);
        QVERIFY(!vista->hasNext());
    }

    void plusAndMinusLeadWhereTheArticleNeeds_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<QString>("atteso");
        const QString veloce = u"Ordine Veloce=1&"_s;
        QTest::newRow("quick") << veloce << u""_s << u"A 1 10"_s;
        QTest::newRow("not quick") << u"Ordine Veloce=0"_s << u""_s << u"ordinaArticoloView"_s;
        QTest::newRow("variants") << veloce << u"variante1 = 'S,M'"_s << u"ordinaArticoloView"_s;
        QTest::newRow("refused") << QString(veloce + u"VINCOLA_QUANTITA_DISPONIBILE=1"_s) << u"disponibilita = 0"_s
                                 << M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE);
    }
    void plusAndMinusLeadWhereTheArticleNeeds()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, colonne);
        QFETCH(QString, atteso);
        apri(impostazioni);
        articolo(u"A"_s, colonne);
        ProductView *vista = prodotto(u"A"_s);
        vista->plus();
        QCOMPARE(righe() + leggiPopup().join(u' ') + schermo().remove(u"productView"_s), atteso);
        vista->minus();
        QCOMPARE(righe(), u""_s);
    }

    void followsADownload()
    {
        apri(u"Ordine Veloce=1&DESCRIZIONE_PRODUCT1=[code] [pref]"_s);
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        for (const QString &codice : {u"A"_s, u"B"_s, u"C"_s, u"D"_s, u"E"_s})
            articolo(codice, u"descrizione = codice"_s);
        ProductView *vista = prodotto(u"B"_s);
        const auto mostrato = [vista] { return vista->property("descrizione").toString().section(u',', 0, 0); };
        esegui(u"UPDATE articoli SET prezzo = 12"_s);
        esegui(u"DELETE FROM articoli WHERE codice = 'A'"_s);
        Articoli::svuotaCache();
        QTRY_COMPARE(mostrato(), u"B 12"_s);
        QVERIFY(!vista->hasPrevious());
        vista->plus();
        vista->sfoglia(1);
        QCOMPARE(mostrato(), u"C 12"_s);

        esegui(u"DELETE FROM articoli WHERE codice = 'C'"_s);
        Articoli::svuotaCache();
        QTRY_VERIFY(vista->hasNext());
        vista->sfoglia(1);
        QCOMPARE(mostrato(), u"D 12"_s);
        QCOMPARE(righe(), u"B 1 12"_s);
    }

    void stepsOnAfterTheOrderSavedItself()
    {
        apri(u"DESCRIZIONE_PRODUCT1=[code]"_s);
        Preferenze::setPreferenzaBoolean(Definizioni::AUTOSALVAORDINI, true);
        for (const QString &codice : {u"A"_s, u"B"_s, u"C"_s})
            articolo(codice, u"descrizione = codice"_s);
        ProductView *vista = prodotto(u"B"_s);
        vista->ordina();
        AggiuntaOrdine::aggiungiAO(1, 1);
        navigatore().goBack();
        vista->sfoglia(1);
        QCOMPARE(vista->property("descrizione"), u"C"_s);
    }

    void anArticleThatIsGoneMakesNoLine_data()
    {
        QTest::addColumn<QString>("impostazioni");
        for (const char *voce : {"VARIANTI_TABELLA=0", "VARIANTI_TABELLA=1", "VARIANTI_TABELLA=1&VARIANTI_ON_DEMAND=1"})
            QTest::newRow(voce) << QString::fromLatin1(voce);
    }
    void anArticleThatIsGoneMakesNoLine()
    {
        QFETCH(QString, impostazioni);
        apri(u"Ordine Veloce=1&"_s + impostazioni);
        articolo(u"A"_s);
        ProductView *vista = prodotto(u"A"_s);
        esegui(u"DELETE FROM articoli"_s);
        vista->plus();
        QCOMPARE(righe(), u""_s);
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::AGGIUNTA_NO_ARTICOLO_ORDINABILE)});
        QVERIFY(!AggiuntaOrdine::aggiungiVariante({u"su misura"_s}));
    }

    void theKeyboardHoldsPlusToo()
    {
        apri(u"Ordine Veloce=1"_s);
        articolo(u"A"_s);
        const FinestraProva finestra;
        prodotto(u"A"_s);
        QVERIFY(finestra.toccaAppena(u"piu"_s));
        finestra.premi(Qt::Key_Return);
        finestra.premi(Qt::Key_Return, Qt::ShiftModifier);
        QCOMPARE(schermo(), u"ordinaArticoloView"_s);
        QCOMPARE(righe(), u"A 2 10"_s);
    }

    void thePublicSeesNeitherPricesNorButtons()
    {
        apri();
        articolo(u"A"_s);
        Ordini::setOrdine(nullptr);
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        const FinestraProva finestra;
        prodotto(u"A"_s);
        QTRY_VERIFY(finestra.trova(u"descrizione"_s));
        QVERIFY(!finestra.trova(u"prezzo"_s));
        QVERIFY(!finestra.trova(u"piu"_s));
    }

    void ordersByTouchAndShowsTheOrder()
    {
        apriEsempio();
        const FinestraProva finestra;
        prodotto(u"UO001"_s);
        for (const QString &nome : {u"piu"_s, u"colore0"_s, u"quantita"_s})
            QVERIFY(finestra.toccaAppena(nome));
        finestra.scrivi(u"3"_s);
        QVERIFY(finestra.tocca(u"ok"_s));
        QCOMPARE(Ordini::getRigheAttuali().size(), 4);
        QVERIFY2(Ordini::getRigheAttuali().first()->getPrezzoUnitarioScontato() < 16.5, "the price from 12 pieces");

        for (const QString &nome : {u"meno"_s, u"quantita0Meno"_s, u"conferma"_s}) {
            QTRY_VERIFY(!popup<Popup>());
            QVERIFY(finestra.toccaAppena(nome));
        }
        QCOMPARE(schermo(), u"productView"_s);
        QVERIFY(navigatore().getActiveView()->property("quantita").toString().startsWith(u"11"_s));
    }

    void theKeyboardReachesPicturesAndRelatedArticles()
    {
        apriEsempio();
        const FinestraProva finestra;
        finestra.finestra->resize(500, 800); // not all of them are in sight
        const ProductView *vista = prodotto(u"UO001"_s);
        QVERIFY(finestra.riposa());
        const auto vai = [&](const QString &da, const QString &a) {
            for (int i = 0; i < 20 && finestra.getFuoco() != da; ++i)
                finestra.premi(Qt::Key_Tab);
            for (int i = 0; i < 20 && finestra.getFuoco() != a; ++i)
                finestra.premi(Qt::Key_Right);
            const bool isArrivato = finestra.getFuoco() == a;
            finestra.premi(Qt::Key_Return);
            return isArrivato;
        };
        QVERIFY(vai(u"anteprima0"_s, u"anteprima2"_s));
        QCOMPARE(vista->getIndiceImmagine(), 2);
        const QVariant descrizione = vista->property("descrizione");
        QVERIFY(vai(u"correlato0"_s, u"correlato6"_s));
        QCOMPARE_NE(vista->property("descrizione"), descrizione);

        // The next article's begin with the first. One out of sight would be opened by one more press.
        const QVariant correlato = vista->property("descrizione");
        finestra.premi(Qt::Key_Return);
        QCOMPARE(vista->property("descrizione"), correlato);
        QVERIFY(finestra.riposa());
        QVERIFY(vai(u"correlato0"_s, u"correlato0"_s));
        QCOMPARE_NE(vista->property("descrizione"), correlato);
    }

    void picturesAreChosenAndEnlarged()
    {
        apriEsempio();
        const FinestraProva finestra;
        ProductView *vista = prodotto(u"UO001"_s);
        const QString principale = vista->getImmagine();
        QVERIFY(finestra.toccaAppena(u"anteprima1"_s));
        QCOMPARE_NE(vista->getImmagine(), principale);
        QQuickItem *figura = finestra.trova(u"immagine"_s);
        const QPoint centro = figura->mapToScene({figura->width() / 2, figura->height() / 2}).toPoint();
        const int indice = Articoli::getIndice();
        const std::unique_ptr<QPointingDevice> dito(QTest::createTouchDevice());
        const auto sfoglia = [&] {
            QTest::touchEvent(finestra.finestra, dito.get()).press(0, centro);
            for (int x = 20; x <= 120; x += 20) {
                QTest::touchEvent(finestra.finestra, dito.get()).move(0, centro - QPoint(x, 0));
                finestra.finestra->grabWindow();
            }
            QTest::touchEvent(finestra.finestra, dito.get()).release(0, centro - QPoint(120, 0));
            return Articoli::getIndice() != indice;
        };
        QVERIFY(finestra.toccaAppena(u"immagine"_s));
        QCOMPARE(popup<PopupZoom>()->property("immagine"), vista->getImmagine());
        QVERIFY(finestra.riposa() && !sfoglia()); // what is moved is the picture
        QVERIFY(finestra.toccaAppena(u"chiudi"_s));
        vista = prodotto(u"UO001"_s); // while the popup still fades
        QTRY_VERIFY(!popup<Popup>() && !finestra.trova(u"ingrandita"_s) && finestra.riposa());
        figura = finestra.trova(u"immagine"_s);

        // A swipe brings the next article, and opens nothing.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); // the veil of the zoom
        finestra.finestra->grabWindow();
        QTRY_VERIFY(Articoli::getIndice() != indice || sfoglia()); // the popup's veil takes touches while it fades
        QCOMPARE(Articoli::getIndice(), indice + 1);
        QVERIFY(!popup<Popup>());
        QVERIFY(finestra.toccaAppena(u"precedente"_s));
        QCOMPARE(vista->getImmagine(), principale);

        // One upwards scrolls the page, which still goes back to its top for the other article.
        const qreal alto = figura->mapToScene({}).y();
        const auto scorri = [&] {
            finestra.lanciaColDito(centro);
            return figura->mapToScene({}).y() < alto;
        };
        QTRY_VERIFY(popup<Popup>() || figura->mapToScene({}).y() < alto || scorri());
        QVERIFY(!popup<Popup>());
    }

    void aMessageThatComesAmidASwipeEndsIt()
    {
        apriEsempio();
        const FinestraProva finestra;
        prodotto(u"UO001"_s);
        QVERIFY(finestra.riposa());
        const QQuickItem *figura = finestra.trova(u"immagine"_s);
        const qreal posto = figura->x();
        const int indice = Articoli::getIndice();
        const QPoint centro = figura->mapToScene({figura->width() / 2, figura->height() / 2}).toPoint();
        const std::unique_ptr<QPointingDevice> dito(QTest::createTouchDevice());
        int percorso = 0;
        const auto muovi = [&] {
            percorso += 10;
            QTest::touchEvent(finestra.finestra, dito.get()).move(0, centro - QPoint(percorso, 0));
            return figura->x() < posto - 30;
        };
        QTest::touchEvent(finestra.finestra, dito.get()).press(0, centro);
        QTRY_VERIFY(muovi()); // it hears of a finger's way with each picture
        PopupOk::apriPopupOk(u"Fatto"_s);
        muovi();
        QTest::touchEvent(finestra.finestra, dito.get()).release(0, centro - QPoint(percorso, 0));
        QCOMPARE(figura->x(), posto);
        QCOMPARE(Articoli::getIndice(), indice);
    }
};

PROVA(ProductViewTest);
#include "ProductViewTest.moc"
