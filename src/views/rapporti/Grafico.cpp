#include "views/rapporti/Grafico.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "themes/ZelvoTheme.h"
#include "views/rapporti/Pennello.h"

#include <QDeadlineTimer>
#include <QGuiApplication>
#include <QPainter>
#include <QQuickWindow>
#include <QSGImageNode>

#include <cmath>

namespace {
constexpr int SERIE_MINIME_PER_FETTA = 64; ///< a usual chart never shows half drawn, however slow the device
constexpr int DURATA_FETTA = 8; ///< milliseconds
constexpr double STACCO_ETICHETTE = 8;

/// A whole pixel of the picture, for a line that must be sharp.
double suPixel(const QPainter &pittore, double posto)
{
    const double densita = pittore.device()->devicePixelRatio();
    return std::floor(posto * densita) / densita;
}

double getSpessoreGriglia(const QPainter &pittore)
{
    return std::max(suPixel(pittore, 1), 1 / pittore.device()->devicePixelRatio());
}
} // namespace

Grafico::Grafico(QQuickItem *genitore) : QQuickItem(genitore)
{
    setFlag(ItemHasContents);
    connect(this, &QQuickItem::widthChanged, this, &QQuickItem::polish);
    connect(this, &QQuickItem::heightChanged, this, &QQuickItem::polish);
    m_seguito.setSingleShot(true);
    m_seguito.callOnTimeout(this, &Grafico::disegnaAltreSerie);
}

void Grafico::setRighe(RigheSerie *righe)
{
    if (m_righe)
        m_righe->disconnect(this);
    m_righe = righe;
    if (righe)
        connect(righe, &RigheSerie::daRidisegnare, this, &QQuickItem::polish);
    polish();
}

void Grafico::updatePolish()
{
    if (m_righe)
        drawCharts(m_righe->getRighe());
}

void Grafico::itemChange(ItemChange cambiamento, const ItemChangeData &dato)
{
    if (cambiamento == ItemDevicePixelRatioHasChanged)
        polish();
    QQuickItem::itemChange(cambiamento, dato);
}

void Grafico::drawCharts(const QList<std::shared_ptr<SoggettoRapporto>> &serie)
{
    update();
    m_immagine = {};
    m_daDisegnare.clear();
    m_scala = ScalaGrafico(serie);
    if (!m_scala.isDisegnabile() || size().isEmpty())
        return;

    const double ingrandimento = mapRectToScene({0, 0, 1, 1}).width();
    const double densita = (window() ? window()->effectiveDevicePixelRatio() : 1) * ingrandimento;
    m_immagine = QImage((size() * densita).toSize(), QImage::Format_RGB32);
    if (m_immagine.isNull())
        return;
    m_immagine.setDevicePixelRatio(densita);
    m_immagine.fill(QColor(ZelvoTheme::getInstance().getCardColor()));
    disegnaGriglia();

    std::ranges::copy_if(serie, std::back_inserter(m_daDisegnare), &SoggettoRapporto::isVisibile);
    disegnaAltreSerie();
}

/// The labels stand left of the chart and below it, where no curve runs over them.
void Grafico::disegnaGriglia()
{
    QFont carattere = QGuiApplication::font();
    carattere.setPixelSize(width() < 600 ? 11 : 13);
    carattere.setStyleStrategy(QFont::NoSubpixelAntialias);
    QPainter pittore(&m_immagine);
    pittore.setFont(carattere);
    pittore.setPen(ZelvoTheme::getInstance().getTextColor());

    const QFontMetricsF misure(carattere);
    QMarginsF margini(0, misure.height() / 2, 0, misure.height() / 2);
    if (PreferenzeStatiche::isLineeOrizzontali) {
        for (const double livello : m_scala.getLivelli()) {
            const double larghezza = misure.horizontalAdvance(HelperNumber::rappresenta(livello, 0));
            margini.setLeft(std::max(margini.left(), std::ceil(larghezza) + STACCO_ETICHETTE));
        }
    }
    if (PreferenzeStatiche::isLineeVerticali)
        margini.setBottom(misure.height() + STACCO_ETICHETTE);
    m_scala.setArea(boundingRect().marginsRemoved(margini));

    if (PreferenzeStatiche::isLineeVerticali)
        disegnaColonne(pittore);
    if (PreferenzeStatiche::isLineeOrizzontali)
        disegnaLivelli(pittore);
}

