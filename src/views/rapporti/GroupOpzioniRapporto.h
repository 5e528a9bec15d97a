#pragma once

#include "views/popups/PopupFumetto.h"

/// The switches that say how charts are drawn. Each change is stored at once, for all reports.
class GroupOpzioniRapporto : public PopupFumetto
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by the report")
    Q_PROPERTY(QVariantList opzioni READ getOpzioni CONSTANT) ///< nome, etichetta, isAccesa

public:
    explicit GroupOpzioniRapporto(QObject *origine);

    static QVariantList getOpzioni();
    Q_INVOKABLE void imposta(int opzione, bool isAccesa);

Q_SIGNALS:
    void change();
};
