#include "control/rapporti/HelperRapporti.h"

#include "common/Colors.h"
#include "common/HelperNumber.h"
#include "common/eccezioni/Errore.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/rapporti/RapportiStub.h"
#include "control/rapporti/StatisticheAttivita.h"
#include "control/rapporti/StatisticheStorico.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/rapporti/SoggettoRapporto.h"
#include "objects/rapporti/Statistica.h"

#include <QDateTime>
#include <QDir>

#include <array>
#include <cmath>
#include <map>
#include <optional>

using namespace Qt::StringLiterals;

namespace {
struct RapportoScelto
{
    QString titolo;
    ListaDi<SoggettoRapporto> serie;
};

RapportoScelto &rapportoScelto()
{
    static DellAccount<std::optional<RapportoScelto>> scelto;
    return scelto ? *scelto : scelto.emplace(RapportoScelto{M::m(MCatalogo::RAPPORTI_STUB), RapportiStub::getStub()});
}

/// The four reports of the history, in the order in which a customer's are offered.
struct RapportoStorico
{
    Chiave delCliente;
    StatisticheStorico::Gruppo gruppo;
    StatisticheStorico::Misura misura;

    QString getTitoloGenerale() const
    {
        using T = MCatalogo;
        return M::m(gruppo == StatisticheStorico::PerCategoria ? T::RAPPORTI_CATEGORIE : T::RAPPORTI_ARTICOLI) + u'/'
               + M::m(misura == StatisticheStorico::Importo ? T::RAPPORTI_PER_IMPORTO : T::RAPPORTI_PER_QUANTITA);
    }
};
constexpr RapportoStorico RAPPORTI_STORICI[] = {
    {MCatalogo::RAPPORTI_SOGGETTO_ART_IMP, StatisticheStorico::PerArticolo, StatisticheStorico::Importo},
    {MCatalogo::RAPPORTI_SOGGETTO_ART_QTA, StatisticheStorico::PerArticolo, StatisticheStorico::Quantita},
    {MCatalogo::RAPPORTI_SOGGETTO_CAT_IMP, StatisticheStorico::PerCategoria, StatisticheStorico::Importo},
    {MCatalogo::RAPPORTI_SOGGETTO_CAT_QTA, StatisticheStorico::PerCategoria, StatisticheStorico::Quantita},
};

/// The reports of this device's orders and visits, in the order in which they are offered.
struct RapportoAttivita
{
    Chiave titolo;
    Chiave impostazione;
    std::shared_ptr<Statistica> (*calcola)();
};
constexpr RapportoAttivita RAPPORTI_ATTIVITA[] = {
    {MCatalogo::RAPPORTI_VISITE_ORDINI, Definizioni::RAPPORTI_VISITE_ORDINI,
     &StatisticheAttivita::getStatisticaVisiteOrdini},
    {MCatalogo::RAPPORTI_MEDIA_IMPONIBILE, Definizioni::RAPPORTI_MEDIA_IMPONIBILE,
     &StatisticheAttivita::getStatisticaMediaImponibile},
    {MCatalogo::RAPPORTI_VISITE_SU_ORDINI, Definizioni::RAPPORTI_VISITE_SU_ORDINI,
     &StatisticheAttivita::getStatisticaVisiteSuOrdini},
};

/// None for a title that names no report of ours.
std::shared_ptr<Statistica> calcolaRapporto(const QString &titolo)
{
    for (const RapportoStorico &rapporto : RAPPORTI_STORICI) {
        if (titolo == rapporto.getTitoloGenerale())
            return StatisticheStorico::getStatisticaStorico(titolo, nullptr, rapporto.gruppo, rapporto.misura);
    }
    for (const RapportoAttivita &rapporto : RAPPORTI_ATTIVITA) {
        if (titolo == M::m(rapporto.titolo))
            return rapporto.calcola();
    }
    return nullptr;
}

ListaDi<Statistica> leggiStatisticheScaricate()
{
    const QString file = QDir(PreferenzeStaticheCommon::cartellaImmagini).filePath(u"stats.xml"_s);
    if (!QFile::exists(file))
        return {};
    try {
        const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(file);
        ListaDi<Statistica> statistiche;
        for (const ElementoXML &statistica : documento->document_element().children(Statistica::XML_ROOT))
            statistiche.append(Statistica::getFromXML(statistica));
        return statistiche;
    } catch (const Errore &) {
        return {}; // the device's own reports are still there
    }
}

std::shared_ptr<Statistica> getStatisticaNonDisponibile()
{
    const auto serie = std::make_shared<SoggettoRapporto>();
    serie->denominazione = M::m(MCatalogo::RAPPORTI_NON_DISPONIBILI);
    serie->importo = u"0"_s;
    serie->graphicValues = {{QString::asprintf("%04d-01", QDate::currentDate().year()), 0}};
    return std::make_shared<Statistica>(Statistica{serie->denominazione, {serie}});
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

ListaDi<Statistica> HelperRapporti::getStatistiche()
{
    ListaDi<Statistica> statistiche = leggiStatisticheScaricate();
    const auto aggiungi = [&statistiche](const QString &titolo, const ListaDi<SoggettoRapporto> &serie = {}) {
        statistiche.append(std::make_shared<Statistica>(Statistica{titolo, serie}));
    };
    const auto aggiungiStorici = [&aggiungi](StatisticheStorico::Gruppo gruppo) {
        for (const RapportoStorico &rapporto : RAPPORTI_STORICI) {
            if (PreferenzeStatiche::isStoricoArticoloGestionale && rapporto.gruppo == gruppo)
                aggiungi(rapporto.getTitoloGenerale());
        }
    };

    if (statistiche.isEmpty() && GestoreAccount::getSuffisso().isEmpty())
        aggiungi(M::m(MCatalogo::RAPPORTI_TITLE), RapportiStub::getStub());
    if (Preferenze::getPreferenzaBoolean(Definizioni::RAPPORTI_CATEGORIE_STORICO))
        aggiungiStorici(StatisticheStorico::PerCategoria);
    if (Preferenze::getPreferenzaBoolean(Definizioni::RAPPORTI_ARTICOLI_STORICO))
        aggiungiStorici(StatisticheStorico::PerArticolo);
    for (const RapportoAttivita &rapporto : RAPPORTI_ATTIVITA) {
        if (Preferenze::getPreferenzaBoolean(rapporto.impostazione, true))
            aggiungi(M::m(rapporto.titolo));
    }
    return statistiche;
}

void HelperRapporti::selezionaStatistica(std::shared_ptr<Statistica> statistica)
{
    if (statistica && statistica->soggettiRapporti.isEmpty())
        statistica = calcolaRapporto(statistica->codice);
    if (!statistica || statistica->soggettiRapporti.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::RAPPORTI_VUOTO));
    assegnaColori(statistica->soggettiRapporti);
    for (const std::shared_ptr<SoggettoRapporto> &serie : std::as_const(statistica->soggettiRapporti))
        serie->isVisibile = true; // one that is chosen again comes whole
    rapportoScelto() = {statistica->codice, statistica->soggettiRapporti};
}

ListaDi<SoggettoRapporto> HelperRapporti::getValoriOrdiniAnno(const ListaDi<Ordine> &ordini)
{
    ElencoOrdini::conservaTotali(ordini);
    std::map<int, std::array<double, 12>> somme;
    for (const std::shared_ptr<Ordine> &ordine : ordini) {
        const QDate giorno = QDateTime::fromMSecsSinceEpoch(ordine->getData()).date();
        if (giorno.isValid())
            somme[giorno.year()].at(giorno.month() - 1) += ordine->getCacheTotaleScontato();
    }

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
    QStringList rapporti;
    if (!cliente.getStatisticheStringa().isEmpty())
        rapporti.append(M::m(MCatalogo::RAPPORTI_SOGGETTO_FATTURATO));
    if (StoricoArticolo::isStoricoSoggetto(cliente)) {
        for (const RapportoStorico &rapporto : RAPPORTI_STORICI)
            rapporti.append(M::m(rapporto.delCliente));
    }
    return rapporti;
}

bool HelperRapporti::isRapportiCliente(const Soggetto &cliente)
{
    return PreferenzeStatiche::isRapporti && !getRapportiCliente(cliente).isEmpty();
}

bool HelperRapporti::selezionaStatisticaSoggettoTipo(const Soggetto *cliente, const QString &tipo)
{
    if (!cliente)
        return false;
    if (tipo == M::m(MCatalogo::RAPPORTI_SOGGETTO_FATTURATO))
        return selezionaStatisticaSoggetto(*cliente);
    for (const RapportoStorico &rapporto : RAPPORTI_STORICI) {
        if (tipo != M::m(rapporto.delCliente))
            continue;
        const auto storico = StatisticheStorico::getStatisticaStorico(tipo, cliente, rapporto.gruppo, rapporto.misura);
        if (storico)
            selezionaStatistica(storico);
        return storico != nullptr;
    }
    return false;
}

bool HelperRapporti::selezionaStatisticaSoggetto(const Soggetto &cliente)
{
    const QString &testo = cliente.getStatisticheStringa();
    std::shared_ptr<Statistica> statistica;
    try {
        statistica = testo.isEmpty() ? getStatisticaNonDisponibile()
                                     : Statistica::getFromXML(HelperXML::analizza(testo.toUtf8())->document_element());
    } catch (const Errore &) {
        return false;
    }
    statistica->normalizzaAnnoMese();
    // Without series it is no placeholder: his title must not bring up a report of all customers.
    selezionaStatistica(statistica->soggettiRapporti.isEmpty() ? nullptr : statistica);
    return true;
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
