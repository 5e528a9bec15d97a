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
    QHash<QString, std::shared_ptr<Sospeso>> voci;
    for (const std::shared_ptr<Sospeso> &voce : std::as_const(m_sospesi)) {
        if (!voce->getCodice().isEmpty())
            voci.insert(voce->getCodice(), voce);
        if (voce->isSalvato())
            voci.insert(voce->getId(), voce);
    }
    const double ultimaSync = Preferenze::getPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA);
    for (const std::shared_ptr<Visita> &incasso : Visita::getIncassi(m_cliente.get(), false)) {
        // The company's accounting has it by now.
        if (incasso->getStato() == Definizioni::ORDINE_STATO_INVIATO
            && double(incasso->getDataEffettiva()) < ultimaSync)
            continue;
        const double resto = applica(*incasso, voci);
        if (HelperNumber::arrotondaTotale(resto) <= 0)
            continue;
        const auto eccedenza = std::make_shared<Sospeso>();
        eccedenza->setDataDocumento(incasso->getDataEffettiva());
        eccedenza->setDataScadenza(incasso->getDataEffettiva());
        eccedenza->setAcconto(resto);
        m_sospesi.append(eccedenza);
    }
}

double SospesoOverlay::applica(const Visita &incasso, const QHash<QString, std::shared_ptr<Sospeso>> &voci)
{
    const QJsonValue pagamenti = incasso.getCampiOggetto().value(QLatin1StringView(Sospeso::XML_ROOT));
    if (!pagamenti.isArray())
        return 0; // it names no items, so the statement does not show it
    double resto = incasso.getAcconto();
    ListaDi<Sospeso> noteCredito;
    for (const QJsonValue &pagamento : pagamenti.toArray()) {
        const double importo = getImporto(pagamento["imp"_L1]);
        const QString codice = pagamento["cod"_L1].toString();
        // The instalments of one document share its code: the id tells them apart for as long as it holds.
        std::shared_ptr<Sospeso> voce = voci.value(pagamento["id"_L1].toString());
        if (!voce || voce->getCodice() != codice)
            voce = voci.value(codice);
        if (codice.isEmpty() || !voce)
            continue;
        if (importo < 0 && incasso.getAcconto() > 0)
            noteCredito.append(voce);
        if (importo <= 0)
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
    return resto;
}
