#pragma once

#include "control/scarico/Omonimi.h"
#include "control/scarico/Prelievo.h"
#include "sync/NonNumeri.h"

class ComparatoreClienti;
class Soggetto;

/// Brings the stored customers to what the agent's whole file says, or the one customer of a device to his profile.
class ImportazioneClienti
{
public:
    /// Leaves out the branches, whose codes may be those of other customers.
    static constexpr QLatin1StringView NON_SEDE{"COALESCE(sedeaggiuntiva, '') IN ('', '0', 0)"};

    /// Whether a VAT number is 00000000000, which all private persons have.
    static bool isDiPrivato(const QString &partitaIva);

    static QString getUrlElenco();
    static QString getUrlProfilo();

    /// One walk, in which a customer that can't be matched or saved is only a line. Then, if asked to, another one
    /// deletes the coded customers that did not come, or hides them for their orders; nobody if none could be read.
    static void importaElenco(const FileXMLPtr &file, bool isEliminaMancanti, const ProgressListenerPtr &listener);
    /// Stores the first customer of the file under the id 1; none when it has none. The listener only gets lines.
    static std::shared_ptr<Soggetto> importaProfilo(const FileXML &file, ProgressListener &listener);

private:
    /// What tells a customer from others that have the same key for the matcher.
    QString getIdentita(const QString &codice, const QString &codiceFiscale, const QString &partitaIva) const;
    QString getIdentita(const Soggetto &cliente) const;
    QString getIdentita(const ElementoXML &xml) const;
    QString getIdTrovato(const Soggetto *trovato, const ElementoXML &xml);
    void importaCliente(const ElementoXML &xml, ProgressListener &listener);
    void eliminaMancanti(const ProgressListenerPtr &listener) const;

    qint64 m_scritto = 0; ///< when the company wrote the file
    /// It knows the customers by their ids and keys alone: each is read anew when its turn comes.
    std::shared_ptr<ComparatoreClienti> m_comparatore;
    bool m_isPerCodice = true;
    Omonimi m_omonimi;
    NonNumeri m_nonNumeri;
    QHash<QString, QStringList> m_salvati; ///< ids by identity, the oldest first
    qsizetype m_aggiunti = 0;
    qsizetype m_modificati = 0;
};
