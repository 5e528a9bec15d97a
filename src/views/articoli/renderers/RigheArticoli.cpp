#include "views/articoli/renderers/RigheArticoli.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/Articoli.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/ordini/HelperDisponibilita.h"
#include "objects/articoli/ImageDescriptor.h"
#include "themes/AppAssets.h"
#include "themes/ZelvoTheme.h"
#include "views/articoli/FigureArticoli.h"
#include "views/articoli/renderers/MisureTessera.h"

using namespace Qt::StringLiterals;

namespace {
using P = PreferenzeStatiche;

QString getPallino(const ImageDescriptor &tessera)
{
    if (!P::isPallinoDisponibilita || tessera.isSeparatore())
        return u""_s;
    const QString colore = HelperDisponibilita::getColore(tessera);
    return P::pallinoColoriNascosti.contains(colore) ? u""_s : RigheArticoli::getIconaPallino(colore);
}

/// From 1 to 4; 0 for none, and where offers are not marked.
uint getOfferta(const ImageDescriptor &tessera)
{
    return P::isTriangoloOfferta ? GestoreDescrizioni::getMappaOfferta().value(tessera.getCodice()) : 0;
}

/// Where offers are marked, the corner is theirs alone.
QString getIconaTriangolo(const ImageDescriptor &tessera)
{
    if (!P::isTriangoloOfferta)
        return P::isTriangoloCarrello && tessera.getNumeroOrdinati() > 0 ? QString(AppAssets::PLUS) : u""_s;
    const uint offerta = getOfferta(tessera);
    const std::pair<uint, Chiave> icone[] = {{P::triangoloNumeroPercentuale, AppAssets::SCONTO},
                                             {P::triangoloNumeroNew, AppAssets::NEW},
                                             {P::triangoloNumeroPercentuale2, AppAssets::SCONTO}};
    for (const auto &[numero, icona] : icone) {
        if (offerta != 0 && offerta == numero)
            return icona;
    }
    return u""_s;
}

QColor getTintaTriangolo(const ImageDescriptor &tessera)
{
    const uint colori[] = {P::COLORE_ASSENTE, P::triangoloColore1, P::triangoloColore2, P::triangoloColore3};
    const uint offerta = getOfferta(tessera);
    const uint colore = offerta < std::size(colori) ? colori[offerta] : P::COLORE_ASSENTE;
    return colore == P::COLORE_ASSENTE ? ZelvoTheme::getInstance().getFirstColor() : colore;
}
} // namespace

RigheArticoli::RigheArticoli()
{
    connect(&FigureArticoli::getInstance(), &FigureArticoli::arrivate, this, [this] { aggiorna({Immagine}); });
}

void RigheArticoli::setElenco(ElencoArticoliPtr elenco)
{
    if (elenco == m_elenco)
        return;
    beginResetModel();
    m_elenco = std::move(elenco);
    endResetModel();
}

void RigheArticoli::aggiorna(const QList<int> &ruoli)
{
    if (!m_elenco->isEmpty())
        Q_EMIT dataChanged(index(0), index(m_elenco->size() - 1), ruoli);
}

QHash<int, QByteArray> RigheArticoli::roleNames() const
{
    return {{Descrizione, "descrizione"},
            {Codice, "codice"},
            {Dettagli, "dettagli"},
            {Prezzo, "prezzo"},
            {Ordinati, "ordinati"},
            {IsOrdinato, "isOrdinato"},
            {IsSeparatore, "isSeparatore"},
            {Immagine, "immagine"},
            {Pallino, "pallino"},
            {IconaTriangolo, "iconaTriangolo"},
            {TintaTriangolo, "tintaTriangolo"}};
}

QVariant RigheArticoli::getDato(int riga, int ruolo) const
{
    const std::shared_ptr<ImageDescriptor> tessera = m_elenco->at(riga);
    const auto testo = [&tessera](const QString &modello) {
        return tessera->isSeparatore() ? u""_s : GestoreDescrizioni::interpreta(modello, tessera.get());
    };
    switch (Ruolo(ruolo)) {
    case Descrizione:
        Articoli::ping(riga);
        return testo(u"CATALOGO1"_s);
    case Codice:
        return testo(u"CATALOGO1CODICE"_s);
    case Dettagli:
        return testo(u"DESCRIZIONE_CATALOGO3SCHEDA"_s);
    case Prezzo:
        return P::isLabelPrezzo && !SpazioTessere::isPrezzoNascosto() ? testo(u"CATALOGO1PREZZO"_s) : u""_s;
    case Ordinati:
        return testo(u"CATALOGO2"_s);
    case IsOrdinato:
        return !tessera->isSeparatore() && tessera->isOrdinato();
    case IsSeparatore:
        return tessera->isSeparatore();
    case Immagine:
        return GestoreImmaginiArticoli::getUrlImmaginePrincipale(*tessera, true);
    case Pallino:
        return getPallino(*tessera);
    case IconaTriangolo:
        return getIconaTriangolo(*tessera);
    case TintaTriangolo:
        return getTintaTriangolo(*tessera);
    }
    return {};
}

QString RigheArticoli::getIconaPallino(const QString &colore)
{
    return colore == "yellow"_L1   ? AppAssets::YELLOW
           : colore == "green"_L1  ? AppAssets::GREEN
           : colore == "purple"_L1 ? AppAssets::PURPLE
                                   : AppAssets::RED;
}
