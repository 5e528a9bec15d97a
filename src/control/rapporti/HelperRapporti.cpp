#include "control/rapporti/HelperRapporti.h"

#include "common/Colors.h"
#include "common/HelperNumber.h"
#include "common/eccezioni/Errore.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/rapporti/SoggettoRapporto.h"
#include "objects/rapporti/Statistica.h"

#include <QDateTime>

#include <array>
#include <cmath>
#include <map>

namespace {
struct RapportoScelto
{
    QString titolo;
    ListaDi<SoggettoRapporto> serie;
};

RapportoScelto &rapportoScelto()
{
    static DellAccount<RapportoScelto> scelto;
    return scelto;
}
} // namespace

QString HelperRapporti::getTitolo()
{
    return rapportoScelto().titolo;
}

ListaDi<SoggettoRapporto> HelperRapporti::getSoggettiRapporto()
{
    return rapportoScelto().serie;
}

void HelperRapporti::setSoggettiRapporto(const ListaDi<SoggettoRapporto> &serie)
{
    rapportoScelto().serie = serie;
}

ListaDi<SoggettoRapporto> HelperRapporti::getValoriOrdiniAnno(const ListaDi<Ordine> &ordini)
{
    std::map<int, std::array<double, 12>> somme;
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni()); // one commit for the totals stored
    for (const std::shared_ptr<Ordine> &ordine : ordini) {
        const QDate giorno = QDateTime::fromMSecsSinceEpoch(ordine->getData()).date();
        if (giorno.isValid())
            somme[giorno.year()].at(giorno.month() - 1) += ordine->getCacheTotaleScontato(true);
    }
    punto.conferma();

    ListaDi<SoggettoRapporto> anni;
    const int primo = somme.empty() ? 1 : somme.begin()->first;
    const int ultimo = somme.empty() ? 0 : somme.rbegin()->first;
    for (int anno = primo; anno <= ultimo; ++anno) {
        const auto serie = anni.emplaceBack(std::make_shared<SoggettoRapporto>());
        serie->denominazione = QString::asprintf("%04d", anno);
        serie->tipo = SoggettoRapporto::TIPO_ORDINI;
        double totale = 0;
        for (const double somma : somme[anno]) {
            serie->graphicValues.append({QString::asprintf("%02d", int(serie->graphicValues.size()) + 1), somma});
            totale += somma;
        }
        serie->importo = HelperNumber::rappresentaTotale(totale);
    }
    assegnaColori(anni);
    rapportoScelto().titolo = M::m(MCatalogo::RAPPORTI_ORDINI_PER_ANNO);
    return anni;
}

void HelperRapporti::assegnaColori(const ListaDi<SoggettoRapporto> &serie)
{
    Colors::colorIndex = 0;
    for (const std::shared_ptr<SoggettoRapporto> &una : serie)
        una->color = Colors::getNextColor();
}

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
