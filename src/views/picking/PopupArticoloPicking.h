#pragma once

#include "views/popups/Popup.h"

class RigaOrdine;

/// One line of an order to be picked, with its picture and its quantity. What is typed here is not kept.
class PopupArticoloPicking : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by its screen")
    Q_PROPERTY(QString foto MEMBER m_foto CONSTANT)
    Q_PROPERTY(QString descrizione MEMBER m_descrizione CONSTANT)
    Q_PROPERTY(QString dettagli MEMBER m_dettagli CONSTANT)
    Q_PROPERTY(QString quantita MEMBER m_quantita CONSTANT)

public:
    explicit PopupArticoloPicking(const RigaOrdine &riga);

private:
    QString m_foto;
    QString m_descrizione;
    QString m_dettagli;
    QString m_quantita;
};
