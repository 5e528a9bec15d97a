#include "control/rapporti/StatisticheAttivita.h"

#include "common/HelperNumber.h"
#include "common/MappaOrdinata.h"
#include "common/testi/MCatalogo.h"
#include "control/ordini/ElencoOrdini.h"
#include "objects/ordini/Ordine.h"
#include "objects/rapporti/Statistica.h"

#include <QDateTime>

#include <array>
#include <numeric>

using namespace Qt::StringLiterals;

namespace {
constexpr auto ORDINI_DI_UN_ANNO = " FROM ordini WHERE stato IN ('C', 'I') AND data >= ? AND data < ?"_L1;
constexpr auto VISITE_DI_UN_ANNO = " FROM visite WHERE (ordine IS NULL OR ordine IN ('', '0')) AND acconto = 0"
                                   " AND dataeffettiva >= ? AND dataeffettiva < ?"_L1;

/// A figure for each month, January first.
struct Mensili : std::array<double, 12>
{
    Mensili() { fill(0); }

    double getTotale() const { return std::accumulate(begin(), end(), 0.0); }
    Mensili operator+(Mensili altri) const
    {
        std::transform(begin(), end(), altri.begin(), altri.begin(), std::plus());
        return altri;
    }
};

/// By the device's clock, as the months are: no record falls into one year and into a month of another.
Valori getEstremi(int anno)
{
    return {QDate(anno, 1, 1).startOfDay().toMSecsSinceEpoch(), QDate(anno + 1, 1, 1).startOfDay().toMSecsSinceEpoch()};
}

/// The month of a moment, from 0, in SQL.
QString meseDi(QLatin1StringView colonna)
{
    return "strftime('%m', "_L1 + colonna + " / 1000, 'unixepoch', 'localtime') - 1"_L1;
}

Mensili contaOrdini(int anno)
{
    Mensili ordini;
    ResolverGenerico::getInstance().perOgniRiga(
        "SELECT "_L1 + meseDi("data"_L1) + ", COUNT(*)"_L1 + ORDINI_DI_UN_ANNO + " GROUP BY 1"_L1, getEstremi(anno),
        [&ordini](const Riga &riga) { ordini.at(riga.getIntero(0)) = riga.getNumero(1); });
    return ordini;
}

struct VisiteContate
{
    Mensili tutte;
    MappaOrdinata<QString, Mensili> perNota; ///< in the order in which the notes were first used
};

VisiteContate contaVisite(int anno)
{
    VisiteContate visite;
    ResolverGenerico::getInstance().perOgniRiga("SELECT "_L1 + meseDi("dataeffettiva"_L1)
                                                    + ", CASE WHEN length(note) <= 4 THEN note END, COUNT(*)"_L1
                                                    + VISITE_DI_UN_ANNO + " GROUP BY 1, 2 ORDER BY MIN(rowid)"_L1,
                                                getEstremi(anno), [&visite](const Riga &riga) {
                                                    visite.tutte.at(riga.getIntero(0)) += riga.getNumero(2);
                                                    if (const QString nota = riga.getTesto(1); !nota.isEmpty())
                                                        visite.perNota[nota].at(riga.getIntero(0)) += riga.getNumero(2);
                                                });
    return visite;
}

/// The series that one year adds to a report.
class Annata
{
public:
    Annata(Statistica &statistica, int anno) : anno(anno), m_statistica(statistica) { }

    void aggiungiConteggio(const QString &nome, const Mensili &conteggi) const
    {
        if (const double totale = conteggi.getTotale(); totale > 0)
            aggiungi(nome, MCatalogo::RAPPORTI_NUMERO, conteggi, HelperNumber::rappresenta(totale, 0));
    }
    /// Each month, and the year, as a quotient.
    void aggiungiQuoziente(const QString &nome, Chiave didascalia, Mensili dividendi, const Mensili &divisori,
                           QString (*rappresenta)(double)) const
    {
        if (divisori.getTotale() == 0)
            return;
        const QString totale = rappresenta(dividendi.getTotale() / divisori.getTotale());
        std::ranges::transform(dividendi, divisori, dividendi.begin(),
                               [](double a, double b) { return b ? a / b : 0; });
        aggiungi(nome, didascalia, dividendi, totale);
    }

