#pragma once

#include "common/preferenze/Chiave.h"

#include <functional>
#include <memory>

/// Every text that a user reads, by its key and in the current language.
class M
{
public:
    // The texts of lang/m.it.xml, which every application of the house needs
#include "m.chiavi"
    CHIAVE(ES);
    CHIAVE_COME(LINGUA, "IT"); // the same text as IT

    virtual ~M() = default;

    /// The text of a key; a key without a text is its own text. Never throws.
    static QString m(QStringView chiave);
    /// Whether this is the key's text in any language: what is stored stays in the one that it was written in.
    static bool isTestoDi(QStringView chiave, QStringView testo);

    /// The one in use.
    static QString getLingua();
    /// Changes the language and stores the choice. An absent code changes nothing.
    static void setLingua(const QString &codice);

    /// Reads the language files and the company's own texts over what is already there.
    static void inizializza();
    /// Forgets every text, so that none of a company's own outlives its account. The next look-up reads them again.
    static void dimentica();
    /// Who shows texts hears when they may have changed.
    static void setAlCambio(std::function<void()> avviso);

    static std::shared_ptr<M> getInstance();
    static void setInstance(std::shared_ptr<M> istanza);
};
