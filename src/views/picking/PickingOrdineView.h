#pragma once

#include "database/DBObject.h"
#include "views/common/CatalogoView.h"
#include "views/elenco/ModelloElenco.h"

#include <QQmlEngine>

class Ordine;
class RigaOrdine;

/// The lines of an order as the picking list shows them.
class RighePicking : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { TESTO = Qt::UserRole, FOTO, PRESA };

    void setRighe(const ListaDi<RigaOrdine> &righe);
    std::shared_ptr<RigaOrdine> getRiga(int riga) const { return m_righe.value(riga); }
    /// The mark lasts as long as the screen.
    void setPresa(int riga, bool isPresa);

    QHash<int, QByteArray> roleNames() const override { return {{TESTO, "testo"}, {FOTO, "foto"}, {PRESA, "isPresa"}}; }

private:
    int getNumeroRighe() const noexcept override { return int(m_righe.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    ListaDi<RigaOrdine> m_righe;
    QHash<int, bool> m_prese;
};

/// One order to be picked, line by line.
class PickingOrdineView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *righe READ getRighe CONSTANT)

public:
    void inizializza() override;

    QAbstractItemModel *getRighe() { return &m_righe; }
    Q_INVOKABLE void setPresa(int riga, bool isPresa) { m_righe.setPresa(riga, isPresa); }
    Q_INVOKABLE void modifica(int riga);
    Q_INVOKABLE void chiudi() { dispatchEvent(COMPLETE); }

private:
    std::shared_ptr<Ordine> m_ordine; ///< its lines point to it
    RighePicking m_righe;
};
