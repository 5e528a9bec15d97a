#include "views/ordine/PopupSalvaOrdine.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;
using PS = PreferenzeStatiche;
using T = MCatalogo;

PopupSalvaOrdine::PopupSalvaOrdine(QString text, QString testoSi, QString testoNo, Risposta risposta)
    : Popup(u"PopupSalvaOrdinePage"_s), m_text(std::move(text)), m_testoSi(std::move(testoSi)),
      m_testoNo(std::move(testoNo)), m_risposta(std::move(risposta))
{ }

void PopupSalvaOrdine::rispondi(bool si)
{
    if (close())
        m_risposta(si);
}

void PopupSalvaBozza::apriPopupSalvaOrdine(const QString &testo, PopupSalvaOrdine::Risposta risposta)
{
    const Chiave annulla = PS::tipiDocumentoAbilita ? T::POPUP_SALVA_ORDINE_BOTTONE_ANNULLA_DOCUMENTO
                                                    : T::POPUP_SALVA_ORDINE_BOTTONE_ANNULLA;
    GestorePopup::apri<PopupSalvaOrdine>(testo, M::m(T::POPUP_SALVA_ORDINE_BOTTONE_BOZZA), M::m(annulla),
                                         std::move(risposta));
}

void PopupSalvaCompletato::apriPopupSalvaOrdine(PopupSalvaOrdine::Risposta risposta)
{
    const Chiave domanda =
        PS::tipiDocumentoAbilita ? T::POPUP_SALVA_ORDINE_DOMANDA_DOCUMENTO : T::POPUP_SALVA_ORDINE_DOMANDA;
    GestorePopup::apri<PopupSalvaOrdine>(M::m(domanda), M::m(T::POPUP_SALVA_ORDINE_BOTTONE_COMPLETATO),
                                         M::m(T::POPUP_SALVA_ORDINE_BOTTONE_BOZZA), std::move(risposta));
}
