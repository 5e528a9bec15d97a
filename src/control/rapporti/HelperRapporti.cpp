#include "control/rapporti/HelperRapporti.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperXML.h"
#include "objects/clienti/Soggetto.h"
#include "objects/rapporti/Statistica.h"

#include <cmath>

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
