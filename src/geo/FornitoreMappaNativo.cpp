#include "geo/FornitoreMappaNativo.h"

#include "common/Colors.h"
#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "geo/GeoDescrizioni.h"
#include "geo/Geolocalizzazione.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

namespace {
using Markers = QList<VistaMappa::Marker>;

constexpr double ZOOM_INIZIALE = 5.3;
constexpr int MARGINE_MAPPA = 20;

/// Who is not stored is no customer but a place, the user's own: it has no orders to be judged by.
Chiave getIconaMarker(const SoggettoMappa &soggetto)
{
    if (!DBObject::isIdValido(soggetto.id))
        return FornitoreMappaNativo::MARKER_BLUE;
    const QString colore = GeoDescrizioni::getInstance().getColore(soggetto.id);
    if (colore == GeoDescrizioni::RED)
        return FornitoreMappaNativo::MARKER_RED;
    return colore == GeoDescrizioni::YELLOW ? FornitoreMappaNativo::MARKER_YELLOW : FornitoreMappaNativo::MARKER_GREEN;
}

Markers getMarkers(const SoggettiMappa &soggetti)
{
    Markers markers;
    for (int i = 0; i < soggetti.size(); ++i) {
        if (soggetti[i].punto)
            markers.append({i, *soggetti[i].punto, getIconaMarker(soggetti[i])});
    }
    return markers;
}

void adattaAiMarkers(VistaMappa &mappa, const Markers &markers)
{
    PuntoGeo minimo = markers.first().punto;
    PuntoGeo massimo = minimo;
    for (const auto &[numero, punto, icona] : markers) {
        minimo = {std::min(minimo.latitudine, punto.latitudine), std::min(minimo.longitudine, punto.longitudine)};
        massimo = {std::max(massimo.latitudine, punto.latitudine), std::max(massimo.longitudine, punto.longitudine)};
    }
    mappa.adatta(minimo, massimo, MARGINE_MAPPA);
}
} // namespace

void FornitoreMappaNativo::impostaCoordinateAttuali()
{
    if (m_mappa)
        Geolocalizzazione::impostaCoordinate(HelperNumber::getTesto(m_mappa->getCentro().latitudine),
                                             HelperNumber::getTesto(m_mappa->getCentro().longitudine));
}

void FornitoreMappaNativo::mostraMappaCoordinate(double latitudine, double longitudine,
                                                 const std::shared_ptr<Soggetto> &, const SoggettiMappa &soggetti, uint)
{
    crea({latitudine, longitudine}, soggetti, nullptr,
         [this](const Markers &markers) { m_mappa->aggiungiMarker(markers); });
}

void FornitoreMappaNativo::mostraMappaCentroSoggetto(const std::shared_ptr<Soggetto> &centro,
                                                     const SoggettiMappa &soggetti, uint distanza, bool isCerchio,
                                                     bool isCentro)
{
    const std::optional<PuntoGeo> punto = centro ? PuntoGeo::leggi(centro->getCoordinate()) : std::nullopt;
    SoggettiMappa tutti = soggetti;
    if (isCentro && punto && std::ranges::count(soggetti, centro->getId(), &SoggettoMappa::id) == 0)
        tutti.append({centro->getId(), punto});
    const quint32 colore = Preferenze::getPreferenzaUInt(Preferenze::FOREGROUND, Colors::LIGHT_BLUE) & 0xFFFFFF;
    crea(punto.value_or(CENTRO_ITALIA), tutti, centro, [=, this](const Markers &markers) {
        if (isCerchio && punto)
            m_mappa->aggiungiCerchio(*punto, distanza * 1000.0, 100U << 24 | colore, 30U << 24 | colore);
        if (markers.isEmpty())
            return;
        adattaAiMarkers(*m_mappa, markers); // first, so that they are drawn only once
        m_mappa->aggiungiMarker(markers);
    });
}

void FornitoreMappaNativo::crea(PuntoGeo centro, const SoggettiMappa &soggetti, const std::shared_ptr<Soggetto> &qui,
                                std::function<void(const Markers &)> disegna)
{
    chiudi();
    if (!m_destinazione)
        return;
    m_mappa = std::make_unique<VistaMappa>(*m_destinazione, centro, ZOOM_INIZIALE);
    VistaMappa *mappa = m_mappa.get();
    QObject::connect(mappa, &VistaMappa::creata, mappa,
                     [disegna = std::move(disegna), markers = getMarkers(soggetti)] { disegna(markers); });
    QObject::connect(mappa, &VistaMappa::toccato, mappa, [mappa, soggetti, qui](int numero) {
        tenta([&] {
            const SoggettoMappa toccato = soggetti.value(numero);
            if (const std::shared_ptr<Soggetto> soggetto = DBObject::isIdValido(toccato.id) ? toccato.leggi() : qui)
                mappa->descrivi(numero, GestoreDescrizioni::interpretaMappaTitolo(*soggetto),
                                soggetto->isSalvato() ? GestoreDescrizioni::interpretaMappaCorpo(*soggetto) : u""_s);
        });
    });
}

void FornitoreMappaNativo::test()
{
    inizializza();
    const auto centro = std::make_shared<Soggetto>();
    centro->setCodice(u"0001"_s);
    centro->setDenominazione(u"Cliente di prova"_s);
    centro->setCoordinate(u"40.000000 12.000000"_s);
    mostraMappaCentroSoggetto(centro, Geolocalizzazione::getSoggettiVicinoSoggetto(500, *centro), 100, false);
}
