#pragma once

#include "common/dispositivo/Reader.h"

#include <QStringList>

/// What a platform with a camera installs. A desktop has none: a reader is given without asking, and refuses to start.
struct ScannerPiattaforma
{
    using Risultato = std::function<void(const QString &codice)>;

    std::function<bool()> isPermessoConcesso = [] { return false; };
    std::function<void(const std::function<void(bool concesso)> &)> richiediPermesso =
        [](const std::function<void(bool)> &risposta) { risposta(false); };

    std::function<bool()> isSupportato = [] { return false; };
    /// Opens a new scanner for these symbologies; when the user cancels, nothing comes.
    std::function<void(const QStringList &codifiche, const QString &annulla, const Risultato &risultato)> apri;

    static ScannerPiattaforma &get() { return s_istanza; }

private:
    static ScannerPiattaforma s_istanza;
};

/// Reads codes through the platform's own scanner.
class ReaderNativo : public Reader, public std::enable_shared_from_this<ReaderNativo>
{
public:
    // The symbologies by the names that scanners know them by.
    static constexpr QStringView CODE_128 = u"CODE_128";
    static constexpr QStringView CODE_39 = u"CODE_39";
    static constexpr QStringView EAN_13 = u"EAN_13";
    static constexpr QStringView EAN_8 = u"EAN_8";
    static constexpr QStringView UPC_E = u"UPC_E";
    static constexpr QStringView QR_CODE = u"QR_CODE";

    void setQr(bool isQr) override { m_isQr = isQr; }
    void setListener(const ProgressListenerPtr &listener) override;
    void start() override;

private:
    bool m_isQr = false;
};
