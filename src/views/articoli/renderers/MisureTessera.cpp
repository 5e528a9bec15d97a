#include "views/articoli/renderers/MisureTessera.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/ordini/Ordini.h"
#include "themes/ZelvoTheme.h"
#include "views/articoli/renderers/RendererDescriptor.h"

#include <cmath>

namespace {
constexpr int RENDERER_INCREASE_BUTTON_SIZE = 20;

/// Lays out one tile of a column of a given width.
class Impaginatore
{
public:
    Impaginatore(const SpazioTessere &spazio, int colonne)
        : m_spazio(spazio), m_distacco(spazio.pagina.width() < 600 || spazio.pagina.height() < 600 ? 4 : 6),
          m_bordo(3 * m_distacco), m_larghezza((spazio.pagina.width() - 2 * m_distacco) / colonne),
          m_crescita(PreferenzeStatiche::isBottoniGrandiTablet && Properties::getInstance()->isTablet()
                         ? RENDERER_INCREASE_BUTTON_SIZE
                         : 0),
          m_bottone(spazio.isOrdine ? 44 + m_crescita : 0),
          m_bottoni(PreferenzeStatiche::isOrdineVeloce ? 2 * m_bottone : m_bottone)
    {
        m_misure.colonne = colonne;
        m_misure.carattere = spazio.getCarattere();
        m_misure.carattereCodice = qRound(m_misure.carattere * 0.85);
        m_misure.caratterePrezzo = qRound(m_misure.carattere * 1.15);
        m_riga = getRiga(m_misure.carattere);
        m_rigaCodice = getRiga(m_misure.carattereCodice) + 2;
        m_rigaPrezzo = SpazioTessere::isPrezzoNascosto() ? 0 : getRiga(m_misure.caratterePrezzo);
        const bool isOrdinati = spazio.isOrdine || !PreferenzeStatiche::descrizioneCatalogo2.trimmed().isEmpty();
        m_rigaOrdinati = isOrdinati ? m_riga : 0;
    }

    MisureTessera card()
    {
        const int interna = m_larghezza - 2 * m_bordo;
        const int testi = 8 + m_rigaCodice + 2 * m_riga + 4 + getAltezzaPiede(interna);
        // A whole tile stays in sight, however low the page is.
        const int lato = std::min(interna, std::max(96, m_spazio.altezzaLibera - testi - 2 * m_bordo - 12));
        m_misure.immagine = QRect(m_bordo + (interna - lato) / 2, m_bordo, lato, lato);
        m_misure.codice = QRect(m_bordo, m_bordo + lato + 8, interna, m_rigaCodice);
        m_misure.descrizione = QRectF(m_bordo, m_misure.codice.bottom(), interna, 2 * m_riga);
        mettiPiede(QRectF(m_bordo, m_bordo, interna, lato + testi));
        return chiudi(lato + testi + 2 * m_bordo);
    }

    MisureTessera scheda()
    {
        const int lato = std::min(m_larghezza * 9 / 20, std::max(120, m_spazio.altezzaLibera)) - 2 * m_bordo;
        const int sinistra = 2 * m_bordo + lato;
        const int interna = m_larghezza - m_bordo - sinistra;
        const bool isDettagli = Preferenze::getPreferenzaBoolean(Definizioni::DETTAGLI_SCHEDA);
        const int piede = getAltezzaPiede(interna) + 4;
        const int altezza = std::max(lato, m_rigaCodice + (isDettagli ? 4 : 2) * m_riga + piede);
        const int testi = altezza - m_rigaCodice - piede;
        m_misure.immagine = QRect(m_bordo, m_bordo + (altezza - lato) / 2, lato, lato);
        m_misure.codice = QRect(sinistra, m_bordo, interna, m_rigaCodice);
        m_misure.descrizione = QRect(sinistra, m_bordo + m_rigaCodice, interna, isDettagli ? 2 * m_riga : testi);
        if (isDettagli)
            m_misure.dettagli = QRectF(sinistra, m_misure.descrizione.bottom(), interna, testi - 2 * m_riga);
        mettiPiede(QRectF(sinistra, m_bordo, interna, altezza));
        return chiudi(altezza + 2 * m_bordo);
    }

    MisureTessera riga(int altezzaMinima, bool conImmagine)
    {
        const int linea = std::max({m_bottone - 8, m_rigaPrezzo, m_riga});
        const int lato = std::max(altezzaMinima + m_crescita - 2 * m_bordo, 2 * m_riga + linea);
        const int sinistra = conImmagine ? 2 * m_bordo + lato : m_bordo + 4;
        const int interna = m_larghezza - m_bordo - sinistra;
        const int piede = isStretto(interna) ? getAltezzaPiede(interna) : linea;
        const int altezza = std::max(lato, 2 * m_riga + piede);
        if (conImmagine)
            m_misure.immagine = QRect(m_bordo, m_bordo + (altezza - lato) / 2, lato, lato);
        m_misure.isCentrato = true;
        m_misure.descrizione = QRect(sinistra, m_bordo, interna, altezza - piede);

        if (isStretto(interna)) {
            mettiPiede(QRectF(sinistra, m_bordo, interna, altezza));
            return chiudi(altezza + 2 * m_bordo);
        }
        const QRectF fondo(sinistra, m_bordo + altezza - piede, interna - m_bottoni, piede);
        const int prezzo = int(fondo.width() * (m_rigaOrdinati ? 0.6 : 1));
        if (m_rigaPrezzo)
            m_misure.prezzo = QRectF(fondo.topLeft(), QSizeF(prezzo, piede));
        if (m_rigaOrdinati)
            m_misure.ordinati = fondo.adjusted(prezzo + 4, 0, 0, 0);
        mettiBottoni(sinistra + interna, fondo.center().y());
        return chiudi(altezza + 2 * m_bordo);
    }

private:
    static int getRiga(int carattere) { return int(std::ceil(carattere * 1.2)) + 1; }
    /// Where the buttons would squeeze the price, it gets a line above them.
    bool isStretto(int larghezza) const { return larghezza - m_bottoni < 8 * m_misure.caratterePrezzo; }

