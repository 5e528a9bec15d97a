#include "views/articoli/renderers/ImageDescriptorMeasures.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "views/articoli/renderers/RendererDescriptor.h"

namespace {
MisureTessera misureScheda(int larghezza)
{
    constexpr int P = 12;
    const int lato = larghezza / 2 - 2 * P;
    const int sinistra = lato + 2 * P;
    const int passo = lato / 8;
    const int bottone = lato / 4;
    const int righe = int(Preferenze::getPreferenzaNumber(Definizioni::ARTICOLI_DESCRIZIONE_ALTEZZA));
    const bool isDettagli = Preferenze::getPreferenzaBoolean(Definizioni::DETTAGLI_SCHEDA);
    MisureTessera m;
    m.cella = QSize(larghezza, larghezza / 2);
    m.immagine = QRectF(P, P, lato, lato);
    m.codice = QRectF(sinistra, P, lato + P, passo);
    m.descrizione = QRectF(sinistra, P + passo, lato + P, passo * (isDettagli ? righe : 5) - P);
    if (isDettagli)
        m.dettagli = QRectF(sinistra, m.descrizione.bottom(), lato + P, passo * (5 - righe));
    m.prezzo = QRectF(sinistra, 6 * passo, 0.6 * lato - 2 * P, passo);
    m.ordinati = m.prezzo.translated(0, passo);
    m.piu = QRectF(larghezza - bottone - P, lato - bottone, bottone, bottone);
    return m;
}

MisureTessera misureImmagine(int larghezza)
{
    constexpr int P = 12;
    const int altezza = int(1.5 * larghezza);
    const int passo = altezza / 9;
    const int bottone = int(1.5 * passo);
    MisureTessera m;
    m.cella = QSize(larghezza, altezza);
    m.immagine = QRectF(P, P, larghezza - 2 * P, larghezza - 2 * P);
    m.descrizione = QRectF(P, larghezza - P, larghezza - 2 * P, passo);
    m.prezzo = m.descrizione.translated(0, passo);
    m.ordinati = QRectF(P, larghezza + 2 * passo - P, 0.6 * larghezza - 2 * P, passo);
    m.piu = QRectF(larghezza - bottone - P, altezza - bottone - P, bottone, bottone);
    return m;
}

MisureTessera misureRiga(int larghezza)
{
    constexpr int P = 6;
    const int altezza = larghezza / 4;
    const int lato = altezza - 2 * P;
    const int passo = lato / 2;
    MisureTessera m;
    m.cella = QSize(larghezza, altezza);
    m.isCentrato = true;
    m.immagine = QRectF(P, P, lato, lato);
    m.descrizione = QRectF(lato + 2 * P, 2 * P, larghezza - lato - 4 * P, passo);
    m.prezzo = QRectF(lato + 2 * P, passo + 2 * P, lato - 2 * P, passo);
    m.ordinati = m.prezzo.translated(lato + P, 0);
    m.piu = QRectF(larghezza - passo - 2 * P, altezza - passo - P, passo, passo);
    return m;
}

MisureTessera misureTesto(int larghezza)
{
    constexpr int P = 6;
    const int altezza = larghezza / 7;
    const int passo = altezza / 2;
    MisureTessera m;
    m.cella = QSize(larghezza, altezza);
    m.isCentrato = true;
    m.descrizione = QRectF(P, 2 * P, 5 * altezza - 2 * P, altezza - 2 * P);
    m.prezzo = QRectF(5 * altezza + P, 2 * P, 2 * altezza - 2 * P, passo);
    m.ordinati = m.prezzo.translated(0, passo);
    m.piu = QRectF(larghezza - passo - P, altezza - passo - P, passo, passo);
    return m;
}

/// None until the user has chosen one.
QColor getColoreScelto(QStringView chiave)
{
    const QString scelto = Preferenze::getPreferenzaString(chiave);
    return scelto.isEmpty() ? QColor(Qt::transparent) : QColor::fromRgb(scelto.toUInt());
}
} // namespace

MisureTessera ImageDescriptorMeasures::checkSizes(int larghezza)
{
    using D = Definizioni;
    const QString layout = RendererDescriptor::getCodiceSalvato();
    MisureTessera misure;
    if (layout == D::LAYOUT_IMMAGINE2) {
        const bool isTre = Preferenze::getPreferenzaBoolean(D::TRE_COLONNE) && Properties::getInstance()->isTablet();
        const int colonne = isTre ? 3 : 2;
        misure = misureImmagine(larghezza / colonne - 5);
        misure.colonne = colonne;
    } else {
        misure = layout == D::LAYOUT_SCHEDA ? misureScheda(larghezza)
                 : layout == D::LAYOUT_RIGA ? misureRiga(larghezza)
                                            : misureTesto(larghezza);
    }
    misure.meno = misure.piu.translated(-misure.piu.width(), 0);
    return misure;
}

MisureTessera ImageDescriptorMeasures::calcola(const SpazioTessere &spazio)
{
    const int palchi = spazio.getColonne(1, 400);
    MisureTessera misure = checkSizes(spazio.pagina.width() / palchi);
    misure.colonne *= palchi;
    misure.carta = QRectF({}, misure.cella).adjusted(2, 2, -2, -2);
    misure.carattere = misure.carattereCodice = misure.caratterePrezzo = spazio.getCarattere();
    misure.fondoImmagine = QColor::fromRgb(Preferenze::getPreferenzaUInt(Definizioni::COLORE_SFONDO));
    misure.coloreDescrizione = getColoreScelto(Definizioni::COLORE_TESTO_ITEM_RENDERER);
    misure.coloreOrdinati = getColoreScelto(Definizioni::COLORE_TESTO_ITEM_RENDERER_ORDINATI);
    if (SpazioTessere::isPrezzoNascosto())
        misure.prezzo = {};
    if (!spazio.isOrdine)
        misure.piu = misure.meno = {};
    if (misure.immagine.isEmpty()) { // a text row would cling to its card's lower left edge
        misure.descrizione.adjust(6, -6, 0, -6);
        misure.prezzo.translate(0, -8);
        misure.ordinati.translate(0, -12);
    }
    // No text runs under the buttons or out of its tile.
    for (QRectF *testo : {&misure.prezzo, &misure.ordinati}) {
        *testo &= misure.carta;
        const double centro = testo->center().y();
        if (testo->intersects(misure.meno) && centro > misure.meno.top())
            testo->setRight(misure.meno.left());
    }
    return misure;
}
