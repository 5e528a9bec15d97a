// What a download asks of the service itself: its size, settings, tables and the states of orders.
#include "ServizioEsempio.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

void ServizioEsempio::serviScarico()
{
    setRisposta(u"/size/"_s, {.corpo = "9000000"});
    setGestoreAutenticato(u"/catalogo/extra/"_s, [this](const Richiesta &) -> Risposta {
        QJsonArray voci;
        for (const auto &[chiave, valore] : impostazioniRemote.asKeyValueRange())
            voci.append(QJsonObject{{u"tipo"_s, u"e"_s}, {u"chiave"_s, chiave}, {u"valore"_s, valore}});
        return {.corpo = QJsonDocument(QJsonObject{{u"sets"_s, voci}}).toJson()};
    });
    setGestoreAutenticato(u"/catalogo/sync_file/"_s, [this](const Richiesta &richiesta) -> Risposta {
        const QString nome = u"tabelle.xml"_s;
        if (const auto tabelle = getFile(nome); tabelle && richiesta.campi().value(u"f"_s) == nome)
            return {.corpo = *tabelle};
        return {.corpo = "not here", .stato = 404};
    });
    setGestoreAutenticato(u"/catalogo/stato_ordini/"_s, [this](const Richiesta &) -> Risposta {
        return {.corpo = "<ordini>" + statiOrdini + "</ordini>"};
    });
}
