#pragma once

#include <QString>

#include <memory>
#include <optional>

class Ordine;

/// An order on its way to the company. A sender holds one from just before the order goes until it is marked, so that
/// no other run sends it too and an edit made meanwhile is noticed.
class OrdineInInvio
{
public:
    enum class Scopo {
        Invio,
        Conservazione, ///< a sent order that the server's store doesn't have yet
    };

    /// Reads the order again. None when it is gone, no longer waits, or is on its way already.
    static std::unique_ptr<OrdineInInvio> inizia(const QString &id, Scopo scopo = Scopo::Invio);
    ~OrdineInInvio();
    Q_DISABLE_COPY_MOVE(OrdineInInvio)

    /// What is to be sent. Nobody else holds this object.
    const std::shared_ptr<Ordine> &getOrdine() const { return m_ordine; }
    /// The time of the row as its sending began; none for an order that is not on its way.
    static std::optional<qint64> getTsIniziale(const QString &id);

private:
    explicit OrdineInInvio(std::shared_ptr<Ordine> ordine);

    std::shared_ptr<Ordine> m_ordine;
};
