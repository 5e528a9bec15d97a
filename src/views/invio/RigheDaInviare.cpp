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

const IOggettoInviabile &comeInviabile(const DBObject &oggetto)
{
    return dynamic_cast<const IOggettoInviabile &>(oggetto);
}

const SegnoInviabile &getSegno(const DBObject &oggetto)
{
    const auto isSuo = [&](const SegnoInviabile &segno) {
        return segno.tipo == comeInviabile(oggetto).getTipoOggettoInviabile();
    };
    return *std::ranges::find_if(SEGNI_INVIABILI, isSuo);
}

/// The first line of its description, or what follows that.
QString getRigheInviabile(const DBObject &oggetto, int prima, int ultima)
{
    return comeInviabile(oggetto).getDescrizioneOggettoInviabile().trimmed().section(u'\n', prima, ultima);
}
} // namespace

RigheDaInviare::RigheDaInviare()
    : RigheDi({
        {"titolo", [](const DBObject &oggetto) { return getRigheInviabile(oggetto, 0, 0).simplified(); }},
        {"sottotitolo", [](const DBObject &oggetto) { return getRigheInviabile(oggetto, 1, -1); }},
        {"icona", [](const DBObject &oggetto) { return getSegno(oggetto).icona.toString(); }},
        {"coloreSegno", [](const DBObject &oggetto) { return QColor(getSegno(oggetto).colore); }},
        {"isScelto", [](const DBObject &oggetto) { return comeInviabile(oggetto).getIsSelezionatoInvio(); }},
    })
{ }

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
    setRighe(oggetti);
}

void RigheDaInviare::inverti(int riga)
{
    if (!hasIndex(riga, 0))
        return;
    IOggettoInviabile &oggetto = comeInviabile(getRiga(riga));
    oggetto.setIsSelezionatoInvio(!oggetto.getIsSelezionatoInvio());
    rinfresca(riga);
}

ListaDi<DBObject> RigheDaInviare::getOggetti(bool isScelti) const
{
    ListaDi<DBObject> oggetti = getRighe();
    oggetti.removeIf(
        [isScelti](const DBObjectPtr &voce) { return comeInviabile(voce).getIsSelezionatoInvio() != isScelti; });
    return oggetti;
}
