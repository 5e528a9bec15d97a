#pragma once

#include "views/clienti/RigheClienti.h"
#include "views/popups/Popup.h"

#include <QPointer>

class Soggetto;

/// A screen that has the user choose a customer.
class IRicercaClientiCaller
{
public:
    virtual ~IRicercaClientiCaller() = default;
    virtual void setCliente(const std::shared_ptr<Soggetto> &cliente) = 0;
    /// The user wants a customer who is not there yet.
    virtual void pushNuovoClienteView() { }
};

/// Chooses one of the stored customers.
class PopupRicercaClienti : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(QAbstractItemModel *clienti READ getClienti CONSTANT)
    Q_PROPERTY(bool isNuovoPossibile MEMBER m_isNuovoPossibile CONSTANT)
    Q_PROPERTY(QString invito READ getInvito CONSTANT)

public:
    enum Opzione {
        NESSUNA = 0,
        SOLO_LETTURA = 1, ///< without the button for a new customer
        SOLO_GEOLOCALIZZATI = 2, ///< only customers whose place on the map is known
    };

    /// The caller is the screen in view.
    static void apri(IRicercaClientiCaller *caller, int opzioni = NESSUNA);

    PopupRicercaClienti(IRicercaClientiCaller *caller, int opzioni);

    QAbstractItemModel *getClienti() { return &m_clienti; }
    /// What the empty search says. It takes over from the list of customers: while that is sorted by town, it looks at
    /// towns, and it finds only customers of the group and the agent that are chosen there.
    static QString getInvito();
    Q_INVOKABLE void cerca(const QString &testo);
    Q_INVOKABLE void scegli(int riga);
    Q_INVOKABLE void nuovo();

private:
    IRicercaClientiCaller *m_caller;
    QPointer<QObject> m_schermata; ///< the caller lives as long as this
    bool m_isNuovoPossibile;
    bool m_filtraGeolocalizzati;
    RigheClienti m_clienti;
};
