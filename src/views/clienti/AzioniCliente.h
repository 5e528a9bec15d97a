#pragma once

#include "common/preferenze/Chiave.h"

#include <QVariantList>

class Soggetto;

/// A button of the customer record, as its page sees it.
class AzioneCliente
{
    Q_GADGET
    Q_PROPERTY(QString nome MEMBER nome)
    Q_PROPERTY(QString testo MEMBER testo)
    Q_PROPERTY(QString icona MEMBER icona)
    Q_PROPERTY(bool isAttiva MEMBER isAttiva)

public:
    QString nome;
    QString testo;
    QString icona;
    bool isAttiva = true;
};

/// The buttons that lead from a customer to the work done for it.
class AzioniCliente
{
public:
    CHIAVE_COME(ORDINE, "ordine");
    CHIAVE_COME(ESTRATTO, "estratto");
    CHIAVE_COME(RAPPORTI, "rapporti");
    CHIAVE_COME(SEDI, "sedi");
    CHIAVE_COME(ALLEGATI, "allegati");
    CHIAVE_COME(WEB, "web");
    CHIAVE_COME(SCHEDA, "scheda");

    /// AzioneCliente values: those that are there for this customer, in the order of the screen.
    static QVariantList getAzioni(const Soggetto &cliente);
    /// The button is there for this customer, and can be pressed now.
    static bool isPossibile(const QString &nome, const Soggetto &cliente);
};
