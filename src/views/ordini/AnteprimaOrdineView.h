#pragma once

#include "control/ordini/PaginaAnteprima.h"
#include "views/common/CatalogoView.h"

#include <QVariantAnimation>

/// The pages of the open order's document, one at a time: turned, zoomed and moved. AnteprimaOrdinePage.qml shows the
/// picture where this says, and reports the gestures. Only the page in view is held as a picture.
class AnteprimaOrdineView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(int pagine READ getPagine CONSTANT)
    Q_PROPERTY(int pagina MEMBER m_indice NOTIFY paginaChanged) ///< from 0
    Q_PROPERTY(QVariant immagine READ getImmagine NOTIFY paginaChanged)
    Q_PROPERTY(QSizeF palco MEMBER m_palco WRITE setPalco) ///< the room that a page has
    Q_PROPERTY(QRectF posto READ getPosto NOTIFY postoChanged) ///< where in that room it lies

public:
    // Milliseconds
    static constexpr int DURATA_MOVE_IN = 300;
    static constexpr int DURATA_MOVE_OUT = 200;
    static constexpr int DURATA_CENTER_RESIZE = 200;
    // Times the size at which a page fits
    static constexpr double MARGINE_ERRORE_FIT = 1.15;
    static constexpr double ZOOM = 3;
    // A drag is a swipe from so many times the least speed, which is in points a second
    static constexpr double VELOCITA_MINIMA = 130;
    static constexpr double SWIPE_SPEED = 3;
    static constexpr double SWIPE_SPEED_ZOOM = 8;
    static constexpr int DIREZIONE_AVANTI = 1;
    static constexpr int DIREZIONE_INDIETRO = -1;

    AnteprimaOrdineView();
    void inizializza() override;

    int getPagine() const { return int(m_pagine.size()); }
    QVariant getImmagine() const { return m_immagine; }
    void setPalco(QSizeF palco);
    QRectF getPosto() const { return m_posto; }
    bool isFerma() const { return m_moto.state() == QAbstractAnimation::Stopped; }

    Q_INVOKABLE void avanti() { gira(DIREZIONE_AVANTI); }
    Q_INVOKABLE void indietro() { gira(DIREZIONE_INDIETRO); }
    Q_INVOKABLE void doppioTocco(QPointF punto);
    /// One step of a pinch, about a point.
    Q_INVOKABLE void pizzica(double passo, QPointF punto);
    /// Moves a page that is zoomed.
    Q_INVOKABLE void sposta(QPointF passo);
    /// A finger was lifted after this way, which took so long.
    Q_INVOKABLE void rilascia(QPointF percorso, double millisecondi);

Q_SIGNALS:
    void paginaChanged();
    void postoChanged();

private:
    QRectF getAdattato() const;
    QRectF getIngrandito(double fattore, QPointF punto) const;
    QRectF trattieni(QRectF posto) const;
    void adatta();
    void gira(int direzione);
    void entra();
    void mostra(int indice);
    void muovi(const QRectF &meta, int durata);
    void setPosto(const QRectF &posto);

    QList<PaginaAnteprima> m_pagine;
    QImage m_immagine;
    int m_indice = 0;
    int m_direzione = 0; ///< in which the page is sliding out
    QSizeF m_palco;
    QRectF m_posto;
    bool m_isAdattata = true;
    QVariantAnimation m_moto;
};
