#pragma once

#include "common/eccezioni/Errore.h"

class QUrl;

/// What a failed request is to the user: a sentence. Its cause, and the address without its query, are for the
/// program's log.
class GuastoRete
{
public:
    static Errore spiega(const QString &frase, int numero, const QString &causa, const QUrl &url);
};
