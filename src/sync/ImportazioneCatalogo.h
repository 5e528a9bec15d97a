#pragma once

#include "control/scarico/Omonimi.h"
#include "control/scarico/Prelievo.h"
#include "sync/NonNumeri.h"

#include <QSet>

/// Brings the stored articles to what one whole catalogue file says. Held by a shared pointer.
class ImportazioneCatalogo : public std::enable_shared_from_this<ImportazioneCatalogo>
{
public:
    /// Checks the agent, where the company asks for that, and stores the articles in one walk. Throws when the agent is
    /// refused; a file without an article that has a code or a name ends in an error.
    void importa(const FileXMLPtr &file, const ProgressListenerPtr &listener);
    /// Then deletes those that did not come, or hides them for the orders that name them.
    void eliminaNonSincronizzati(const ProgressListenerPtr &listener);

private:
    static void controllaAgente(const FileXML &file, ProgressListener &listener);
    void importaArticolo(const ElementoXML &xml, ProgressListener &listener);
    /// Answers the id of the stored article. One that would come out as it is isn't read.
    QString importaArticolo(const ElementoXML &xml);
    /// With its digest the next download passes over it, unless there is something to say of its numbers each time.
    QString salvaArticolo(const ElementoXML &xml, const QString &id, std::optional<qint64> impronta = {});
    bool isCodiceArrivato(const QString &codice) const;

    Omonimi m_omonimi;
    bool m_isRiconoscibile = false; ///< an article has a code or a name
    NonNumeri m_nonNumeri;
    QSet<qint64> m_arrivati; ///< ids
    qsizetype m_elementi = 0;
    qsizetype m_elaborati = 0;
    qsizetype m_creati = 0;
};
