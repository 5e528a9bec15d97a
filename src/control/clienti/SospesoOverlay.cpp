#include "control/clienti/SospesoOverlay.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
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

std::shared_ptr<Sospeso> SospesoOverlay::trova(const QJsonValue &pagamento, double importo) const
{
    const QString id = pagamento["id"_L1].toString();
    const QString codice = pagamento["cod"_L1].toString();
    const qint64 scadenza = pagamento["das"_L1].toInteger();
    const auto isAperta = [importo](const std::shared_ptr<Sospeso> &voce) { return voce->getSaldo() * importo > 0; };
    ListaDi<Sospeso> voci = m_sospesi;
    voci.removeIf([&](const std::shared_ptr<Sospeso> &voce) {
        if (!codice.isEmpty())
            return voce->getCodice() != codice && voce->getId() != codice;
        // What a customer once paid too much can be chosen like a credit note. It has neither id nor code. Of items
        // without a code only a credit note is told by its id, lest it count twice.
        return voce->getId() != id || (importo > 0 && !isResto(*voce));
    });
    // A download can give the items new ids, and the instalments of one document share its code. Older versions didn't
    // store when the one that was paid is due: most likely it is one of just that amount.
    const auto trovata = std::ranges::min_element(voci, {}, [&](const std::shared_ptr<Sospeso> &voce) {
        return std::tuple(voce->getId() != id, voce->getDataScadenza() != scadenza, !isAperta(voce),
                          !isNullo(voce->getSaldo() - importo), voce->getDataScadenza());
    });
    return trovata == voci.end() || !isAperta(*trovata) ? nullptr : *trovata;
}

double SospesoOverlay::applica(const Visita &incasso) const
{
    double resto = incasso.getAcconto();
    for (const QJsonValue &pagamento :
         incasso.getCampiOggetto().value(QLatin1StringView(Sospeso::XML_ROOT)).toArray()) {
        const double importo = getImporto(pagamento["imp"_L1]); // below 0 for a credit note
        if (const std::shared_ptr<Sospeso> voce = trova(pagamento, importo)) {
            const double quota = std::abs(importo) < std::abs(voce->getSaldo()) ? importo : voce->getSaldo();
            salda(*voce, quota);
            resto -= quota;
        }
    }
    return resto;
}
