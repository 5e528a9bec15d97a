#pragma once

#include "views/common/CatalogoView.h"
#include "views/modulo/Modulo.h"

#include <QColor>

/// The theme's two colours and the shape of the large tiles, with a preview. Only its save button stores and applies
/// them. TemiPage.qml shows it.
class TemiView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(Modulo *modulo READ getModulo CONSTANT)
    Q_PROPERTY(QColor primo READ getPrimo NOTIFY cambiato)
    Q_PROPERTY(QColor sfondo READ getSfondo NOTIFY cambiato)
    Q_PROPERTY(bool isRotondi MEMBER m_isRotondi NOTIFY cambiato)

public:
    TemiView();
    void inizializza() override;

    Modulo *getModulo() { return &m_modulo; }
    quint32 getPrimo() const { return m_modulo.getCampo(u"foreground").getValore().toUInt(); }
    quint32 getSfondo() const { return m_modulo.getCampo(u"background").getValore().toUInt(); }

    Q_INVOKABLE void salva();

Q_SIGNALS:
    void cambiato();

private:
    Modulo m_modulo;
    bool m_isRotondi = false;
};
