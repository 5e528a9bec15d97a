#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

class DBObject;
class Riga;
class Tabella;

/// Long work on the database, in stages that are cut into slices so short that the window answers between them:
///
///     Percorso().perOgni(elementi, salva).poi(registra).avvia(listener);
///
/// It lives until it has ended: with completato after its commit, or with errore after its rollback. Its functions
/// hold what they need, and keep ids rather than records, for the user goes on working between the slices.
class Percorso
{
public:
    enum class Scrittura {
        Unica, ///< one transaction, which only a write of somebody else ends early
        Indivisa, ///< the same without savepoints, each of which copies all pages of a save: any error undoes it
        PerFetta, ///< each slice is committed
        Nessuna,
    };

    explicit Percorso(Scrittura scrittura = Scrittura::Unica) : m_scrittura(scrittura) { }

    /// The elements of a list, which an earlier stage may still fill. Their share done is reported as a percentage.
    template<class Lista, class Funzione>
    Percorso &perOgni(const std::shared_ptr<Lista> &lista, Funzione funzione)
    {
        return perIndice([lista] { return lista->size(); },
                         [lista, funzione](qsizetype indice) mutable { funzione(lista->at(indice)); });
    }
    template<class T, class Funzione>
    Percorso &perOgni(const QList<T> &lista, Funzione funzione)
    {
        return perOgni(std::make_shared<QList<T>>(lista), std::move(funzione));
    }
    /// The same for a quick look before the work, which the percentage leaves out.
    template<class Lista, class Funzione>
    Percorso &prepara(const Lista &lista, Funzione funzione)
    {
        perOgni(lista, std::move(funzione)).m_tappe.last().isLista = false;
        return *this;
    }
    /// Some columns of the rows that a table has when the stage begins, in the table's order. The function only reads.
    Percorso &perRighe(const QString &tabella, const QString &colonne, const QString &condizione,
                       std::function<void(const Riga &)> funzione, const QStringList &valori = {});
    /// Sets columns in all rows of a table.
    Percorso &aggiornaRighe(const QString &tabella, const QString &assegnazione);
    Percorso &poi(std::function<void()> funzione);
    /// Records that earlier stages have read take the place, in their order, of the rows that meet a condition. They
    /// are compared in slices, and what differs is written within one call: so no price is ever worked out from half a
    /// table, and no save of the user's commits one.
    Percorso &sostituisci(const Tabella &tabella, const QString &condizione, const QStringList &valori,
                          std::shared_ptr<QList<std::shared_ptr<DBObject>>> nuovi);

    void avvia(const ProgressListenerPtr &listener);

private:
    class Corsa;
    struct Tappa
    {
        std::function<qsizetype()> getNumero; ///< asked when the stage begins
        std::function<void(qsizetype)> elabora;
        bool isLista = false;
    };

    Percorso &perIndice(std::function<qsizetype()> getNumero, std::function<void(qsizetype)> elabora);
    /// Runs a statement whose first two parameters are the bounds of a block of rows over a whole table.
    Percorso &perBlocchi(const QString &tabella, const QString &sql, std::function<void(const Riga &)> funzione,
                         const QStringList &valori = {});

    Scrittura m_scrittura;
    QList<Tappa> m_tappe;
};
