#pragma once

#include "views/modulo/CampoModulo.h"

/// The pickers that forms share. What is picked becomes the field's value; the lists also take back what a field has.
class SceltaCampo
{
public:
    using Opzione = OpzioneCampo;

    /// A list in the middle of the screen, with a search.
    static void daElenco(CampoModulo &campo, const QString &titolo, QList<Opzione> opzioni);
    /// A short list beside the field; none opens without anything to pick.
    static void daFumetto(CampoModulo &campo, QObject *origine, QStringList valori);
    /// The options that the field's table names, beside the field. One of them always holds.
    static void daOpzioni(CampoModulo &campo, QObject *origine);
    /// The list of the company that the field's table names.
    static void daTabella(CampoModulo &campo);
    /// A date and a time, beginning with the field's own.
    static void daCalendario(CampoModulo &campo, QObject *origine);
    /// A day, chosen when the wheels close.
    static void daGiorno(CampoModulo &campo, QObject *origine);
};
