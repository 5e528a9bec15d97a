#pragma once

#include "common/processi/Esito.h"

#include <QMap>

class Mutatore;
class Ordine;

/// What an agent does with whatever has reached the device. A refusal is noted; an operation without its one outcome,
/// a failed statement and a saved order without a total are faults.
class Uso
{
public:
    explicit Uso(Mutatore &caso) : m_caso(caso) { }

    /// Waits for the outcome. Its data, true for a completion, nothing for a failure. Questions get these answers.
    static std::any attendi(const std::function<void(const ProgressListenerPtr &)> &operazione,
                            QList<std::any> risposte = {});
    /// False when it throws.
    static bool prova(const std::function<void()> &passo);

    static void scarica();
    static void invia();
    /// Of a customer, with some articles that are ordered as a screen does it. It stays the open one.
    std::shared_ptr<Ordine> ordina();
    /// Checks, completes and saves.
    static void salva(const std::shared_ptr<Ordine> &ordine);
    /// Its texts, its PDF or preview, and some export files.
    void stampa(const std::shared_ptr<Ordine> &ordine);
    /// The texts of all lists.
    void sfoglia();
    /// All of these.
    void lavora();

    static inline QMap<QString, int> conti; ///< how far the cases got

private:
    Mutatore &m_caso;
};
