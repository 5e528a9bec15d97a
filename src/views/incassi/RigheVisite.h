#pragma once

#include "views/elenco/RighePerId.h"

#include <functional>

class Visita;

/// All visits and collections, the newest first. What a row shows of its own, the owner of the list says.
class RigheVisite : public RighePerId
{
    Q_OBJECT

public:
    using Mostra = std::function<QVariantMap(const Visita &visita)>;

    explicit RigheVisite(Mostra mostra) : m_mostra(std::move(mostra)) { }

    void carica();
    /// As it is stored now; none when it has gone.
    static std::shared_ptr<Visita> leggi(const QString &id);

private:
    QVariant getDato(int riga, int ruolo) const override;

    Mostra m_mostra;
};
