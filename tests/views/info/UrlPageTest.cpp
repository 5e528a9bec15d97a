#include "Prova.h"
#include "ServerProva.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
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
        QVERIFY(BrowserProva::attendiChe([&] { return vista->property("isCaricata").toBool(); }));
        navigatore.indietro();
        QCOMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
        QTRY_VERIFY(!vista);

        // Nobody there, a page that is missing, one that the server has words for
        server.setRisposta(u"/segreta"_s, {.stato = 404});
        server.setRisposta(u"/guasta"_s, {.corpo = "<html><body>segreta</body></html>", .stato = 500});
        for (const QString &indirizzo :
             {u"http://127.0.0.1:1/segreta"_s, server.url(u"/segreta"_s), server.url(u"/guasta"_s)}) {
            apri(indirizzo);
            QVERIFY(BrowserProva::attendiChe([&] { return navigatore.getActiveScreenID() == u"homeView"; }));
            QVERIFY(GestorePopup::getInstance().getUltimo());
            const QString testo = GestorePopup::getInstance().getUltimo()->property("text").toString();
            QVERIFY2(testo.startsWith(u"Errore") && !testo.contains(u"segreta") && !testo.contains(u'<'),
                     qPrintable(testo));
            GestorePopup::getInstance().getUltimo()->close();
            QTest::qWait(2 * Popup::DURATA_CHIUSURA);
        }
    }

    void aLoginOnAPageEndsWithTheAccount()
    {
        const BrowserProva browser;
        const FinestraProva finestra;
        navigatore.avvia(u"homeView"_s);
        ServerProva server;
        server.setRisposta(u"/pagina"_s, {.corpo = "benvenuto", .intestazioni = {{"Set-Cookie", "utente=mario"}}});
        const auto visita = [&] {
            server.richieste.clear();
            apri(server.url(u"/pagina"_s));
            const QPointer<QObject> vista = navigatore.getActiveView();
            BrowserProva::attendiChe([&] { return vista->property("isCaricata").toBool(); });
            navigatore.indietro();
            BrowserProva::attendiChe([&] { return !vista; });
            // The browser also asks for the site's icon, whenever it likes.
            const auto pagina = std::ranges::find(server.richieste, u"/pagina"_s, &ServerProva::Richiesta::percorso);
            return pagina == server.richieste.end() ? "no request"_ba : pagina->intestazioni.value("cookie");
        };
        QCOMPARE(visita(), "");
        QCOMPARE(visita(), "utente=mario");
        MemoriaAccount::scadi(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
        QCOMPARE(visita(), "");
        QCOMPARE(visita(), "utente=mario");
    }
};

PROVA(UrlPageTest);
#include "UrlPageTest.moc"
