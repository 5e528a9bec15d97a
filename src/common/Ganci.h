#pragma once

#include "common/eccezioni/Errore.h"

#include <QString>
#include <QStringList>

#include <functional>

class QObject;
struct EccezioneNonGestita;

enum class ModalitaOperativa { Pubblico, Cliente, Agente, Titolare };

/// What the ground floor asks of the floors above. They install it at start; until then the defaults answer.
struct Ganci
{
    // the company account
    std::function<QString()> suffissoAccount = [] { return QString(); };
    std::function<QString()> nomeCartella; ///< the account's folder; none: "ZelvoCatalog" and the suffix
    std::function<QString(bool forza)> cartellaImmagini; ///< none: the account's folder in the external one
    std::function<ModalitaOperativa()> modalita = [] { return ModalitaOperativa::Pubblico; };
    std::function<bool(bool ignoraPubblico)> isApplicazioneAttiva = [](bool) { return false; };

    // preferences
    std::function<void()> preferenzeBloccate = [] {};
    std::function<void()> preferenzePrimoAvvio; ///< none: only marks the preferences as initialised
    std::function<bool(const QString &chiave, const QString &valore)> controllaPreferenza =
        [](const QString &, const QString &) { return true; };
    std::function<bool(const QString &password)> isPasswordValida = [](const QString &) { return true; };

    // the service
    std::function<void(const QString &idAzienda)> aggiornaServer = [](const QString &) {};
    std::function<QString()> urlBase; ///< none: the address as stored
    std::function<QString(bool debug)> urlEccezioni = [](bool) { return QString(); };
    std::function<QString()> urlWellknown = [] { return QString(); };
    std::function<QString(const QString &busta)> decifra; ///< opens enciphered documents; none: they can't be read

    // the order in hand
    std::function<QString()> tipoDocumentoCorrente = [] { return QString(); };

    // errors and screens
    std::function<void(const EccezioneNonGestita &)> gestisciEccezione; ///< none: reported without details
    std::function<QStringList()> eccezioniIgnorate = [] { return QStringList(); };
    std::function<QString()> schermataAttiva = [] { return QString(); };
    std::function<void(QObject *schermata, const QString &messaggio)> mostraPopup = [](QObject *, const QString &) {
        throw EccezioneUtente(QStringLiteral("Funzione mostraPopupOverride non sovrascritta"));
    };

    static Ganci &get() { return s_ganci; }

private:
    static Ganci s_ganci;
};
