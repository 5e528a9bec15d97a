#pragma once

#include "common/processi/ProgressListener.h"

/// The download of the company's data, as screens start and follow it. Whatever does the work installs itself.
class HelperSync
{
public:
    /// Reports to the listener, and ends with completato or errore.
    using Motore = std::function<void(const ProgressListenerPtr &)>;
    static void setMotore(Motore motore);

    /// From now on the listener hears of the download, also of one that is under way; then the answer is false.
    static bool inizializza(const ProgressListenerPtr &listener);
    /// Starts the download. Nothing stops it.
    static void sincronizza();
    /// A download that goes on is followed by nobody; its questions are answered with no.
    static void disconnect();
    static bool isSync();
};
