#pragma once

#include "common/processi/OperazioneAsincrona.h"
#include "control/articoli/ElencoArticoli.h"

#include <QStringList>

class Ordine;

/// Adds a quantity to the open order for every tile of a list that needs no choice, while the window goes on answering.
/// It lasts as long as somebody holds it, and no longer than that order stays open.
class OrdineElenco : public OperazioneAsincronaBase
{
public:
    /// Of the quantity, the whole part counts. The listener hears the progress, and gets as its data what the user is
    /// told: how many were ordered and how many need a choice, then each refusal and warning on a line.
    static std::shared_ptr<OrdineElenco> avvia(const ElencoArticoliPtr &elenco, const QString &quantita,
                                               const ProgressListenerPtr &listener);
    /// Ends it at the tile that it has reached. What was ordered stays, and is told.
    void ferma() { m_isFermato = true; }

    qsizetype getNumeroElementi() const override;

private:
    void elabora(qsizetype indice) override;
    void annota(const ImageDescriptor &tessera, const QString &messaggio);
    QString getResoconto() const;

    ElencoArticoliPtr m_elenco;
    std::weak_ptr<Ordine> m_ordine;
    double m_quantita = 0;
    bool m_isFermato = false;
    int m_ordinati = 0;
    double m_pezzi = 0; ///< of these, as the steps have made them
    int m_daScegliere = 0;
    QString m_unita; ///< of the first that was ordered
    QStringList m_messaggi;
    int m_messaggiOltre = 0; ///< for which a popup has no room
};
