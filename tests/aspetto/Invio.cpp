// The screens of sending, with the example company's service.
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "Scene.h"
#include "ServizioEsempio.h"
#include "control/account/Modalita.h"
#include "objects/clienti/Visita.h"
#include "views/StackScreenNavigatorCatalogo.h"

#include <QDateTime>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {
ServizioEsempio &apriInvio(const QString &schermata)
{
    auto *servizio = new ServizioEsempio; // answers until the process ends
    QCoreApplication::setApplicationVersion(u"1.0"_s);
    installa(servizio->getInstallazione());
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    OrdineProva::imposta(
        u"INVIO_HTTP2=1 DestinatarioPredefinito=ordini@ditta.example CodiceAgenteDanea=A01 VISITE_INVIA=1"_s);
    Preferenze::setPreferenzaString(Definizioni::LOGIN_NOME_UTENTE, u"mario"_s);
    Preferenze::setPreferenzaString(Definizioni::LOGIN_PASSWORD, ServizioEsempio::PASSWORD);
    const auto articolo = OrdineProva::articolo(u"UO001"_s, 16.5);
    for (const QString &nome : {u"Boutique Aurora"_s, u"Antica Sartoria dell'Orologio di Esposito e figli s.n.c."_s}) {
        const auto cliente = OrdineProva::cliente(nome);
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(articolo, double(nome.size()))}, cliente);
        ordine->setStato(Definizioni::ORDINE_STATO_COMPLETATO);
        ordine->salva();
        Visita visita;
        visita.setIdSoggetto(cliente->getId());
        visita.setDataEffettiva(QDateTime::currentMSecsSinceEpoch());
        visita.setAcconto(nome.size() < 20 ? 250 : 0);
        visita.rimpiazzaCampo(u"esito"_s, u"positivo"_s);
        visita.salva();
    }
    StackScreenNavigatorCatalogo::getInstance().avvia(schermata);
    return *servizio;
}

void inviaTutto()
{
    apriInvio(u"invioView2"_s);
    Scene::premi(u"invia"_s);
    std::ignore = QTest::qWaitFor([] { return Scene::trova(u"completato"_s) != nullptr; }, 60'000);
}
} // namespace

SCENA(invio_scelta)
{
    apriInvio(u"invioView2"_s);
    Scene::premi(u"riga1"_s);
}

SCENA(invio_completato)
{
    inviaTutto();
}

SCENA(invio_registro)
{
    inviaTutto();
    Scene::premi(u"registro"_s);
}

SCENA(invio_vecchio)
{
    apriInvio(u"invioView"_s);
    Scene::premi(u"impostazioni"_s);
}

SCENA(invio_storico)
{
    inviaTutto();
    StackScreenNavigatorCatalogo::getInstance().avvia(u"storicoView"_s);
    Scene::premi(u"cerca"_s);
    Scene::premi(u"riga0"_s);
}

SCENA(invio_attesa)
{
    apriInvio(u"invioView2"_s).setRisposta(u"/sendhttp/send.php"_s, {.isMuta = true});
    Scene::premi(u"invia"_s);
}
