#include "views/invio/RigheDaInviare.h"

#include <QColor>

namespace {
struct SegnoInviabile
{
    Chiave tipo;
    Chiave icona;
    quint32 colore;
};

constexpr SegnoInviabile SEGNI_INVIABILI[] = {
    {Definizioni::OGGETTO_INVIABILE_ORDINE, u"ordine.png", RigheDaInviare::COLORE_ORDINE},
    {Definizioni::OGGETTO_INVIABILE_INCASSO, u"provvigioni.png", RigheDaInviare::COLORE_INCASSO},
    {Definizioni::OGGETTO_INVIABILE_VISITA, u"visita.png", RigheDaInviare::COLORE_VISITA},
};

IOggettoInviabile &comeInviabile(const DBObjectPtr &oggetto)
{
    return dynamic_cast<IOggettoInviabile &>(*oggetto);
}
} // namespace

void RigheDaInviare::setOggetti(const ListaDi<DBObject> &oggetti)
{
    beginResetModel();
    m_oggetti = oggetti;
    endResetModel();
}

void RigheDaInviare::inverti(int riga)
{
    if (!hasIndex(riga, 0))
        return;
    IOggettoInviabile &oggetto = comeInviabile(m_oggetti[riga]);
    oggetto.setIsSelezionatoInvio(!oggetto.getIsSelezionatoInvio());
    Q_EMIT dataChanged(index(riga), index(riga), {Scelto});
}

ListaDi<DBObject> RigheDaInviare::getScelti() const
{
    ListaDi<DBObject> scelti = m_oggetti;
    scelti.removeIf([](const DBObjectPtr &oggetto) { return !comeInviabile(oggetto).getIsSelezionatoInvio(); });
    return scelti;
}

QVariant RigheDaInviare::getDato(int riga, int ruolo) const
{
    const IOggettoInviabile &oggetto = comeInviabile(m_oggetti[riga]);
    if (ruolo == Titolo)
        return oggetto.getDescrizioneOggettoInviabile();
    if (ruolo == Scelto)
        return oggetto.getIsSelezionatoInvio();
    for (const SegnoInviabile &segno : SEGNI_INVIABILI) {
        if (segno.tipo == oggetto.getTipoOggettoInviabile())
            return ruolo == Icona ? QVariant(segno.icona.toString()) : QVariant(QColor(segno.colore));
    }
    return {};
}
