#include "control/ordini/GestoreStampa.h"

using namespace Qt::StringLiterals;

void GestoreStampa::stampa(const ListaDi<DBObject> &, const ProgressListenerPtr &listener, uint)
{
    listener->errore(EccezioneUtente(getMetodoCorrente()));
}

QStringList GestoreStampa::getMetodi()
{
    return {getMetodoCorrente()};
}

QString GestoreStampa::getMetodoCorrente()
{
    return u"Non supportato"_s;
}