    const int anno;

private:
    void aggiungi(const QString &nome, Chiave didascalia, const Mensili &valori, const QString &totale) const
    {
        SoggettoRapporto &serie = *m_statistica.soggettiRapporti.emplaceBack(std::make_shared<SoggettoRapporto>());
        serie.denominazione = nome + u' ' + QString::number(anno);
        serie.tipo = SoggettoRapporto::TIPO_ORDINI;
        serie.label = M::m(didascalia);
        serie.importo = totale;
        for (int mese = 0; mese < 12; ++mese)
            serie.graphicValues.append({QString::asprintf("%04d-%02d", anno, mese + 1), valori[mese]});
    }

    Statistica &m_statistica;
};

std::shared_ptr<Statistica> perDueAnni(Chiave titolo, void (*riempi)(const Annata &))
{
    const auto statistica = std::make_shared<Statistica>(Statistica{M::m(titolo), {}});
    const int corrente = QDate::currentDate().year();
    for (const int anno : {corrente, corrente - 1})
        riempi(Annata(*statistica, anno));
    return statistica;
}
} // namespace

std::shared_ptr<Statistica> StatisticheAttivita::getStatisticaMediaImponibile()
{
    return perDueAnni(MCatalogo::RAPPORTI_MEDIA_IMPONIBILE, [](const Annata &annata) {
        Mensili somme;
        Mensili ordini;
        const ListaDi<Ordine> pertinenti = getOrdiniPertinentiAnno(annata.anno);
        ElencoOrdini::conservaTotali(pertinenti);
        for (const std::shared_ptr<Ordine> &ordine : pertinenti) {
            const int mese = QDateTime::fromMSecsSinceEpoch(ordine->getData()).date().month() - 1;
            somme.at(mese) += ordine->getCacheTotaleScontato();
            ++ordini.at(mese);
        }
        annata.aggiungiQuoziente({}, MCatalogo::RAPPORTI_IMPORTO, somme, ordini, &HelperNumber::rappresentaTotale);
    });
}

std::shared_ptr<Statistica> StatisticheAttivita::getStatisticaVisiteOrdini()
{
    return perDueAnni(MCatalogo::RAPPORTI_VISITE_ORDINI, [](const Annata &annata) {
        const Mensili ordini = contaOrdini(annata.anno);
        const VisiteContate visite = contaVisite(annata.anno);
        const QString visita = M::m(MCatalogo::TIPODOCUMENTO_VISITA);
        annata.aggiungiConteggio(M::m(MCatalogo::ORDINE_TITLE_DOCUMENTI), ordini);
        annata.aggiungiConteggio(M::m(MCatalogo::TIPODOCUMENTO_VISITA_ORDINE), ordini + visite.tutte);
        annata.aggiungiConteggio(visita, visite.tutte);
        for (const QString &nota : visite.perNota.keys())
            annata.aggiungiConteggio(visita + u' ' + nota, visite.perNota.value(nota));
    });
}

std::shared_ptr<Statistica> StatisticheAttivita::getStatisticaVisiteSuOrdini()
{
    return perDueAnni(MCatalogo::RAPPORTI_VISITE_SU_ORDINI, [](const Annata &annata) {
        Mensili ordini = contaOrdini(annata.anno);
        const Mensili tutti = ordini + contaVisite(annata.anno).tutte;
        for (double &mese : ordini)
            mese *= 100;
        annata.aggiungiQuoziente(M::m(MCatalogo::ORDINE_TITLE_DOCUMENTI), MCatalogo::RAPPORTI_PERCENTUALE, ordini,
                                 tutti, [](double percentuale) { return HelperNumber::rappresenta(percentuale, 0); });
    });
}

ListaDi<Ordine> StatisticheAttivita::getOrdiniPertinentiAnno(int anno)
{
    return ResolverGenerico::getInstance().getLista<Ordine>(
        "SELECT "_L1 + Ordine::getColonneSenzaFirme() + ORDINI_DI_UN_ANNO, getEstremi(anno));
}
