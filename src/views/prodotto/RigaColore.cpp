#include "views/prodotto/RigaColore.h"

#include "common/preferenze/Preferenze.h"
#include "control/ordini/HelperVarianti.h"
#include "objects/articoli/ArticoloOrdinabile.h"

namespace {
QStringList getTaglieOrdinate(const ListaDi<ArticoloOrdinabile> &varianti)
{
    QStringList taglie;
    for (const std::shared_ptr<ArticoloOrdinabile> &variante : varianti)
        taglie.append(variante->getVariante1());
    taglie.removeDuplicates();
    std::ranges::stable_sort(taglie, {}, [](const QString &taglia) { return HelperVarianti::getNumeroTaglia(taglia); });
    return taglie;
}

/// Gives each run of a colour the sizes that it lacks.
ListaDi<ArticoloOrdinabile> getConSegnaposti(const ListaDi<ArticoloOrdinabile> &varianti)
{
    const QStringList taglie = getTaglieOrdinate(varianti);
    ListaDi<ArticoloOrdinabile> celle;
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
    for (const std::shared_ptr<ArticoloOrdinabile> &variante : varianti) {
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
} // namespace

QList<RigaColore> RigaColore::separaRigheColore(const ListaDi<ArticoloOrdinabile> &varianti)
{
    // What is gone may still be held in one colour alone: it must not push that row's other sizes out of their columns.
    const bool isNormalizza = Preferenze::getPreferenzaBoolean(Definizioni::TAGLIE_COLORI_NORMALIZZA)
                              || std::ranges::any_of(varianti, &ArticoloOrdinabile::isSparita);
    QList<RigaColore> righe;
    QStringList intestazioni;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : isNormalizza ? getConSegnaposti(varianti) : varianti) {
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

void RigaColore::selezionaTutto()
{
    for (int colonna = 0; colonna < m_taglie.size(); ++colonna)
        selezionaInBlocco(colonna);
}
