// The settings with all their rows, and what opens over them. As a new account sees them they are drawn anyway.
#include "OrdineProva.h"
#include "Scene.h"
#include "control/account/Modalita.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/impostazioni/ImpostazioniModuloView.h"

using namespace Qt::StringLiterals;

namespace {
ImpostazioniModuloView *apriImpostazioni(const QString &schermata, const QString &impostazioni = {})
{
    Modalita::setModalita(Modalita::MODALITA_TITOLARE);
    OrdineProva::imposta(impostazioni);
    StackScreenNavigatorCatalogo::getInstance().avvia(schermata);
    return qobject_cast<ImpostazioniModuloView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
}
} // namespace

SCENA(impostazioni_tutte)
{
    apriImpostazioni(u"impostazioniView"_s, u"BOTTONI_ROTONDI=1 LINGUE_ABILITATE=1 BLOCCA_IMPOSTAZIONI=1"_s);
}

SCENA(impostazioni_generali)
{
    apriImpostazioni(u"impostazioniGeneraliView"_s,
                     u"GESTORE_RICARICO=GESTORE_RICARICO_FISSO GESTORE_RICARICO_FISSO_PERCENTUALE=12.5"_s);
}

SCENA(impostazioni_agente)
{
    apriImpostazioni(u"impostazioniAgenteView"_s, u"NomeAgente=Mario EmailAgente=mario@tessaluna.example "
                                                  "CodiceAgenteDanea=A07 AGENTE_CODICE_BLOCCATO=1 ORDINE_STAMPA=1"_s);
}

SCENA(impostazioni_numerazione)
{
    apriImpostazioni(u"impostazioniAgenteView"_s, u"TIPI_DOCUMENTO_ABILITA=1"_s)->getCampo(u"numerazione").agisci();
}

SCENA(impostazioni_posta)
{
    apriImpostazioni(u"impostazioniInvioView"_s, u"INVIO_HTTP2=0 MittenteEmail=mario@tessaluna.example PortaEmail=465 "
                                                 "ServerEmail=smtp.tessaluna.example PasswordEmail=esempio"_s);
}

SCENA(impostazioni_elenco_vecchio)
{
    apriImpostazioni(u"impostazioniArticoliView"_s, u"ARTICOLI_VIEW_NUOVA=0"_s);
}

SCENA(impostazioni_tavolozza)
{
    apriImpostazioni(u"temiView"_s);
    Scene::premi(u"foreground"_s);
}
