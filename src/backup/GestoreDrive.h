#pragma once

#include "backup/AccessoDrive.h"
#include "common/file/FileId.h"
#include "common/preferenze/Installazione.h"

class QJsonObject;
struct RichiestaURL;

/// The files of the user's cloud drive. Each operation ends with one report to the listener that was set when it began,
/// and with none once this object is gone.
class GestoreDrive : public QObject
{
public:
    static constexpr VoceInstallazione URL_API{u"DRIVE_URL_API", u"https://www.googleapis.com"};
    CHIAVE_COME(MIMETYPEOCTET, "application/octet-stream");
    CHIAVE_COME(MIMETYPECARTELLA, "application/vnd.google-apps.folder");
    enum TipoRicerca { TIPORICERCAUGUALE = 1, TIPORICERCACOMPRENDE = 2 };

    GestoreDrive();
    void impostaAPI(const AccessoDrive::Parametri &parametri);
    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }

    /// Signs in, which all that follows needs.
    void inizializza();
    // setDati gets a QList<FileId> of what is not in the bin. An empty name matches every title.
    /// Without a folder: in the whole drive.
    void cercaFile(TipoRicerca tipoRicerca, const QString &nome, const QString &idCartella);
    void cercaCartella(const QString &nome);
    // completato
    void creaCartella(const QString &nomeCartella);
    void uploadFile(const QString &file, const QString &titoloDestinazione, const QString &idParent,
                    const QString &mimeType);
    /// Only the whole content replaces the local file.
    void downloadFile(const QString &fileLocale, const QString &id);

private:
    struct Ricerca;
    void elenca(Ricerca ricerca, const ProgressListenerPtr &listener);
    void scarica(const QString &fileLocale, const QJsonObject &descrizione, const ProgressListenerPtr &listener);
    /// Sends a request with a valid token. setDati gets the reply's text, unless that goes to a file. The number of an
    /// error is the status, 0 without one.
    void chiedi(RichiestaURL richiesta, const QString &file, const ProgressListenerPtr &listener,
                bool isRinnovato = false);
    /// The same for a reply in JSON; failures go to the listener.
    void chiediOggetto(const RichiestaURL &richiesta, const ProgressListenerPtr &listener,
                       const std::function<void(const QJsonObject &)> &seguito);

    std::unique_ptr<AccessoDrive> m_accesso;
    ProgressListenerPtr m_listener;
};
