#pragma once

#include "control/articoli/ElencoArticoli.h"
#include "views/elenco/ModelloElenco.h"

/// The articles that go with the one on the product screen. Only those in sight are read.
class RigheCorrelati : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { IMMAGINE = Qt::UserRole, TESTO, PREZZO };

    void setElenco(ElencoArticoliPtr elenco);
    std::shared_ptr<ImageDescriptor> getArticolo(int riga) const { return m_elenco->at(riga); }
    void ridisegna();

    QHash<int, QByteArray> roleNames() const override
    {
        return {{IMMAGINE, "immagine"}, {TESTO, "testo"}, {PREZZO, "prezzo"}};
    }

private:
    int getNumeroRighe() const noexcept override { return m_elenco->size(); }
    QVariant getDato(int riga, int ruolo) const override;

    ElencoArticoliPtr m_elenco = ElencoArticoli::getVuoto();
};
