#pragma once

#include "views/popups/Popup.h"

class ImageDescriptor;

/// The keypad on which the whole quantity of an article is typed. It answers once.
class PopupQuantita : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apriPopupQuantita")
    Q_PROPERTY(QString articolo MEMBER m_articolo CONSTANT)
    Q_PROPERTY(QString testoAttuale READ getQuantitaTestuale NOTIFY testoAttualeChanged)

public:
    /// Begins with what the open order holds of the article.
    static PopupQuantita *apriPopupQuantita(const ImageDescriptor &tessera);
    explicit PopupQuantita(const ImageDescriptor &tessera);

    QString getQuantitaTestuale() const { return m_testo; }
    /// A digit, or the comma, which moves to the end when there is one already.
    Q_INVOKABLE void aggiungiTesto(const QString &tasto);
    Q_INVOKABLE void cancella();
    Q_INVOKABLE void ok();
    Q_INVOKABLE void opzioni();

Q_SIGNALS:
    void testoAttualeChanged();
    void conferma(const QString &totale);
    void altreOpzioni();

private:
    QString m_articolo;
    QString m_iniziale;
    QString m_testo;
    double m_step;
};
