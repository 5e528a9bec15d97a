#include "control/scarico/Sequenza.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QScopedValueRollback>
#include <QTimer>

void Sequenza::esegui(qsizetype numero, Passo passo, ProgressListenerPtr listener)
{
    const auto sequenza = std::make_shared<Sequenza>();
    sequenza->m_numero = numero;
    sequenza->m_passo = std::move(passo);
    sequenza->m_listener = std::move(listener);
    sequenza->continua();
}

/// Steps that are done at once follow each other in a loop, which keeps the stack flat, until the window is due.
void Sequenza::continua()
{
    const auto questa = shared_from_this();
    const QDeadlineTimer turno(10, Qt::PreciseTimer);
    try {
        const QScopedValueRollback ciclo(m_isNelCiclo, true);
        while (m_fatti < m_numero) {
            const qsizetype indice = m_fatti;
            m_listener->percentuale(uint(indice * 100 / m_numero));
            m_passo(indice, [questa, indice] {
                if (questa->m_fatti != indice)
                    return;
                ++questa->m_fatti;
                if (!questa->m_isNelCiclo)
                    questa->continua();
            });
            if (m_fatti == indice)
                return;
            if (turno.hasExpired())
                return QTimer::singleShot(0, QCoreApplication::instance(), [questa] { questa->continua(); });
        }
    } catch (const std::exception &eccezione) {
        m_fatti = -1;
        m_passo = {}; // whoever keeps its "avanti" may be held by it
        return m_listener->errore(Errore::da(eccezione));
    }
    m_passo = {};
    m_listener->completato();
}
