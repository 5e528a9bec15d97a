#pragma once

#include "common/OperazioniPianificate.h"

#include <functional>

/// A lifecycle object of the ground floor whose answers a test gives. Without one it answers as its base does.
class CicloTerra : public OperazioniPianificate
{
public:
    struct Risposte
    {
        std::function<void()> preferenzeBloccate = [] {};
        std::function<void()> preferenzePrimoAvvio = [] {};
        std::function<bool(const QString &chiave)> controllaPreferenza = [](const QString &) { return true; };
        std::function<void(const EccezioneNonGestita &)> gestisciEccezione;
        std::function<QStringList()> eccezioniIgnorate = [] { return QStringList(); };
        QString schermataAttiva;
        std::function<void(const QString &messaggio)> mostraPopup;
    };

    /// Takes the place of the live object.
    static Risposte &get() { return getIstanza<CicloTerra>().m_risposte; }

    void setPreferenzeBloccate() override { m_risposte.preferenzeBloccate(); }
    void setPreferenzePrimoAvvio() override
    {
        m_risposte.preferenzePrimoAvvio();
        OperazioniPianificate::setPreferenzePrimoAvvio();
    }
    bool controllaPreferenza(const QString &chiave, const QString &) override
    {
        return m_risposte.controllaPreferenza(chiave);
    }
    void gestisciEccezione(const EccezioneNonGestita &eccezione) override
    {
        m_risposte.gestisciEccezione ? m_risposte.gestisciEccezione(eccezione)
                                     : OperazioniPianificate::gestisciEccezione(eccezione);
    }
    QStringList getEccezioniIgnorate() override { return m_risposte.eccezioniIgnorate(); }
    QString getActiveView() override { return m_risposte.schermataAttiva; }
    void mostraPopupOverride(QObject *schermata, const QString &messaggio) override
    {
        m_risposte.mostraPopup ? m_risposte.mostraPopup(messaggio)
                               : OperazioniPianificate::mostraPopupOverride(schermata, messaggio);
    }

private:
    Risposte m_risposte;
};
