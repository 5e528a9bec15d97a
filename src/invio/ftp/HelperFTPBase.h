#pragma once

#include "invio/ftp/HelperFTP.h"
#include "invio/ftp/client/FTPCore.h"

#include <QObject>

/// What both FTP helpers share: the values of the connection, and one outcome for each operation.
class HelperFTPBase : public QObject, public HelperFTP
{
public:
    void setListener(const ProgressListenerPtr &listener) override;
    void cambiaListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    void inizializzaAsincrono() override;
    void setServer(const QString &server) override { m_server = server; }
    void setPorta(int porta) override { m_porta = porta; }
    void setUtente(const QString &utente) override { m_utente = utente; }
    void setPassword(const QString &password) override { m_password = password; }
    void downloadAsincrono(const QString &percorsoFile, const QString &percorsoRelativoFTP) override;
    void uploadAsincrono(const QString &percorsoFile, const QString &percorsoRelativoFTP) override;
    void chiediAsincrono(Chiave domanda, const QString &percorsoRelativoFTP) override;

protected:
    /// A helper may be dropped from within a report of its client, which has to outlive that call.
    struct Congeda
    {
        template<class Client>
        void operator()(Client *client) const
        {
            client->close();
            client->deleteLater();
        }
    };

    explicit HelperFTPBase(Chiave nome) : m_nome(nome) { }

    // Each starts an operation that ends with riesci or fallisci, or throws.
    virtual void accedi() = 0;
    virtual void scarica(const QString &locale, const QString &remoto) = 0;
    virtual void carica(const QString &locale, const QString &remoto) = 0;
    virtual bool isConnesso() const = 0;
    /// Sends one command between transfers. The function hears the final reply, whatever it says.
    virtual void chiedi(const FTPCommand &comando, const FTPCore::Riscontro &riscontro) = 0;

    // Nothing while no operation is under way. The helper may be gone afterwards.
    void riesci();
    void fallisci(const Errore &errore);
    /// The same for what the server or the connection did: behind a sentence for people. Of a server's own words, which
    /// may repeat a secret, only the code.
    void fallisci(Chiave frase, const Errore &causa);
    bool isInCorso() const { return !m_riuscita.isEmpty(); }
    /// Ends an operation under way without its outcome.
    void abbandona() { m_riuscita = {}; }
    void informa(const QString &riga) const;
    void completa() const;

    QString m_server;
    int m_porta = 21;
    QString m_utente;
    QString m_password;

private:
    void leggiPreferenze();
    void trasferisci(Chiave riuscita, const std::function<void()> &avvio);
    void avvia(Chiave riuscita, const std::function<void()> &avvio);
    void riporta(const std::function<void(ProgressListener &)> &rapporto) const;

    Chiave m_nome;
    ProgressListenerPtr m_listener;
    QStringView m_riuscita; ///< the key of the line that tells the success of the operation under way
};
