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
    const auto isEscluso = [esclusi = getOggetti(false)](const DBObjectPtr &oggetto) {
        return std::ranges::any_of(esclusi, [&oggetto](const DBObjectPtr &escluso) {
            return escluso->getTipoBean() == oggetto->getTipoBean() && escluso->equals(oggetto.get());
        });
    };
    for (const DBObjectPtr &oggetto : oggetti) {
        if (isEscluso(oggetto))
            comeInviabile(oggetto).setIsSelezionatoInvio(false);
    }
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

ListaDi<DBObject> RigheDaInviare::getOggetti(bool isScelti) const
{
    ListaDi<DBObject> oggetti = m_oggetti;
    oggetti.removeIf(
        [isScelti](const DBObjectPtr &voce) { return comeInviabile(voce).getIsSelezionatoInvio() != isScelti; });
    return oggetti;
}

QVariant RigheDaInviare::getDato(int riga, int ruolo) const
{
    const IOggettoInviabile &oggetto = comeInviabile(m_oggetti[riga]);
    if (ruolo == Titolo)
        return oggetto.getDescrizioneOggettoInviabile().trimmed().section(u'\n', 0, 0);
    if (ruolo == Dettaglio)
        return oggetto.getDescrizioneOggettoInviabile().trimmed().section(u'\n', 1);
    if (ruolo == Scelto)
        return oggetto.getIsSelezionatoInvio();
    for (const SegnoInviabile &segno : SEGNI_INVIABILI) {
        if (segno.tipo == oggetto.getTipoOggettoInviabile())
            return ruolo == Icona ? QVariant(segno.icona.toString()) : QVariant(QColor(segno.colore));
    }
    return {};
}
