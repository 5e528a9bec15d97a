#pragma once

#include <QPointF>
#include <QStringList>

#include <functional>

class QPointingDevice;
class QQuickItem;
class QQuickWindow;

/// What was being done can't go on, for a reason that its user was told or has himself. He may try again.
struct Intoppo
{
    QString motivo;
};

/// What must never happen.
struct Difetto
{
    QString descrizione;
};

/// A user's finger and eyes on the application's window. Whatever waits throws an Intoppo when a message comes in
/// place of what it waits for, and a Difetto when nothing comes at all.
class Dito
{
public:
    explicit Dito(QQuickWindow *finestra);

    /// Called before each touch and each long wait. It may throw.
    std::function<void()> primaDelGesto = [] {};
    /// Messages that are read and closed without a second thought.
    QStringList innocui;

    /// The visible item of that name that lies on top, or none.
    QQuickItem *vede(const QString &nome) const;
    /// All the texts in sight, one a line.
    QString leggiTutto() const;
    /// What the popup on top says; nothing when there is none, or it is no message or question.
    static QString leggiPopup();
    static bool isPopup();
    static bool isMessaggio();
    static QString getSchermata();

    void attendi(const QString &cosa, const std::function<bool()> &condizione) const;
    /// Whatever messages come meanwhile.
    void attendiComunque(const QString &cosa, const std::function<bool()> &condizione) const;
    /// No page moves and no popup fades. A message may be open.
    void attendiRiposo() const;
    void attendiSchermata(const QString &id) const;
    /// Waits for a message, reads it and closes it.
    QString leggiMessaggio() const;
    /// Waits until the item takes a touch, and scrolls to it.
    QQuickItem *trova(const QString &nome) const;

    /// These items, one after the other; blanks part their names.
    void tocca(const QString &nomi) const;
    /// Through these places of an item, as parts of its width and height.
    void traccia(const QString &nome, const QList<QPointF> &parti) const;
    void scrivi(const QString &campo, const QString &testo) const;
    /// In the field that has the keyboard, in place of what it holds.
    void scriviSopra(const QString &testo) const;
    void premi(Qt::Key tasto) const;

private:
    bool isInRiposo() const;
    void passa(QQuickItem *voce, const QList<QPointF> &parti) const;

    QQuickWindow *m_finestra;
    QPointingDevice *m_schermo;
    mutable QQuickItem *m_pagine = nullptr; ///< the stage, once the start has set it up
};
