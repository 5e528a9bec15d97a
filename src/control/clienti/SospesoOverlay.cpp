#include "control/clienti/SospesoOverlay.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

namespace {
QString descrivi(QStringView chiave, const Sospeso &voce)
{
    return HelperString::rimpiazzaPrimo(M::m(chiave), "[prev]"_L1, voce.getRiferimentoRaw());
}

double getImporto(const QJsonValue &valore)
{
    return valore.isDouble() ? valore.toDouble() : HelperNumber::parse(valore.toString());
}

/// How old the company's figures are. A download also ends well without them, or long after it has asked for them.
double getDataSospesi()
{
    return Preferenze::getPreferenzaNumber(Definizioni::SOSPESI_SCARICATI,
                                           Preferenze::getPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA));
}

bool isNullo(double importo)
{
    return HelperNumber::arrotondaTotale(importo) == 0;
}
} // namespace

void SospesoOverlay::inizializza(const std::shared_ptr<Soggetto> &cliente)
{
    m_cliente = cliente;
    m_sospesi.clear();
    m_totaleDare = 0;
    m_totaleAvere = 0;
    if (m_cliente && m_cliente->isSalvato())
        inizializzaInterno();
}

void SospesoOverlay::inizializzaInterno()
{
    m_sospesi = m_cliente->getSospesi(false);
    if (Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO))
        aggiungiIncassi();

    const bool isScambio = Preferenze::getPreferenzaBoolean(Definizioni::ESTRATTI_CONTO_SOMMA_NEGATIVO_AVERE, true);
    const auto somma = [isScambio](double importo, double &colonna, double &opposta) {
        if (importo > 0 || !isScambio)
            colonna += importo;
        else
            opposta -= importo;
    };
    for (const std::shared_ptr<Sospeso> &voce : std::as_const(m_sospesi)) {
        somma(voce->getImporto(), m_totaleDare, m_totaleAvere);
        somma(voce->getAcconto(), m_totaleAvere, m_totaleDare);
    }
}

void SospesoOverlay::aggiungiIncassi()
{
    const double dataSospesi = getDataSospesi();
    ListaDi<Sospeso> eccedenze;
    ListaDi<Sospeso> creditiSpesi;
    for (const std::shared_ptr<Visita> &incasso : Visita::getIncassi(m_cliente.get(), false)) {
        // The company's figures hold it once they are newer than its date and than its sending, which wrote it last.
        if (incasso->getStato() == Definizioni::ORDINE_STATO_INVIATO
            && std::max(double(incasso->getDataEffettiva()), incasso->getTs()) < dataSospesi)
            continue;
        const double resto = applica(*incasso);
        if (isNullo(resto))
            continue;
        const auto voce = std::make_shared<Sospeso>();
        voce->setDataDocumento(incasso->getDataEffettiva());
        voce->setDataScadenza(incasso->getDataEffettiva());
        voce->setAcconto(resto);
        (resto > 0 ? eccedenze : creditiSpesi).append(voce);
    }

    // What a customer once paid too much can be chosen like a credit note, and is then used up.
    for (const std::shared_ptr<Sospeso> &speso : std::as_const(creditiSpesi)) {
        for (const std::shared_ptr<Sospeso> &eccedenza : std::as_const(eccedenze)) {
            const double usato = std::min(eccedenza->getAcconto(), -speso->getAcconto());
            eccedenza->setAcconto(eccedenza->getAcconto() - usato);
            speso->setAcconto(speso->getAcconto() + usato);
        }
    }
    for (const std::shared_ptr<Sospeso> &voce : eccedenze + creditiSpesi) {
        if (!isNullo(voce->getAcconto()))
            m_sospesi.append(voce);
    }
}

std::shared_ptr<Sospeso> SospesoOverlay::trova(const QString &id, const QString &codice, double importo) const
{
    ListaDi<Sospeso> rate;
    std::shared_ptr<Sospeso> ultima;
    for (const std::shared_ptr<Sospeso> &voce : m_sospesi) {
        if (voce->getId() == id && voce->getCodice() == codice)
            return voce;
        if (codice.isEmpty() || (voce->getCodice() != codice && voce->getId() != codice))
            continue;
        ultima = voce;
        if (voce->getSaldo() * importo > 0)
            rate.append(voce);
    }
    if (id.isEmpty() || rate.isEmpty())
        return ultima;
    // A download gives the items new ids, and the instalments of one document share its code. The one that was paid is
    // most likely one of just that amount, and of those the first due.
    return *std::ranges::min_element(rate, {}, [importo](const std::shared_ptr<Sospeso> &rata) {
        return std::pair(!isNullo(rata->getSaldo() - importo), rata->getDataScadenza());
    });
}

double SospesoOverlay::applica(const Visita &incasso) const
{
    const QJsonValue pagamenti = incasso.getCampiOggetto().value(QLatin1StringView(Sospeso::XML_ROOT));
    if (!pagamenti.isArray())
        return 0; // it names no items, so the statement does not show it
    double resto = incasso.getAcconto();
    bool isConCredito = false;
    ListaDi<Sospeso> noteCredito;
    for (const QJsonValue &pagamento : pagamenti.toArray()) {
        const double importo = getImporto(pagamento["imp"_L1]);
        const QString codice = pagamento["cod"_L1].toString();
        const std::shared_ptr<Sospeso> voce = trova(pagamento["id"_L1].toString(), codice, importo);
        if (importo < 0 && incasso.getAcconto() > 0) {
            isConCredito = true;
            if (voce)
                noteCredito.append(voce);
        }
        if (importo <= 0 || codice.isEmpty() || !voce)
            continue;
        const double saldo = voce->getSaldo();
        if (HelperNumber::arrotondaTotale(saldo - importo) > 0) {
            resto -= importo;
            voce->setAcconto(voce->getAcconto() + importo);
            voce->setDescrizioneTemporanea(descrivi(MCatalogo::INCASSATO_PARZIALE, *voce));
        } else {
            resto -= saldo;
            voce->setAcconto(voce->getImporto());
            voce->setDescrizioneTemporanea(descrivi(MCatalogo::INCASSATO_TOTALE, *voce));
        }
    }
    // What the items got beyond the money came from the credit notes chosen with them, which must not count again.
    for (const std::shared_ptr<Sospeso> &nota : std::as_const(noteCredito)) {
        const double usato = HelperNumber::arrotondaTotale(std::max(resto, nota->getSaldo()));
        if (usato >= 0)
            continue;
        resto -= usato;
        nota->setAcconto(nota->getAcconto() + usato);
        nota->setDescrizioneTemporanea(
            descrivi(nota->getSaldo() == 0 ? MCatalogo::INCASSATO_TOTALE : MCatalogo::INCASSATO_PARZIALE, *nota));
    }
    return isConCredito ? resto : std::max(resto, 0.0);
}
