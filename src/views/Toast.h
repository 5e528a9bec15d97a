#pragma once

#include "themes/PerPagine.h"

/// A short message that comes and goes by itself, over everything, one at a time. The stage shows it.
class Toast : public QObject, public PerPagine<Toast>
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    static constexpr int TEMPO_VISUALIZZAZIONE = 2; ///< seconds

    static Toast &getInstance();

    /// It stays for so many seconds once it has faded in.
    static void apriToast(const QString &testo, int secondi = TEMPO_VISUALIZZAZIONE);

Q_SIGNALS:
    void aperto(const QString &testo, int secondi);

private:
    Toast() = default;
};
