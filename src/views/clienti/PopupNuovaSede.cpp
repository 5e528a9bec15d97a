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

PopupNuovaSede::PopupNuovaSede(SediAggiuntiveView *vista, const QStringList &bozza)
    : Popup(u"PopupNuovaSedePage"_s), m_vista(vista), m_modulo(CAMPI_SEDE)
{
    for (qsizetype i = 0; i < bozza.size(); ++i)
        m_modulo.getCampo(CAMPI_SEDE[i].nome).setTesto(bozza.at(i));
    connect(&m_modulo, &Modulo::finito, this, &PopupNuovaSede::aggiungi);
    connect(this, &Popup::chiuso, this, [this] {
        QStringList testi;
        for (const VoceModulo &voce : CAMPI_SEDE)
            testi += m_modulo.getCampo(voce.nome).getTesto();
        if (m_vista)
            m_vista->setBozza(testi);
    });
}

void PopupNuovaSede::aggiungi()
{
    if (isChiuso() || !m_vista)
        return;
    const auto sede = std::make_shared<Soggetto>();
    m_modulo.controlla([&] { m_modulo.conserva(*sede); });
    m_vista->aggiungiSede(sede);
    m_modulo.ricomincia(Soggetto());
    close();
}
