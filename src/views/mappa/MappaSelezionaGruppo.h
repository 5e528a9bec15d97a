#pragma once

#include "views/common/CatalogoView.h"
#include "views/popups/RigheLista.h"

/// Finds the customers of one group. MappaGruppoPage.qml shows it.
class MappaSelezionaGruppo : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *gruppi READ getGruppi CONSTANT)

public:
    void inizializza() override;

    QAbstractItemModel *getGruppi() { return &m_gruppi; }
    Q_INVOKABLE void scegli(const QString &gruppo);

private:
    RigheLista m_gruppi;
};
