#pragma once

#include <QString>

#include <functional>
#include <memory>

/// Registers the device for push messages, and subscribes it to the topics of the company and of the user's mode. The
/// static part is the flow; an instance is the platform's service. This base is none: it never calls back.
class GestoreNotifichePush
{
public:
    using FunzioneTesto = std::function<void(const QString &)>;
    using Seguito = std::function<void()>;

    virtual ~GestoreNotifichePush() = default;
    static std::shared_ptr<GestoreNotifichePush> getInstance();
    static void setInstance(std::shared_ptr<GestoreNotifichePush> istanza);

    // These two register only where push works and the user has not switched it off.
    static void loginEffettuato(const QString &utente, const QString &azienda = {});
    static void dopoAperturaApp(); ///< at most once an hour
    static void loginEliminato(const QString & /*utente*/, const QString & /*azienda*/ = {}) { }
    /// Gets the token and subscribes the topics. Each step and each failure is told to the function, if there is one.
    static void registraIscriviAsincrono(const FunzioneTesto &messaggio = {});
    /// Keeps a token that is not empty.
    static void salvaToken(const QString &token);

    virtual bool isSupportato() const { return false; }
    // These two call one of their functions.
    virtual void inizializza(const FunzioneTesto & /*onToken*/, const FunzioneTesto & /*onFailure*/) { }
    virtual void rigeneraToken(const FunzioneTesto & /*onToken*/, const FunzioneTesto & /*onFailure*/) { }
    virtual void iscriviTopic(const QString & /*topic*/, const Seguito & /*fatto*/) { }
    virtual void disiscriviTopic(const QString & /*topic*/, const Seguito & /*fatto*/) { }
    /// Who gets the messages that arrive.
    virtual void setFunctionMessaggio(const FunzioneTesto &) { }

private:
    static bool isAbilitato();
    static void iscrivi(const FunzioneTesto &riferisci);

    static inline std::shared_ptr<GestoreNotifichePush> s_istanza;
};
