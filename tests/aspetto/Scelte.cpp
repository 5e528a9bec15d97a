// The pickers, each with something to choose from.
#include "FornitoreOggettiProva.h"
#include "Scene.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupRicercaClienti.h"
#include "views/popups/PopupSync.h"

#include <QCoreApplication>
#include <QQuickItem>

using namespace Qt::StringLiterals;

namespace {
const QStringList PAGAMENTI{u"Bonifico bancario 30 giorni fine mese"_s, u"Contanti alla consegna"_s,
                            u"Ricevuta bancaria 30, 60 e 90 giorni data fattura fine mese"_s, u"Rimessa diretta"_s};

class Chiamante : public QObject, public IRicercaClientiCaller
{
public:
    void setCliente(const std::shared_ptr<Soggetto> &) override { }
};

/// The field on the sheet, to which callouts point.
QObject *mostraCampo()
{
    Scene::mostraFoglio(u"FoglioElencoVuoto.qml"_s);
    return Scene::trova(u"origine"_s);
}

void salvaClienti()
{
    for (int i = 1; i <= 30; ++i) {
        Soggetto cliente;
        cliente.setDenominazione(u"Alimentari Bianchi e figli %1"_s.arg(i, 2, 10, QChar(u'0')));
        cliente.salva();
    }
    for (const QString &comune : {u"Ravenna"_s, u"Rimini"_s}) { // their places tell them apart
        Soggetto cliente;
        cliente.setDenominazione(u"Al Ponte di Mezzo di Bianchi Anna"_s);
        cliente.setComune(comune);
        cliente.setIndirizzo(u"Via del Porto 12"_s);
        cliente.salva();
    }
}
} // namespace

SCENA(scelta_lista)
{
    Scene::mostraHome();
    auto lista = std::make_unique<PopupListaGenerico>();
    lista->setLista(PAGAMENTI);
    lista->addRicerca();
    PopupListaGenerico::apri(std::move(lista), M::m(MCatalogo::ORDINE_FILTRO_TUTTI));
}

SCENA(scelta_callout)
{
    static CalloutGenerico callout;
    callout.setLista(PAGAMENTI);
    callout.open(mostraCampo());
}

SCENA(scelta_data)
{
    PopupData::apriPopupData(mostraCampo(), [] {});
}

SCENA(scelta_data_ora)
{
    PopupDataSiNo::apriPopupDataSiNo(
        mostraCampo(), [] {}, 0, true);
}

SCENA(scelta_cliente)
{
    static Chiamante chiamante;
    salvaClienti();
    Scene::mostraHome();
    PopupRicercaClienti::apri(&chiamante);
}

SCENA(popup_sync)
{
    Scene::mostraHome();
    PopupSync::apriPopupSync(M::m(MCatalogo::SYNC_INIZIALE));
}

SCENA(popup_sync_avviato)
{
    Scene::mostraHome();
    const auto fornitore = FornitoreOggettiProva::installa();
    PopupSync::apriPopupSync(M::m(MCatalogo::SYNC_INIZIALE));
    qobject_cast<PopupSync *>(GestorePopup::getInstance().getUltimo())->triggered(true);
    fornitore->download->percentuale(50);
    Scene::allaFine([fornitore] { fornitore->download->completato(); }); // else its popup can't be closed
}
