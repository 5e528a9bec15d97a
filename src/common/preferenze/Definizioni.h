#pragma once

#include "common/preferenze/DefinizioniChiavi.h"
#include "common/preferenze/Installazione.h"

/// The vocabulary of the system: setting keys, their defaults, and the codes that travel in data.
class Definizioni : public DefinizioniChiavi
{
public:
    static constexpr VoceInstallazione EMAIL_VELMORA = Installazione::EMAIL_VELMORA;
    static constexpr VoceInstallazione SUGGERIMENTI_RUNTIME_URL = Installazione::SUGGERIMENTI_RUNTIME_URL;
    static constexpr VoceInstallazione URL_PATTERN_XML_DEFAULT = Installazione::SITO_CATALOGO.con(u"pattern/");
    static constexpr VoceInstallazione DIMENSIONI_URL_DEFAULT = Installazione::SITO_CATALOGO.con(u"size/");

    /// The table that holds a record type. Throws when it has none that can be read by its code.
    static QString getTabella(int tipo);
};
