#pragma once

#include "views/common/CatalogoView.h"
#include "views/elenco/RigheDi.h"

#include <QSet>

class Ordine;
class RigaOrdine;

/// One order to be picked, line by line. What is marked as taken is so as long as the screen.
class PickingOrdineView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *righe READ getRighe CONSTANT)

public:
    PickingOrdineView();

    void inizializza() override;

    QAbstractItemModel *getRighe() { return &m_righe; }
    Q_INVOKABLE void setPresa(int riga, bool isPresa);
    Q_INVOKABLE void modifica(int riga);
    Q_INVOKABLE void chiudi() { dispatchEvent(COMPLETE); }

private:
    std::shared_ptr<Ordine> m_ordine; ///< its lines point to it
    RigheDi<RigaOrdine> m_righe;
    QSet<const RigaOrdine *> m_prese;
};
