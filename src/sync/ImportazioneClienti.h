#pragma once

#include "control/scarico/Prelievo.h"
#include "control/scarico/Riconoscimento.h"
#include "sync/NonNumeri.h"

class ComparatoreClienti;
class Soggetto;

/// Brings the stored customers to what the agent's whole file says, or the one customer of a device to his profile.
class ImportazioneClienti
{
public:
    /// Leaves out the branches, whose codes may be those of other customers.
    static constexpr QLatin1StringView NON_SEDE{"COALESCE(sedeaggiuntiva, '') IN ('', '0', 0)"};

    /// Whether a VAT number is missing, or 00000000000, which all private persons have.
    static bool isDiPrivato(const QString &partitaIva);

    static QString getUrlElenco();
    static QString getUrlProfilo();

    /// One walk, in which a customer that can't be matched or saved is only a line. Then, if asked to, another one
    /// deletes the coded customers that did not come, or hides them for their orders; nobody if none could be read.
    static void importaElenco(const FileXMLPtr &file, bool isEliminaMancanti, const ProgressListenerPtr &listener);
    /// Stores the first customer of the file under the id 1; none when it has none. The listener only gets lines.
    static std::shared_ptr<Soggetto> importaProfilo(const FileXML &file, ProgressListener &listener);

private:
    Riconoscimento::Nomi getNomi(const ElementoXML &xml) const;
    void importaCliente(const ElementoXML &xml, ProgressListener &listener);
    void eliminaMancanti(const ProgressListenerPtr &listener);

    qint64 m_scritto = 0; ///< when the company wrote the file
    std::shared_ptr<ComparatoreClienti> m_comparatore; ///< the last word on whom a row updates
    bool m_isPerCodice = true;
    Riconoscimento m_noti;
    QStringList m_mancanti; ///< who have a code that doesn't come
    QSet<QString> m_rinominati; ///< who came under another one, or without
    NonNumeri m_nonNumeri;
    qsizetype m_aggiunti = 0;
    qsizetype m_modificati = 0;
};
