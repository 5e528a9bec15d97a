#include "control/ciclo/ControlliAvvio.h"

#include "common/dispositivo/PermessoMemoria.h"
#include "common/dispositivo/Properties.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/AvvisoSyncVecchia.h"
#include "control/ciclo/GestoreMessaggi.h"
#include "control/ciclo/GestoreNotifichePush.h"
#include "control/ciclo/HelperUpdate.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ciclo/PonteGUI.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/CondizioniOrdini.h"
#include "control/scarico/RegoleSync.h"
#include "database/ResolverGenerico.h"

#include <QWindow>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
OperazioniPianificateCatalogo &getCiclo()
{
    return *OperazioniPianificateCatalogo::getInstance();
}

void mostraSullaHome(const QString &testo, const PonteGUI::Seguito &seguito = {})
{
    PonteGUI::getInstance().popupOk(getCiclo().getNavigator(), testo, 0, seguito);
}

void chiediSullaHome(const QString &domanda, const PonteGUI::RispostaSiNo &risposta)
{
    PonteGUI::getInstance().popupSiNo(getCiclo().getNavigator(), domanda, risposta);
}
} // namespace

void ControlliAvvio::fissaFinestra()
{
    PonteGUI::getInstance().bloccaRotazione();
    if (!Properties::getInstance()->isWindows())
        return;
    if (QWindow *finestra = PonteGUI::getInstance().getWindow(getCiclo().getNavigator()))
        finestra->resize(500, 800);
}

void ControlliAvvio::esegui()
{
    const std::optional<Chiave> motivoSync = getMotivoSync();
    bool isSyncRimandata = false;
    if (getCiclo().isApplicazioneAttiva(true)) {
        tenta([&] { isSyncRimandata = chiediPermessoMemoria(motivoSync); });
        controllaCartellaImmagini();
    }
    if (motivoSync && !isSyncRimandata)
        proponiSyncAutomatica(*motivoSync);
    else
        tenta(&controllaAggiornamento);
    Modalita::riautentica(getCiclo().getNavigator());

    bool isRecupero = false;
    tenta([&] { isRecupero = proponiRecuperoOrdine(); });
    if (const QString messaggio = isRecupero ? QString() : GestoreMessaggi::getMessaggio(); !messaggio.isEmpty())
        mostraSullaHome(messaggio);
    tenta(&ricordaOrdiniDaInviare);
    tenta(&ricordaVisite);
    tenta(&GestoreNotifichePush::dopoAperturaApp);
    controllaCartellaAccount();
}

std::optional<Chiave> ControlliAvvio::getMotivoSync()
{
    bool isVuoto = false;
    tenta([&] { isVuoto = ResolverGenerico::getInstance().getNumeroOggetti(D::TABELLAARTICOLI) == 0; });
    if (isVuoto ? !Preferenze::getPreferenzaBoolean(D::SYNC_INIZIALE_PROPONI)
                : !AvvisoSyncVecchia::isNecessarioAvviso())
        return std::nullopt;
    return isVuoto ? MCatalogo::SYNC_INIZIALE : MCatalogo::SYNC_DATI_NON_AGGIORNATI;
}

void ControlliAvvio::proponiSyncAutomatica(Chiave motivo)
{
    // The popup has one bar: its download is over only with its pictures.
    if (RegoleSync::isDownloadImmaginiRuolo() && !PreferenzeStatiche::isImmaginiRemote)
        PreferenzeStatiche::isImmaginiWorker = false;
    const bool isVecchia = motivo == MCatalogo::SYNC_DATI_NON_AGGIORNATI;
    PonteGUI::getInstance().mostraPopupSync(getCiclo().getNavigator(),
                                            isVecchia ? AvvisoSyncVecchia::getMessaggioAvviso() : M::m(motivo));
    if (isVecchia)
        AvvisoSyncVecchia::mostratoAvviso();
}

