#include "control/clienti/GestoreDatiMancanti.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "control/ordini/Ordini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>
#include <QJsonArray>
#include <QJsonDocument>

using namespace Qt::StringLiterals;

namespace {
const QString CAMPAGNA = u"campagna"_s;

/// Ends the company's questions; those before it are asked all the same.
struct CriterioErrato
{ };

/// A text member, "" when it is missing.
QString getTesto(const QJsonValue &valore)
{
    if (!valore.isString() && !valore.isNull() && !valore.isUndefined())
        throw CriterioErrato();
    return valore.toString();
}

bool isVero(const QJsonValue &valore)
{
    return valore.toBool() || valore.toDouble() == 1 || valore.toString() == "1"_L1;
}

int getGiorni(const QJsonValue &valore)
{
    return HelperNumber::getIntRigoroso(valore.isString() ? HelperNumber::parseRigoroso(valore.toString())
                                                          : valore.toDouble());
}

/// Whether a visit makes the question needless: it is recent and holds the answer, or it belongs to the campaign.
bool isRisposto(const Visita &visita, const QString &codice, int giorni, const QString &campagna)
{
    const QJsonObject campi = visita.getCampiOggetto();
    if (!campagna.isEmpty() && campi.value(CAMPAGNA) == campagna)
        return true;
    const QDate giorno = QDateTime::fromMSecsSinceEpoch(visita.getDataEffettiva()).date();
    return giorni > 0 && campi.contains(codice) && giorno.addDays(giorni) > QDate::currentDate();
}

/// Rules that look at visits ask nothing without a customer, and only what no visit has answered.
bool isDaChiedere(const QJsonObject &criterio, const QString &codice)
{
    if (!criterio.contains("visitagiorni"_L1) && !criterio.contains(CAMPAGNA))
        return true;
    const int giorni = getGiorni(criterio.value("visitagiorni"_L1));
    const QString campagna = isVero(criterio.value(CAMPAGNA))
                                 ? Preferenze::getPreferenzaString(Definizioni::VISITE_CAMPAGNA_ATTUALE)
                                 : QString();
    if (giorni == 0 && campagna.isEmpty())
        return false;
    const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
    const std::shared_ptr<Soggetto> sede = Ordini::getSede();
    if (!cliente || (!sede && Preferenze::getPreferenzaBoolean(Definizioni::DATI_MANCANTI_SEDE_OBBLIGATA)))
        return false;
    const ListaDi<Visita> visite = Visita::getVisite(cliente.get(), sede.get());
    return std::ranges::none_of(
        visite, [&](const std::shared_ptr<Visita> &visita) { return isRisposto(*visita, codice, giorni, campagna); });
}
} // namespace

void GestoreDatiMancanti::aggiungiDatiMancantiPreferenze(QList<DatoMancante> &dati)
{
    const QString criteri = Preferenze::getPreferenzaString(Definizioni::DATI_MANCANTI_CRITERI, {}, false,
                                                            Ordini::getTipoDocumentoCorrente());
    try {
        for (const QJsonValue &valore : QJsonDocument::fromJson(criteri.toUtf8()).array()) {
            const QJsonObject criterio = valore.toObject();
            DatoMancante dato{.codice = getTesto(criterio.value("codice"_L1)),
                              .descrizione = getTesto(criterio.value("label"_L1)),
                              .isNecessario = isVero(criterio.value("necessario"_L1)),
                              .visita = isVero(criterio.value("visita"_L1))};
            if (dato.codice.isEmpty() || dato.descrizione.isEmpty() || !isDaChiedere(criterio, dato.codice))
                continue;
            if (const auto ordine = Ordini::getOrdine(); ordine && dato.visita)
                dato.testo = ordine->getRisposta(dato.codice);
            for (const QJsonValue &ammesso : criterio.value("valori"_L1).toArray())
                dato.valori.append(getTesto(ammesso));
            dati.append(dato);
        }
    } catch (const CriterioErrato &) {
        // Nobody who takes an order can mend it.
    }
}

void GestoreDatiMancanti::setDatiMancanti(const QList<DatoMancante> &dati)
{
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    if (!ordine)
        return;
    const std::shared_ptr<Visita> visita = ordine->getVisita();
    visita->cambiaSoggetto(ordine->getIdCliente());
    const QString campagna = Preferenze::getPreferenzaString(Definizioni::VISITE_CAMPAGNA_ATTUALE);
    for (const DatoMancante &dato : dati) {
        if (!dato.visita)
            continue;
        if (!dato.isNecessario || !dato.testo.isEmpty())
            visita->rimpiazzaCampo(dato.codice, u""_s + dato.testo);
        if (!campagna.isEmpty())
            visita->rimpiazzaCampo(CAMPAGNA, campagna);
    }
}
