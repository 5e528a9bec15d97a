#include "control/rapporti/HelperRapporti.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/rapporti/Statistica.h"

#include <cmath>

QStringList HelperRapporti::getRapportiCliente(const Soggetto &cliente)
{
    using T = MCatalogo;
    QStringList rapporti;
    if (!cliente.getStatisticheStringa().isEmpty())
        rapporti.append(M::m(T::RAPPORTI_SOGGETTO_FATTURATO));
    if (StoricoArticolo::isStoricoSoggetto(cliente)) {
        for (const Chiave rapporto : {T::RAPPORTI_SOGGETTO_ART_IMP, T::RAPPORTI_SOGGETTO_ART_QTA,
                                      T::RAPPORTI_SOGGETTO_CAT_IMP, T::RAPPORTI_SOGGETTO_CAT_QTA})
            rapporti.append(M::m(rapporto));
    }
    return rapporti;
}

bool HelperRapporti::isRapportiCliente(const Soggetto &cliente)
{
    return PreferenzeStatiche::isRapporti && !getRapportiCliente(cliente).isEmpty();
}

double HelperRapporti::getFatturatoSoggetto(const Soggetto &cliente)
{
    return getFatturato(cliente.getStatisticheStringa());
}

double HelperRapporti::getFatturato(const QString &statistiche)
{
    if (statistiche.isEmpty())
        return 0;
    double somma = 0;
    try {
        const DocumentoXML documento = HelperXML::analizza(statistiche.toUtf8());
        for (const ElementoXML &statistica : documento->children(Statistica::XML_ROOT)) {
            for (const ElementoXML &serie : statistica.children(SoggettoRapporto::XML_ROOT)) {
                for (const ElementoXML &punto : serie.children("xgv"))
                    somma += HelperXML::getNumber(punto, "v");
            }
        }
    } catch (const Errore &) {
        return 0;
    }
    return std::isfinite(somma) ? somma : 0;
}
