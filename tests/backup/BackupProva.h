#pragma once

#include "OrdineProva.h"
#include "backup/GestoreBackup.h"
#include "common/file/FileId.h"
#include "sync/ScaricoProva.h"

/// The user of a backup provider: he answers its questions in turn, and remembers what he is told.
class UtenteProva : public DiarioProva
{
public:
    /// Runs an operation to its outcome.
    static std::shared_ptr<UtenteProva> esegui(GestoreBackup &gestore, const std::function<void()> &operazione,
                                               const QList<std::any> &risposte = {})
    {
        const auto utente = std::make_shared<UtenteProva>();
        utente->m_risposte = risposte;
        gestore.setListener(utente);
        operazione();
        utente->attendi();
        return utente;
    }
    static std::shared_ptr<UtenteProva> backup(GestoreBackup &gestore)
    {
        return esegui(gestore, [&] { gestore.eseguiBackup(); });
    }
    static QList<FileId> elenca(GestoreBackup &gestore)
    {
        return esegui(gestore, [&] { gestore.getListaFileRestore(); })->punti;
    }
    /// The text of its error, or nothing.
    static QString ripristina(GestoreBackup &gestore, const QString &punto, const QList<std::any> &risposte = {})
    {
        return esegui(
                   gestore, [&] { gestore.eseguiRestore(punto); }, risposte)
            ->attendi();
    }
    static QString clienti() { return ScaricoProva::leggi("SELECT denominazione FROM soggetti ORDER BY 1"); }

    void popupOk(const QString &testo) override { id = testo.section(u' ', -1); }
    void richiedi(const QString &, const Risposta &risposta) override { risposta(m_risposte.takeFirst()); }
    void setDati(const std::any &dati) override
    {
        punti = std::any_cast<QList<FileId>>(dati);
        completato();
    }

    QString id;
    QList<FileId> punti;

private:
    QList<std::any> m_risposte;
};
