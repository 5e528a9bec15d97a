#include "control/descrizioni/DescrizioniCatalogo.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"

using D = Definizioni;

namespace {
/// The setting that the stored layout takes its template from; none until it is asked for.
DellAccount<std::optional<const QString *>> s_modelloLayout(Durata::ricarica());

const QString &scegliModelloLayout()
{
    const QString layout = Preferenze::getPreferenzaString(D::ITEM_RENDERER_ARTICOLI);
    if (layout == D::LAYOUT_SCHEDA)
        return PreferenzeStatiche::descrizioneScheda;
    if (layout == D::LAYOUT_RIGA)
        return PreferenzeStatiche::descrizioneElenco;
    if (layout == D::LAYOUT_TESTO)
        return PreferenzeStatiche::descrizioneTesto;
    return PreferenzeStatiche::descrizioneImmagine;
}

QString getModelloLayout(const ImageDescriptor *)
{
    if (!s_modelloLayout)
        s_modelloLayout = &scegliModelloLayout();
    return **s_modelloLayout;
}

bool isOrdineAperto()
{
    return Ordini::getOrdine() != nullptr;
}

struct Nome
{
    Chiave nome;
    QString (*modello)(const ImageDescriptor *riga);
};
constexpr Nome NOMI[] = {
    {u"CATALOGO1", &getModelloLayout},
    {u"CATALOGO1PREZZO", [](const ImageDescriptor *) { return PreferenzeStatiche::descrizioneCatalogo1prezzo; }},
    {u"CATALOGO1CODICE",
     [](const ImageDescriptor *) { return Preferenze::getPreferenzaString(D::DESCRIZIONE_CATALOGO1CODICE); }},
    {u"CATALOGO2", &DescrizioniCatalogo::getStringaQuantita},
    {u"DESCRIZIONE_CATALOGO3SCHEDA",
     [](const ImageDescriptor *) { return PreferenzeStatiche::descrizioneCatalogo3scheda; }},
    {u"ZOOM1",
     [](const ImageDescriptor *) {
         return isOrdineAperto() ? Preferenze::getPreferenzaString(D::DESCRIZIONE_ZOOM1INORDINE,
                                                                   D::DESCRIZIONE_ZOOM1INORDINE_DEFAULT)
                                 : Preferenze::getPreferenzaString(D::DESCRIZIONE_ZOOM1, D::DESCRIZIONE_ZOOM1_DEFAULT);
     }},
    {u"ZOOM2",
     [](const ImageDescriptor *) {
         return isOrdineAperto() ? Preferenze::getPreferenzaString(D::DESCRIZIONE_ZOOM2INORDINE,
                                                                   D::DESCRIZIONE_ZOOM2INORDINE_DEFAULT)
                                 : Preferenze::getPreferenzaString(D::DESCRIZIONE_ZOOM2, D::DESCRIZIONE_ZOOM2_DEFAULT);
     }},
};
} // namespace

void DescrizioniCatalogo::cambiaLayout()
{
    s_modelloLayout.reset();
}

QString DescrizioniCatalogo::getStringaQuantita(const ImageDescriptor *riga)
{
    if (!isOrdineAperto())
        return PreferenzeStatiche::descrizioneCatalogo2;
    return riga && riga->getNumeroOrdinati() > 0 ? PreferenzeStatiche::descrizioneCatalogo2aggiunto
                                                 : PreferenzeStatiche::descrizioneCatalogo2ordine;
}

QString DescrizioniCatalogo::getModello(const QString &nome, const ImageDescriptor *riga)
{
    for (const Nome &voce : NOMI) {
        if (voce.nome == nome)
            return voce.modello(riga);
    }
    return nome;
}
