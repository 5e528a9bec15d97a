#pragma once

#include "control/clienti/ListaClienti.h"

#include "views/elenco/ModelloElenco.h"

#include <functional>

class Soggetto;

/// The customers that a load found. One is read when its row comes into view; what the row shows of it, the owner of
/// the list says.
class RigheClienti : public ModelloElenco
{
    Q_OBJECT

public:
    using Mostra = std::function<QVariant(const std::shared_ptr<Soggetto> &cliente)>;

    explicit RigheClienti(Mostra mostra);

    void setClienti(std::shared_ptr<ListaClienti> clienti);
    /// None when the customer has gone since.
    std::shared_ptr<Soggetto> getCliente(int riga) const;
    QString getId(int riga) const;
    void rimuovi(const QString &idCliente);

    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "voce"}}; }

Q_SIGNALS:
    /// The customer was deleted after the load; his row goes as soon as the list is at rest.
    void scomparso(const QString &idCliente) const;

private:
    int getNumeroRighe() const noexcept override;
    QVariant getDato(int riga, int ruolo) const override;

    Mostra m_mostra;
    std::shared_ptr<ListaClienti> m_clienti;
};
