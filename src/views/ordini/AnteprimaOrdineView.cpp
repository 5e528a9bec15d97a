#include "views/ordini/AnteprimaOrdineView.h"

#include "control/ordini/Ordini.h"
#include "views/Schermate.h"
#include "views/common/TentaGui.h"

SCHERMATA(AnteprimaOrdineView, "AnteprimaOrdinePage");

AnteprimaOrdineView::AnteprimaOrdineView()
{
    m_moto.setEasingCurve(QEasingCurve::OutQuad);
    connect(&m_moto, &QVariantAnimation::valueChanged, this, [this](const QVariant &posto) {
        if (!isFerma())
            setPosto(posto.toRectF());
    });
    connect(&m_moto, &QVariantAnimation::finished, this, [this] {
        if (m_direzione != 0)
            tentaGui(this, [this] { entra(); });
    });
}

void AnteprimaOrdineView::inizializza()
{
    m_pagine = Ordini::anteprima();
    if (!m_pagine.isEmpty())
        mostra(0);
}

void AnteprimaOrdineView::mostra(int indice)
{
    m_immagine = m_pagine.at(indice).getImmagine();
    m_indice = indice;
    Q_EMIT paginaChanged();
}

void AnteprimaOrdineView::setPalco(QSizeF palco)
{
    m_palco = palco;
    m_moto.stop();
    m_direzione = 0;
    m_isAdattata = true;
    setPosto(getAdattato());
}

QRectF AnteprimaOrdineView::getAdattato() const
{
    const QSizeF foglio = m_immagine.isNull() ? PaginaAnteprima::DIMENSIONI : m_immagine.size();
    const QSizeF misura = foglio.scaled(m_palco.expandedTo({0, 0}), Qt::KeepAspectRatio);
    return QRect(int((m_palco.width() - misura.width()) / 2), int((m_palco.height() - misura.height()) / 2),
                 int(misura.width()), int(misura.height()));
}

/// What lies under the point stays there.
QRectF AnteprimaOrdineView::getIngrandito(double fattore, QPointF punto) const
{
    return trattieni({punto + (m_posto.topLeft() - punto) * fattore, m_posto.size() * fattore});
}

/// A page can't be pushed out of sight: where it is larger than its room it covers it, where smaller it is centred.
QRectF AnteprimaOrdineView::trattieni(QRectF posto) const
{
    const auto entro = [](double inizio, double avanzo) {
        return avanzo >= 0 ? avanzo / 2 : std::clamp(inizio, avanzo, 0.0);
    };
    posto.moveTo(entro(posto.x(), m_palco.width() - posto.width()),
                 entro(posto.y(), m_palco.height() - posto.height()));
    return posto;
}

void AnteprimaOrdineView::adatta()
{
    m_isAdattata = true;
    if (m_posto != getAdattato()) // else a pinch that begins with a tremor would have to wait
        muovi(getAdattato(), DURATA_CENTER_RESIZE);
}

void AnteprimaOrdineView::gira(int direzione)
{
    if (m_direzione != 0) // who leafs quickly loses no page
        entra();
    m_direzione = direzione;
    QRectF fuori = m_posto;
    fuori.moveLeft(direzione == DIREZIONE_AVANTI ? -m_posto.width() : m_palco.width());
    muovi(fuori, DURATA_MOVE_OUT);
}

/// The next page comes from the other side. Past the last or the first, the same one comes back.
void AnteprimaOrdineView::entra()
{
    int lato = std::exchange(m_direzione, 0);
    if (const int nuova = m_indice + lato; nuova >= 0 && nuova < getPagine())
        mostra(nuova);
    else
        lato = -lato;
    m_isAdattata = true;
    QRectF fuori = getAdattato();
    fuori.moveLeft(lato == DIREZIONE_AVANTI ? m_palco.width() : -fuori.width());
    setPosto(fuori);
    muovi(getAdattato(), DURATA_MOVE_IN);
}

void AnteprimaOrdineView::doppioTocco(QPointF punto)
{
    if (!isFerma() || m_posto.isEmpty())
        return;
    if (std::exchange(m_isAdattata, false))
        muovi(getIngrandito(ZOOM * getAdattato().width() / m_posto.width(), punto), DURATA_CENTER_RESIZE);
    else
        adatta();
}

void AnteprimaOrdineView::pizzica(double passo, QPointF punto)
{
    const double adattata = getAdattato().width();
    const double nuova = m_posto.width() * passo;
    if (!isFerma() || passo == 1 || nuova > ZOOM * adattata)
        return;
    if (nuova < adattata)
        return adatta();
    m_isAdattata = m_isAdattata && nuova <= MARGINE_ERRORE_FIT * adattata;
    setPosto(getIngrandito(passo, punto));
}

void AnteprimaOrdineView::sposta(QPointF passo)
{
    if (isFerma() && !m_isAdattata)
        setPosto(trattieni(m_posto.translated(passo)));
}

void AnteprimaOrdineView::rilascia(QPointF percorso, double millisecondi)
{
    const double strada = std::abs(percorso.x());
    const double minima = VELOCITA_MINIMA * (m_isAdattata ? SWIPE_SPEED : SWIPE_SPEED_ZOOM);
    if (strada > std::abs(percorso.y()) && strada * 1000 > minima * millisecondi)
        gira(percorso.x() < 0 ? DIREZIONE_AVANTI : DIREZIONE_INDIETRO);
}

void AnteprimaOrdineView::muovi(const QRectF &meta, int durata)
{
    m_moto.stop();
    m_moto.setDuration(durata);
    m_moto.setKeyValues({{0, m_posto}, {1, meta}});
    m_moto.start();
}

void AnteprimaOrdineView::setPosto(const QRectF &posto)
{
    m_posto = posto;
    Q_EMIT postoChanged();
}
