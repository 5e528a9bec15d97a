#pragma once

#include "common/eccezioni/GestoreEccezioni.h"

#include <QGuiApplication>

/// Reports what nobody caught. Nothing may pass through the event loop.
class Applicazione : public QGuiApplication
{
public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject *destinatario, QEvent *evento) override
    {
        try {
            return QGuiApplication::notify(destinatario, evento);
        } catch (const std::exception &errore) {
            segnala(errore);
            return false;
        }
    }

protected:
    virtual void segnala(const std::exception &errore) { GestoreEccezioni::gestisciEccezioneNascosta(errore); }
};
