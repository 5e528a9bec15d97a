#include "common/OperazioniPianificate.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"

using namespace Qt::StringLiterals;

OperazioniPianificate *OperazioniPianificate::s_istanza = nullptr;

void OperazioniPianificate::installa(std::unique_ptr<OperazioniPianificate> istanza)
{
    delete std::exchange(s_istanza, istanza.release());
    s_istanza->installaGanci();
}

void OperazioniPianificate::avvioApplicazione()
{
    {
        const Preferenze::Gruppo gruppo;
        setPreferenzeBloccate();
        if (!Preferenze::getPreferenzaBoolean(Preferenze::PREFERENZE_INIZIALIZZATE))
            setPreferenzePrimoAvvio();
    }
    tenta(&PreferenzeStaticheCommon::inizializza);
}

void OperazioniPianificate::setPreferenzePrimoAvvio()
{
    Preferenze::setPreferenzaBoolean(Preferenze::PREFERENZE_INIZIALIZZATE, true);
}

void OperazioniPianificate::dopoAperturaGUI(QObject *navigatore)
{
    if (std::exchange(m_eseguitoAperturaGUI, true))
        return;
    if (isAggiornamentoSospeso())
        mostraAggiornamentiOverride(navigatore);
}

void OperazioniPianificate::gestisciEccezione(const EccezioneNonGestita &eccezione)
{
    GestoreEccezioni::gestisciEccezione(eccezione);
}

void OperazioniPianificate::mostraAggiornamentiOverride(QObject *)
{
    throw EccezioneUtente(u"Funzione mostraAggiornamentiOverride non sovrascritta"_s);
}

void OperazioniPianificate::mostraPopupOverride(QObject *, const QString &)
{
    throw EccezioneUtente(u"Funzione mostraPopupOverride non sovrascritta"_s);
}
