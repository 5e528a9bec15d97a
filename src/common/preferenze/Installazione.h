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
    /// Where new versions of a desktop installation are published: HTTPS, without a "/" at the end.
    static constexpr VoceInstallazione CARTELLA_AGGIORNAMENTI{u"CARTELLA_AGGIORNAMENTI",
                                                              u"https://www.velmora.example/versioni"};
    static constexpr VoceInstallazione EMAIL_INFORMAZIONI{u"EMAIL_INFORMAZIONI", u"info@velmora.example"};
    static constexpr VoceInstallazione EMAIL_APPLICAZIONI{u"EMAIL_APPLICAZIONI", u"applicazioni@velmora.example"};
    static constexpr VoceInstallazione SMTP_ALTERNATIVO{u"SMTP_ALTERNATIVO", u"smtp.velmora.example"};
    /// What export files name: who transmits electronic invoices, and whom Orchestra's import may write to.
    static constexpr VoceInstallazione PARTITA_IVA_TRASMITTENTE{u"PARTITA_IVA_TRASMITTENTE", u"00000000000"};
    static constexpr VoceInstallazione EMAIL_ORCHESTRA{u"EMAIL_ORCHESTRA", u"importazione@velmora.example"};

    // The servers of the service: scheme and host, without a "/" at the end
    static constexpr VoceInstallazione SERVER_SITO{u"SERVER_SITO", u"https://www.velmora.example"};
    static constexpr VoceInstallazione SERVER_PRODOTTO{u"SERVER_PRODOTTO", u"https://servizi.velmora.example"};
    /// Where it was before. Folders that companies still keep under this address have moved with it.
    static constexpr VoceInstallazione SERVER_PRODOTTO_VECCHIO{u"SERVER_PRODOTTO_VECCHIO", u""};
    static constexpr VoceInstallazione SERVER_DOCUMENTI{u"SERVER_DOCUMENTI", u"https://documenti.velmora.example"};
    static constexpr VoceInstallazione SERVER_INVIO{u"SERVER_INVIO", u"https://invio.velmora.example"};
    static constexpr VoceInstallazione SERVER_INVIO_CLOUD{u"SERVER_INVIO_CLOUD", u"https://cloud.velmora.example"};
    static constexpr VoceInstallazione SERVER_PROVA_A{u"SERVER_PROVA_A", u"http://127.0.0.1:8092"};
    static constexpr VoceInstallazione SERVER_PROVA_B{u"SERVER_PROVA_B", u"http://127.0.0.1:8096"};

    // Maps
    /// The address of a tile, with {z}, {x} and {y}, and whom the map names for them. Without, it has a plain ground.
    static constexpr VoceInstallazione MAPPA_TESSERE{u"MAPPA_TESSERE", u""};
    static constexpr VoceInstallazione MAPPA_ATTRIBUZIONE{u"MAPPA_ATTRIBUZIONE", u""};
    /// Where the application's own geocoding page asks, with {q} for the address; see geo/pagine/geocode.html.
    static constexpr VoceInstallazione MAPPA_INDIRIZZI{u"MAPPA_INDIRIZZI",
                                                       u"https://www.velmora.example/geo/cerca?q={q}"};

    // Keys and codes. There is none unless an installation has its own; what needs it is off then.
    /// Opens the FTP passwords that arrive enciphered, in Base64. Without it they read as "".
    static constexpr VoceInstallazione CHIAVE_FTP{u"CHIAVE_FTP", u""};
    /// The start of the key of enciphered texts, which the company's id completes, and their 16 digits of
    /// initialisation.
    static constexpr VoceInstallazione CIFRATURA_PREFISSO{u"CIFRATURA_PREFISSO", u""};
    static constexpr VoceInstallazione CIFRATURA_VETTORE{u"CIFRATURA_VETTORE", u""};
    /// With this login a reviewer looks around without a company.
    static constexpr VoceInstallazione REVISORE_UTENTE{u"REVISORE_UTENTE", u""};
    static constexpr VoceInstallazione REVISORE_PASSWORD{u"REVISORE_PASSWORD", u""};
    static constexpr VoceInstallazione CODICE_DEMO{u"CODICE_DEMO", u""};
    /// As a password without a name it brings back the page about the maker.
    static constexpr VoceInstallazione CODICE_INFORMAZIONI{u"CODICE_INFORMAZIONI", u""};

    /// Beside the program, or else among the application's own files, where a phone has it.
    static QString getFile();
    /// Reads this file in place of the one beside the application. A file that can't be read has no values.
    static void leggi(const QString &file);
};
