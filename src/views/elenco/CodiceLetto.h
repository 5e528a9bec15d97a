#pragma once

#include <QQmlEngine>

/// Tells what a scanner has typed into a search from what a user has.
class CodiceLetto : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// One word with eight digits or more. Other signs may stand among them, as in "(01)08012345678901" or
    /// "LOT-20261227".
    Q_INVOKABLE static bool isCodice(const QString &testo)
    {
        constexpr int CIFRE = 8;
        const QString parola = testo.trimmed();
        return std::ranges::count_if(parola, [](QChar lettera) { return lettera.isDigit(); }) >= CIFRE
               && std::ranges::none_of(parola, [](QChar lettera) { return lettera.isSpace(); });
    }
};
