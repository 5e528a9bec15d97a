#pragma once

#include "Mutatore.h"
#include "Uso.h"

#include <span>

class DriveProva;
class IndirizziProva;
class ServizioEsempio;

/// One case: a new account of the example company, to which something of one kind comes mutated, through the same doors
/// as on a real day. The account goes with the object.
class Partita
{
public:
    struct Banco
    {
        ServizioEsempio &servizio;
        DriveProva &drive;
        IndirizziProva &browser;
    };
    struct Genere
    {
        const char *nome;
        void (Partita::*gioca)();
    };
    static std::span<const Genere> getGeneri();

    Partita(quint32 seme, const Banco &banco);
    ~Partita();
    Q_DISABLE_COPY_MOVE(Partita)

private:
    void fileInteri();
    void fileAccessori();
    void incrementale();
    void fileDiTesto();
    void impostazioni();
    void accesso();
    void invio();
    void storico();
    void allegati();
    void backup();
    void drive();
    void copia();
    void modelli();
    void immagini();

    /// From now on, of the replies whose paths match, one in so many is mutated.
    void guasta(const QString &percorsi, int unaSu = 1);
    /// With these settings beyond the company's.
    void accedi(QMap<QString, QString> voci = {}, const QString &utente = {});
    /// A login, a download and a completed order.
    void prepara(const QMap<QString, QString> &voci = {});
    QByteArray getRidotto(const QString &nome, const QList<QByteArray> &codici) const;

    const quint32 m_seme;
    const Banco m_banco;
    ServizioEsempio &m_servizio;
    Mutatore m_caso;
    Uso m_uso{m_caso};
};
