#pragma once

#include "common/preferenze/Chiave.h"

/// One value that belongs to the installation; it reads as its text.
struct VoceInstallazione
{
    Chiave nome;
    Chiave esempio;
    Chiave coda = u""; ///< always follows the value

    constexpr VoceInstallazione con(Chiave seguito) const { return {nome, esempio, seguito}; }
    operator QString() const;
};

/// What the maker of an installation decides: the addresses of people and services. An "installazione.conf" beside the
/// application, with lines "NAME=value", wins over the examples given here.
class Installazione
{
public:
    static constexpr VoceInstallazione EMAIL_VELMORA{u"EMAIL_VELMORA", u"ordini@velmora.example"};
    static constexpr VoceInstallazione SITO_CATALOGO{u"SITO_CATALOGO", u"https://catalogo.velmora.example/"};
    static constexpr VoceInstallazione SUGGERIMENTI_RUNTIME_URL{u"SUGGERIMENTI_RUNTIME_URL",
                                                                u"https://www.velmora.example/aggiornamento"};
    /// Opens the FTP passwords that arrive enciphered, in Base64. Without it they read as "".
    static constexpr VoceInstallazione CHIAVE_FTP{u"CHIAVE_FTP", u""};

    /// Reads this file in place of the one beside the application. A file that can't be read has no values.
    static void leggi(const QString &file);
};
