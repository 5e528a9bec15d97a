#pragma once

#include <QString>

#include <functional>

/// Hands requests to the operating system. Nothing happens where no application answers, nor for an address that could
/// run something here.
class FunzioniNative
{
public:
    static void telefona(const QString &numero);
    static void sms(const QString &numero) { inviaRichiesta(QLatin1StringView("sms:") + numero); }
    static void email(const QString &indirizzo);
    /// Opens an address with whatever answers its scheme. Local files and scripts are refused.
    static void inviaRichiesta(const QString &indirizzo);
    static void aprisito(const QString &indirizzo, bool isAggiungiSchema = true);
    /// Opens a document, a picture, a film, a text or an archive with the system's application for it, if there is one.
    static bool apriFile(const QString &file);
    static bool isFileApribile(const QString &file);

    /// Keeps a phone's or tablet's screen on.
    static void mantieniAttivo(bool attivo);
    static bool isMantieniAttivo();
    /// Keeps it on while it lives, whatever others ask meanwhile, and leaves it as they last asked.
    struct Veglia
    {
        Veglia();
        ~Veglia();
        Q_DISABLE_COPY_MOVE(Veglia)
    };
    /// The device's own switch for that. A desktop has none; tests stand in for a phone's.
    static std::function<void(bool acceso)> tieniAcceso;
};
