#include "views/rapporti/PopupDettagliRapporto.h"

#include "common/HelperNumber.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

PopupDettagliRapporto::PopupDettagliRapporto(const QString &titolo, const QList<GraphicValue> &punti)
    : Popup(u"PopupDettagliRapportoPage"_s), m_titolo(titolo)
{
    for (const GraphicValue &punto : punti) {
        if (punto.value != 0) {
            m_dettagli.append(QVariantMap{{u"etichetta"_s, punto.label},
                                          {u"valore"_s, HelperNumber::rappresentaTotale(punto.value)}});
        }
    }
}

void PopupDettagliRapporto::apriPopupDettagliRapporto(const QString &titolo, const QList<GraphicValue> &punti)
{
    GestorePopup::apri<PopupDettagliRapporto>(titolo, punti);
}
