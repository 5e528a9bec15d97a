#pragma once

#include <QString>

#include <memory>
#include <optional>

class Ordine;
class Visita;

/// An order on its way to the company. A sender holds one from just before the order goes until it is marked, so that
/// no other run sends it too and an edit made meanwhile is noticed.
class OrdineInInvio
{
public:
    enum class Scopo {
        Invio,
        Conservazione, ///< a sent order that the server's store doesn't have yet
    };

    /// How an order was as its sending began.
    struct Partenza
    {
        qint64 ts; ///< of its row
        QString allegati; ///< the fingerprint of those that go along
    };

    /// Reads the order again. None when it is gone, no longer waits, or is on its way already.
    static std::unique_ptr<OrdineInInvio> inizia(const QString &id, Scopo scopo = Scopo::Invio);
    ~OrdineInInvio();
    Q_DISABLE_COPY_MOVE(OrdineInInvio)

    /// What is to be sent. Nobody else holds this object.
    const std::shared_ptr<Ordine> &getOrdine() const { return m_ordine; }
    /// None for an order that is not on its way.
    static std::optional<Partenza> getPartenza(const QString &id);
    /// The order's visit, if its photo and document go along with the order; else none.
    static std::shared_ptr<Visita> getVisitaAllegata(const Ordine &ordine);

private:
    explicit OrdineInInvio(std::shared_ptr<Ordine> ordine);

    std::shared_ptr<Ordine> m_ordine;
};
