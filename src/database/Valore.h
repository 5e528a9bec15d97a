#pragma once

#include "database/Testo.h"

#include <QList>

#include <variant>

/// A value on its way into a statement. Only nullptr is NULL: a null text is the empty one.
class Valore
{
public:
    Valore(std::nullptr_t) { }
    Valore(bool valore) : m_valore(qint64(valore)) { }
    Valore(int valore) : m_valore(qint64(valore)) { }
    Valore(uint valore) : m_valore(qint64(valore)) { }
    Valore(qint64 valore) : m_valore(valore) { }
    Valore(double valore) : m_valore(valore) { }
    Valore(const QString &valore) : m_valore(valore) { }
    template<int N>
    Valore(const Testo<N> &valore) : m_valore(valore.valore())
    { }

    const std::variant<std::monostate, qint64, double, QString> &contenuto() const { return m_valore; }

private:
    std::variant<std::monostate, qint64, double, QString> m_valore;
};

using Valori = QList<Valore>;
