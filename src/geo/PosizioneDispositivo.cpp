#include "geo/PosizioneDispositivo.h"

#include "common/eccezioni/Tenta.h"
#include "common/testi/MCatalogo.h"
#include "geo/PuntoGeo.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QGeoPositionInfoSource>
#include <QPointer>
#if QT_VERSION >= QT_VERSION_CHECK(6, 6, 0)
#include <QPermissions>
#endif

using namespace Qt::StringLiterals;

namespace {
constexpr int ATTESA_PRIMA_POSIZIONE = 30'000;
constexpr int ATTESA_POSIZIONE_NUOVA = 10'000; // who does not move may never get one
constexpr qint64 VALIDITA_POSIZIONE = 5 * 60 * 1000;

struct Posizione
{
    QPointer<QGeoPositionInfoSource> sorgente; ///< goes with the application
    bool isSorgenteScelta = false;
    bool isAvviata = false;
    bool isInterrotta = false; ///< by a failure: some sources then never go on by themselves
    bool isChiesta = false; ///< the source is looking for a position, and takes one such request at a time
    ProgressListenerPtr geolistener;
    QString ultimeCoordinate;
    QDateTime istante; ///< when the device was there
} s_posizione;

void consegnaPosizione()
{
    if (const ProgressListenerPtr listener = s_posizione.geolistener)
        tenta([&] { listener->setDati(QString(s_posizione.ultimeCoordinate)); });
}

/// While the device slept or its source was silent, the user may have gone a long way.
bool isPosizioneRecente()
{
    return !s_posizione.ultimeCoordinate.isEmpty()
           && std::abs(s_posizione.istante.msecsTo(QDateTime::currentDateTime())) < VALIDITA_POSIZIONE;
}

void riceviPosizione(const QGeoPositionInfo &posizione)
{
    s_posizione.isChiesta = false;
    if (!posizione.coordinate().isValid())
        return;
    s_posizione.ultimeCoordinate =
        PuntoGeo{posizione.coordinate().latitude(), posizione.coordinate().longitude()}.getTesto();
    s_posizione.istante = posizione.timestamp();
    consegnaPosizione();
}

void riceviErrorePosizione(QGeoPositionInfoSource::Error errore)
{
    if (errore == QGeoPositionInfoSource::NoError)
        return;
    const bool isAttesa = std::exchange(s_posizione.isChiesta, false);
    if (errore == QGeoPositionInfoSource::UpdateTimeoutError && !s_posizione.ultimeCoordinate.isEmpty()) {
        if (isAttesa)
            consegnaPosizione(); // there is none newer
        return;
    }
    if (errore != QGeoPositionInfoSource::UpdateTimeoutError)
        s_posizione.isInterrotta = true;
    const ProgressListenerPtr listener = s_posizione.geolistener;
    if (!listener)
        return;
    tenta([&] {
        if (errore == QGeoPositionInfoSource::ClosedError)
            listener->info(u"STATUS"_s);
        if (isAttesa || errore == QGeoPositionInfoSource::AccessError || s_posizione.ultimeCoordinate.isEmpty())
            listener->errore(Errore(M::m(MCatalogo::GEO_NON_SUPPORTATA)));
    });
}

void adottaSorgente(QGeoPositionInfoSource *sorgente)
{
    s_posizione.sorgente = sorgente;
    if (!sorgente)
        return;
    sorgente->setParent(QCoreApplication::instance());
    sorgente->setUpdateInterval(PosizioneDispositivo::INTERVALLO);
    QObject::connect(sorgente, &QGeoPositionInfoSource::positionUpdated, sorgente, &riceviPosizione);
    QObject::connect(sorgente, &QGeoPositionInfoSource::errorOccurred, sorgente, &riceviErrorePosizione);
}

void cercaPosizione(const ProgressListenerPtr &listener, bool nascondiErrore)
{
    if (!s_posizione.sorgente && !s_posizione.isSorgenteScelta)
        adottaSorgente(QGeoPositionInfoSource::createDefaultSource(nullptr));
    if (!s_posizione.sorgente) {
        if (!nascondiErrore)
            listener->errore(Errore(M::m(MCatalogo::GEO_NON_SUPPORTATA)));
        return;
    }
    s_posizione.geolistener = listener;
    // A new start asks for the permission again. The user may be far from where he was last seen.
    if (std::exchange(s_posizione.isInterrotta, false)) {
        s_posizione.ultimeCoordinate.clear();
        if (std::exchange(s_posizione.isAvviata, false))
            s_posizione.sorgente->stopUpdates();
    }
    if (isPosizioneRecente())
        listener->setDati(QString(s_posizione.ultimeCoordinate));
    else if (!std::exchange(s_posizione.isChiesta, true)) // the next one as it comes, or the word that there is none
        s_posizione.sorgente->requestUpdate(s_posizione.ultimeCoordinate.isEmpty() ? ATTESA_PRIMA_POSIZIONE
                                                                                   : ATTESA_POSIZIONE_NUOVA);
    if (!std::exchange(s_posizione.isAvviata, true))
        s_posizione.sorgente->startUpdates(); // last: it would hold the first one back for its interval
}
} // namespace

void PosizioneDispositivo::getCoordinateAttuali(const ProgressListenerPtr &listener, bool nascondiErrore)
{
#if QT_VERSION >= QT_VERSION_CHECK(6, 6, 0) // before, the source asks the user itself
    QLocationPermission permesso;
    permesso.setAccuracy(QLocationPermission::Precise);
    if (qApp->checkPermission(permesso) == Qt::PermissionStatus::Undetermined) {
        qApp->requestPermission(permesso, qApp, [=] { tenta([&] { cercaPosizione(listener, nascondiErrore); }); });
        return;
    }
#endif
    cercaPosizione(listener, nascondiErrore);
}

void PosizioneDispositivo::setSorgente(std::unique_ptr<QGeoPositionInfoSource> sorgente)
{
    delete s_posizione.sorgente;
    s_posizione = {};
    s_posizione.isSorgenteScelta = true;
    adottaSorgente(sorgente.release());
}
