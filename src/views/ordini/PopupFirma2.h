#pragma once

#include "views/ordini/Firma.h"
#include "views/popups/Popup.h"

/// The customer signs the open order and, where the company asks for it, its sales conditions. The signatures go into
/// the order in memory; a pad that stays empty leaves what the order has.
class PopupFirma2 : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apri")
    Q_PROPERTY(QString titolo MEMBER m_titolo CONSTANT)
    Q_PROPERTY(bool isSecondaFirma MEMBER m_isSecondaFirma CONSTANT)
    Q_PROPERTY(Firma *firma1 READ getFirma1 CONSTANT)
    Q_PROPERTY(Firma *firma2 READ getFirma2 CONSTANT)

public:
    static PopupFirma2 *apri();

    PopupFirma2();

    Firma *getFirma1() { return &m_firma1; }
    Firma *getFirma2() { return &m_firma2; }

    Q_INVOKABLE void ok();
    Q_INVOKABLE void apriCondizioni();

private:
    /// A stroke that begins at the edge of the glass is a phone's back gesture: it must not cost a signature.
    void backButton() override;

    QString m_titolo;
    bool m_isSecondaFirma;
    Firma m_firma1;
    Firma m_firma2;
};

/// The company's sales conditions, to be read before signing.
class PopupCondizioniVendita : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by PopupFirma2")
    Q_PROPERTY(QString text MEMBER m_text CONSTANT)

public:
    PopupCondizioniVendita();

private:
    QString m_text;
};
