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
double getImporto(const QJsonValue &valore)
{
    return valore.isDouble() ? valore.toDouble() : HelperNumber::parse(valore.toString());
}

bool isNullo(double importo)
{
    return HelperNumber::arrotondaTotale(importo) == 0;
}

/// A row of the statement that is no item of the company's: what is left of an earlier collection.
bool isResto(const Sospeso &voce)
{
    return !voce.isSalvato();
}

void salda(Sospeso &voce, double importo)
{
    const bool isTutta = isNullo(voce.getSaldo() - importo);
    voce.setAcconto(isTutta ? voce.getImporto() : voce.getAcconto() + importo);
    if (!isResto(voce))
        voce.setDescrizioneTemporanea(
            HelperString::rimpiazzaPrimo(M::m(isTutta ? MCatalogo::INCASSATO_TOTALE : MCatalogo::INCASSATO_PARZIALE),
                                         "[prev]"_L1, voce.getRiferimentoRaw()));
}
} // namespace

void SospesoOverlay::inizializza(const Soggetto *cliente, bool isAcconti)
{
    m_sospesi.clear();
    m_totaleDare = 0;
    m_totaleAvere = 0;
    if (!cliente || !cliente->isSalvato())
        return;
    m_sospesi = cliente->getSospesi(false);
    if (Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO))
        aggiungiIncassi(*cliente);
    if (isAcconti)
        m_sospesi += Sospeso::getAcconti(*cliente);

    const bool isScambio = Preferenze::getPreferenzaBoolean(Definizioni::ESTRATTI_CONTO_SOMMA_NEGATIVO_AVERE);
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

double SospesoOverlay::getScaduto(const QString &idCliente, qint64 momento)
{
    Soggetto cliente; // his items are found by the id alone
    cliente.setId(idCliente);
    SospesoOverlay estratto;
    estratto.inizializza(&cliente);
    double scaduto = 0;
    for (const std::shared_ptr<Sospeso> &voce : estratto.getSospesi())
        scaduto += voce->getDataScadenzaForzata() < momento ? voce->getSaldo() : 0;
    return HelperNumber::arrotondaTotale(estratto.getTotaleSaldo()) > 0 ? HelperNumber::arrotondaTotale(scaduto) : 0;
}

void SospesoOverlay::aggiungiIncassi(const Soggetto &cliente)
{
    for (const std::shared_ptr<Visita> &incasso : Visita::getIncassiNuovi(cliente)) {
        const auto resto = std::make_shared<Sospeso>();
        resto->setDataDocumento(incasso->getDataEffettiva());
        resto->setDataScadenza(incasso->getDataEffettiva());
        resto->setAcconto(applica(*incasso));
        m_sospesi.append(resto);
    }
    m_sospesi.removeIf(
        [](const std::shared_ptr<Sospeso> &voce) { return isResto(*voce) && isNullo(voce->getAcconto()); });
}

std::shared_ptr<Sospeso> SospesoOverlay::trova(const QString &id, const QString &codice, double importo) const
{
    // What a customer once paid too much can be chosen like a credit note. It has neither id nor code.
    const bool isDiResto = id == "0"_L1 && codice.isEmpty();
    ListaDi<Sospeso> rate;
    std::shared_ptr<Sospeso> ultima;
    for (const std::shared_ptr<Sospeso> &voce : m_sospesi) {
        if (isResto(*voce) != isDiResto)
            continue;
        if (!isDiResto) {
            if (voce->getId() == id && voce->getCodice() == codice)
                return voce;
            if (codice.isEmpty() || (voce->getCodice() != codice && voce->getId() != codice))
                continue;
        }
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
    const QJsonArray pagamenti = incasso.getCampiOggetto().value(QLatin1StringView(Sospeso::XML_ROOT)).toArray();
    // Money given back settles what the customer has to his credit, as a payment settles what he owes.
    const double segno = incasso.getAcconto() < 0 ? -1 : 1;
    const auto isContraria = [segno](const QJsonValue &pagamento) {
        return segno * getImporto(pagamento["imp"_L1]) < 0;
    };
    const bool isConCredito = std::any_of(pagamenti.begin(), pagamenti.end(), isContraria);
    const auto trovaVoce = [this](const QJsonValue &pagamento) {
        return trova(pagamento["id"_L1].toString(), pagamento["cod"_L1].toString(), getImporto(pagamento["imp"_L1]));
    };
    double resto = segno * incasso.getAcconto();
    for (const QJsonValue &pagamento : pagamenti) {
        double importo = segno * getImporto(pagamento["imp"_L1]);
        if (!isConCredito)
            importo = std::min(importo, resto);
        const std::shared_ptr<Sospeso> voce = trovaVoce(pagamento);
        if (importo <= 0 || !voce || (!isResto(*voce) && pagamento["cod"_L1].toString().isEmpty()))
            continue;
        const double saldo = segno * voce->getSaldo();
        if (saldo < 0)
            continue;
        const double quota = HelperNumber::arrotondaTotale(saldo - importo) > 0 ? importo : saldo;
        resto -= quota;
        salda(*voce, segno * quota);
    }
    // What the items got beyond the money came from the credit notes chosen with them, which must not count again.
    for (const QJsonValue &pagamento : pagamenti) {
        const std::shared_ptr<Sospeso> voce = isContraria(pagamento) ? trovaVoce(pagamento) : nullptr;
        const double usato = voce ? HelperNumber::arrotondaTotale(std::max(resto, segno * voce->getSaldo())) : 0;
        if (usato >= 0)
            continue;
        resto -= usato;
        salda(*voce, segno * usato);
    }
    return segno * resto;
}
