#pragma once

#include <QString>

#include <functional>

enum class ModalitaOperativa { Pubblico, Cliente, Agente, Titolare };

/// What the ground floor asks of the floors above. They install it at start; until then the defaults answer.
struct Ganci
{
    // the company account
    std::function<QString()> suffissoAccount = [] { return QString(); };
    std::function<ModalitaOperativa()> modalita = [] { return ModalitaOperativa::Pubblico; };
    std::function<bool(bool ignoraPubblico)> isApplicazioneAttiva = [](bool) { return false; };
    std::function<bool(const QString &password)> isPasswordValida = [](const QString &) { return false; };

    // the service
    std::function<void(const QString &idAzienda)> aggiornaServer = [](const QString &) {};
    std::function<QString()> urlBase; ///< none: the address as stored
    std::function<QString(bool debug)> urlEccezioni = [](bool) { return QString(); };
    std::function<QString()> urlWellknown = [] { return QString(); };
    std::function<QString(const QString &busta)> decifra; ///< opens enciphered documents; none: they can't be read

    // the order in hand
    std::function<QString()> tipoDocumentoCorrente = [] { return QString(); };

    static Ganci &get() { return s_ganci; }

private:
    static Ganci s_ganci;
};
