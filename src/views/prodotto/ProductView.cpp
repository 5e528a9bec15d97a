#include "views/prodotto/ProductView.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/ordini/Ordini.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/articoli/FigureArticoli.h"
#include "views/articoli/OrdineRapido.h"
#include "views/articoli/renderers/MisureTessera.h"
#include "views/common/TentaGui.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/GestorePopup.h"
#include "views/prodotto/PopupTaglieColori.h"
#include "views/prodotto/PopupZoom.h"

SCHERMATA(ProductView, "ProductPage");

ProductView::ProductView()
{
    using D = Definizioni;
    m_isAnteprime = Preferenze::getPreferenzaBoolean(D::IMMAGINI_AGGIUNTIVE_ANTEPRIMA);
    m_isRitagliata = PreferenzeStatiche::scaleModeSchermi != u"showAll";
    const double quota = Preferenze::getPreferenzaNumber(D::PRODUCT_VIEW_DIMENSIONE_IMMAGINE);
    m_scalaImmagine = quota > 0 ? quota / D::PRODUCT_VIEW_DIMENSIONE_IMMAGINE_DEFAULT : 1;
    m_latoAnteprima = int(Preferenze::getPreferenzaUInt(D::PRODUCT_VIEW_DIMENSIONE_IMMAGINE_AGGIUNTIVA));
    m_latoCorrelato = int(Preferenze::getPreferenzaUInt(D::PRODUCT_VIEW_DIMENSIONE_CORRELATO));
    connect(&FigureArticoli::getInstance(), &FigureArticoli::arrivate, this, [this] {
        tenta([this] {
            if (m_articolo)
                leggiImmagini();
            m_correlati.ridisegna();
        });
    });
    const auto suAltraLista = [this] {
        if (Articoli::isListaSvuotata() && StackScreenNavigatorCatalogo::getInstance().getActiveView() == this)
            tentaGui(this, [this] { aggiornaLabels(); });
    };
    if (const PonteGUISchermi *ponte = PonteGUISchermi::getInstallato())
        connect(ponte, &PonteGUISchermi::articoliChanged, this, suAltraLista, Qt::QueuedConnection);
}

void ProductView::inizializza()
{
    if (const auto articolo = data().get<std::shared_ptr<ImageDescriptor>>(NavigatorData::IMAGE_DESCRIPTOR)) {
        m_idInElenco = articolo->getIdArticolo();
        mostra(articolo);
    }
}

void ProductView::mostra(const std::shared_ptr<ImageDescriptor> &articolo)
{
    m_articolo = articolo;
    m_indiceImmagine.reset();
    leggiImmagini();
    leggiCorrelati();
    aggiornaLabels();
    Q_EMIT articoloChanged();
}

void ProductView::rileggi()
{
    Articoli::caricaArticoli();
    const ElencoArticoliPtr elenco = Articoli::getArticoli();
    const int indice = elenco->indexOf(m_idInElenco);
    // From one that has left the list, the next step leads to the one in its place.
    Articoli::setIndice(indice >= 0 ? indice : std::min(Articoli::getIndice(), elenco->size()) - 1);
    if (const std::shared_ptr<ImageDescriptor> prima = indice < 0 ? elenco->at(Articoli::getIndice()) : nullptr)
        m_idInElenco = prima->getIdArticolo();
    const std::shared_ptr<ImageDescriptor> attuale =
        indice >= 0 && !isCorrelato()
            ? elenco->at(indice)
            : GestoreCategorie::getTessere(QStringLiteral("articoli.id = ?"), {m_articolo->getIdArticolo()}).value(0);
    // One that is gone stays in sight, and can't be ordered: another must not slip under the finger.
    if (attuale && !attuale->isSeparatore())
        m_articolo = attuale;
    leggiImmagini();
    leggiCorrelati();
}

void ProductView::leggiCorrelati()
{
    m_correlati.setElenco(PreferenzeStatiche::isCorrelatiAbilitati ? m_articolo->getCorrelati()
                                                                   : ElencoArticoli::getVuoto(),
                          m_articolo->getIdArticolo());
}

