#pragma once

#include <QRegularExpression>

/// A pattern in the ECMAScript dialect, as settings and templates hold them, compiled once. One that is invalid, or
/// that would search for ever, matches nothing.
class EspressioneRegolare
{
public:
    explicit EspressioneRegolare(const QString &modello);

    bool isValida() const { return m_espressione.isValid(); }
    bool contiene(const QString &testo) const;
    /// The text with every match replaced. "$1" to "$99", "$&" and "$$" count in the replacement.
    QString sostituisci(const QString &testo, const QString &sostituto) const;

private:
    QRegularExpression m_espressione;
};
