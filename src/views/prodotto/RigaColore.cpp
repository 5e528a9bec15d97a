#include "views/prodotto/RigaColore.h"

#include "common/preferenze/Preferenze.h"
#include "control/ordini/HelperVarianti.h"
#include "objects/articoli/ArticoloOrdinabile.h"

namespace {
using Varianti = ListaDi<ArticoloOrdinabile>;

/// Whether equal sizes stand below each other.
bool isInColonna(const Varianti &varianti)
{
    QStringList intestazioni;
    QHash<QString, qsizetype> posti; // by colour
    return std::ranges::all_of(varianti, [&](const std::shared_ptr<ArticoloOrdinabile> &variante) {
        const qsizetype posto = posti[variante->getVariante2()]++;
        if (posto == intestazioni.size())
            intestazioni.append(variante->getVariante1());
        return intestazioni[posto] == variante->getVariante1();
    });
}

/// Those of the columns: first some that have their order, then the others where they belong. A colour may have several
/// packs of a size.
QStringList getTaglieColonne(const Varianti &ordinate, const Varianti &varianti)
{
    QStringList taglie;
    for (const std::shared_ptr<ArticoloOrdinabile> &variante : ordinate)
        taglie.append(variante->getVariante1());
    taglie.removeDuplicates();
    QHash<QStringList, qsizetype> presenti;
    for (const std::shared_ptr<ArticoloOrdinabile> &variante : varianti) {
        const QString &taglia = variante->getVariante1();
        if (++presenti[{taglia, variante->getVariante2()}] <= taglie.count(taglia))
            continue;
        const QString numero = HelperVarianti::getNumeroTaglia(taglia);
        const auto isDopo = [&](const QString &altra) { return HelperVarianti::getNumeroTaglia(altra) > numero; };
        const auto accanto = std::ranges::find(taglie, taglia);
        taglie.insert(accanto != taglie.end() ? accanto : std::ranges::find_if(taglie, isDopo), taglia);
    }
    return taglie;
}

/// Gives each run of a colour the sizes that it lacks.
Varianti getConSegnaposti(Varianti varianti, const QStringList &taglie)
{
    if (std::ranges::any_of(varianti, &ArticoloOrdinabile::isSparita)) { // it has no place in the company's own order
        QStringList colori;
        for (const std::shared_ptr<ArticoloOrdinabile> &variante : std::as_const(varianti))
            colori.append(variante->getVariante2());
        std::ranges::stable_sort(varianti, {}, [&](const std::shared_ptr<ArticoloOrdinabile> &variante) {
            return std::pair(colori.indexOf(variante->getVariante2()), taglie.indexOf(variante->getVariante1()));
        });
    }
    Varianti celle;
    QString colore;
    qsizetype posto = 0;
    const auto riempiFinoA = [&](qsizetype fine) {
        for (; posto < fine; ++posto) {
            const auto segnaposto = std::make_shared<ArticoloOrdinabile>();
            segnaposto->setVariante1(taglie[posto]);
            segnaposto->setVariante2(colore);
            segnaposto->isSolaLettura = true;
            celle.append(segnaposto);
        }
    };
    for (const std::shared_ptr<ArticoloOrdinabile> &variante : std::as_const(varianti)) {
        if (variante->getVariante2() != colore) {
            if (!colore.isEmpty())
                riempiFinoA(taglie.size());
            posto = 0;
            colore = variante->getVariante2();
        }
        const qsizetype suo = taglie.indexOf(variante->getVariante1(), posto);
        riempiFinoA(suo < 0 ? taglie.size() : suo);
        celle.append(variante);
        ++posto;
    }
    if (!colore.isEmpty())
        riempiFinoA(taglie.size());
    return celle;
}

/// As they come, unless the settings want each size in a column of its own, or what is gone would push others out of
/// theirs.
Varianti getCelle(const Varianti &varianti)
{
    if (Preferenze::getPreferenzaBoolean(Definizioni::TAGLIE_COLORI_NORMALIZZA))
        return getConSegnaposti(varianti, getTaglieColonne({}, varianti));
    Varianti pagate = varianti;
    pagate.removeIf([](const auto &variante) { return variante->isOmaggio(); });
    Varianti vendute = pagate;
    vendute.removeIf([](const auto &variante) { return variante->isSparita; });
    const bool isSpostata = isInColonna(vendute) && !isInColonna(pagate);
    return isSpostata ? getConSegnaposti(varianti, getTaglieColonne(vendute, varianti)) : varianti;
}
} // namespace

QList<RigaColore> RigaColore::separaRigheColore(const ListaDi<ArticoloOrdinabile> &varianti)
{
    QList<RigaColore> righe;
    QStringList intestazioni;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : getCelle(varianti)) {
        qsizetype indice = getIndiceRiga(*cella, righe);
        if (indice < 0) {
            indice = righe.size();
            righe.emplaceBack().m_descrizione = cella->getVariante2();
        }
        righe[indice].m_taglie.append(cella);
        if (indice == 0)
            intestazioni.append(cella->getVariante1());
    }
    for (RigaColore &riga : righe)
        riga.m_intestazioni = intestazioni;
    return righe;
}

qsizetype RigaColore::getIndiceRiga(const ArticoloOrdinabile &cella, const QList<RigaColore> &righe)
{
    const auto trovata = std::ranges::find(righe, cella.getVariante2(), &RigaColore::m_descrizione);
    return trovata == righe.end() ? -1 : trovata - righe.begin();
}

void RigaColore::aggiungiSelezione(int colonna)
{
    if (colonna >= 0 && colonna < m_taglie.size())
        m_taglieSelezionate.insert(colonna);
}

void RigaColore::selezionaInBlocco(int colonna)
{
    if (const std::shared_ptr<ArticoloOrdinabile> cella = m_taglie.value(colonna); cella && !cella->isOmaggio())
        m_taglieSelezionate.insert(colonna);
}

void RigaColore::selezionaTaglia(int colonna)
{
    if (colonna >= m_intestazioni.size())
        return selezionaInBlocco(colonna);
    // Where a colour lacks a size, its others stand under other headers. One with several packs has as many columns.
    const QString &taglia = m_intestazioni[colonna];
    qsizetype precedenti = m_intestazioni.first(colonna).count(taglia);
    for (int i = 0; i < m_taglie.size(); ++i) {
        if (m_taglie[i]->getVariante1() == taglia && precedenti-- == 0)
            selezionaInBlocco(i);
    }
}

void RigaColore::selezionaTutto()
{
    for (int colonna = 0; colonna < m_taglie.size(); ++colonna)
        selezionaInBlocco(colonna);
}
