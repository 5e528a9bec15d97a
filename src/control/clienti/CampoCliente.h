#pragma once

#include "common/preferenze/Chiave.h"

class Soggetto;

/// A text field of a customer by the key of its label, which also completes the names of the field's settings.
struct CampoCliente
{
    Chiave chiave;
    const QString &(Soggetto::*leggi)() const;
    void (Soggetto::*scrivi)(const QString &);

    /// The key must be one of a customer's fields.
    static const CampoCliente &get(QStringView chiave);
    static const QString &getValore(const Soggetto &cliente, QStringView chiave);
};
