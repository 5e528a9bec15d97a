#pragma once

#include "common/processi/Esito.h"

#include <QObject>
#include <QQmlEngine>

/// What a screen waits for while the user may go on: it is under way until its listener has heard the outcome or has
/// been dropped. Failures and messages are shown, unless they have no text: the user knows of those.
class Lavoro : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a screen")
    Q_PROPERTY(bool isInCorso READ isInCorso NOTIFY inCorsoChanged)

public:
    using Fallito = std::function<void(const Errore &)>;

    bool isInCorso() const { return m_inCorso > 0; }
    /// The listener of a new operation.
    Esito inizia();
    /// The same for one of whose outcome the user hears wherever he is by then.
    Esito iniziaOvunque();
    /// For an operation that only reports a failure: it is under way as long as it keeps this function.
    Fallito iniziaSenzaEsito();

Q_SIGNALS:
    void inCorsoChanged();

private:
    void conta(int quanti);

    int m_inCorso = 0;
};
