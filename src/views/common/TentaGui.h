#pragma once

#include "common/eccezioni/GestoreEccezioni.h"

#include <QMetaObject>

/// Runs what a user asked for on a screen, and shows a failure there. What a page calls needs none of it: see below.
template<typename Passo>
void tentaGui(QObject *vista, Passo &&passo) noexcept
{
    try {
        passo();
    } catch (const std::exception &errore) {
        try {
            GestoreEccezioni::gestisciEccezioneGui(errore, vista);
        } catch (const std::exception &altro) {
            GestoreEccezioni::gestisciEccezioneNascosta(altro);
        }
    }
}

/// No exception crosses into QML. Whatever a page calls, reads or writes goes through one function that moc writes for
/// its class, and the build makes that function end here when it fails (cmake/MocProtetto.cmake). A failed call or
/// write is shown; a failed read is only reported, since a binding reads again and again.
template<class Classe>
void fermaEccezione(QObject *oggetto, QMetaObject::Call chiamata) noexcept
{
    try {
        throw;
    } catch (const std::exception &errore) {
        if (chiamata == QMetaObject::ReadProperty)
            GestoreEccezioni::gestisciEccezioneNascosta(errore);
        else
            tentaGui(std::is_base_of_v<QObject, Classe> ? oggetto : nullptr, [] { throw; });
    } catch (...) {
        GestoreEccezioni::gestisciEccezioneNascosta(QStringLiteral("unknown exception"));
    }
}
