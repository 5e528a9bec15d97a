#pragma once

#include "common/preferenze/Chiave.h"
#include "views/modulo/ValoreCampo.h"

#include <optional>

class CampoModulo;

/// The kind of a field: what the user reads for a value, what his typing means, the keyboard he types on, and what he
/// picks from in place of typing.
struct GenereCampo
{
    QString (*mostra)(const QString &valore) = nullptr; ///< none: the value itself
    QString (*interpreta)(const QString &testo) = nullptr; ///< none: the text itself
    bool (*isFrainteso)(const QString &testo) = nullptr; ///< it would be read as another value than he means
    int tastiera = Qt::ImhNone;
    void (*scegli)(CampoModulo &campo, QObject *origine) = nullptr;
    Chiave pagina = u"RigaCampo"; ///< the page that shows it, built on BaseCampo
    bool isLargo = false; ///< it has a line of the form to itself

    static const GenereCampo TESTO;
    static const GenereCampo TELEFONO;
    static const GenereCampo EMAIL;
    static const GenereCampo CODICE; ///< without the blanks that part it
    static const GenereCampo INTERO; ///< what follows the comma is cut off
    static const GenereCampo PASSWORD;
    static const GenereCampo NUMERO;
    static const GenereCampo TOTALE; ///< an amount, with the decimals of totals
    static const GenereCampo DATA_ORA; ///< a moment, picked from a calendar
    static const GenereCampo DATA; ///< the same for a day
    static const GenereCampo NOTA; ///< several lines
    static const GenereCampo INTERRUTTORE; ///< "1" or "0"
    static const GenereCampo CONTATORE; ///< a number between a minus and a plus
    static const GenereCampo AZIONE; ///< a row to touch
    static const GenereCampo LETTURA; ///< a text that is only read, at the right of its caption
    static const GenereCampo LETTURA_TOTALE; ///< the same for an amount
};

/// One of the values that a field can take, and what the user reads for it.
struct OpzioneCampo
{
    QString valore;
    QString testo;
};

/// What a number may be, and how far the minus and the plus move it.
struct LimitiCampo
{
    double minimo = 0;
    double massimo = 100;
    double passo = 1;
    bool isIntero = true;
};

/// The setting that a field shows and stores, in place of a record's value.
struct ImpostazioneCampo
{
    enum class Scrittura {
        Sempre, ///< with the whole form, also where the field is not shown, but not where it is locked
        SeCambiata, ///< the same, if the user changed it
        Subito, ///< at each change
    };

    Chiave chiave = u""; ///< none: the screen stores the value, if anybody does
    Chiave predefinito = u"";
    bool isGlobale = false; ///< of the device, not of the account
    bool isInversa = false; ///< the switch is on when the setting is off
    QString (*mostrata)() = nullptr; ///< what the field begins with, in place of what is stored
    Scrittura scrittura = Scrittura::Sempre;
};

/// A setting that decides on a field. Its key may be made of two parts.
struct PreferenzaCampo
{
    Chiave chiave = u"";
    Chiave seguito = u"";
    bool predefinita = false;

    bool isAccesa() const;
    int getNumero() const; ///< 0 without a number above it
};

/// A list of the company from which the user picks the value while the setting is on, in place of typing it.
struct TabellaCampo
{
    PreferenzaCampo preferenza = {};
    Chiave tipo = u"";
    Chiave titolo = u"";
    bool isDescrizione = false; ///< the record keeps the description, not the code
};

/// A button beside a field.
struct AzioneCampo
{
    Chiave icona = u"";
    void (*esegui)(const QString &testo) = nullptr; ///< none: the screen hears of it
};

/// One field of a form. A screen names each of its fields once, in a constexpr table of these; Modulo makes the form.
struct VoceModulo
{
    Chiave nome = u""; ///< by which the screen finds the field
    Chiave etichetta = u""; ///< the key of its caption
    ValoreCampo valore = {};
    const GenereCampo &genere = GenereCampo::TESTO;
    bool (*isPresente)() = nullptr; ///< none: always
    PreferenzaCampo nascondi = {};
    PreferenzaCampo disabilita = {};
    PreferenzaCampo lunghezza = {}; ///< the most characters that can be typed
    /// Moves the field to a place in the form. Caption, field and the space after it, where there is one, count as a
    /// place each.
    PreferenzaCampo posizione = {};
    bool conSpazio = false;
    TabellaCampo tabella = {};
    AzioneCampo azione = {};
    ImpostazioneCampo impostazione = {};
    QList<OpzioneCampo> (*opzioni)() = nullptr; ///< the value is one of these
    std::optional<LimitiCampo> limiti = {};
    Chiave spiegazione = u""; ///< the key of a sentence below the field
    bool isLargo = false; ///< it has a line of the form to itself
    bool isCorto = false; ///< also on a phone it shares its line with a short neighbour
    /// With this field a new group begins, under the title of this key; u"" for a group without a title.
    std::optional<Chiave> gruppo = {};
};

/// A row of such a table: what every field has, and what else there is to say of this one.
constexpr VoceModulo voce(Chiave nome, Chiave etichetta, ValoreCampo valore = {}, VoceModulo resto = {})
{
    resto.nome = nome;
    resto.etichetta = etichetta;
    resto.valore = valore;
    return resto;
}
