#include "views/rapporti/GroupOpzioniRapporto.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"

#include <array>

using namespace Qt::StringLiterals;

namespace {
struct OpzioneGrafico
{
    QStringView nome;
    Chiave etichetta;
    Chiave impostazione;
    bool *isAccesa;
};
constexpr auto OPZIONI_GRAFICO = std::to_array<OpzioneGrafico>({
    {u"toggleLineeOrizzontali", MCatalogo::RAPPORTI_LINEE_ORIZZONTALI, Definizioni::RAPPORTI_LINEE_ORIZZONTALI,
     &PreferenzeStatiche::isLineeOrizzontali},
    {u"toggleLineeVerticali", MCatalogo::RAPPORTI_LINEE_VERTICALI, Definizioni::RAPPORTI_LINEE_VERTICALI,
     &PreferenzeStatiche::isLineeVerticali},
    {u"togglePallino", MCatalogo::RAPPORTI_PALLINO, Definizioni::RAPPORTI_PALLINO,
     &PreferenzeStatiche::isPallinoStatistiche},
    {u"toggleLinea", MCatalogo::RAPPORTI_LINEA, Definizioni::RAPPORTI_LINEA, &PreferenzeStatiche::isLinea},
});
} // namespace

GroupOpzioniRapporto::GroupOpzioniRapporto(QObject *origine) : PopupFumetto(u"GroupOpzioniRapportoPage"_s, origine)
{ }

QVariantList GroupOpzioniRapporto::getOpzioni()
{
    QVariantList opzioni;
    for (const OpzioneGrafico &opzione : OPZIONI_GRAFICO) {
        opzioni.append(QVariantMap{{u"nome"_s, opzione.nome.toString()},
                                   {u"etichetta"_s, M::m(opzione.etichetta)},
                                   {u"isAccesa"_s, *opzione.isAccesa}});
    }
    return opzioni;
}

void GroupOpzioniRapporto::imposta(int opzione, bool isAccesa)
{
    const OpzioneGrafico &scelta = OPZIONI_GRAFICO.at(opzione);
    *scelta.isAccesa = isAccesa;
    Preferenze::setPreferenzaBoolean(scelta.impostazione, isAccesa);
    Q_EMIT change();
}
