#pragma once

#include <QString>

/// A text field of a record: never null, and cut to its length whoever sets it.
template<int Lunghezza>
class Testo
{
public:
    Testo() = default;
    Testo(const QString &valore) { *this = valore; }
    Testo &operator=(const QString &valore)
    {
        m_valore = valore.isNull() ? QStringLiteral("") : valore.size() > Lunghezza ? valore.left(Lunghezza) : valore;
        return *this;
    }

    operator const QString &() const { return m_valore; }
    const QString &valore() const { return m_valore; }
    const QString *operator->() const { return &m_valore; }

    friend bool operator==(const Testo &a, const Testo &b) = default;
    friend bool operator==(const Testo &a, const QString &b) { return a.m_valore == b; }

private:
    QString m_valore = QStringLiteral("");
};
