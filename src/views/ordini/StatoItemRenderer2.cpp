#include "views/ordini/StatoItemRenderer2.h"

#include "common/preferenze/Definizioni.h"
#include "objects/ordini/StatoDescriptor.h"
#include "themes/AppAssets.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

QString StatoItemRenderer2::getTexture(const QString &codice)
{
    static constexpr std::pair<Chiave, Chiave> FIGURE[] = {
        {D::ORDINE_STATO_BOZZA, AppAssets::STATO_BOZZA},
        {D::ORDINE_STATO_COMPLETATO, AppAssets::STATO_COMPLETATO},
        {D::ORDINE_STATO_INVIATO, AppAssets::STATO_INVIATO},
        {D::ORDINE_STATO_PARZIALMENTE_EVASO, AppAssets::STATO_PARZIALMENTEEVASO},
        {D::ORDINE_STATO_TOTALMENTE_EVASO, AppAssets::STATO_EVASO},
        {D::ORDINE_STATO_ELIMINATO, AppAssets::STATO_ANNULLATO},
        {D::ORDINE_STATO_APPROVATO, AppAssets::STATO_ATTESA},
        {D::ORDINE_STATO_ATTESA, AppAssets::STATO_ATTESA},
    };
    for (const auto &[stato, figura] : FIGURE) {
        if (stato == codice)
            return figura;
    }
    return AppAssets::ALL;
}

QVariantMap StatoItemRenderer2::getRiga(const StatoDescriptor &stato)
{
    return {{u"testo"_s, u"(%1) %2"_s.arg(QString::number(stato.getNumero()), stato.getDescrizione())},
            {u"icona"_s, getTexture(stato.getCodice())}};
}
