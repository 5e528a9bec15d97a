#pragma once

#include "common/processi/Esito.h"

#include <QString>

#include <optional>

/// Finds out whether the maker has published a newer version, and hands its package to the platform's updater. One
/// object serves one check and its download, and is held by a shared pointer; what is under way holds it too.
///
/// A failure is reported silently and ends with completato; only a package that is gone after its download is an
/// errore.
class HelperUpdate : public std::enable_shared_from_this<HelperUpdate>
{
public:
    /// What replaces the running application with a package.
    struct Installatore
    {
        QString estensione; ///< of its packages, with the dot
        /// It must refuse, by throwing, a package of another application or without the signature of our publisher:
        /// nothing else stands between a download and its running.
        std::function<void(const QString &pacchetto, const QString &versione)> installa;
    };
    /// None where the platform has no updater that checks the signature.
    static inline std::optional<Installatore> installatore;
    static bool isSupportato() { return installatore.has_value(); }

    virtual ~HelperUpdate() = default;

    /// None leaves the present one.
    void setListener(const ProgressListenerPtr &listener);
    /// setDati gets a newer version as a QString, like 01.02.10. Without one the listener hears nothing.
    void controllaAggiornamento();
    /// When the last attempt at the same package did not bring the new version, the browser gets its address instead.
    void scaricaAggiornamento();

protected:
    /// The file is there only when it came whole.
    virtual void scarica(const QString &file, const QString &url, const ProgressListenerPtr &listener);

private:
    /// The listener of a download: the step follows its success, and any failure ends the flow.
    Esito poi(std::function<void()> passo);
    void rinuncia(const std::exception &errore);
    void confronta(const QString &descrittore);

    ProgressListenerPtr m_listener = Esito();
    QString m_nuovaVersione; ///< as the descriptor writes it
    QString m_urlRuntime; ///< of the package; empty until a newer version is found
};
