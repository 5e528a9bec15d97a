#include "views/mappa/MappaWebView.h"

#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "views/Schermate.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

namespace {
/// A web view can't refuse a navigation, so the page does it itself, and tells by a new fragment.
constexpr QLatin1StringView TRATTIENI(R"js({
    const trattieni = evento => {
        evento.preventDefault();
        setTimeout(() => history.replaceState(null, "", location.href.split("#")[0] + "#" + performance.now()));
    };
    addEventListener("click", evento => evento.target.closest("a[href]") && trattieni(evento), true);
    addEventListener("submit", trattieni, true);
    window.navigation?.addEventListener("navigate", evento => evento.destination.sameDocument || trattieni(evento));
})js");
} // namespace

void MappaWebView::inizializza()
{
    m_isPannelloTesting = Preferenze::getPreferenzaBoolean(Definizioni::GEO_PANNELLO_TESTING);
    connect(&m_web, &VistaWeb::caricata, this, [this] { m_web.esegui(TRATTIENI); });
    connect(&m_web, &VistaWeb::spostata, this, [this] {
        if (!m_web.isInCorso())
            m_web.ferma();
        m_titoloPagina = m_web.getTitolo();
        Q_EMIT trattenuta();
    });
}

void MappaWebView::goBack()
{
    m_web.svuota();
    CatalogoView::goBack();
}

void MappaWebView::chiediUrl()
{
    nascondi();
    const auto carica = [this](const QString &indirizzo) {
        m_web.carica(QUrl::fromUserInput(indirizzo));
        mostra();
    };
    PopupInput::apriPopupInput(u"Inserisci url"_s, Esito(this).dati<QString>(carica).errore(&PopupOk::apriErrore));
}

void MappaWebView::apriAzioni()
{
    nascondi();
    auto azioni = std::make_unique<PopupListaGenerico>();
    azioni->setLista(
        QStringList{u"Nuovo Ordine"_s, u"Pianifica visita"_s, u"Invia estratto conto"_s, u"Calcola percorso"_s});
    connect(azioni.get(), &Popup::chiuso, this, &MappaWebView::mostra);
    PopupListaGenerico::apri(std::move(azioni), M::m(MCatalogo::MAPPA_WEB_AZIONI));
}

SCHERMATA(MappaWebView, "MappaWebPage");
