#pragma once

#include <QQmlEngine>

/// The system's clipboard.
class Appunti : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// Copies a text and tells the user.
    Q_INVOKABLE static void copia(const QString &testo);
};
