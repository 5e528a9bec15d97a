#pragma once

#include "common/preferenze/Chiave.h"
#include "geo/FornitoreMappa.h"
#include "geo/PuntoGeo.h"

#include <QPointer>
#include <QTimer>

/// Web pages: the one that finds an address, and a map that is written whole, with a letter on each marker.
///
/// The geocoding page gets the address after "?q=". It answers by its title, "OK latitude longitude" or "ERROR status",
/// or by moving to "#OK" or "#ERROR"; the listener hears completato or errore.
class FornitoreMappaWebGUI : public QObject, public FornitoreMappa
{
public:
    CHIAVE_COME(HTML_GEOCODE, "geocode.html");
    CHIAVE_COME(HTML_GEOLOCALIZZAZIONE, "geolocation.html");

    FornitoreMappaWebGUI();

    void chiudi() override;
    void impostaCoordinateAttuali() override;
    bool isWeb() const override { return true; }
    void mostraMappaCoordinate(double latitudine, double longitudine, const std::shared_ptr<Soggetto> &centro,
                               const SoggettiMappa &soggetti, uint distanza) override;
    void mostraMappaCentroSoggetto(const std::shared_ptr<Soggetto> &centro, const SoggettiMappa &soggetti,
                                   uint distanza, bool isCerchio, bool isCentro = true) override;
    void mostraMappaSoggettoAttuale(const QString &indirizzo = {}) override;
    void mostraMappaIndirizzo(const QString &indirizzo) override;
    void setListener(const ProgressListenerPtr &listener) override;
    void setDestinazione(VistaWeb *destinazione) override;

    /// Writes the map into the application's own folder, for any browser, and answers its address.
    static QString creaUrlSoggetti(const std::shared_ptr<Soggetto> &centro, const SoggettiMappa &soggetti,
                                   uint distanza);

private:
    /// The script runs in the page once that is there.
    void carica(const QUrl &indirizzo, const QString &script = {});
    void caricata();
    void fallita(const QString &errore);
    void spostata(const QUrl &luogo);
    void esaminaTitolo();

    QPointer<VistaWeb> m_webView;
    ProgressListenerPtr m_listener;
    QString m_urlRemoto;
    QString m_script;
    QTimer m_attesa;
    int m_esamiRimasti = 0; ///< of the title; 0 when no answer is expected there
};
