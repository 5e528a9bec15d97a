#pragma once

#include "views/rapporti/RigheSerie.h"
#include "views/rapporti/ScalaGrafico.h"

#include <QImage>
#include <QQuickItem>
#include <QTimer>

/// The line chart of a report: one picture, drawn for the screen's own density. Thousands of series take several
/// frames, and the window answers between them.
class Grafico : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RigheSerie *serie MEMBER m_righe WRITE setRighe)

public:
    static constexpr double LINE_THICKNESS = 3;
    static constexpr double DOT_THICKNESS = 5; ///< a dot's radius

    explicit Grafico(QQuickItem *genitore = nullptr);

    /// Draws them from now on, and again when they say so.
    void setRighe(RigheSerie *righe);
    /// Starts the picture anew, with the options as they are now.
    void drawCharts(const QList<std::shared_ptr<SoggettoRapporto>> &serie);

    const QImage &getImmagine() const { return m_immagine; }
    const ScalaGrafico &getScala() const { return m_scala; }
    bool isCompleto() const { return m_daDisegnare.isEmpty(); }

protected:
    void updatePolish() override;
    void itemChange(ItemChange cambiamento, const ItemChangeData &dato) override;
    QSGNode *updatePaintNode(QSGNode *vecchio, UpdatePaintNodeData *) override;

private:
    void disegnaGriglia();
    void disegnaLivelli(QPainter &pittore) const;
    void disegnaColonne(QPainter &pittore) const;
    void disegnaAltreSerie();

    QPointer<RigheSerie> m_righe;
    ScalaGrafico m_scala;
    QImage m_immagine;
    QList<std::shared_ptr<SoggettoRapporto>> m_daDisegnare;
    QTimer m_seguito;
};
