#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

#include <functional>

class QJsonObject;

/// The one place that knows the servers of the service: where each request goes, who asks, and how the answer is read.
/// The server that serves a company is chosen by settings or told by the service itself.
class GestoreServer
{
public:
    /// Adds the debugger's query to the addresses of the service.
    static inline bool isDebug = false;

    /// Chooses the server for a company and asks the service, once for each change of company, whether it has another
    /// one. A changed server reloads the settings.
    static void aggiornaServer(const QString &idAzienda);
    /// Asks anew, for a company may move. completato when the answer has come or none will.
    static void chiediServer(const ProgressListenerPtr &listener, const QString &idAzienda = getAziendaCorrente());
    /// The servers that orders can be sent through, by number.
    static QStringList getVectorServerInvio();

    /// False while the company may have left the server where its users log in.
    static bool isAccessoCerto();
    static QString getUrlAllegati() { return getUrl("catalogo/allegati/"); }
    static QString getUrlAutenticazione();
    static QString getUrlAzienda(bool isRuntimeDebug);
    static QString getUrlBackup();
    static QString getUrlDisponibilita() { return getUrl("catalogo/disponibilita/"); }
    static QString getUrlEccezioni(bool isRuntimeDebug);
    static QString getUrlExtra() { return getUrl("catalogo/extra/"); }
    static QString getUrlInvio();
    static QString getUrlRestore();
    static QString getUrlStatoOrdini() { return getUrl("catalogo/stato_ordini/"); }
    static QString getUrlStoricoOrdini();
    static QString getUrlSyncFile() { return getUrl("catalogo/sync_file/"); }
    static QString getUrlVisita() { return getUrl("catalogo/send_visita/"); }
    static QString getUrlWellknown() { return getUrl("velmora.wellknown"); }
    /// The company's folder. One that lies on the service's own server moves with the chosen server.
    static QString getUrlBase();
    /// The company's page in the document service. It holds the password: only the web view may have it.
    static QString getUrlDocmiraAutenticato();

    static QString getAziendaCorrente();
    /// A company as a number, which a backup bears in its header. 0: none.
    static qint32 getMarchio(const QString &azienda);
    /// Appends the fields that tell the service who asks.
    static void aggiungiParametriAutenticazione(QStringList &chiavi, QStringList &valori);
    /// Posts the fields, with those that tell who asks, and calls one of the functions later. The description names the
    /// reply in error texts.
    static void getRichiestaJsonGenerica(const QString &url, QStringList chiavi, QStringList valori,
                                         const QString &descrizione,
                                         const std::function<void(const QJsonObject &)> &suDati,
                                         const std::function<void(const Errore &)> &suErrore);

private:
    /// A path on the chosen server.
    static QString getUrl(const char *percorso);
};
