#include "control/descrizioni/DescrizioniListini.h"

#include "common/HelperDate.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaArticolo.h"
#include "control/aggiunta/AggiuntaCondizioni.h"
#include "control/descrizioni/DescrizioniRighe.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/ValoriTag.h"
#include "control/prezzi/StoricoAcquisti.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/StoricoArticolo.h"

using namespace Qt::StringLiterals;

namespace {
double getPrezzoMostrato(const Listino &listino)
{
    return DescrizioniUnita::prezzo(listino.getPrezzo(), nullptr, nullptr,
                                    AggiuntaCondizioni::getAliquotaOppure(listino.getAliquota()));
}

const TabellaTag<Listino> &tagListino()
{
    using namespace ValoriTag;
    static const TabellaTag<Listino> tabella{
        {u"desc", &valore<&Listino::getDescrizione>},
        {u"pric", &valore<&getPrezzoMostrato, SEMPLICE>},
        {u"prir", &valore<&getPrezzoMostrato, INTERMEDIO>},
    };
    return tabella;
}

const TabellaTag<StoricoArticolo> &tagStorico()
{
    using S = StoricoArticolo;
    using namespace ValoriTag;
    static const TabellaTag<S> tabella(
        {
            {u"data", &valore<&S::getData, DATA>},
            {u"datb", &valore<&S::getData, &HelperDate::getDMYbreve>},
            {u"datx", [](const S &riga) { return riga.getData() == 0 ? u""_s : HelperDate::getYMDm(riga.getData()); }},
            {u"daty", &valore<&S::getData, &HelperDate::getYMDm>},
            {u"datz", [](const S &riga,
                         const Tag &) { return riga.getData() == 0 ? u""_s : HelperDate::getYMD(riga.getData()); }},
            {u"nume", &valore<&S::getNumero>},
            {u"numo", &valore<&S::getNumero>},
            {u"qtyo", &valore<&S::getQuantita, SEMPLICE>},
            {u"unit", &di<&S::getArticolo, &Articolo::getUnitadimisura>},
        },
        [](const S &riga, const Tag &tag) { return DescrizioniRighe::elaboraRigaOrdineInterno(riga, tag); });
    return tabella;
}
} // namespace

QString DescrizioniListini::elaboraListino(const QString &modello, const Listino *listino)
{
    if (listino)
        return tagListino().rendi(modello, *listino);
    return ModelloDescrizione::rendi(
        modello, [](const Tag &tag) { return tag.isGlobale() ? tag.getValoreGlobale() : tag.filtra(u""_s); });
}

QString DescrizioniListini::interpretaStoricoArticoloSingolo(const StoricoArticolo &riga)
{
    return tagStorico().rendi(PreferenzeStatiche::descrizioneStoricoArticolo, riga);
}

QString DescrizioniListini::interpretaStoricoArticolo()
{
    QStringList righe;
    for (const auto &riga : StoricoAcquisti::getStoricoArticolo(AggiuntaArticolo::getImageDescriptorCorrente().get()))
        righe.append(interpretaStoricoArticoloSingolo(*riga));
    return righe.join(u'\n');
}
