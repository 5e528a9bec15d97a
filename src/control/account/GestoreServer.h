#pragma once

#include "common/eccezioni/Errore.h"

#include <QStringList>

#include <functional>

class QJsonObject;

/// The company's server: who asks it, and how it answers.
class GestoreServer
{
public:
    static QString getAziendaCorrente();

    /// Posts the fields, with those that tell who asks, and calls one of the functions later. The description names the
    /// reply in error texts.
    static void getRichiestaJsonGenerica(const QString &url, QStringList chiavi, QStringList valori,
                                         const QString &descrizione,
                                         const std::function<void(const QJsonObject &)> &suDati,
                                         const std::function<void(const Errore &)> &suErrore);
};
