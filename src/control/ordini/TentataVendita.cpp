#include "control/ordini/TentataVendita.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "control/ordini/CondizioniOrdini.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/ordini/GestoreStampa.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
QString getGiornataAttiva()
{
    return Preferenze::getPreferenzaString(D::TENTATA_VENDITA_GIORNATA_ATTIVA);
}

/// A closing that the disk has not taken is none: the next start would find the day open.
void registraChiusura()
{
    const QString giornata = getGiornataAttiva();
    if (giornata.isEmpty())
        throw EccezioneUtente(M::m(T::TENTATA_VENDITA_GIORNATA_NON_APERTA));
    const QString precedente = Preferenze::getPreferenzaString(D::TENTATA_VENDITA_GIORNATA_CHIUSA);
    Preferenze::setPreferenzaString(D::TENTATA_VENDITA_GIORNATA_CHIUSA, giornata);
    try {
        PreferenzeManager::getInstance()->conferma();
    } catch (const Errore &) {
        Preferenze::setPreferenzaString(D::TENTATA_VENDITA_GIORNATA_CHIUSA, precedente);
        throw;
    }
}

/// Prints what a search finds for the open day.
template<class Ricerca>
void stampaGiornata(const ProgressListenerPtr &listener, const Ricerca &cerca, const QString &nessuno, uint pattern)
{
    tenta(listener, [&] {
        const QString giornata = getGiornataAttiva();
        if (giornata.isEmpty())
            throw EccezioneUtente(u"Nessun identificativo giornata"_s);
        const auto trovati = cerca(giornata);
        if (trovati.isEmpty())
            throw EccezioneUtente(nessuno + giornata);
        GestoreStampa::stampa(ListaDi<DBObject>(trovati.begin(), trovati.end()), listener, pattern);
    });
}

/// The steps of a closing, each of which leads to the next.
class ChiusuraGiornata
{
public:
    explicit ChiusuraGiornata(ProgressListenerPtr listener) : m_listener(std::move(listener)) { }

    void invia() const
    {
        const ListaDi<DBObject> inAttesa = ElencoOrdini::getOggettiDaInviare();
        if (inAttesa.isEmpty())
            return stampa();
        chiedi(T::TENTATA_VENDITA_INVII_SOSPESI, [*this, inAttesa](bool si) {
            if (!si)
                throw EccezioneUtente(M::m(T::TENTATA_VENDITA_INVII_ERRORE));
            GanciCatalogo::get().inviaOggetti(inAttesa, poi([*this] { stampa(); }));
        });
    }

private:
    void stampa() const
    {
        if (!GestoreStampa::isSupportata())
            return conferma();
        chiedi(T::TENTATA_VENDITA_STAMPA_CHIUSURA, [*this](bool si) {
            if (!si)
                return conferma();
            TentataVendita::stampaDocumentiGiornata(
                poi([*this] { TentataVendita::stampaIncassiGiornata(poi([*this] { conferma(); })); }));
        });
    }

    void conferma() const
    {
        chiedi(T::TENTATA_VENDITA_CONFERMA_CHIUSURA, [listener = m_listener](bool si) {
            if (!si)
                return;
            registraChiusura();
            listener->popupOk(M::m(T::TENTATA_VENDITA_CHIUSURA_OK));
            listener->completato();
        });
    }

    /// What the answer throws ends the closing.
    void chiedi(Chiave domanda, const std::function<void(bool)> &seguito) const
    {
        m_listener->richiedi(M::m(domanda), [listener = m_listener, seguito](const std::any &risposta) {
            const bool *si = std::any_cast<bool>(&risposta);
            tenta(listener, [&] { seguito(si && *si); });
        });
    }

    /// Goes on after some work; its error ends the closing.
    ProgressListenerPtr poi(const std::function<void()> &seguito) const
    {
        return Esito().completato(seguito).inoltra(m_listener);
    }

    ProgressListenerPtr m_listener;
};
} // namespace

bool TentataVendita::isOrdinePossibile()
{
    return !PreferenzeStatiche::isTentataVendita
           || !Preferenze::getPreferenzaBoolean(D::TENTATA_VENDITA_CHIUDI_GIORNATA) || isGiornataChiudibile();
}

bool TentataVendita::isGiornataChiudibile()
{
    const QString giornata = getGiornataAttiva();
    return Preferenze::getPreferenzaBoolean(D::TENTATA_VENDITA_CHIUDI_GIORNATA) && !giornata.isEmpty()
           && giornata != Preferenze::getPreferenzaString(D::TENTATA_VENDITA_GIORNATA_CHIUSA);
}

void TentataVendita::stampaDocumentiGiornata(const ProgressListenerPtr &listener)
{
    const auto cerca = [](const QString &giornata) {
        return CondizioniOrdini().e(u"instr(stato3, ?) > 0"_s, {u'"' + giornata + u'"'}).getOrdini();
    };
    stampaGiornata(listener, cerca, u"Nessun documento per la giornata "_s,
                   Preferenze::getPreferenzaUInt(D::TENTATA_VENDITA_PATTERN_DOCUMENTI, 3));
}

void TentataVendita::stampaIncassiGiornata(const ProgressListenerPtr &listener)
{
    const auto cerca = [](const QString &giornata) {
        return ResolverGenerico::getInstance().getLista<Visita>(
            u"SELECT * FROM visite WHERE acconto <> 0 AND giornata = ?"_s, {giornata});
    };
    stampaGiornata(listener, cerca, u"Nessuna visita o incasso per la giornata "_s,
                   Preferenze::getPreferenzaUInt(D::TENTATA_VENDITA_PATTERN_VISITE, 4));
}

void TentataVendita::chiudiGiornata(const ProgressListenerPtr &listener)
{
    tenta(listener, [&listener] { ChiusuraGiornata(listener).invia(); });
}
