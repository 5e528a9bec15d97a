#pragma once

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
    /// AzioneCliente values: those that are there for this customer, in the order of the screen.
    static QVariantList getAzioni(const Soggetto &cliente);
    /// The event of the button's screen, "" for one that stays on the record.
    static QString getEvento(const QString &nome);
};
