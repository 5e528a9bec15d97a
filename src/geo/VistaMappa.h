#pragma once

#include "geo/PuntoGeo.h"

#include <QJsonObject>
#include <QObject>
#include <QPointer>

class VistaWeb;

/// The map view: markers and a circle over the installation's tiles, or over a plain ground. It is pagine/mappa.js in a
/// web view, which is told by scripts and answers by its title. The map lives as long as this object.
class VistaMappa : public QObject
{
    Q_OBJECT

public:
    struct Marker
    {
        int numero;
        PuntoGeo punto;
        QString icona; ///< MARKER_RED, _YELLOW, _GREEN, _BLUE, _ORANGE, _PURPLE or _AZURE
    };

    static QUrl getPagina();
    /// The tiles and their attribution, as the pages take them.
    static QJsonObject getSfondo();

    VistaMappa(VistaWeb &web, PuntoGeo centro, double zoom);
    ~VistaMappa() override;

    // Once it has been created
    void aggiungiMarker(const QList<Marker> &markers);
    void aggiungiCerchio(PuntoGeo centro, double metri, quint32 bordoARGB, quint32 fondoARGB);
    /// Brings this area into sight, and the circle.
    void adatta(PuntoGeo sudOvest, PuntoGeo nordEst, int margine);
    /// Opens a marker's window. Both texts are plain.
    void descrivi(int numero, const QString &titolo, const QString &testo);
    PuntoGeo getCentro() const { return m_centro; }

Q_SIGNALS:
    void creata();
    void toccato(int numero);

private:
    void chiama(const char *funzione, const QJsonArray &valori);
    void leggiStato();

    QPointer<VistaWeb> m_web;
    PuntoGeo m_centro;
    int m_tocchi = 0;
};
