#pragma once

#include "database/DBObject.h"
#include "views/elenco/ModelloElenco.h"

class Sconto;

/// A customer's special discounts, each with the amount as the user has typed it: percentages, or a fixed price.
class RigheSconti : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { Descrizione = Qt::UserRole, Importo };

    explicit RigheSconti(const ListaDi<Sconto> &regole);

    void scrivi(int riga, const QString &testo);
    /// A price that was left at 0 is gone: what is typed there next is a percentage. One that is no number, or a
    /// percentage that is a scanned code, is put back and refused.
    void conferma(int riga);
    /// Stores the rules that the user changed, all or none. One that is stored empty would hide the discount that the
    /// company gives on its category.
    void salva();

    QHash<int, QByteArray> roleNames() const override { return {{Descrizione, "descrizione"}, {Importo, "importo"}}; }

private:
    struct Voce
    {
        explicit Voce(std::shared_ptr<Sconto> letta);

        std::shared_ptr<Sconto> regola; ///< as it was read
        QString testo;
        double prezzo;
        QString sconti;
        bool isPrezzo;

        bool isFraintesa() const;
    };

    int getNumeroRighe() const noexcept override { return int(m_voci.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    QList<Voce> m_voci;
};
