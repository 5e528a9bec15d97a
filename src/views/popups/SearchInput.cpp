#include "views/popups/SearchInput.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "views/common/TentaGui.h"

using D = Definizioni;

SearchInput::SearchInput(Opzioni opzioni)
    : m_opzioni(std::move(opzioni)),
      m_isAutomatica(Preferenze::getPreferenzaBoolean(D::RICERCA_AUTOMATICA_SEARCH_INPUT, true)),
      m_isX(m_opzioni.xEnabled), m_isBarcode(m_opzioni.barcodeEnabled),
      m_isQr(Preferenze::getPreferenzaBoolean(D::QR_ABILITATO))
{ }

void SearchInput::setText(const QString &text)
{
    if (text == m_text)
        return;
    m_text = text;
    Q_EMIT textChanged();
    if (m_isAutomatica)
        cercaManuale();
}

int SearchInput::getSpazio() const
{
    return Properties::getInstance()->isTablet() ? 12 : 5;
}

void SearchInput::cercaManuale()
{
    m_ultimoTesto = m_text;
    chiama(m_opzioni.cercaHandler);
}

void SearchInput::lascia()
{
    if (m_text != m_ultimoTesto)
        cercaManuale();
}

void SearchInput::svuota()
{
    setText(QStringLiteral(""));
    chiama(m_opzioni.xHandler);
}

void SearchInput::leggiBarcode()
{
    chiama(m_opzioni.barcodeHandler);
}

void SearchInput::leggiQr()
{
    chiama(m_opzioni.qrHandler);
}

void SearchInput::chiama(const std::function<void()> &handler)
{
    if (handler)
        tentaGui(parent(), handler);
}
