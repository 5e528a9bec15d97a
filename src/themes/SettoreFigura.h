#pragma once

#include <QQuickPaintedItem>

/// Shows a sector of a round picture of the theme: from its top, clockwise, as large a part as is asked for.
class SettoreFigura : public QQuickPaintedItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString figura MEMBER m_figura NOTIFY cambiata)
    Q_PROPERTY(QColor tinta MEMBER m_tinta NOTIFY cambiata)
    Q_PROPERTY(double parte MEMBER m_parte NOTIFY cambiata) ///< 0 to 1

public:
    SettoreFigura();
    void paint(QPainter *pennello) override;

Q_SIGNALS:
    void cambiata();

private:
    QString m_figura;
    QColor m_tinta = Qt::white;
    double m_parte = 1;
};
