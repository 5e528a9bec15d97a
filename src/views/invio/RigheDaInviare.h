#pragma once

#include "database/DBObject.h"
#include "views/elenco/ModelloElenco.h"

/// The orders, visits and collections that wait, each with its kind's picture and a tick.
class RigheDaInviare : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { Titolo = Qt::UserRole, Dettaglio, Icona, Colore, Scelto };

    static constexpr quint32 COLORE_ORDINE = 0x0072DD;
    static constexpr quint32 COLORE_INCASSO = 0x00BCDB;
    static constexpr quint32 COLORE_VISITA = 0x4B00DB;

    /// Whoever was left out before stays out.
    void setOggetti(const ListaDi<DBObject> &oggetti);
    void inverti(int riga);
    ListaDi<DBObject> getScelti() const { return getOggetti(true); }

    QHash<int, QByteArray> roleNames() const override
    {
        return {{Titolo, "titolo"},
                {Dettaglio, "sottotitolo"},
                {Icona, "icona"},
                {Colore, "coloreSegno"},
                {Scelto, "isScelto"}};
    }

private:
    int getNumeroRighe() const noexcept override { return int(m_oggetti.size()); }
    QVariant getDato(int riga, int ruolo) const override;
    ListaDi<DBObject> getOggetti(bool isScelti) const;

    ListaDi<DBObject> m_oggetti;
};
