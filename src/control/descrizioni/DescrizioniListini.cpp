#include "control/descrizioni/DescrizioniListini.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaArticolo.h"
#include "control/descrizioni/DescrizioniRighe.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/prezzi/StoricoAcquisti.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/StoricoArticolo.h"

using namespace Qt::StringLiterals;

namespace {
double getPrezzoMostrato(const Listino &listino)
{
    return DescrizioniUnita::prezzo(listino.getPrezzo(), nullptr, nullptr, listino.getAliquota());
}

const TabellaTag<Listino> &tagListino()
{
    static const TabellaTag<Listino> tabella{
        {u"desc", [](const Listino &listino) { return listino.getDescrizione(); }},
        {u"pric", [](const Listino &listino) { return HelperNumber::getTesto(getPrezzoMostrato(listino)); }},
        {u"prir",
         [](const Listino &listino) { return HelperNumber::rappresentaIntermedio(getPrezzoMostrato(listino)); }},
    };
    return tabella;
}

const TabellaTag<StoricoArticolo> &tagStorico()
{
    using S = StoricoArticolo;
    static constexpr auto numero = [](const S &riga) { return riga.getNumero(); };
    static const TabellaTag<S> tabella(
        {
            {u"data", [](const S &riga) { return HelperDate::getDMYnumerico(riga.getData()); }},
            {u"datb", [](const S &riga) { return HelperDate::getDMYbreve(riga.getData()); }},
            {u"datx", [](const S &riga) { return riga.getData() == 0 ? u""_s : HelperDate::getYMDm(riga.getData()); }},
            {u"daty", [](const S &riga) { return HelperDate::getYMDm(riga.getData()); }},
            {u"datz", [](const S &riga,
                         const Tag &) { return riga.getData() == 0 ? u""_s : HelperDate::getYMD(riga.getData()); }},
            {u"nume", numero},
            {u"numo", numero},
            {u"qtyo", [](const S &riga) { return HelperNumber::getTesto(riga.getQuantita()); }},
            {u"unit",
             [](const S &riga) { return riga.getArticolo() ? riga.getArticolo()->getUnitadimisura() : u""_s; }},
        },
        [](const S &riga, const Tag &tag) { return DescrizioniRighe::elaboraRigaOrdineInterno(riga, tag); });
    return tabella;
}
} // namespace

QString DescrizioniListini::elaboraListino(const QString &modello, const Listino *listino)
{
    if (listino)
        return tagListino().rendi(modello, *listino);
    return ModelloDescrizione::rendi(modello, [](const Tag &tag) { return tag.filtra(u""_s); });
}

QString DescrizioniListini::rendiStorico(const QString &modello, const StoricoArticolo &riga)
{
    return tagStorico().rendi(modello, riga);
}

QString DescrizioniListini::interpretaStoricoArticoloSingolo(const StoricoArticolo &riga)
{
    return rendiStorico(PreferenzeStatiche::descrizioneStoricoArticolo, riga);
}

QString DescrizioniListini::interpretaStoricoArticolo()
{
    QStringList righe;
    for (const auto &riga : StoricoAcquisti::getStoricoArticolo(AggiuntaArticolo::getImageDescriptorCorrente().get()))
        righe.append(interpretaStoricoArticoloSingolo(*riga));
    return righe.join(u'\n');
}
