#pragma once

#include "views/common/CatalogoView.h"

class Errore;

/// What the two send screens share: their log, and the warning of an application that no company has set up.
class SchermataInvio : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("the base of the send screens")
    Q_PROPERTY(QStringList messaggi READ getMessaggi NOTIFY messaggiChanged)

public:
    /// The newest first.
    const QStringList &getMessaggi() const { return m_messaggi; }

Q_SIGNALS:
    void messaggiChanged();

protected:
    explicit SchermataInvio(int massimoMessaggi) : m_massimo(massimoMessaggi) { }

    void registra(const QString &messaggio);
    void svuotaRegistro() { m_messaggi.clear(); }
    /// Says where orders would go without a company, the first three times. True when it did: nothing is sent then.
    static bool avvisaDemo(int &numeroTentativi);
    /// What a run tells its failure to. It outlives this screen, and the user must learn of it wherever he is by then.
    std::function<void(const Errore &)> getSuErrore();
    virtual void fallito(const Errore &errore) = 0;

private:
    const int m_massimo;
    QStringList m_messaggi;
};