void ControlliAvvio::controllaAggiornamento()
{
    if (!HelperUpdate::isSupportato())
        return;
    const auto helper = std::make_shared<HelperUpdate>();
    // It holds its listener, and is alive while it reports; from then on the question holds it.
    helper->setListener(Esito().dati<QString>([debole = std::weak_ptr(helper)](const QString &versione) {
        chiediSullaHome(M::m(MCatalogo::UPDATE_DISPONIBILE) + " ("_L1 + versione + u')',
                        [helper = debole.lock()](bool si) {
                            if (si)
                                helper->scaricaAggiornamento();
                        });
    }));
    helper->controllaAggiornamento();
}

bool ControlliAvvio::chiediPermessoMemoria(std::optional<Chiave> motivoSync)
{
    if (!Properties::getInstance()->isAndroid() || PermessoMemoria::getStato() == PermessoMemoria::Stato::Concesso)
        return false;
    const auto risposto = [motivoSync](PermessoMemoria::Stato) {
        tenta([] { PreferenzeStatiche::aggiornaCartellaImmagini(); });
        if (motivoSync)
            tenta([&] { proponiSyncAutomatica(*motivoSync); });
    };
    mostraSullaHome(M::m(MCatalogo::PERMISSION_SPIEGAZIONE), [risposto] { PermessoMemoria::richiedi(risposto); });
    return true;
}

void ControlliAvvio::controllaCartellaImmagini()
{
    try {
        getCiclo().getCartellaImmagini();
    } catch (const std::exception &errore) {
        if (Errore::da(errore).numero() == HelperFile::ACCESSO_NEGATO)
            mostraSullaHome(M::m(MCatalogo::PERMISSION_ERROR));
    }
}

bool ControlliAvvio::proponiRecuperoOrdine()
{
    if (!AntiCRASH::isOrdinePresente())
        return false;
    PonteGUI::getInstance().popupBivio(getCiclo().getNavigator(), M::m(MCatalogo::ANTICRASH_RECUPERA), [](bool si) {
        if (!si)
            AntiCRASH::eliminaOrdineTemporaneo();
        else if (AntiCRASH::getOrdineTemporaneo())
            PonteGUI::getInstance().mostraViewOrdine(getCiclo().getNavigator());
        else
            mostraSullaHome(M::m(MCatalogo::ANTICRASH_ERRORE));
    });
    return true;
}

void ControlliAvvio::ricordaOrdiniDaInviare()
{
    if (Preferenze::getPreferenzaBoolean(D::AVVISO_ORDINI_INVIARE) && !CondizioniOrdini().daInviare().isNessuno())
        mostraSullaHome(M::m(MCatalogo::AVVISO_ORDINI_INVIARE));
}

void ControlliAvvio::ricordaVisite()
{
    if (!PreferenzeStatiche::isGiroVisite || !Modalita::isModalitaAgente()
        || !Preferenze::getPreferenzaBoolean(D::GIRO_VISITA_MESSAGGIO_AVVIO))
        return;
    const uint numero = Clienti::getNumeroClientiVisitare();
    if (numero == 0)
        return;
    PreferenzeStatiche::isSoggettoEspanso = true;
    Clienti::setOrdinamento(u"dav"_s);
    mostraSullaHome(
        numero == 1 ? M::m(MCatalogo::GIRO_VISITA_MESSAGGIO_AVVIO_1)
                    : M::m(MCatalogo::GIRO_VISITA_MESSAGGIO_AVVIO_PIU).replace("[num]"_L1, QString::number(numero)));
}

void ControlliAvvio::controllaCartellaAccount()
{
    const ProgressListenerPtr listener =
        Esito()
            .errore([](const Errore &errore) { mostraSullaHome(errore.messaggio()); })
            .popupOk([](const QString &testo) { mostraSullaHome(testo); })
            .richiedi([](const QString &domanda, const ProgressListener::Risposta &risposta) {
                chiediSullaHome(domanda, [risposta](bool si) { risposta(si); });
            });
    tenta([&] { HelperFile::isTrasferimentoAndroid(listener, getCiclo().getNomeCartella()); });
}
