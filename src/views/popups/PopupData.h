#pragma once

#include "views/popups/PopupFumetto.h"
#include "views/popups/SelettoreData.h"

#include <functional>

/// A date in a callout. It is chosen when the callout closes, however that happens.
class PopupData : public PopupFumetto
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(SelettoreData *selettore READ getSelettore CONSTANT)

public:
    static inline qint64 value = 0; ///< the date chosen last, in milliseconds since the epoch

    static void apriPopupData(QObject *origine, std::function<void()> handler, qint64 inizio = 0);

    PopupData(QObject *origine, std::function<void()> handler, qint64 inizio);
    SelettoreData *getSelettore() { return &m_selettore; }

private:
    SelettoreData m_selettore;
};

/// A date, with the time of day where it is asked for, in a callout. Only OK chooses it.
class PopupDataSiNo : public PopupFumetto
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(SelettoreData *selettore READ getSelettore CONSTANT)

public:
    static inline qint64 value = 0; ///< the date confirmed last, in milliseconds since the epoch

    static void apriPopupDataSiNo(QObject *origine, std::function<void()> handler, qint64 inizio = 0,
                                  bool isConOra = false);

    PopupDataSiNo(QObject *origine, std::function<void()> handler, qint64 inizio, bool isConOra);
    SelettoreData *getSelettore() { return &m_selettore; }
    Q_INVOKABLE void ok();

private:
    SelettoreData m_selettore;
    std::function<void()> m_handler;
};
