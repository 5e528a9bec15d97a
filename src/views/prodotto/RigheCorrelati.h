#pragma once

#include "control/articoli/ElencoArticoli.h"
#include "views/elenco/ModelloElenco.h"

/// The articles that go with the one on the product screen. Only those in sight are read.
class RigheCorrelati : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { IMMAGINE = Qt::UserRole, TESTO, PREZZO };

    /// The list may hold the article itself, which stays out.
    void setElenco(ElencoArticoliPtr elenco, const QString &idArticolo);
    std::shared_ptr<ImageDescriptor> getArticolo(int riga) const;
    void ridisegna();

    QHash<int, QByteArray> roleNames() const override
    {
        return {{IMMAGINE, "immagine"}, {TESTO, "testo"}, {PREZZO, "prezzo"}};
    }

private:
    int getNumeroRighe() const noexcept override { return m_elenco->size() - (m_esclusa >= 0); }
    QVariant getDato(int riga, int ruolo) const override;

    ElencoArticoliPtr m_elenco = ElencoArticoli::getVuoto();
    int m_esclusa = -1;
};
