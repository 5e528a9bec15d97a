#pragma once

#include <QStringList>

class Ordine;
class Soggetto;
class SoggettoEmail;

/// The fields of a post to the send service, but for those that hold its files.
class CampiInvio
{
public:
    struct FilePostati
    {
        bool isSoloConservazione = false;
        qsizetype allegati = 0; ///< how many come before the direct file
        bool isConDiretto = false;
    };

    static CampiInvio perOrdine(const Ordine &ordine, const FilePostati &file);
    static CampiInvio perFileSingolo(const QString &oggetto, const QString &testo, const SoggettoEmail *destinatario,
                                     bool inviaAzienda);

    QStringList nomi;
    QStringList valori;
    QStringList rifiuti; ///< why an address was left out

private:
    void aggiungi(const char *nome, const QString &valore);
    /// The address, or "" for one that is refused.
    QString getSeValido(const QString &indirizzo);
    QString getIndirizzoDaCampo(const Ordine &ordine, const Soggetto &cliente);
    void aggiungiCorpo(const Ordine &ordine, const Soggetto *cliente);
    void aggiungiIndici(const FilePostati &file);
};
