#pragma once

#include "views/popups/Popup.h"

#include <QPointer>
#include <QQmlEngine>

/// The popups that are open, in the order in which they lie over one another. The stage makes their pages.
class GestorePopup : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QObject *fumetto MEMBER m_fumetto)

public:
    static GestorePopup &getInstance();
    static GestorePopup *create(QQmlEngine *, QJSEngine *);

    void apri(std::unique_ptr<Popup> popup);
    /// The one on top, or none.
    Popup *getUltimo() const { return m_aperti.isEmpty() ? nullptr : m_aperti.last(); }
    /// The back key: closes what lies on top. False when nothing is open.
    bool indietro();

Q_SIGNALS:
    void aperto(Popup *popup, const QUrl &pagina);

private:
    GestorePopup() = default;

    QList<Popup *> m_aperti;
    QPointer<QObject> m_fumetto; ///< the callout that is open, over every popup
};
