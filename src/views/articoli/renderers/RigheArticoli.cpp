#include "views/articoli/renderers/RigheArticoli.h"

#include "common/eccezioni/Tenta.h"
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
    if (!P::isPallinoDisponibilita)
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

QVariantMap descrivi(const ImageDescriptor &tessera)
{
    const bool isArticolo = !tessera.isSeparatore();
    const auto testo = [&](const QString &modello, bool isMostrato = true) {
        return isArticolo && isMostrato ? GestoreDescrizioni::interpreta(modello, &tessera) : u""_s;
    };
    return {
        {u"isArticolo"_s, isArticolo},
        {u"codice"_s, testo(u"CATALOGO1CODICE"_s)},
        {u"descrizione"_s, testo(u"CATALOGO1"_s)},
        {u"dettagli"_s, testo(u"DESCRIZIONE_CATALOGO3SCHEDA"_s)},
        {u"prezzo"_s, testo(u"CATALOGO1PREZZO"_s, P::isLabelPrezzo && !SpazioTessere::isPrezzoNascosto())},
        {u"ordinati"_s, testo(u"CATALOGO2"_s)},
        {u"isOrdinato"_s, isArticolo && tessera.isOrdinato()},
        {u"immagine"_s, isArticolo ? GestoreImmaginiArticoli::getUrlImmaginePrincipale(tessera, true) : u""_s},
        {u"pallino"_s, isArticolo ? getPallino(tessera) : u""_s},
        {u"iconaTriangolo"_s, isArticolo ? getIconaTriangolo(tessera) : u""_s},
        {u"tintaTriangolo"_s, isArticolo ? getTintaTriangolo(tessera) : QColor(Qt::white)},
    };
}
} // namespace

RigheArticoli::RigheArticoli()
{
    connect(&FigureArticoli::getInstance(), &FigureArticoli::arrivate, this, &RigheArticoli::aggiorna);
}

void RigheArticoli::setElenco(ElencoArticoliPtr elenco)
{
    if (elenco == m_elenco)
        return;
    m_elenco = std::move(elenco);
    Q_EMIT sostituite();
    aggiorna();
}

void RigheArticoli::aggiorna()
{
    ++m_versione;
    Q_EMIT cambiate();
}

QVariantMap RigheArticoli::getTessera(int riga) const
{
    QVariantMap dati;
    tenta([&] {
        if (const std::shared_ptr<ImageDescriptor> tessera = at(riga)) {
            dati = descrivi(*tessera);
            Articoli::ping(riga);
        }
    });
    if (!dati.isEmpty())
        return dati;
    ImageDescriptor nessuna;
    nessuna.setSeparatore();
    return descrivi(nessuna);
}

QString RigheArticoli::getIconaPallino(const QString &colore)
{
    return colore == "yellow"_L1   ? AppAssets::YELLOW
           : colore == "green"_L1  ? AppAssets::GREEN
           : colore == "purple"_L1 ? AppAssets::PURPLE
                                   : AppAssets::RED;
}
