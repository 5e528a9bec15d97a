#pragma once

#include "objects/rapporti/GraphicValue.h"
#include "views/popups/Popup.h"

#include <QVariant>

/// The figures of one series, without those that are 0.
class PopupDettagliRapporto : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by the report")
    Q_PROPERTY(QString titolo MEMBER m_titolo CONSTANT)
    Q_PROPERTY(QVariantList dettagli MEMBER m_dettagli CONSTANT) ///< etichetta, valore

public:
    PopupDettagliRapporto(const QString &titolo, const QList<GraphicValue> &punti);
    static void apriPopupDettagliRapporto(const QString &titolo, const QList<GraphicValue> &punti);

private:
    QString m_titolo;
    QVariantList m_dettagli;
};
