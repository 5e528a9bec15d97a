#pragma once

#include <QString>

#include <functional>
#include <memory>
#include <vector>

class Connessione;
class DBObject;

/// Who may write what, and what becomes of the records when a write is undone.
///
/// There are two ways to write: a Punto within one call, and a Cammino, the walk of a download that keeps its
/// transaction open over many slices while the user goes on working. A write from outside a slice first commits what
/// the walk has so far, so nothing that a user saved depends on the end of a download.
///
/// A full disk makes the engine undo the whole transaction by itself. Its owner can't write on as if nothing had
/// happened: everything is refused until he has ended it.
class Transazioni
{
public:
    explicit Transazioni(Connessione &connessione);
    ~Transazioni();
    Q_DISABLE_COPY_MOVE(Transazioni)

    /// Runs after the outermost commit; forgotten on a rollback. For what must not happen before the data is safe.
    void dopoConferma(std::function<void()> funzione);
    /// Runs when what is written now is undone; forgotten after the outermost commit. Gives back to a record what its
    /// save used up.
    void seAnnullata(std::function<void()> funzione);
    /// Remembers a record as it is before a save changes its id and marks.
    void ricorda(DBObject &oggetto);

    /// Makes a group of writes whole or undone, also within a transaction.
    class Punto
    {
    public:
        explicit Punto(Transazioni &transazioni);
        ~Punto();
        Q_DISABLE_COPY_MOVE(Punto)
        void conferma();

    private:
        Transazioni &m_transazioni;
        size_t m_voci;
        size_t m_seguiti;
        bool m_isEsterno; ///< no savepoint and no transaction around it
        bool m_isIndiviso; ///< no savepoint of its own: the walk goes with it
        bool m_isConfermato = false;
    };

    /// A transaction over many slices. Without a commit it is undone when it goes or the file is closed: the end of the
    /// application stores no half download. Once a part of it is lost, it refuses further slices and its commit.
    class Cammino
    {
    public:
        /// Undivided, it is undone by the first write that fails in it, also when somebody catches the error.
        explicit Cammino(Transazioni &transazioni, bool isIndiviso = false);
        ~Cammino();
        Q_DISABLE_COPY_MOVE(Cammino)
        void conferma();
        void annulla();

    private:
        friend class Transazioni;
        void controllaIntero() const;

        Transazioni *m_transazioni;
        const bool m_isIndiviso;
        bool m_isPerso = false; ///< something that it had written was undone
    };

    /// One slice of a walk: what is written while it lives belongs to the walk, which outlives it.
    class Fetta
    {
    public:
        explicit Fetta(Cammino &cammino);
        ~Fetta();
        Q_DISABLE_COPY_MOVE(Fetta)

    private:
        Cammino &m_cammino;
        Cammino *m_precedente = nullptr;
    };

private:
    friend class DBObject;

    /// A record as it was before a save, with the earlier entry of the same record.
    struct Voce
    {
        DBObject *oggetto;
        int precedente;
        QString id;
        double tsObbligato;
        uint sottolisteAttese;
        bool isModificato;
    };

    struct Seguito
    {
        std::function<void()> confermata;
        std::function<void()> annullata;
    };

    bool isAperta() const { return m_cammino || m_profondita > 0; }
    void primaDiScrivere();
    /// A walk owns the transaction, and none of its slices is running.
    bool isCamminoFermo() const { return m_cammino && m_fetta != m_cammino && m_profondita == 0; }
    void concludiCammino();
    void dimentica(DBObject &oggetto, int voce);
    void ripristina(size_t voci, size_t seguiti);
    void conclusa();
    void esegui(const QString &comando);

    Connessione &m_connessione;
    Cammino *m_cammino = nullptr; ///< the walk that owns the open transaction
    Cammino *m_fetta = nullptr; ///< the walk whose slice is running
    std::vector<Cammino *> m_cammini;
    std::vector<Voce> m_voci;
    std::vector<Seguito> m_seguiti;
    int m_profondita = 0;
    bool m_isComando = false;
};
