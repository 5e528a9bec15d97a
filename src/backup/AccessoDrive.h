#pragma once

#include "common/processi/ProgressListener.h"

#include <QMap>
#include <QObject>

/// The user's sign-in to his cloud drive: OAuth 2.0 for installed applications. He consents in the system's browser,
/// which brings the code back to a port of this machine; only this object can redeem it (PKCE). The tokens are kept
/// like passwords, once for the device.
class AccessoDrive : public QObject
{
public:
    struct Parametri
    {
        QString clientId;
        QString clientSecret;
        QString redirectUri; ///< a loopback address; each sign-in adds its port
        QString scopes; ///< parted by blanks

        bool isCompleti() const;
    };

    explicit AccessoDrive(Parametri parametri) : m_parametri(std::move(parametri)) { }

    // Each ends with completato or errore, unless this object goes first.
    /// Asks the user only when there is no stored sign-in, or the provider no longer takes it.
    void accedi(const ProgressListenerPtr &listener);
    /// Fetches a new access token.
    void rinnova(const ProgressListenerPtr &listener);

    static QString getToken();
    /// Or so soon that no request should begin with it.
    static bool isScaduto();

private:
    void chiediConsenso(const ProgressListenerPtr &listener);
    /// The error's number is the status with which the provider refused.
    void chiediToken(QMap<QString, QString> campi, const ProgressListenerPtr &listener);

    Parametri m_parametri;
};
