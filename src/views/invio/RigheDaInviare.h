#pragma once

#include "views/elenco/RigheDi.h"

/// The orders, visits and collections that wait, each with its kind's picture and a tick.
class RigheDaInviare : public RigheDi<DBObject>
{
public:
    static constexpr quint32 COLORE_ORDINE = 0x0072DD;
    static constexpr quint32 COLORE_INCASSO = 0x00BCDB;
    static constexpr quint32 COLORE_VISITA = 0x4B00DB;

    RigheDaInviare();

    /// Whoever was left out before stays out.
    void setOggetti(const ListaDi<DBObject> &oggetti);
    void inverti(int riga);
    ListaDi<DBObject> getScelti() const { return getOggetti(true); }

private:
    ListaDi<DBObject> getOggetti(bool isScelti) const;
};
