#pragma once

#include "views/popups/Popup.h"

#include <QQmlEngine>

/// The popups that are open, in the order in which they lie over one another. The stage makes their pages.
class GestorePopup : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    static GestorePopup &getInstance();
    static GestorePopup *create(QQmlEngine *, QJSEngine *);

    void apri(std::unique_ptr<Popup> popup);
    /// The one on top, or none.
    Popup *getUltimo() const { return m_aperti.isEmpty() ? nullptr : m_aperti.last(); }

Q_SIGNALS:
    void aperto(Popup *popup, const QUrl &pagina);

private:
    GestorePopup() = default;

    QList<Popup *> m_aperti;
};
