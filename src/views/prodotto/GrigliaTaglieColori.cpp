#include "views/prodotto/GrigliaTaglieColori.h"

#include "common/HelperNumber.h"
#include "control/aggiunta/AggiuntaQuantita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/articoli/ArticoloOrdinabile.h"

using namespace Qt::StringLiterals;

GrigliaTaglieColori::GrigliaTaglieColori(const ListaDi<ArticoloOrdinabile> &varianti)
    : m_righe(RigaColore::separaRigheColore(varianti))
{ }

QStringList GrigliaTaglieColori::getIntestazioni() const
{
    QStringList intestazioni = m_righe.value(0).getIntestazioni();
    // A cell out of sight would still take what is typed for its row.
    for (const RigaColore &riga : m_righe)
        intestazioni.resize(std::max(intestazioni.size(), riga.getTaglie().size()));
    for (qsizetype i = 0; i < intestazioni.size(); ++i) { // a size has a column for each of its packs
        for (const RigaColore &riga : m_righe) {
            const std::shared_ptr<ArticoloOrdinabile> cella = riga.getTaglie().value(i);
            if (!cella || cella->getStepDescrizione().isEmpty())
                continue;
            // The pieces first: several may have the same name, and a phone shows only its beginning.
            const double pezzi = cella->getStepForzato();
            const QString sua = pezzi == 1 ? u""_s : u'×' + HelperNumber::rappresentaQuantitaEsatta(pezzi) + u' ';
            intestazioni[i] += u'\n' + sua + cella->getStepDescrizione();
            break;
        }
    }
    return intestazioni;
}

QStringList GrigliaTaglieColori::getColori() const
{
    QStringList colori;
    for (const RigaColore &riga : m_righe)
        colori.append(riga.getDescrizione());
    return colori;
}

bool GrigliaTaglieColori::isOrdinabile(Posto posto) const
{
    const std::shared_ptr<ArticoloOrdinabile> cella = m_righe.value(posto.riga).getTaglie().value(posto.colonna);
    return cella && !cella->isSolaLettura;
}

std::optional<GrigliaTaglieColori::Posto> GrigliaTaglieColori::getVicino(Posto posto, int righe, int colonne) const
{
    const int larghezza = int(getIntestazioni().size());
    const int passo = righe * larghezza + colonne;
    int indice = posto.riga * larghezza + posto.colonna + passo;
    for (; indice >= 0 && indice < getNumeroRighe() * larghezza; indice += passo) {
        if (const Posto vicino{indice / larghezza, indice % larghezza}; isOrdinabile(vicino))
            return vicino;
    }
    return std::nullopt;
}

QList<GrigliaTaglieColori::Posto> GrigliaTaglieColori::getPostiSelezionati() const
{
    QList<Posto> posti;
    for (int riga = 0; riga < m_righe.size(); ++riga) {
        for (const int colonna : m_righe[riga].getSelezione()) {
            if (isOrdinabile({riga, colonna}))
                posti.append({riga, colonna});
        }
    }
    return posti;
}

ListaDi<ArticoloOrdinabile> GrigliaTaglieColori::getSelezione() const
{
    ListaDi<ArticoloOrdinabile> celle;
    for (const Posto posto : getPostiSelezionati())
        celle.append(m_righe[posto.riga].getTaglie()[posto.colonna]);
    return celle;
}

void GrigliaTaglieColori::deseleziona()
{
    for (RigaColore &riga : m_righe)
        riga.resetSelezione();
}

void GrigliaTaglieColori::ridisegna()
{
    if (!m_righe.isEmpty())
        Q_EMIT dataChanged(index(0), index(getNumeroRighe() - 1), {CELLE});
}

QVariant GrigliaTaglieColori::getDato(int indice, int ruolo) const
{
    const RigaColore &riga = m_righe[indice];
    if (ruolo == COLORE)
        return riga.getDescrizione();
    QVariantList celle;
    for (int colonna = 0; colonna < riga.getTaglie().size(); ++colonna) {
        const ArticoloOrdinabile &cella = *riga.getTaglie()[colonna];
        const bool isVera = !cella.isSolaLettura;
        const QString testo = isVera ? GestoreDescrizioni::interpretaOrdinatoTaglieColori(cella) : u""_s;
        celle.append(QVariantMap{
            {u"testo"_s, testo},
            {u"taglia"_s, cella.getVariante1()},
            {u"isFuoriColonna"_s, isVera && cella.getVariante1() != riga.getIntestazioni().value(colonna)},
            {u"isVera"_s, isVera},
            {u"isPiena"_s, isVera && AggiuntaQuantita::getParte(cella) != RegoleQuantita::Quantita()},
            {u"isScelta"_s, isVera && riga.isSelezionato(colonna)},
        });
    }
    return celle;
}
