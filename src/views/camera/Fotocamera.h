#pragma once

#include "themes/PerPagine.h"

#include <functional>
#include <memory>

class QVideoSink;
Q_MOC_INCLUDE(<QVideoSink>)

/// The device's camera: whether it may be used, its moving picture, and a photo of that. Mirino.qml shows the picture.
class Fotocamera : public QObject, public PerPagine<Fotocamera>
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    enum class Permesso { NonDeterminato, DaSpiegare, Autorizzato, Negato, Limitato, Sconosciuto };

    static Fotocamera &getInstance();
    /// Ports and tests put their own in its place, before a page shows it.
    static void setInstance(std::unique_ptr<Fotocamera> istanza);

    /// Throws when the system can't tell.
    virtual bool isSupportata() = 0;
    virtual Permesso getPermesso() = 0;
    /// Has the system ask the user; the answer comes once.
    virtual void richiediPermesso(std::function<void(Permesso)> risposta) = 0;

    /// Sends its frames there for as long as the sink lives.
    Q_INVOKABLE virtual void accendi(QVideoSink *schermo) = 0;
    /// Writes what it sees into a JPEG file, and never into the device's photo library.
    virtual void scatta(const QString &file) = 0;

Q_SIGNALS:
    void scattata(const QString &file);
    /// It did not start, or took no photo.
    void guasta();
};
