#pragma once

#include "common/processi/ProgressListener.h"

/// Steps that take their time, one after another and without a pause. Each calls "avanti" when it is done, at once or
/// later; one that never does ends the sequence without an outcome. The listener hears the share done, completato after
/// the last step, and errore for what a step throws.
class Sequenza : public std::enable_shared_from_this<Sequenza>
{
public:
    using Avanti = std::function<void()>;
    using Passo = std::function<void(qsizetype indice, const Avanti &avanti)>;

    static void esegui(qsizetype numero, Passo passo, ProgressListenerPtr listener);

private:
    void continua();

    qsizetype m_numero = 0;
    qsizetype m_fatti = 0;
    Passo m_passo;
    ProgressListenerPtr m_listener;
    bool m_isNelCiclo = false;
};
