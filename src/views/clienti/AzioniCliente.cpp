#include "views/clienti/AzioniCliente.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ordini/Ordini.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/clienti/Soggetto.h"
#include "themes/AppAssets.h"

using A = AppAssets;
using D = Definizioni;
using PS = PreferenzeStatiche;
using T = MCatalogo;

namespace {
struct Tasto
{
    Chiave nome;
    Chiave testo;
    Chiave icona;
    bool (*isPresente)(const Soggetto &cliente);
    bool (*isAttivo)(const Soggetto &cliente);
};

bool isSalvato(const Soggetto &cliente)
{
    return cliente.isSalvato();
}
bool sempre(const Soggetto &)
{
    return true;
}
bool isAccesa(Chiave chiave, bool predefinita = false)
{
    return Preferenze::getPreferenzaBoolean(chiave, predefinita);
}

constexpr Tasto tasti[] = {
    {AzioniCliente::ORDINE, T::ORDINI_CREA_NUOVO, A::ORDINE,
     [](const Soggetto &) { return Modalita::isOrdinePossibile(); },
     [](const Soggetto &cliente) { return cliente.isSalvato() && !Ordini::getOrdine(); }},
    {AzioniCliente::ESTRATTO, T::CLIENTE_ESTRATTO_CONTO, A::ESTRATTO,
     [](const Soggetto &) { return PS::isEstrattiContoAbilitati && !Modalita::isModalitaPubblico(); }, isSalvato},
    {AzioniCliente::RAPPORTI, T::CLIENTE_STATISTICHE, A::RAPPORTI,
     [](const Soggetto &cliente) {
         return !Modalita::isModalitaPubblico() && HelperRapporti::isRapportiCliente(cliente);
     },
     isSalvato},
    {AzioniCliente::SEDI, T::CLIENTE_SEDI_AGGIUNTIVE, A::SEDI,
     [](const Soggetto &) { return PS::isSediAbilitate && Modalita::isModalitaAgente(); }, isSalvato},
    {AzioniCliente::ALLEGATI, T::CLIENTE_ALLEGATI, A::ALLEGATI,
     [](const Soggetto &) { return isAccesa(D::CLIENTI_ALLEGATI); }, sempre},
    {AzioniCliente::WEB, T::CLIENTE_IMPORTA_WEB, A::DOWNLOAD,
     [](const Soggetto &cliente) {
         return isAccesa(D::CLIENTI_IMPORTA_WEB) && !cliente.isSalvato() && Modalita::isModalitaAgente();
     },
     sempre},
    {AzioniCliente::SCHEDA, T::CLIENTE_INVIA_SCHEDA, A::INVIA,
     [](const Soggetto &) { return isAccesa(D::SCHEDA_CLIENTE_ABILITATA, true) && Modalita::isModalitaAgente(); },
     isSalvato},
};
} // namespace

QVariantList AzioniCliente::getAzioni(const Soggetto &cliente)
{
    QVariantList azioni;
    for (const Tasto &tasto : tasti) {
        if (tasto.isPresente(cliente))
            azioni +=
                QVariant::fromValue(AzioneCliente{tasto.nome, M::m(tasto.testo), tasto.icona, tasto.isAttivo(cliente)});
    }
    return azioni;
}

bool AzioniCliente::isPossibile(const QString &nome, const Soggetto &cliente)
{
    return std::ranges::any_of(tasti, [&](const Tasto &tasto) {
        return tasto.nome == nome && tasto.isPresente(cliente) && tasto.isAttivo(cliente);
    });
}
