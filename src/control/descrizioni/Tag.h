#pragma once

#include "control/descrizioni/TagModello.h"

#include <functional>

/// A tag of the template that is being rendered, as those see it who know its value.
class Tag
{
public:
    /// Gives every tag of one text its value.
    using Interprete = std::function<QString(const Tag &)>;

    Tag(const TagModello &modello, const Interprete &interprete) : m_modello(modello), m_interprete(interprete) { }

    QStringView getNome() const { return m_modello.getNome(); }
    const QString &getNudo() const { return m_modello.getNudo(); } ///< as written, without its options
    const QString &getOriginale() const { return m_modello.getOriginale(); }

    bool isGlobale() const { return m_modello.getGlobale(); }
    QString getValoreGlobale() const;
    /// The value as the tag's options, and those of the export at work, want it.
    QString filtra(const QString &valore) const;
    /// The value whole, whatever the tag's options. In an export it is escaped like any other.
    static QString lasciaIntero(QString valore);

private:
    QString applicaOpzioni(QString valore, const TagModello::Opzioni &opzioni) const;

    const TagModello &m_modello;
    const Interprete &m_interprete;
};
