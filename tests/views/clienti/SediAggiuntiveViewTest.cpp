#include "views/clienti/SediAggiuntiveView.h"
#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "views/PopupProva.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using D = Definizioni;

class SediAggiuntiveViewTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<Soggetto> m_cliente;

    static std::shared_ptr<Soggetto> creaSede(const QString &nome, const QString &comune)
    {
        const auto sede = std::make_shared<Soggetto>();
        sede->setDenominazione(nome);
        sede->setIndirizzo(u"Via Roma 1"_s);
        sede->setComune(comune);
        return sede;
    }
    std::unique_ptr<SediAggiuntiveView> apri() const
    {
        auto vista = std::make_unique<SediAggiuntiveView>();
        const auto dati = std::make_shared<NavigatorData>();
        dati->set(NavigatorData::CLIENTE, m_cliente);
        vista->setData(dati);
        vista->inizializza();
        return vista;
    }
    static QStringList getTitoli(SediAggiuntiveView &vista)
    {
        QStringList titoli;
        for (int i = 0; i < vista.getSedi()->rowCount(); ++i)
            titoli += vista.getSedi()->index(i, 0).data(Qt::UserRole).toString();
        return titoli;
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoNuovo();
        m_cliente = std::make_shared<Soggetto>();
        m_cliente->setDenominazione(u"Bar dell'Angolo"_s);
        Clienti::setSedi(*m_cliente, {creaSede(u"Deposito"_s, u"Bari"_s), creaSede(u"Negozio"_s, u"Lecce"_s)});
    }
    void cleanup() { leggiPopup(); }

    void branchesAreAddedAndDeleted()
    {
        const auto vista = apri();
        QVERIFY(vista->isModificabile() && vista->isEliminabile());
        vista->getRicerca()->setText(u"lec"_s);
        vista->getRicerca()->cercaManuale();
        QCOMPARE(getTitoli(*vista), QStringList{u"Negozio Via Roma 1"_s});

        QVERIFY_THROWS_EXCEPTION(Errore, vista->aggiungiSede(creaSede(u"Senza comune"_s, u""_s)));
        QCOMPARE(contaRighe(u"soggetti"_s), 3U);
        vista->aggiungiSede(creaSede(u"Cantina"_s, u"Bari"_s));
        QCOMPARE(getTitoli(*vista).size(), 3); // the search is gone
        vista->eliminaSede(static_cast<RigheDi<Soggetto> *>(vista->getSedi())->getRiga(0));
        QCOMPARE(getTitoli(*apri()), (QStringList{u"Negozio Via Roma 1"_s, u"Cantina Via Roma 1"_s}));
    }

    /// A download goes on while the branches are in view.
    void whatADownloadBroughtStays()
    {
        const auto vista = apri();
        const auto cliente = Clienti::getFromId(m_cliente->getId());
        cliente->setTelefono(u"0832 1234"_s);
        Clienti::setSedi(*cliente, Clienti::getSedi(*cliente) + ListaDi<Soggetto>{creaSede(u"Bottega"_s, u"Nardò"_s)});
        vista->aggiungiSede(creaSede(u"Cantina"_s, u"Bari"_s));
        vista->eliminaSede(static_cast<RigheDi<Soggetto> *>(vista->getSedi())->getRiga(0));
        QCOMPARE(getTitoli(*apri()),
                 (QStringList{u"Negozio Via Roma 1"_s, u"Bottega Via Roma 1"_s, u"Cantina Via Roma 1"_s}));
        QCOMPARE(Clienti::getFromId(cliente->getId())->getTelefono(), u"0832 1234"_s);
    }

    void aFailedSaveChangesNothing()
    {
        const auto vista = apri();
        const QStringList prima = getTitoli(*vista);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"CREATE TRIGGER guasto BEFORE INSERT ON soggetti BEGIN SELECT RAISE(ABORT, 'full'); END"_s);
        const auto sede = creaSede(u"Cantina"_s, u"Bari"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, vista->aggiungiSede(sede));
        QCOMPARE(getTitoli(*vista), prima);
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"DROP TRIGGER guasto"_s);
        vista->aggiungiSede(sede);
        QCOMPARE(getTitoli(*vista).last(), u"Cantina Via Roma 1"_s);
    }

    void anOpenOrderTakesABranchOrNone()
    {
        Ordini::nuovoOrdine({});
        const auto vista = apri();
        QSignalSpy eventi(vista.get(), &SediAggiuntiveView::evento);
        QVERIFY(!vista->isEliminabile());
        const QString nessuna = M::m(MCatalogo::SEDE_NESSUNA);
        QCOMPARE(getTitoli(*vista), (QStringList{u"Deposito Via Roma 1"_s, u"Negozio Via Roma 1"_s, nessuna}));
        vista->scegli(1);
        QCOMPARE(Ordini::getSede()->getDenominazione(), u"Negozio"_s);
        vista->scegli(2);
        QVERIFY(!Ordini::getSede());
        QCOMPARE(eventi.size(), 2);

        Preferenze::setPreferenzaBoolean(D::SEDI_NASCONDI_NULLA, true);
        QVERIFY(!getTitoli(*apri()).contains(nessuna));
        Clienti::setSedi(*m_cliente, {});
        QCOMPARE(getTitoli(*apri()), QStringList{nessuna});
    }
};

PROVA(SediAggiuntiveViewTest);
#include "SediAggiuntiveViewTest.moc"