    /// Where they leave no room for the quantity either, they stand below both.
    bool isStrettissimo(int larghezza) const { return larghezza - m_bottoni < 4 * m_misure.carattere; }

    int getAltezzaPiede(int larghezza) const
    {
        const int disco = m_bottone - 8;
        if (isStrettissimo(larghezza))
            return m_rigaPrezzo + m_rigaOrdinati + std::max(0, disco + 4);
        return isStretto(larghezza) ? m_rigaPrezzo + std::max(m_rigaOrdinati, disco + 4)
                                    : std::max(m_rigaPrezzo + m_rigaOrdinati, disco);
    }

    /// The price over the ordered quantity, and the buttons, at the foot of an area.
    void mettiPiede(const QRectF &area)
    {
        const int larghezza = int(area.width());
        const int altezza = getAltezzaPiede(larghezza);
        const QRectF piede(area.left(), area.bottom() - altezza, larghezza, altezza);
        const bool isSopra = isStretto(larghezza);
        if (m_rigaPrezzo)
            m_misure.prezzo = QRectF(piede.topLeft(), QSizeF(larghezza - (isSopra ? 0 : m_bottoni), m_rigaPrezzo));
        if (m_rigaOrdinati && isStrettissimo(larghezza))
            m_misure.ordinati = QRectF(piede.left(), piede.top() + m_rigaPrezzo, larghezza, m_rigaOrdinati);
        else if (m_rigaOrdinati)
            m_misure.ordinati = piede.adjusted(0, m_rigaPrezzo + (isSopra && m_bottone ? 4 : 0), -m_bottoni, 0);
        mettiBottoni(piede.right(), isSopra ? piede.bottom() + 4 - m_bottone / 2. : piede.center().y());
    }

    void mettiBottoni(double destra, double centro)
    {
        m_misure.piu = QRectF(destra + 4 - m_bottone, std::floor(centro - m_bottone / 2.), m_bottone, m_bottone);
        if (m_bottoni > m_bottone)
            m_misure.meno = m_misure.piu.translated(-m_bottone, 0);
    }

    MisureTessera chiudi(int altezza)
    {
        m_misure.cella = QSize(m_larghezza, altezza);
        m_misure.carta = QRect(m_distacco, m_distacco, m_larghezza - 2 * m_distacco, altezza - 2 * m_distacco);
        return m_misure;
    }

    const SpazioTessere &m_spazio;
    const int m_distacco; ///< half the gap between two cards
    const int m_bordo; ///< from the edge of the cell to what the card holds
    const int m_larghezza;
    const int m_crescita;
    const int m_bottone;
    const int m_bottoni;
    int m_riga, m_rigaCodice, m_rigaPrezzo, m_rigaOrdinati;
    MisureTessera m_misure;
};
} // namespace

int SpazioTessere::getColonne(int inPiedi, int larghezzaMinima) const
{
    if (pagina.width() <= pagina.height())
        return std::clamp(pagina.width() / 100, 1, inPiedi); // narrower, a tile has no room for its buttons
    const int proporzionali = int(inPiedi * double(pagina.width()) / pagina.height() + 0.85);
    return std::max(inPiedi, std::min(proporzionali, pagina.width() / larghezzaMinima));
}

int SpazioTessere::getCarattere() const
{
    return qRound(double(dimensioneTesto) * ZelvoTheme::getInstance().getFontSize2()
                  / Definizioni::DIMENSIONE_TESTO_DUE);
}

bool SpazioTessere::isPrezzoNascosto()
{
    return Modalita::isModalitaPubblico() && Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_PUBBLICO_NASCOSTO);
}

MisureTessera MisureTessera::calcola(const SpazioTessere &spazio)
{
    const RendererDescriptor &layout = RendererDescriptor::getTipoItemRenderer();
    const bool isCard = layout.tipoRenderer == RendererDescriptor::Card;
    Impaginatore tessera(spazio, spazio.getColonne(layout.numColonne, isCard ? 190 : 400));
    switch (layout.tipoRenderer) {
    case RendererDescriptor::Card:
        return tessera.card();
    case RendererDescriptor::Scheda:
        return tessera.scheda();
    case RendererDescriptor::Riga:
        return tessera.riga(120, true);
    case RendererDescriptor::Testo:
        break;
    }
    return tessera.riga(100, false);
}

void GeometriaTessere::ridimensiona(int larghezza, int altezza, int altezzaLibera)
{
    m_spazio.pagina = {larghezza, altezza};
    m_spazio.altezzaLibera = altezzaLibera;
    ricalcola();
}

void GeometriaTessere::setDimensioneTesto(int dimensione)
{
    m_spazio.dimensioneTesto = dimensione;
    ricalcola();
}

void GeometriaTessere::aggiorna()
{
    m_spazio.isOrdine = Ordini::getOrdine() != nullptr;
    setDimensioneTesto(RendererDescriptor::getDimensioneTesto());
}

void GeometriaTessere::ricalcola()
{
    if (m_spazio.pagina.isEmpty())
        return;
    const MisureTessera nuove = m_regola(m_spazio);
    if (nuove == *this)
        return;
    Q_EMIT staPerCambiare();
    static_cast<MisureTessera &>(*this) = nuove;
    Q_EMIT cambiata();
    Q_EMIT assestata();
}
