#include "views/clienti/AzioniCliente.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ordini/Ordini.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/clienti/Soggetto.h"
#include "themes/AppAssets.h"
#include "views/clienti/ClienteView.h"

using A = AppAssets;
using D = Definizioni;
using PS = PreferenzeStatiche;
using T = MCatalogo;
using V = ClienteView;

namespace {
struct Tasto
{
    Chiave nome;
    Chiave testo;
    Chiave icona;
    Chiave evento;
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
    {u"ordine", T::ORDINI_CREA_NUOVO, A::ORDINE, V::GO_ORDINE,
     [](const Soggetto &) { return Modalita::isOrdinePossibile(); },
     [](const Soggetto &cliente) { return cliente.isSalvato() && !Ordini::getOrdine(); }},
    {u"estratto", T::CLIENTE_ESTRATTO_CONTO, A::ESTRATTO, V::GO_ESTRATTI_CONTO,
     [](const Soggetto &) { return PS::isEstrattiContoAbilitati && !Modalita::isModalitaPubblico(); }, isSalvato},
    {u"rapporti", T::CLIENTE_STATISTICHE, A::RAPPORTI, V::GO_STATISTICHE,
     [](const Soggetto &cliente) {
         return !Modalita::isModalitaPubblico() && HelperRapporti::isRapportiCliente(cliente);
     },
     isSalvato},
    {u"sedi", T::CLIENTE_SEDI_AGGIUNTIVE, A::SEDI, V::GO_SEDI_AGGIUNTIVE,
     [](const Soggetto &) { return PS::isSediAbilitate && Modalita::isModalitaAgente(); }, isSalvato},
    {u"allegati", T::CLIENTE_ALLEGATI, A::ALLEGATI, V::GO_ALLEGATI,
     [](const Soggetto &) { return isAccesa(D::CLIENTI_ALLEGATI); }, sempre},
    {u"web", T::CLIENTE_IMPORTA_WEB, A::DOWNLOAD, u"",
     [](const Soggetto &cliente) {
         return isAccesa(D::CLIENTI_IMPORTA_WEB) && !cliente.isSalvato() && Modalita::isModalitaAgente();
     },
     sempre},
    {u"scheda", T::CLIENTE_INVIA_SCHEDA, A::INVIA, u"",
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

QString AzioniCliente::getEvento(const QString &nome)
{
    const auto *tasto =
        std::find_if(std::begin(tasti), std::end(tasti), [&nome](const Tasto &voce) { return voce.nome == nome; });
    return tasto == std::end(tasti) ? QString() : tasto->evento;
}
