#pragma once

#include "control/scarico/Percorso.h"
#include "control/scarico/Prelievo.h"
#include "sync/NonNumeri.h"

#include <QSet>

/// What one data file of the incremental download does to the database, as stages of the caller's walk.
class FileIncrementale
{
public:
    // The types of data, by the names of their elements
    static inline const QString ARTICOLI = QStringLiteral("xar");
    static inline const QString CLIENTI = QStringLiteral("xs");
    static inline const QString DISPONIBILITA = QStringLiteral("xst");

    /// False when the file has elements of the type, and none with a code or in its place. Nothing is cleared for
    /// those.
    static bool isLeggibile(const FileXML &file, const QString &tipo);
    /// Clears a type that starts afresh. What orders name stays, as do the customers that were made on the device.
    static void svuota(const QString &tipo, Percorso &percorso);
    /// The VAT numbers that customers with and without a code share: those of a firm with several shops, or one that
    /// stands for none. Asked before anything is cleared.
    static QSet<QString> getPartiteIvaAltrui();
    /// Whoever comes with one of those numbers, or one that others in the file have too, takes only the place of the
    /// one who has his name. The listener only gets lines for the log.
    static void applica(const FileXMLPtr &file, const QSet<QString> &partiteIvaAltrui, Percorso &percorso,
                        const ProgressListenerPtr &listener);

private:
    struct Contatore
    {
        QLatin1StringView tag;
        qsizetype elaborati = 0;
        qsizetype creati = 0;
    };

    void elaboraElementoSingolo(const ElementoXML &xml);
    void elaboraArticolo(const ElementoXML &xml);
    void elaboraCliente(const ElementoXML &xml);
    void elaboraDisponibilita(const ElementoXML &xml);
    void eliminaOggetto(const ElementoXML &xml);
    void conta(Contatore &contatore, bool isCreato);
    /// Articles bring their variants' stock, which is all there is where the company writes no other.
    bool isConScorta() const;

    FileXMLPtr m_file;
    QSet<QString> m_partiteIvaAltrui;
    ProgressListenerPtr m_listener;
    bool m_isDoppiAmmessi = false; ///< of two articles with one code the later one counts
    Contatore m_articoli{QLatin1StringView("art")};
    Contatore m_clienti{QLatin1StringView("sogg")};
    Contatore m_disponibilita{QLatin1StringView("disp")};
    qsizetype m_eliminazioni = 0;
    bool m_isScorta = false;
    bool m_isScortaVarianti = false;
    NonNumeri m_nonNumeri;
};
