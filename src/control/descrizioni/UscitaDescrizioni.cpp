#include "control/descrizioni/UscitaDescrizioni.h"

#include "common/EspressioneRegolare.h"
#include "control/descrizioni/ModelloDescrizione.h"

using namespace Qt::StringLiterals;

namespace {
QList<EspressioneRegolare> s_esclusi;
}

void UscitaDescrizioni::setCaratteriEsclusi(const QStringList &modelli)
{
    s_esclusi = {modelli.cbegin(), modelli.cend()};
}

void UscitaDescrizioni::normalizza(QString &valore)
{
    if (isMaiuscolo)
        valore = valore.toUpper();
    for (const EspressioneRegolare &escluso : std::as_const(s_esclusi))
        valore = escluso.sostituisci(valore, u""_s);
}

void UscitaDescrizioni::proteggi(QString &valore)
{
    if (!isXML)
        return;
    ModelloDescrizione::convertiACapo(valore); // afterwards the mark could not be told from text
    valore.replace(u'&', u"&amp;"_s).replace(u'<', u"&lt;"_s);
}
