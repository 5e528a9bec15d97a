#pragma once

#include "views/NavigatorData.h"

#include <QQmlEngine>

#include <memory>

namespace common {

/// The base of every screen. A screen holds what is shown and its rules; its page only lays that out. It moves the user
/// on by events that the navigator knows, and every way back, the button or the key, ends in goBack().
class CatalogoView : public QObject
{
    Q_OBJECT

public:
    CHIAVE_COME(COMPLETE, "complete"); ///< the event that leads back

    // The navigator calls these; a screen overrides what it needs.
    /// Once, before the page is made: the data of the other screens is there.
    virtual void inizializza() { }
    /// Each time the screen comes into view: first, and again when what covered it has gone.
    virtual void mostrata() { }
    /// Each time the screen has come to rest in view.
    virtual void transizioneCompletata() { }
    /// The back button or the back key. A screen that has something to save or to ask does it here first.
    virtual void goBack() { dispatchEvent(COMPLETE); }

    void setData(std::shared_ptr<NavigatorData> data) { m_data = std::move(data); }

    /// Moves the user on. An event that has no way from this screen changes nothing.
    void dispatchEvent(const QString &nome) { Q_EMIT evento(nome, false); }

Q_SIGNALS:
    void evento(const QString &nome, bool isUscita);

protected:
    /// Moves the user on and leaves: the next screen takes the place of this one.
    void esciCon(const QString &nome) { Q_EMIT evento(nome, true); }
    /// What the screens leave for one another.
    NavigatorData &data() { return *m_data; }

private:
    std::shared_ptr<NavigatorData> m_data = std::make_shared<NavigatorData>();
};

} // namespace common
