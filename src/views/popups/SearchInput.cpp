#include "views/popups/SearchInput.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "views/common/TentaGui.h"

using D = Definizioni;

SearchInput::SearchInput(Opzioni opzioni)
    : m_opzioni(std::move(opzioni)),
      m_isAutomatica(Preferenze::getPreferenzaBoolean(D::RICERCA_AUTOMATICA_SEARCH_INPUT)), m_isX(m_opzioni.xEnabled),
      m_isBarcode(m_opzioni.barcodeEnabled),
      m_isQr(m_opzioni.qrHandler && Preferenze::getPreferenzaBoolean(D::QR_ABILITATO))
{
    m_pausa.setSingleShot(true);
    m_pausa.setInterval(PAUSA);
    // After a delay, what the user has touched meanwhile is heard first.
    connect(&m_pausa, &QTimer::timeout, this, &SearchInput::finisciPausa, Qt::QueuedConnection);
}

void SearchInput::setText(const QString &text)
{
    if (text == m_text)
        return;
    scrivi(text);
    if (m_isAutomatica)
        m_pausa.start();
}

void SearchInput::mostra(const QString &text)
{
    m_pausa.stop();
    m_ultimoTesto = text;
    scrivi(text);
}

void SearchInput::scrivi(const QString &text)
{
    m_text = text;
    Q_EMIT textChanged();
}

int SearchInput::getSpazio() const
{
    return Properties::getInstance()->isTablet() ? 12 : 5;
}

void SearchInput::cercaManuale()
{
    cerca(true);
    if (m_text.isEmpty())
        setFocus();
}

void SearchInput::cerca(bool isEsplicita)
{
    m_isEsplicita = isEsplicita;
    m_pausa.stop();
    m_ultimoTesto = m_text;
    chiama(m_opzioni.cercaHandler);
    Q_EMIT cercato();
}

/// The row that a finger has found must still be there when it lifts.
void SearchInput::finisciPausa()
{
    if (m_isToccata)
        m_pausa.start();
    else
        lascia();
}

void SearchInput::lascia()
{
    if (isDaCercare())
        cerca(false);
}

void SearchInput::svuota()
{
    setText(QStringLiteral(""));
    if (m_isAutomatica)
        lascia();
    chiama(m_opzioni.xHandler);
}

void SearchInput::chiama(const std::function<void()> &handler)
{
    if (handler)
        tentaGui(parent(), handler);
}
