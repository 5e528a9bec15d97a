#pragma once

#include "views/ordini/Firma.h"

#include <QPointer>
#include <QQuickPaintedItem>

/// The surface that a signature is written on, by finger, pen or mouse. A move paints only what it changes.
class TavolettaFirma : public QQuickPaintedItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Firma *firma READ getFirma WRITE setFirma REQUIRED)

public:
    explicit TavolettaFirma(QQuickItem *genitore = nullptr);

    Firma *getFirma() const { return m_firma; }
    void setFirma(Firma *firma) { m_firma = firma; }

    Q_INVOKABLE void appoggia(QPointF punto) { m_firma ? m_firma->appoggia(punto) : void(); }
    Q_INVOKABLE void trascina(QPointF punto);
    void paint(QPainter *pittore) override;

protected:
    void mousePressEvent(QMouseEvent *evento) override { appoggia(evento->position()); }
    void mouseMoveEvent(QMouseEvent *evento) override { trascina(evento->position()); }
    /// The size that counts is the one at which the layout comes to rest.
    void updatePolish() override;

private:
    QPointer<Firma> m_firma;
};
