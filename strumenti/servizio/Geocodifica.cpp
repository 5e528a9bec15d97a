// Finds addresses: it knows the towns in which the company has a customer, and no streets.
#include "ServizioEsempio.h"

#include <QUrlQuery>

#include <pugixml.hpp>

using namespace Qt::StringLiterals;

namespace {
QString getDomanda(const ServerProva::Richiesta &richiesta)
{
    return QUrlQuery(QString::fromUtf8(richiesta.query)).queryItemValue(u"q"_s, QUrl::FullyDecoded);
}

/// Latitude and longitude of the town that ends the address, or nothing.
QByteArrayList trovaComune(const QByteArray &catalogo, const QString &indirizzo)
{
    const QString comune = indirizzo.section(u',', -1).trimmed().replace("''"_L1, "'"_L1);
    pugi::xml_document xml;
    xml.load_buffer(catalogo.constData(), size_t(catalogo.size()));
    for (const pugi::xpath_node &cliente : xml.select_nodes("//*[com and coo]")) {
        if (comune.compare(QString::fromUtf8(cliente.node().child_value("com")), Qt::CaseInsensitive) == 0)
            return QByteArray(cliente.node().child_value("coo")).split(' ');
    }
    return {};
}
} // namespace

void ServizioEsempio::serviGeocodifica()
{
    const auto trova = [this](const Richiesta &richiesta) {
        return trovaComune(getFile(u"catalogoc79ec7047f39104c8372382cb20f84c0.xml"_s).value_or(""),
                           getDomanda(richiesta));
    };

    setGestore(u"/geo/geocode.html"_s, [trova](const Richiesta &richiesta) -> Risposta {
        const QByteArray luogo = trova(richiesta).join(' ');
        return {.corpo = "<!DOCTYPE html><meta name=viewport content='width=device-width'><title>"
                         + (luogo.isEmpty() ? "ERROR ZERO_RESULTS"_ba : QByteArray("OK " + luogo))
                         + "</title><body style='margin:0;height:100vh;display:grid;place-content:center;"
                           "text-align:center;background:#e9eef2;color:#24292f;font:16px Lato,sans-serif'><b>"
                         + getDomanda(richiesta).toHtmlEscaped().toUtf8() + "</b><p>"
                         + (luogo.isEmpty() ? "Indirizzo non trovato"_ba : luogo),
                .intestazioni = {{"Content-Type", "text/html; charset=utf-8"}}};
    });

    // For the page that the application has itself.
    setGestore(u"/geo/cerca"_s, [trova](const Richiesta &richiesta) -> Risposta {
        const QByteArrayList luogo = trova(richiesta);
        return {.corpo =
                    luogo.size() == 2 ? QByteArray(R"([{"lat":)" + luogo[0] + R"(,"lon":)" + luogo[1] + "}]") : "[]"_ba,
                .intestazioni = {{"Content-Type", "application/json"}, {"Access-Control-Allow-Origin", "*"}}};
    });
}
