#pragma once

#include "common/eccezioni/GestoreEccezioni.h"

#include <QStringList>

#include <memory>

/// The lifecycle object: one lives for the whole run, starts the application in order and sees to it that every account
/// has the settings it must have. Each floor refines it with what that floor knows; the topmost level is the live one.
class OperazioniPianificate
{
public:
    OperazioniPianificate() = default;
    virtual ~OperazioniPianificate() = default;
    Q_DISABLE_COPY_MOVE(OperazioniPianificate)
    static OperazioniPianificate &getInstance() { return getIstanza<OperazioniPianificate>(); }

    /// Everything that comes before the first screen.
    virtual void avvioApplicazione();
    /// What is checked once a run, when the first home screen is shown.
    virtual void dopoAperturaGUI(QObject *navigatore);

    /// Settings laid down at every start, account switch and wipe.
    virtual void setPreferenzeBloccate() { }
    /// Settings that an account begins with.
    virtual void setPreferenzePrimoAvvio();
    /// Whether a setting that a company sends is accepted.
    virtual bool controllaPreferenza(const QString &, const QString &) { return true; }

    /// Takes every error that nobody caught.
    virtual void gestisciEccezione(const EccezioneNonGestita &eccezione);
    /// Messages that hold one of these texts are not reported.
    virtual QStringList getEccezioniIgnorate() { return {}; }
    virtual QString getActiveView() { return QStringLiteral(""); }

    virtual void mostraPopupOverride(QObject *schermata, const QString &messaggio);

protected:
    /// The live object as one of this level; made anew unless it already stands there or higher.
    template<class Livello>
    static Livello &getIstanza()
    {
        if (auto *viva = dynamic_cast<Livello *>(s_istanza))
            return *viva;
        installa(std::make_unique<Livello>());
        return static_cast<Livello &>(*s_istanza);
    }
    /// The live object, or none.
    static OperazioniPianificate *getViva() { return s_istanza; }

    /// Gives the floors below this level what they ask of it.
    virtual void installaGanci() { }

    bool isEseguitoAperturaGUI() const { return m_eseguitoAperturaGUI; }
    /// A change of the stored data waits for the user's word.
    virtual bool isAggiornamentoSospeso() const { return false; }
    virtual void mostraAggiornamentiOverride(QObject *navigatore);

private:
    static void installa(std::unique_ptr<OperazioniPianificate> istanza);

    static OperazioniPianificate *s_istanza; ///< never deleted: errors are reported to the very end
    bool m_eseguitoAperturaGUI = false;
};
