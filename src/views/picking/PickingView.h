#pragma once

#include "views/common/CatalogoView.h"
#include "views/ordini/RigheOrdini.h"

/// The orders whose goods can be picked. The picking screens only show: they store nothing.
class PickingView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *ordini READ getOrdini CONSTANT)

public:
    CHIAVE_COME(GO_PICKING_ORDINE, "goPickingOrdine");

    void inizializza() override;

    QAbstractItemModel *getOrdini() { return &m_ordini; }
    Q_INVOKABLE void apri(int riga);

private:
    RigheOrdini m_ordini;
};
