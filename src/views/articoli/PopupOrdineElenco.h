#pragma once

#include "views/popups/Popup.h"

#include <memory>

class OrdineElenco;

/// Orders the whole list of the catalogue: shows how far that is, and then what came of it.
class PopupOrdineElenco : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(QString text MEMBER m_text NOTIFY finito)
    Q_PROPERTY(bool isInCorso MEMBER m_isInCorso NOTIFY finito)
    Q_PROPERTY(int percentuale MEMBER m_percentuale NOTIFY avanzato)

public:
    PopupOrdineElenco();

    void avvia(const QString &quantita);
    /// Stops the work while it lasts; after that, closes.
    Q_INVOKABLE void premi();

Q_SIGNALS:
    void avanzato();
    void finito();

private:
    void backButton() override { premi(); }
    void concludi(const QString &testo);

    std::shared_ptr<OrdineElenco> m_giro;
    QString m_text;
    int m_percentuale = 0;
    bool m_isInCorso = true;
};
