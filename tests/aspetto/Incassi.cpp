// The statement of a customer and what follows from it; his discounts and attachments; commissions and the van's day.
#include "AziendaEsempio.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "Scene.h"
#include "ServizioEsempio.h"
#include "control/prezzi/GestoreSconti.h"
#include "objects/clienti/Visita.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/clienti/AllegatiView.h"
#include "views/clienti/PopupSconti.h"
#include "views/incassi/EstrattiContoView.h"
#include "views/incassi/IncassoView.h"
#include "views/incassi/PopupImmagine.h"
#include "views/provvigioni/ProvvigioniView.h"

#include <QTest>

using namespace Qt::StringLiterals;

namespace {
template<class Vista = common::CatalogoView>
Vista *apriPerAurora(const QString &schermata)
{
    AziendaEsempio::carica();
    OrdineProva::imposta(u"INCASSI_ABILITATI=1 INCASSI_SU_ESTRATTO=1 INCASSI_LISTA=1 INCASSI_FOTOCAMERA_ABILITATA=1 "
                         "VISITE_INVIA=1 CodiceAgenteDanea=A01 SUBAGENTI=A02 AGENTE_NOMEA01=Mario "
                         "SCONTI_CATEGORIE_MODIFICABILI=1 SCONTI_MODIFICABILI_CATEGORIA1=1"_s);
    const std::shared_ptr<Soggetto> cliente = AziendaEsempio::cliente(u"C001"_s);
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    navigatore.getData()->set(NavigatorData::CLIENTE, cliente);
    navigatore.getData()->set(NavigatorData::ID_CLIENTE, cliente->getId());
    navigatore.avvia(schermata);
    return qobject_cast<Vista *>(navigatore.getActiveView());
}

void registraVisiteEsempio()
{
    AziendaEsempio::carica();
    const std::pair<double, QString> voci[] = {{1655.4, u"Assegno"_s},
                                               {0, u"Ripassare con il campionario estivo, dopo la fiera"_s},
                                               {12480, u"Bonifico"_s},
                                               {310.25, u""_s}};
    int giorni = 0;
    for (const auto &[importo, nota] : voci) {
        Visita visita;
        visita.setDataEffettiva(QDateTime::currentDateTime().addDays(-giorni++).toMSecsSinceEpoch());
        visita.setIdSoggetto(AziendaEsempio::cliente(u"C00"_s + QString::number(giorni))->getId());
        visita.setAcconto(importo);
        visita.setNote(nota);
        visita.setStato(giorni > 2 ? u"I"_s : u""_s);
        if (giorni == 1) {
            visita.setCampi(uR"({"xec":[{"cod":"FT409","imp":1655.4}]})"_s);
            visita.setBitmapData(QImage(8, 8, QImage::Format_Mono));
        }
        visita.salva();
    }
}
} // namespace

SCENA(incassi_estratto)
{
    registraVisiteEsempio();
    apriPerAurora<EstrattiContoView>(u"estrattiContoView"_s)->scegli(1);
}

SCENA(incassi_nuovo)
{
    auto *estratto = apriPerAurora<EstrattiContoView>(u"estrattiContoView"_s);
    estratto->scegli(1);
    estratto->scegli(2);
    estratto->incassa();
}

SCENA(incassi_elenco)
{
    registraVisiteEsempio();
    apriPerAurora(u"incassiView"_s);
}

SCENA(incassi_visite)
{
    registraVisiteEsempio();
    apriPerAurora(u"visiteView"_s);
}

SCENA(incassi_foto)
{
    apriPerAurora(u"visiteView"_s);
    PopupImmagine::apri(QImage(Esempio::getCartellaFigure() + u"/borsa-cuoio.jpg"_s));
}

SCENA(incassi_provvigioni)
{
    apriPerAurora<ProvvigioniView>(u"provvigioniView"_s)->setSospese(true);
}

SCENA(incassi_giornata)
{
    OrdineProva::imposta(u"TENTATA_VENDITA_CHIUDI_GIORNATA=1 TENTATA_VENDITA_GIORNATA_ATTIVA=G7"_s);
    apriPerAurora(u"tentataVenditaView"_s);
}

SCENA(incassi_sconti)
{
    apriPerAurora(u"clienteView"_s);
    const ListaDi<Sconto> regole =
        GestoreSconti::getScontiCategorieModificabili(AziendaEsempio::cliente(u"C003"_s).get());
    PopupSconti::apriPopupSconti(regole);
}

SCENA(incassi_allegati)
{
    const ServizioEsempio servizio;
    installa(servizio.getInstallazione());
    Preferenze::setPreferenzaString(Definizioni::LOGIN_NOME_UTENTE, u"mario"_s);
    Preferenze::setPreferenzaString(Definizioni::LOGIN_PASSWORD, ServizioEsempio::PASSWORD);
    auto *vista = apriPerAurora<AllegatiView>(u"allegatiView"_s);
    vista->scegliGruppo(u"Contratti"_s);
    std::ignore = QTest::qWaitFor([vista] { return !vista->getLavoro()->isInCorso(); }, 60'000);
}