void Grafico::disegnaLivelli(QPainter &pittore) const
{
    const ZelvoTheme &tema = ZelvoTheme::getInstance();
    const QRectF area = m_scala.getArea();
    const double altezza = pittore.fontMetrics().height();
    double libero = height() + altezza;
    // From below, so that the zero keeps its label where there is no room for all.
    const QList<double> livelli = m_scala.getLivelli();
    for (auto livello = livelli.crbegin(); livello != livelli.crend(); ++livello) {
        const double y = suPixel(pittore, m_scala.getY(*livello));
        pittore.fillRect(QRectF(area.left(), y, area.width(), getSpessoreGriglia(pittore)),
                         QColor(*livello == 0 ? tema.getFaintColor() : tema.getLineColor()));
        if (y > libero)
            continue;
        pittore.drawText(QRectF(0, y - altezza / 2, area.left() - STACCO_ETICHETTE, altezza),
                         Qt::AlignRight | Qt::AlignVCenter | Qt::TextDontClip, HelperNumber::rappresenta(*livello, 0));
        libero = y - altezza;
    }
}

void Grafico::disegnaColonne(QPainter &pittore) const
{
    constexpr double LARGHEZZA_MASSIMA = 120;
    const QList<GraphicValue> &colonne = m_scala.getColonne();
    const QRectF area = m_scala.getArea();
    const QFontMetricsF misure(pittore.font());
    double larghezza = 0;
    for (const GraphicValue &colonna : colonne)
        larghezza = std::max(larghezza, std::min(misure.horizontalAdvance(colonna.label), LARGHEZZA_MASSIMA));
    // Where they would touch, only every second or third column has its label.
    const auto ogni = qsizetype(std::ceil((larghezza + STACCO_ETICHETTE) / std::max(m_scala.getPassoColonne(), 0.1)));

    for (qsizetype i = 0; i < colonne.size(); ++i) {
        const double x = suPixel(pittore, m_scala.getX(i));
        pittore.fillRect(QRectF(x, area.top(), getSpessoreGriglia(pittore), area.height()),
                         QColor(ZelvoTheme::getInstance().getLineColor()));
        if (i % ogni != 0)
            continue;
        const QString testo = misure.elidedText(colonne.at(i).label, Qt::ElideRight, LARGHEZZA_MASSIMA);
        const double suaLarghezza = misure.horizontalAdvance(testo);
        pittore.drawText(QPointF(std::max(0.0, std::min(x - suaLarghezza / 2, width() - suaLarghezza)),
                                 area.bottom() + STACCO_ETICHETTE + misure.ascent()),
                         testo);
    }
}

void Grafico::disegnaAltreSerie()
{
    if (isCompleto())
        return;
    const Pennello pennello(m_immagine, Preferenze::getPreferenzaUInt(Definizioni::RAPPORTI_ANTIALIAS) > 0);
    const QDeadlineTimer scadenza(DURATA_FETTA);
    for (int fatte = 0; !isCompleto() && (fatte < SERIE_MINIME_PER_FETTA || !scadenza.hasExpired()); ++fatte) {
        const std::shared_ptr<const SoggettoRapporto> serie = m_daDisegnare.takeFirst();
        const QList<GraphicValue> &punti = serie->graphicValues;
        if (PreferenzeStatiche::isLinea)
            pennello.traccia(m_scala.getCurva(punti), LINE_THICKNESS, serie->color);
        for (qsizetype i = 0; PreferenzeStatiche::isPallinoStatistiche && i < punti.size(); ++i)
            pennello.disco({m_scala.getX(i), m_scala.getY(punti.at(i).value)}, DOT_THICKNESS, serie->color);
    }
    if (!isCompleto())
        m_seguito.start();
    update();
}

QSGNode *Grafico::updatePaintNode(QSGNode *vecchio, UpdatePaintNodeData *)
{
    delete vecchio;
    if (m_immagine.isNull())
        return nullptr;
    QSGImageNode *nodo = window()->createImageNode();
    nodo->setTexture(window()->createTextureFromImage(m_immagine));
    nodo->setOwnsTexture(true);
    nodo->setSourceRect(m_immagine.rect());
    nodo->setRect({{}, m_immagine.deviceIndependentSize()});
    return nodo;
}
