#pragma once

#include "control/articoli/ElencoArticoli.h"
#include "views/elenco/ModelloElenco.h"

/// The tiles of the catalogue's grid. A tile is read, and its captions made, when it comes into view.
class RigheArticoli : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo {
        Descrizione = Qt::DisplayRole,
        Codice = Qt::UserRole,
        Dettagli,
        Prezzo,
        Ordinati,
        IsOrdinato,
        IsSeparatore,
        Immagine,
        Pallino, ///< the icon of the availability, "" for none
        IconaTriangolo, ///< "" for no triangle
        TintaTriangolo,
    };

    RigheArticoli();

    /// The dot for a colour of the availability.
    static QString getIconaPallino(const QString &colore);

    void setElenco(ElencoArticoliPtr elenco);
    /// None outside the list.
    std::shared_ptr<ImageDescriptor> at(int riga) const { return m_elenco->at(riga); }
    /// The tiles in sight ask again, for these roles or for all.
    void aggiorna(const QList<int> &ruoli = {});

    QHash<int, QByteArray> roleNames() const override;

private:
    int getNumeroRighe() const noexcept override { return m_elenco->size(); }
    QVariant getDato(int riga, int ruolo) const override;

    ElencoArticoliPtr m_elenco = ElencoArticoli::getVuoto();
};
