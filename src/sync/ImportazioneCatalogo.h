#pragma once

#include "control/scarico/Omonimi.h"
#include "control/scarico/Prelievo.h"

#include <QSet>

class Articolo;

/// Brings the stored articles to what one whole catalogue file says. Held by a shared pointer.
class ImportazioneCatalogo : public std::enable_shared_from_this<ImportazioneCatalogo>
{
public:
    /// Checks the agent, where the company asks for that, and stores the articles in one walk. Throws when the agent is
    /// refused or the file has no articles.
    void importa(const FileXMLPtr &file, const ProgressListenerPtr &listener);
    /// Then deletes those that did not come, or hides them for the orders that name them.
    void eliminaNonSincronizzati(const ProgressListenerPtr &listener);

private:
    static void controllaAgente(const FileXML &file, ProgressListener &listener);
    void importaArticolo(const ElementoXML &xml, ProgressListener &listener);
    /// The stored article that an element of this code is about, or none. Each serves one element.
    std::shared_ptr<Articolo> prendiEsistente(const QString &codice);
    bool isCodiceArrivato(const QString &codice) const;

    Omonimi m_omonimi;
    QSet<qint64> m_arrivati; ///< ids
    qsizetype m_elementi = 0;
    qsizetype m_elaborati = 0;
    qsizetype m_creati = 0;
};
