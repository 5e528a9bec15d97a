#pragma once

#include <QStringList>

enum class Passo {
    Avvio,
    Accesso,
    Scarico,
    Catalogo,
    Ordine,
    Invio,
    Incasso,
    StatoOrdine,
    Backup,
    Ripristino,
    Cambio, ///< to a company at which he has logged in before
};
constexpr size_t PASSI = size_t(Passo::Cambio) + 1;

/// What the agent has still to do, and what the application has told him so far. It is his, and survives the process.
struct Diario
{
    struct Tappa
    {
        Passo passo = Passo::Avvio;
        QString azienda;
    };
    /// An order or a collection that was shown as saved.
    struct Documento
    {
        QString azienda;
        QString nota; ///< no other has the same
        double importo = 0;
        int righe = 0; ///< none: a collection
        bool isInviato = false;
        bool isNelBackup = false;
    };
    enum class Ripristino { Nessuno, Chiesto, Fatto };

    QList<Tappa> daFare;
    QList<Documento> documenti;
    QStringList accessi; ///< the companies that have let him in
    QStringList scaricate; ///< those of which a download has ended well
    QString backup; ///< its id
    Ripristino ripristino = Ripristino::Nessuno;
    int note = 0; ///< how many he has written
};
