#pragma once

#include "views/popups/Popup.h"

#include <functional>

/// A question of the save flow, with two answers that have names of their own. The back key answers nothing.
class PopupSalvaOrdine : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by the order form")
    Q_PROPERTY(QString text MEMBER m_text CONSTANT)
    Q_PROPERTY(QString testoSi MEMBER m_testoSi CONSTANT)
    Q_PROPERTY(QString testoNo MEMBER m_testoNo CONSTANT)

public:
    using Risposta = std::function<void(bool si)>;

    PopupSalvaOrdine(QString text, QString testoSi, QString testoNo, Risposta risposta);
    Q_INVOKABLE void rispondi(bool si);

protected:
    void backButton() override { }

private:
    QString m_text;
    QString m_testoSi;
    QString m_testoNo;
    Risposta m_risposta;
};

/// Says why an order can't be completed. Yes keeps it as a draft, no goes back to it.
class PopupSalvaBozza
{
public:
    static void apriPopupSalvaOrdine(const QString &testo, PopupSalvaOrdine::Risposta risposta);
};

/// Asks how to store a draft that passes its checks. Yes completes it, no leaves it a draft.
class PopupSalvaCompletato
{
public:
    static void apriPopupSalvaOrdine(PopupSalvaOrdine::Risposta risposta);
};
