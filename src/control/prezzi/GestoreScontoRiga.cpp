#include "control/prezzi/GestoreScontoRiga.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "control/prezzi/Accordo.h"
#include "control/prezzi/GestoreCanvass.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
/// Entries are amount=discount: the last one whose amount the list total passes holds for every line.
class ScontoDaTotaleListino : public GestoreScontoRiga
{
    QString getSconti(const ListaDi<RigaOrdine> &righe, Ordine &) const override
    {
        const QString tabella = Preferenze::getPreferenzaString(Definizioni::GESTORE_SCONTO_RIGA_LISTINO_VALORI);
        if (tabella.isEmpty())
            return {};
        double totale = 0;
        for (const std::shared_ptr<RigaOrdine> &riga : righe)
            totale += riga->getPrezzoTotaleListino();
        totale = HelperNumber::arrotondaTotale(totale); // a sum of cents may pass its own value by a hair
        QString sconti = u"0"_s;
        for (const QString &voce : tabella.split(u';')) {
            const QStringList parti = voce.split(u'=');
            if (parti.size() == 2 && !parti.contains(QString()) && HelperNumber::parse(parti[0]) < totale)
                sconti = parti[1];
        }
        return sconti;
    }

    bool isCompatibile(const RigaOrdine &) const override { return true; }
};

/// Entries are pieces=discount: the highest that the marked articles reach together holds for them.
class ScontoDaPezziMarcati : public GestoreScontoRiga
{
    QString getSconti(const ListaDi<RigaOrdine> &righe, Ordine &) const override
    {
        RigaOrdine::caricaArticoli(righe);
        double pezzi = 0;
        for (const std::shared_ptr<RigaOrdine> &riga : righe)
            pezzi += isCompatibile(*riga) ? riga->getQuantita() : 0;
        pezzi = HelperNumber::pulisci(pezzi);
        QString sconti;
        double migliore = 0;
        for (const QString &voce :
             Preferenze::getPreferenzaString(Definizioni::GESTORE_SCONTO_RIGA_PEZZI_MARCATI_TARGET).split(u';')) {
            const QStringList parti = voce.split(u'=');
            const double soglia = HelperNumber::parse(parti[0]);
            if (parti.size() == 2 && soglia > migliore && soglia <= pezzi) {
                migliore = soglia;
                sconti = parti[1];
            }
        }
        return sconti;
    }

    bool isCompatibile(const RigaOrdine &riga) const override { return !riga.getCampoArticolo(m_campo).isEmpty(); }

    int m_campo = Preferenze::getPreferenzaString(Definizioni::GESTORE_SCONTO_RIGA_PEZZI_MARCATI_CAMPO).toInt();
};

/// All articles whose numeric field holds a percentage get that of the lowest code among them.
class ScontoDaCampo : public GestoreScontoRiga
{
    QString getSconti(const ListaDi<RigaOrdine> &righe, Ordine &) const override
    {
        RigaOrdine::caricaArticoli(righe);
        // Not the first line's: the total would depend on how the lines are sorted.
        const RigaOrdine *prima = nullptr;
        const auto getPosto = [](const RigaOrdine &riga) {
            return std::pair(riga.getCodiceArticolo(), riga.getIdArticolo());
        };
        for (const std::shared_ptr<RigaOrdine> &riga : righe) {
            if (isCompatibile(*riga) && (!prima || getPosto(*riga) < getPosto(*prima)))
                prima = riga.get();
        }
        return prima ? HelperNumber::getTesto(HelperNumber::arrotondaSconto(getPercentuale(*prima))) : QString();
    }

    bool isCompatibile(const RigaOrdine &riga) const override { return getPercentuale(riga) > 0; }

    double getPercentuale(const RigaOrdine &riga) const
    {
        return m_campo == 1 ? riga.getNumerico1() : m_campo == 2 ? riga.getNumerico2() : 0;
    }

    uint m_campo = Preferenze::getPreferenzaUInt(Definizioni::GESTORE_SCONTO_RIGA_CAMPO);
};

/// Those that the line has without the order's, also when the order's stands in their place.
QString getScontiPropri(const RigaOrdine &riga)
{
    const QString propri = HelperSconto::setSconto(riga.getSconti(), {}, HelperSconto::SCONTO_GESTORE_RIGHE);
    return propri.isEmpty() && !riga.getSconti().isEmpty() && !riga.getAccordo().isEmpty()
               ? Accordo::di(riga, {}).risultato
               : propri;
}
} // namespace

std::unique_ptr<GestoreScontoRiga> GestoreScontoRiga::getInstance(const Ordine *ordine)
{
    if (Preferenze::getPreferenzaBoolean(Definizioni::GESTORE_SCONTO_RIGA_MODIFICABILE)
        && !(ordine && ordine->isModificabile()))
        return nullptr;
    const QString modo = Preferenze::getPreferenzaString(Definizioni::GESTORE_SCONTO_RIGA);
    if (modo == Definizioni::GESTORE_SCONTO_RIGA_LISTINO)
        return std::make_unique<ScontoDaTotaleListino>();
    if (modo == Definizioni::GESTORE_SCONTO_RIGA_PEZZI_MARCATI)
        return std::make_unique<ScontoDaPezziMarcati>();
    if (modo == Definizioni::GESTORE_SCONTO_RIGA_CAMPO)
        return std::make_unique<ScontoDaCampo>();
    if (modo == Definizioni::GESTORE_SCONTO_RIGA_CANVASS)
        return GestoreCanvass::getInstancePreferenza();
    return nullptr;
}

QString GestoreScontoRiga::applica(const ListaDi<RigaOrdine> &righe, Ordine &ordine) const
{
    ListaDi<RigaOrdine> pagate = righe;
    pagate.removeIf([](const auto &riga) { return riga->isOmaggio(); }); // free goods lead to no promotion
    QString valori, rifiuto;
    try {
        valori = getSconti(pagate, ordine);
    } catch (const std::exception &errore) {
        rifiuto = Errore::da(errore).messaggio();
    }
    if (valori == RIGHE_IMPOSTATE)
        return {};

    const bool isOfferto = !valori.isEmpty() && !ordine.isIgnoraSconti();
    const bool isSoloMaggiore = Preferenze::getPreferenzaBoolean(Definizioni::GESTORE_SCONTO_RIGA_SOLO_MAGGIORE);
    const double percentuale = HelperSconto::getSconto(valori);
    const QString termini = HelperSconto::setSconto({}, valori, HelperSconto::SCONTO_GESTORE_RIGHE);
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        const QString propri = getScontiPropri(*riga);
        // Not against what an earlier pass gave: the total would depend on how often it is recalculated.
        const bool isConveniente = !isSoloMaggiore || percentuale >= HelperSconto::getSconto(propri);
        // Free goods keep the discount that makes them free.
        riga->setSconti(isOfferto && isConveniente && isCompatibile(*riga) && !riga->isOmaggio() ? termini : propri);
    }
    return rifiuto;
}

GestoreScontoRiga::Proprio GestoreScontoRiga::getProprio(const RigaOrdine &riga)
{
    // Only beside terms of theirs the first field is the price that they have replaced.
    const bool isPromossa = HelperSconto::getTipiSconti(riga.getSconti()).contains(HelperSconto::SCONTO_GESTORE_RIGHE);
    const double prima = isPromossa ? HelperNumber::parse(riga.getCampo1()) : 0;
    return {prima > 0 ? prima : riga.getPrezzo(), getScontiPropri(riga)};
}
