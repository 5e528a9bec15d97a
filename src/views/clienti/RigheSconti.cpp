#include "views/clienti/RigheSconti.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/Articoli.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/RegoleSconto.h"
#include "objects/prezzi/Sconto.h"
#include "views/prodotto/Digitazione.h"

using namespace Qt::StringLiterals;

namespace {
QString getImportoRegola(const Sconto &regola)
{
    if (regola.getPrezzo() != 0)
        return HelperNumber::rappresentaIntermedio(regola.getPrezzo());
    return regola.getSconti().isEmpty() ? u""_s : QString(regola.getSconti()).remove(u'%') + u'%';
}

/// An empty text is no discount, like any other without a number.
QString getPercentuali(const QString &testo)
{
    return testo.isEmpty() ? u""_s : HelperSconto::parse(testo);
}
} // namespace

bool RigheSconti::Voce::isFraintesa() const
{
    if (testo == getImportoRegola(*regola)) // as the company writes it
        return false;
    if (isPrezzo)
        return NumeroDigitato::isFrainteso(testo, PreferenzeStaticheCommon::decimaliIntermedi);
    return !Digitazione::isSconto(testo);
}

RigheSconti::Voce::Voce(std::shared_ptr<Sconto> letta)
    : regola(std::move(letta)), testo(getImportoRegola(*regola)), prezzo(regola->getPrezzo()),
      sconti(regola->getSconti()), isPrezzo(prezzo != 0)
{ }

RigheSconti::RigheSconti(const ListaDi<Sconto> &regole) : m_voci(regole.cbegin(), regole.cend())
{ }

QVariant RigheSconti::getDato(int riga, int ruolo) const
{
    const Voce &voce = m_voci.at(riga);
    if (ruolo == Importo)
        return voce.testo;
    if (const QString &articolo = voce.regola->getArticolo(); !articolo.isEmpty())
        return HelperString::rimpiazzaPrimo(M::m(MCatalogo::SCONTO_PARTICOLARE_ARTICOLO), "[code]"_L1, articolo);
    return HelperString::rimpiazzaPrimo(M::m(MCatalogo::SCONTO_PARTICOLARE_CATEGORIA), "[cate]"_L1,
                                        voce.regola->getCategoria());
}

/// Who empties a price to type another passes through 0: it is still a price until he has finished.
void RigheSconti::scrivi(int riga, const QString &testo)
{
    if (riga < 0 || riga >= m_voci.size())
        return;
    Voce &voce = m_voci[riga];
    voce.testo = testo;
    if (!voce.isPrezzo)
        voce.sconti = voce.isFraintesa() ? voce.regola->getSconti() : getPercentuali(testo);
    else if (testo == getImportoRegola(*voce.regola) || voce.isFraintesa())
        voce.prezzo = voce.regola->getPrezzo(); // which may have more decimals than are shown
    else
        voce.prezzo = HelperNumber::parse(testo);
    Q_EMIT dataChanged(index(riga), index(riga), {Importo});
}

void RigheSconti::conferma(int riga)
{
    if (riga < 0 || riga >= m_voci.size())
        return;
    Voce &voce = m_voci[riga];
    if (voce.isFraintesa()) {
        voce = Voce(voce.regola);
        Q_EMIT dataChanged(index(riga), index(riga), {Importo});
        throw EccezioneUtente(NumeroDigitato::getRifiuto(u'"' + getDato(riga, Descrizione).toString() + u'"'));
    }
    voce.isPrezzo = voce.prezzo != 0;
}

void RigheSconti::salva()
{
    QList<Voce> cambiate = m_voci;
    cambiate.removeIf([](const Voce &voce) {
        return voce.prezzo == voce.regola->getPrezzo()
               && getPercentuali(voce.sconti) == getPercentuali(voce.regola->getSconti());
    });
    if (cambiate.isEmpty())
        return;
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    for (const Voce &voce : std::as_const(cambiate)) {
        const std::shared_ptr<Sconto> regola = RegoleSconto::rileggiRegola(*voce.regola);
        regola->setPrezzo(voce.prezzo);
        regola->setSconti(voce.sconti);
        regola->setModificato(true);
        regola->salva();
    }
    punto.conferma();
    Articoli::svuotaCache(false);
}
