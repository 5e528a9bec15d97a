#pragma once

#include "common/processi/ProgressListener.h"

/// The smaller files of the company's folder. Each operation stores what its file holds, whole or not at all, tells its
/// listener some lines for the log, and ends with completato or errore. A file that is not there is only a line, but
/// for the sales conditions.
class FileAccessori
{
public:
    static void getPagamenti(const ProgressListenerPtr &listener);
    static void getSpedizioni(const ProgressListenerPtr &listener);
    /// The rules that belong to no customer.
    static void getSconti(const ProgressListenerPtr &listener);
    static void getProvvigioni(const ProgressListenerPtr &listener);
    static void getStatistiche(const ProgressListenerPtr &listener);
    static void getCondizioniVendita(const ProgressListenerPtr &listener);
    static void getCategorieGrafiche(const ProgressListenerPtr &listener);
    /// Unless the application or the account has it already. One that is not there is an error too.
    static void getLogo(const ProgressListenerPtr &listener);
    /// The record of a customer who orders for himself. Ends with setDati alone: a std::shared_ptr<Soggetto>, or none.
    static void downloadClienteB2B(const ProgressListenerPtr &listener);
};
