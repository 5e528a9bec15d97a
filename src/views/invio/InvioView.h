#pragma once

#include "common/preferenze/Preferenze.h"
#include "views/invio/SchermataInvio.h"

/// The older send screen: it sends all that waits and shows the log. InvioPage.qml shows it.
class InvioView : public SchermataInvio
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString numeroOrdini READ getNumeroOrdini NOTIFY statoChanged)
    Q_PROPERTY(bool isInCorso READ isInCorso NOTIFY statoChanged)
    Q_PROPERTY(bool isVerbose MEMBER isVerbose NOTIFY statoChanged)
    Q_PROPERTY(bool isAlternativa READ isAlternativa WRITE setAlternativa NOTIFY statoChanged)
    Q_PROPERTY(bool isCloud MEMBER isCloud NOTIFY statoChanged)
    Q_PROPERTY(bool isCloudAbilitato MEMBER m_isCloudAbilitato CONSTANT)

public:
    InvioView();

    void inizializza() override;

    const QString &getNumeroOrdini() const { return m_numeroOrdini; }
    bool isInCorso() const { return m_isInCorso; }
    /// Mail goes by the alternate SMTP settings.
    bool isAlternativa() const { return Preferenze::getPreferenzaBoolean(Definizioni::EMAIL_IMPOSTAZIONI_ALTERNATIVE); }
    void setAlternativa(bool alternativa);

    Q_INVOKABLE void invia();

    bool isVerbose = false;
    bool isCloud = false; ///< older orders go into the server's store

Q_SIGNALS:
    void statoChanged();

private:
    void avvia();
    void completato();
    void fallito(const Errore &errore) override;
    void setInCorso(bool inCorso);

    QString m_numeroOrdini;
    bool m_isInCorso = false;
    bool m_isCloudAbilitato = false;

    static inline int s_numeroTentativi = 0;
};
