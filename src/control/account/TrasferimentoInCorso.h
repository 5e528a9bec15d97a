#pragma once

#include <QtGlobal>

/// Held by a download or a sending for as long as it works with the current account. While any is held, the account
/// can't be switched, deleted or restored.
class TrasferimentoInCorso
{
public:
    TrasferimentoInCorso() { ++s_numero; }
    ~TrasferimentoInCorso() { --s_numero; }
    Q_DISABLE_COPY_MOVE(TrasferimentoInCorso)

    static bool isAttivo() { return s_numero > 0; }

private:
    static inline int s_numero = 0;
};
