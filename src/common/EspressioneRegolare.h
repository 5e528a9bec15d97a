#pragma once

#include <QRegularExpression>

/// A pattern in the ECMAScript dialect, as settings and templates hold them, compiled once. One that is invalid, or
/// that would search for ever, finds nothing and replaces nothing.
class EspressioneRegolare
{
public:
    explicit EspressioneRegolare(const QString &modello);

    enum class Esito {
        Trovato,
        Assente,
        Ignoto, ///< the pattern is invalid, or its search was given up: nothing is known of the text
    };

    bool isValida() const { return m_espressione.isValid(); }
    Esito cerca(const QString &testo) const;
    bool contiene(const QString &testo) const { return cerca(testo) == Esito::Trovato; }
    /// The text with every match replaced. "$1" to "$99", "$&" and "$$" count in the replacement.
    QString sostituisci(const QString &testo, const QString &sostituto) const;
    QString sostituisciPrimo(const QString &testo, const QString &sostituto) const;

private:
    QRegularExpression m_espressione;
};
