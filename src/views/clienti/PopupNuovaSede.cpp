#include "views/clienti/PopupNuovaSede.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "views/clienti/SediAggiuntiveView.h"
#include "views/common/TentaGui.h"

#include <functional>

using namespace Qt::StringLiterals;

namespace {
struct Campo
{
    Chiave etichetta;
    const QString &(Soggetto::*leggi)() const;
    void (Soggetto::*scrivi)(const QString &);
};

constexpr Campo campi[] = {
    {MCatalogo::SEDI_AGGIUNTIVE_DENOMINAZIONE, &Soggetto::getDenominazione, &Soggetto::setDenominazione},
    {MCatalogo::SEDI_AGGIUNTIVE_INDIRIZZO, &Soggetto::getIndirizzo, &Soggetto::setIndirizzo},
    {MCatalogo::SEDI_AGGIUNTIVE_CAP, &Soggetto::getCap, &Soggetto::setCap},
    {MCatalogo::SEDI_AGGIUNTIVE_CITTA, &Soggetto::getComune, &Soggetto::setComune},
    {MCatalogo::SEDI_AGGIUNTIVE_PROVINCIA, &Soggetto::getProvincia, &Soggetto::setProvincia},
};
} // namespace

PopupNuovaSede::PopupNuovaSede(SediAggiuntiveView *vista, std::shared_ptr<Soggetto> sede)
    : Popup(u"PopupNuovaSedePage"_s), m_vista(vista), m_sede(std::move(sede))
{ }

QVariantList PopupNuovaSede::getCampi() const
{
    QVariantList voci;
    for (const Campo &campo : campi)
        voci += QVariantMap{{u"etichetta"_s, M::m(campo.etichetta)}, {u"testo"_s, (*m_sede.*campo.leggi)()}};
    return voci;
}

void PopupNuovaSede::scrivi(int campo, const QString &testo)
{
    std::invoke(campi[campo].scrivi, *m_sede, testo);
}

void PopupNuovaSede::aggiungi()
{
    if (isChiuso() || !m_vista)
        return;
    tentaGui(m_vista, [this] {
        m_vista->aggiungiSede(m_sede);
        close();
    });
}
