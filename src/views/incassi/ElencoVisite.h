#pragma once

#include "views/common/CatalogoView.h"
#include "views/incassi/RigheVisite.h"

/// What the list of collections and that of visits share: their records, and how one is deleted.
class ElencoVisite : public common::CatalogoView
{
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(QAbstractItemModel *visite READ getVisite CONSTANT)

public:
    void inizializza() override { m_righe.carica(); }

    QAbstractItemModel *getVisite() { return &m_righe; }
    Q_INVOKABLE void chiediElimina(int riga);

protected:
    explicit ElencoVisite(RigheVisite::Mostra mostra) : m_righe(std::move(mostra)) { }

    std::shared_ptr<Visita> getVisita(int riga) const { return RigheVisite::leggi(m_righe.getId(riga)); }

private:
    RigheVisite m_righe;
};
