#include "geo/VistaMappa.h"

#include "common/preferenze/Installazione.h"
#include "geo/VistaWeb.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

namespace {
QJsonValue inJson(PuntoGeo punto)
{
    return QJsonArray{punto.latitudine, punto.longitudine};
}

QString inCss(quint32 argb)
{
    return u"#%1"_s.arg(argb << 8 | argb >> 24, 8, 16, QChar(u'0'));
}
} // namespace

/// From the resources: a page that comes from a file is not allowed to fetch tiles.
QUrl VistaMappa::getPagina()
{
    return QUrl(u"qrc:/geo/geolocation.html"_s);
}

QJsonObject VistaMappa::getSfondo()
{
    return {{u"tessere"_s, QString(Installazione::MAPPA_TESSERE)},
            {u"attribuzione"_s, QString(Installazione::MAPPA_ATTRIBUZIONE)}};
}

VistaMappa::VistaMappa(VistaWeb &web, PuntoGeo centro, double zoom) : m_web(&web), m_centro(centro)
{
    connect(&web, &VistaWeb::caricata, this, [this, zoom] {
        m_tocchi = 0;
        m_web->setInAttesa(true);
        chiama("nuovaMappa", {inJson(m_centro), zoom, getSfondo()});
        chiama("riferisciNelTitolo", {});
        Q_EMIT creata();
        chiama("riferisciPronta", {});
    });
    connect(&web, &VistaWeb::titoloChanged, this, &VistaMappa::leggiStato);
    web.setVisibile(true);
    web.carica(getPagina());
}

VistaMappa::~VistaMappa()
{
    if (m_web)
        m_web->svuota();
}

void VistaMappa::aggiungiMarker(const QList<Marker> &markers)
{
    QJsonArray righe;
    for (const Marker &marker : markers)
        righe.append(QJsonArray{marker.numero, marker.punto.latitudine, marker.punto.longitudine, marker.icona});
    chiama("aggiungiMarker", {QJsonValue(righe)});
}

void VistaMappa::aggiungiCerchio(PuntoGeo centro, double metri, quint32 bordoARGB, quint32 fondoARGB)
{
    chiama("aggiungiCerchio", {inJson(centro), metri, inCss(bordoARGB), inCss(fondoARGB)});
}

void VistaMappa::adatta(PuntoGeo sudOvest, PuntoGeo nordEst, int margine)
{
    chiama("adatta", {inJson(sudOvest), inJson(nordEst), margine});
}

void VistaMappa::descrivi(int numero, const QString &titolo, const QString &testo)
{
    chiama("descrivi", {numero, titolo, testo});
}

void VistaMappa::chiama(const char *funzione, const QJsonArray &valori)
{
    if (m_web)
        m_web->esegui(VistaWeb::getChiamata(funzione, valori));
}

/// The title holds the whole state and counts the taps: titles may get lost, and a repeated one is not reported.
void VistaMappa::leggiStato()
{
    const QJsonObject stato = QJsonDocument::fromJson(m_web->getTitolo().toUtf8()).object();
    if (stato.isEmpty())
        return;
    if (m_web->isInCorso() && stato["isPronta"_L1].toBool())
        m_web->setInAttesa(false);
    m_centro = {stato["lat"_L1].toDouble(), stato["lng"_L1].toDouble()};
    if (const int tocchi = stato["tocchi"_L1].toInt(); std::exchange(m_tocchi, tocchi) != tocchi)
        Q_EMIT toccato(stato["toccato"_L1].toInt());
}
