#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

class FornitoreFile;
class Ordine;

/// The export files of one sending, each under a name of its own: a name that another format uses gets "_2", "_3"
/// before its extension, and the direct file keeps its name.
class FileOrdine
{
public:
    struct Richiesta
    {
        QString cartella;
        QList<std::shared_ptr<FornitoreFile>> fornitori = {}; ///< the lifecycle object's getFornitoriFile()
        std::shared_ptr<FornitoreFile> diretto = {}; ///< its getFornitoreFileDiretto(), where the sender wants one
        QStringList occupati = {}; ///< further files of this sending, such as its PDF; paths or names
        bool isAsincroniInCoda = false; ///< the templates' files follow all the others
        QString nomeDiretto = {}; ///< of the direct file, in place of the one that its writer gives it
    };
    /// Paths. A format that is both attached and direct has one file, which stands in both.
    struct Scritti
    {
        QStringList allegati;
        QString diretto;
    };

    /// The listener gets setDati with the Scritti, or errore, once; perhaps before this returns. Never throws. A
    /// failure leaves none of the files behind.
    static void scrivi(const std::shared_ptr<Ordine> &ordine, const Richiesta &richiesta,
                       const ProgressListenerPtr &listener);
    /// The name with "_2", "_3" before its extension, for the second and third of that name.
    static QString getNomeNumerato(const QString &nome, int numero);

private:
    class Scrittura;
};
