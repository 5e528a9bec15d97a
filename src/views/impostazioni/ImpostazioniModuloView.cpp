#include "views/impostazioni/ImpostazioniModuloView.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "views/common/TentaGui.h"

ImpostazioniModuloView::ImpostazioniModuloView(Chiave titolo, std::span<const VoceModulo> voci, Ricarica ricarica)
    : m_titolo(titolo), m_modulo(voci), m_ricarica(ricarica)
{ }

void ImpostazioniModuloView::inizializza()
{
    m_modulo.leggiImpostazioni();
    carica();
    m_isCaricata = true;
}

void ImpostazioniModuloView::goBack()
{
    if (m_isCaricata) { // a form that could not be filled would wipe what is stored
        tentaGui(this, [this] {
            const Preferenze::Gruppo gruppo;
            m_modulo.scriviImpostazioni();
            salva();
            if (m_ricarica == Ricarica::Si)
                PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
            ArchivioLocale::confermaAperti(); // or he finds his old choices at the next start
        });
    }
    CatalogoView::goBack();
}

void ImpostazioniModuloView::quando(QStringView nome, std::function<void(CampoModulo &)> passo)
{
    CampoModulo *campo = &getCampo(nome);
    const auto esegui = [=, this] { tentaGui(this, [&] { passo(*campo); }); };
    connect(campo, &CampoModulo::modificato, this, esegui);
    connect(campo, &CampoModulo::azionato, this, esegui);
}
