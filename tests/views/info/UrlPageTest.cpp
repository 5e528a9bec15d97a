#include "Prova.h"
#include "ServerProva.h"
#include "views/BrowserProva.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/info/UrlView.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

/// Real pages in the real browser.
class UrlPageTest : public QObject
{
    Q_OBJECT

    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

    void apri(const QString &indirizzo)
    {
        UrlView::url = indirizzo;
        navigatore.getActiveView()->dispatchEvent(u"goDashboard"_s);
    }

private Q_SLOTS:
    void pagesLoadAndFailuresLeadBack()
    {
        const BrowserProva browser;
        SchermataProva::sostituisci("CatalogoHomeView");
        const FinestraProva finestra;
        QVERIFY(finestra.finestra && QTest::qWaitForWindowExposed(finestra.finestra));
        navigatore.avvia(u"homeView"_s);

        ServerProva server;
        server.setRisposta(u"/pagina"_s, {.corpo = "<title>Acme</title>benvenuto"});
        apri(server.url(u"/pagina"_s));
        QCOMPARE(navigatore.getActiveScreenID(), u"dashboardView"_s);
        const QPointer<QObject> vista = navigatore.getActiveView();
        QTRY_VERIFY_WITH_TIMEOUT(vista->property("isCaricata").toBool(), 60000);
        navigatore.indietro();
        QCOMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
        QTRY_VERIFY(!vista);

        apri(u"http://127.0.0.1:1/segreta"_s);
        QTRY_COMPARE_WITH_TIMEOUT(navigatore.getActiveScreenID(), u"homeView"_s, 60000);
        QVERIFY(GestorePopup::getInstance().getUltimo());
        const QString testo = GestorePopup::getInstance().getUltimo()->property("text").toString();
        QVERIFY2(testo.startsWith(u"Errore") && !testo.contains(u"segreta"), qPrintable(testo));
    }
};

PROVA(UrlPageTest);
#include "UrlPageTest.moc"
