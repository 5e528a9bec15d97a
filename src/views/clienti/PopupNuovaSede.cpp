#include "views/clienti/PopupNuovaSede.h"

#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "views/clienti/SediAggiuntiveView.h"

using namespace Qt::StringLiterals;
using S = Soggetto;
using T = MCatalogo;

namespace {
constexpr VoceModulo CAMPI_SEDE[] = {
    {u"denominazione", T::SEDI_AGGIUNTIVE_DENOMINAZIONE, valore<&S::getDenominazione, &S::setDenominazione>()},
    {u"indirizzo", T::SEDI_AGGIUNTIVE_INDIRIZZO, valore<&S::getIndirizzo, &S::setIndirizzo>()},
    {u"cap", T::SEDI_AGGIUNTIVE_CAP, valore<&S::getCap, &S::setCap>(), GenereCampo::CODICE},
    {u"comune", T::SEDI_AGGIUNTIVE_CITTA, valore<&S::getComune, &S::setComune>()},
    {u"provincia", T::SEDI_AGGIUNTIVE_PROVINCIA, valore<&S::getProvincia, &S::setProvincia>()},
};
} // namespace

PopupNuovaSede::PopupNuovaSede(SediAggiuntiveView *vista, std::shared_ptr<Soggetto> sede)
    : Popup(u"PopupNuovaSedePage"_s), m_vista(vista), m_sede(std::move(sede)), m_modulo(CAMPI_SEDE)
{
    m_modulo.leggi(*m_sede);
    connect(&m_modulo, &Modulo::finito, this, &PopupNuovaSede::aggiungi);
    connect(this, &Popup::chiuso, this, [this] { m_modulo.scrivi(*m_sede); });
}

void PopupNuovaSede::aggiungi()
{
    if (isChiuso() || !m_vista)
        return;
    m_modulo.scrivi(*m_sede);
    m_modulo.controlla([this] { m_modulo.controllaTroncati(*m_sede); });
    m_modulo.ricomincia(*m_sede);
    m_vista->aggiungiSede(m_sede);
    close();
}
