#include "views/clienti/ClientiView.h"
#include "Prova.h"
#include "control/CicloProva.h"
#include "control/clienti/Clienti.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "views/clienti/SoggettoItemRenderer.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupListaGenerico.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// The rules of the customer list, without a window.
class ClientiViewTest : public QObject
{
    Q_OBJECT

    static void salva(const QString &nome, const QString &comune, const QString &gruppo = u""_s)
    {
        Soggetto cliente;
        cliente.setDenominazione(nome);
        cliente.setComune(comune);
        cliente.setGruppo(gruppo);
        cliente.salva();
    }
    static SoggettoItemRenderer *getRiga(ClientiView &vista, int riga)
    {
        return vista.getClienti()->index(riga, 0).data(Qt::UserRole).value<SoggettoItemRenderer *>();
    }
    static QString getNomi(ClientiView &vista)
    {
        QStringList nomi;
        for (int i = 0; i < vista.getClienti()->rowCount(); ++i)
            nomi += getRiga(vista, i)->getSoggetto()->getDenominazione();
        return nomi.join(u' ');
    }

private Q_SLOTS:
    void initTestCase() { CicloProva::getInstance(); }
    void init()
    {
        apriCatalogoNuovo();
        salva(u"Rossi"_s, u"Roma"_s, u"Bar"_s);
        salva(u"D'Orta"_s, u"Napoli"_s, u"Bar"_s);
        salva(u"Bruni"_s, u"Bari"_s);
    }

    void comesBackAsItWasLeft()
    {
        ClientiView vista;
        QSignalSpy eventi(&vista, &ClientiView::evento);
        vista.inizializza();
        vista.mostrata();
        QCOMPARE(getNomi(vista), u"Bruni D'Orta Rossi"_s);
        vista.setSoloSospesi(true);
        QCOMPARE(getNomi(vista), u""_s);
        vista.setSoloSospesi(false);
        vista.setOrdinamento(2);
        vista.getRicerca()->setText(u"r"_s);
        QTRY_COMPARE(getNomi(vista), u"Bruni Rossi"_s); // by town, in the town
        vista.apri(1, 1.5);
        QCOMPARE(eventi.takeFirst().first().toString(), u"goCliente"_s);

        salva(u"Verdi"_s, u"Ferrara"_s);
        vista.mostrata();
        QCOMPARE(vista.getRicerca()->getText(), u"r"_s);
        QCOMPARE(getNomi(vista), u"Bruni Verdi Rossi"_s);
        QCOMPARE(vista.getPosizione(), 1.5);

        vista.getRicerca()->setText(u"ro"_s);
        vista.goBack();
        QCOMPARE(eventi.takeFirst().first().toString(), u"complete"_s);
        vista.getRicerca()->lascia(); // the page goes
        ClientiView dopo;
        dopo.inizializza();
        QCOMPARE(dopo.getRicerca()->getText(), u""_s);
        QCOMPARE(getNomi(dopo), u"Bruni Verdi D'Orta Rossi"_s);
        QCOMPARE(dopo.getPosizione(), 0);
    }

    void anotherOrderMayEmptyTheSearch()
    {
        ClientiView vista;
        vista.inizializza();
        vista.setOrdinamento(2);
        vista.getRicerca()->setText(u"napoli"_s);
        vista.getRicerca()->cercaManuale();
        QCOMPARE(getNomi(vista), u"D'Orta"_s);
        vista.setOrdinamento(0);
        QCOMPARE(vista.getRicerca()->getText(), u""_s);
        QCOMPARE(getNomi(vista), u"Bruni D'Orta Rossi"_s);
    }

    void keepsOneGroup()
    {
        ClientiView vista;
        vista.inizializza();
        const QString tutti = vista.property("gruppo").toString();
        const auto scegli = [&](int riga) {
            vista.scegliGruppo();
            Popup *popup = GestorePopup::getInstance().getUltimo();
            qobject_cast<PopupListaGenerico *>(popup)->scegli(riga);
            delete popup;
        };
        scegli(1);
        QCOMPARE(vista.property("gruppo").toString(), u"Bar (2)"_s);
        QCOMPARE(getNomi(vista), u"D'Orta Rossi"_s);
        vista.mostrata();
        vista.mostrata();
        QCOMPARE(vista.property("gruppo").toString(), u"Bar"_s);
        scegli(0);
        QCOMPARE(vista.property("gruppo").toString(), tutti);
        QCOMPARE(getNomi(vista), u"Bruni D'Orta Rossi"_s);
    }

    void onlyAnEmptyDatabaseGetsTheHint()
    {
        ClientiView vista;
        vista.inizializza();
        vista.getRicerca()->setText(u"zzz"_s);
        vista.getRicerca()->cercaManuale();
        QCOMPARE(getNomi(vista), u""_s);
        QVERIFY(!vista.property("isVuota").toBool());
        vista.mostrata();
        vista.mostrata(); // back from a customer, with the same search
        QVERIFY(!vista.property("isVuota").toBool());
        vista.goBack();
        apriCatalogoNuovo();
        ClientiView vuota;
        vuota.inizializza();
        QVERIFY(vuota.property("isVuota").toBool());
        salva(u"Primo"_s, u"Roma"_s);
        vuota.mostrata();
        vuota.mostrata();
        QVERIFY(!vuota.property("isVuota").toBool());
    }

    void whoIsGoneLeavesTheList()
    {
        ClientiView vista;
        QSignalSpy eventi(&vista, &ClientiView::evento);
        vista.inizializza();
        getRiga(vista, 0);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"DELETE FROM soggetti WHERE denominazione IN ('Bruni', 'Rossi')"_s);
        vista.apri(0, 0); // was in view already
        QVERIFY(eventi.isEmpty());
        QCOMPARE(vista.getClienti()->rowCount(), 2);
        getRiga(vista, 1); // comes into view now
        QTRY_COMPARE(getNomi(vista), u"D'Orta"_s);
    }

    void aVisitThatCannotMoveHidesNobody()
    {
        PreferenzeStatiche::isGiroVisite = true;
        Connessione &connessione = ResolverGenerico::getInstance().getConnection();
        connessione.esegui(u"UPDATE soggetti SET intervallovisita = 7, datavisita = 1"_s);
        connessione.esegui(
            u"CREATE TEMP TRIGGER guasto BEFORE UPDATE ON soggetti BEGIN SELECT RAISE(FAIL, 'rotto'); END"_s);
        ClientiView vista;
        vista.inizializza();
        QCOMPARE(getNomi(vista), u"Bruni D'Orta Rossi"_s);
    }

    void aStripStaysWithItsCustomer()
    {
        PreferenzeStatiche::isGiroVisite = true;
        ClientiView vista;
        vista.inizializza();
        getRiga(vista, 0)->setDropDownAperto(true);
        vista.getRicerca()->setText(u"d'o"_s);
        vista.getRicerca()->cercaManuale();
        QVERIFY(!getRiga(vista, 0)->isDropDownAperto());
        vista.getRicerca()->svuota();
        QVERIFY(getRiga(vista, 0)->isDropDownAperto());
        PreferenzeStatiche::isSoggettoEspanso = true;
        ClientiView espansa;
        espansa.inizializza();
        QVERIFY(getRiga(espansa, 1)->isDropDownAperto());
    }
};

PROVA(ClientiViewTest);
#include "ClientiViewTest.moc"
