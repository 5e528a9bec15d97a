#pragma once

#include "views/elenco/ModelloElenco.h"

#include <functional>

class Visita;

/// All visits and collections, the newest first. One is read when its row comes into view; what the row shows of it,
/// the owner of the list says.
class RigheVisite : public ModelloElenco
{
    Q_OBJECT

public:
    using Mostra = std::function<QVariantMap(const Visita &visita)>;

    explicit RigheVisite(Mostra mostra) : m_mostra(std::move(mostra)) { }

    void carica();
    QString getId(int riga) const { return m_id.value(riga); }
    /// As it is stored now; none when it has gone.
    static std::shared_ptr<Visita> leggi(const QString &id);
    void rimuovi(const QString &id);

    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "voce"}}; }

private:
    int getNumeroRighe() const noexcept override { return int(m_id.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    Mostra m_mostra;
    QStringList m_id;
};
