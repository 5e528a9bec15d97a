#pragma once

#include "common/processi/Esito.h"

#include <QString>

class HelperFTP;
class HelperURL;

/// The way to the customer firm's folder, by FTP or HTTP: open, fetch, close. Each operation has one outcome, perhaps
/// before its call returns. Held by a shared pointer; dropping it ends what is under way without a word.
class CollegamentoRavik : public std::enable_shared_from_this<CollegamentoRavik>
{
public:
    explicit CollegamentoRavik(bool isHTTP) : m_isHTTP(isHTTP) { }
    ~CollegamentoRavik();
    Q_DISABLE_COPY_MOVE(CollegamentoRavik)

    /// A name from a file or a setting may only name a file within its folder.
    static bool isNomeSemplice(const QString &nome);

    /// Logs in, where that is needed. An account without an FTP password gets the agent's file suffix as one.
    void apri(const ProgressListenerPtr &listener);
    /// setDati with the QStringList of the lines of a whole file. It passes through the private folder under the local
    /// name, and does not stay there.
    void leggi(const QString &percorsoRemoto, const QString &nomeLocale, const ProgressListenerPtr &listener);
    /// When the firm wrote the file that was read last, by the clock of this device; where the server doesn't say, when
    /// it was asked for.
    qint64 getScritto() const { return m_scritto; }
    /// Brings a file of a remote folder into the account's picture folder.
    void scaricaImmagine(const QString &cartellaRemota, const QString &nome, const ProgressListenerPtr &listener);
    void chiudi(const ProgressListenerPtr &listener);

private:
    Esito inoltra(const ProgressListenerPtr &listener) { return Esito(weak_from_this()).inoltra(listener); }
    /// The client, with the listener of its next operation.
    std::shared_ptr<HelperFTP> getFTP(const ProgressListenerPtr &listener);

    const bool m_isHTTP;
    std::shared_ptr<HelperFTP> m_ftp;
    std::shared_ptr<HelperURL> m_richiesta;
    qint64 m_scritto = 0;
};
