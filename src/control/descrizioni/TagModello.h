#pragma once

#include "common/EspressioneRegolare.h"
#include "control/descrizioni/TagGlobali.h"

#include <memory>
#include <optional>

/// A tag as a template holds it, such as "[deno;limit=30]", taken apart: its name, and what its options do to the
/// value.
class TagModello
{
public:
    struct Opzioni;

    /// Takes the text with its brackets.
    explicit TagModello(const QString &testo);

    const QString &getOriginale() const { return m_originale; }
    const QString &getNudo() const { return m_nudo; } ///< without its options: "[deno]"
    QStringView getNome() const; ///< "deno"; none for a text that is no tag
    const TagGlobali::Voce *getGlobale() const { return m_globale; } ///< none for a tag of a record
    const Opzioni *getOpzioni() const { return m_opzioni.get(); } ///< none when it has none

private:
    TagModello() = default;
    static TagModello leggiRamo(const QString &testo);
    void riconosci() { m_globale = TagGlobali::cerca(getNome()); }

    QString m_originale;
    QString m_nudo;
    const TagGlobali::Voce *m_globale = nullptr;
    std::shared_ptr<const Opzioni> m_opzioni;
};

struct TagModello::Opzioni
{
    struct Sostituzione
    {
        EspressioneRegolare modello;
        QString sostituto;
        bool isSoloTrovati; ///< a value without a match becomes empty
    };
    /// What stands for the value "1", and for any other.
    struct Scelta
    {
        TagModello allora;
        TagModello altrimenti;
    };

    QString predefinito; ///< stands for an empty value
    qsizetype limite = 0; ///< 0 for none
    qsizetype larghezza = 0; ///< 0 for any
    QString riempimento;
    bool isRiempitoASinistra = false;
    std::optional<EspressioneRegolare> rimosso;
    std::optional<Sostituzione> sostituzione;
    std::optional<Scelta> scelta;
};
