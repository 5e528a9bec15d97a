#pragma once

#include "control/clienti/DatiCliente.h"
#include "control/clienti/ElencoClienti.h"
#include "control/clienti/FiltriClienti.h"
#include "control/clienti/GiroVisite.h"
#include "control/clienti/ImportazioneCliente.h"
#include "control/clienti/InvioCliente.h"
#include "control/clienti/SediCliente.h"

/// The rules around customers, from their list to their data. Each topic is a class of its own; this is their one
/// front.
class Clienti : public ElencoClienti,
                public FiltriClienti,
                public SediCliente,
                public GiroVisite,
                public DatiCliente,
                public ImportazioneCliente,
                public InvioCliente
{
public:
    Clienti() = delete;

    /// None for "0" or an id without a row.
    static std::shared_ptr<Soggetto> getFromId(const QString &id);

    /// Puts a question to the user and hands the answer on.
    using Conferma = std::function<void(const QString &domanda, const std::function<void(bool)> &risposta)>;
    /// Once confirmed, a customer goes. One that orders name only leaves the lists, and so does one of the company's
    /// own when the settings say so.
    static void eliminaOppureNascondi(const std::shared_ptr<Soggetto> &cliente, const Conferma &conferma);

    /// Sums the overdue open items of every customer.
    static void precaricaSospesiScaduti();
};
