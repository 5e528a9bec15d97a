#pragma once

#include "ImmissioneProva.h"
#include "views/PopupProva.h"
#include "views/SchermataProva.h"
#include "views/popups/CalloutGenerico.h"

/// An article's screens, opened from a stand-in for the catalogue.
struct ProdottoProva : ImmissioneProva
{
    static StackScreenNavigatorCatalogo &navigatore() { return StackScreenNavigatorCatalogo::getInstance(); }
    static QString schermo() { return navigatore().getActiveScreenID(); }

    template<class Vista>
    static Vista *mostra(const QString &evento, const std::shared_ptr<ImageDescriptor> &articolo)
    {
        SchermataProva::sostituisci("views::articoli::CatalogoView");
        navigatore().avvia(QStringLiteral("articoliView"));
        navigatore().getData()->set(NavigatorData::IMAGE_DESCRIPTOR, articolo);
        navigatore().getActiveView()->dispatchEvent(evento);
        return qobject_cast<Vista *>(navigatore().getActiveView());
    }

    template<class T>
    static T *popup()
    {
        return qobject_cast<T *>(GestorePopup::getInstance().getUltimo());
    }
    /// Takes a row of the callout that is open.
    static void scegli(int riga)
    {
        Q_EMIT popup<ListaFumetto>()->scelta(riga);
        leggiPopup();
    }
};