void ProductView::aggiornaLabels()
{
    if (!m_articolo)
        return;
    if (Articoli::isListaSvuotata() && ResolverGenerico::getInstance().isInizializzato())
        rileggi();
    m_isOrdine = Ordini::getOrdine() != nullptr;
    m_descrizione = GestoreDescrizioni::interpretaProduct1(*m_articolo).trimmed();
    m_dettagli = GestoreDescrizioni::interpretaProduct2(*m_articolo).trimmed();
    // A price that the tiles keep from the public must not be one tap away.
    m_prezzo = SpazioTessere::isPrezzoNascosto() ? QString()
                                                 : GestoreDescrizioni::interpretaProductPrezzo(*m_articolo).trimmed();
    m_quantita = GestoreDescrizioni::interpretaProductQuantita(*m_articolo).trimmed();
    m_correlati.ridisegna();
    Q_EMIT testiChanged();
}

void ProductView::leggiImmagini()
{
    m_principale = GestoreImmaginiArticoli::getUrlImmaginePrincipale(*m_articolo, false);
    QStringList immagini = m_articolo->getURLImmaginiAggiuntive();
    if (immagini.size() < 2)
        immagini.clear();
    if (std::exchange(m_immagini, immagini) != immagini)
        Q_EMIT immaginiChanged();
    Q_EMIT immagineChanged();
}

void ProductView::scegliImmagine(int indice)
{
    if (indice < 0 || indice >= m_immagini.size())
        return;
    m_indiceImmagine = indice;
    Q_EMIT immagineChanged();
}

void ProductView::zoom(const QRectF &posto)
{
    if (!getImmagine().isEmpty() && !GestorePopup::getInstance().getUltimo())
        GestorePopup::apri<PopupZoom>(getImmagine(), posto);
}

bool ProductView::isCorrelato() const
{
    return m_articolo && m_articolo->getIdArticolo() != m_idInElenco;
}

bool ProductView::hasPrevious() const
{
    return isCorrelato() || Articoli::hasPrevious();
}

bool ProductView::hasNext() const
{
    return isCorrelato() || Articoli::hasNext();
}

void ProductView::sfoglia(int verso)
{
    const int partenza = Articoli::getIndice();
    const auto passo = verso > 0 ? &Articoli::getNext : &Articoli::getPrevious;
    const auto isPossibile = verso > 0 ? &Articoli::hasNext : &Articoli::hasPrevious;
    std::shared_ptr<ImageDescriptor> articolo = passo();
    while (articolo && articolo->isSeparatore() && isPossibile())
        articolo = passo();
    if (!articolo || articolo->isSeparatore())
        return Articoli::setIndice(partenza);
    m_idInElenco = articolo->getIdArticolo();
    if (m_articolo && articolo->getIdArticolo() == m_articolo->getIdArticolo())
        Q_EMIT testiChanged();
    else
        mostra(articolo);
}

void ProductView::apriCorrelato(int riga)
{
    const std::shared_ptr<ImageDescriptor> articolo = m_correlati.getArticolo(riga);
    if (articolo && !articolo->isSeparatore())
        mostra(articolo);
}

void ProductView::plus()
{
    if (!m_isOrdine)
        return;
    if (OrdineRapido::isGriglia(*m_articolo))
        PopupTaglieColori::apri(m_articolo, this);
    else
        aggiungi(1);
}

void ProductView::minus()
{
    if (m_isOrdine)
        aggiungi(-1);
}

void ProductView::ordina()
{
    if (!m_isOrdine)
        return;
    data().set(NavigatorData::IMAGE_DESCRIPTOR, m_articolo);
    dispatchEvent(StackScreenNavigatorCatalogo::GO_ORDINA_ARTICOLO_VIEW);
}

void ProductView::aggiungi(int variazione)
{
    if (OrdineRapido::isDiretto(*m_articolo)
        && OrdineRapido::aggiungi(m_articolo, variazione) != OrdineRapido::Seguito::OrdinaArticolo)
        aggiornaLabels();
    else
        ordina();
}
