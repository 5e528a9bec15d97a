#include "control/prezzi/GestoreSpedizione.h"

#include "common/HelperNumber.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/NumeroFinito.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/Spedizione.h"

using namespace Qt::StringLiterals;

namespace {
[[maybe_unused]] const int ascoltoSpedizione = AnnuncioRicarica::ascolta(FaseRicarica::GestoreSpedizione, [](uint) {
    PreferenzeStatiche::gestoreSpeseSpedizione = GestoreSpedizione::getInstancePreferenza();
});

bool isCostoDelMetodo()
{
    const auto isAccesa = [](const auto &chiave) { return Preferenze::getPreferenzaBoolean(chiave); };
    return isAccesa(Definizioni::SPESE_SPEDIZIONE_ABILITATE) && isAccesa(Definizioni::SPEDIZIONI_ABILITATE)
           && isAccesa(Definizioni::SPEDIZIONI_IMPOSTA_COSTO) && !isAccesa(Definizioni::SPEDIZIONI_TESTO_LIBERO);
}

/// The customer's free field whose number a setting holds; "" without either.
QString getCampoScelto(const Ordine &ordine, QStringView chiave)
{
    const uint numero = Preferenze::getPreferenzaUInt(chiave);
    const std::shared_ptr<Soggetto> cliente = numero >= 1 && numero <= 3 ? ordine.getCliente() : nullptr;
    return cliente ? cliente->getCampoNumero(int(numero)) : QString();
}

/// Entries are threshold=cost, in any order; among equal thresholds the later one holds.
double getCostoSogliaMassima(const QStringList &voci, double totale)
{
    double migliore = 0;
    double costo = 0;
    for (const QString &voce : voci) {
        const QStringList parti = voce.split(u'=');
        if (parti.size() != 2 || parti.contains(QString()) || voce.contains(u'%')) // a percentage is no cost
            continue;
        const double soglia = HelperNumber::parseImpostazione(parti[0]);
        const double importo = HelperNumber::parseImpostazione(parti[1]);
        if (std::isfinite(importo) && soglia >= migliore && totale >= soglia) {
            migliore = soglia;
            costo = importo;
        }
    }
    return costo;
}

/// The first threshold above the total ends the table.
double getCostoSoglieCrescenti(const QStringList &voci, double totale)
{
    double costo = 0;
    for (const QString &voce : voci) {
        const QStringList parti = voce.split(u'=');
        if (parti.size() < 2)
            continue;
        if (HelperNumber::parse(parti[0]) > totale)
            break;
        costo = HelperNumber::parse(parti[1]);
    }
    return costo;
}
} // namespace

std::shared_ptr<GestoreSpedizione> GestoreSpedizione::getInstancePreferenza()
{
    const QString nome = Preferenze::getPreferenzaString(Definizioni::SPEDIZIONE_GESTORE);
    if (nome == Definizioni::SPEDIZIONE_GESTORE_IMPORTO)
        return std::make_shared<GestoreSpedizioneImporto>();
    if (nome == Definizioni::SPEDIZIONE_GESTORE_PERCENTUALE)
        return std::make_shared<GestoreSpedizionePercentuale>();
    if (nome == Definizioni::SPEDIZIONE_GESTORE_CAMPO)
        return std::make_shared<GestoreSpedizioneCampo>();
    if (nome == Definizioni::SPEDIZIONE_GESTORE_MULTIAZIENDA)
        return std::make_shared<GestoreSpedizioneMultiazienda>();
    return nullptr;
}

bool GestoreSpedizione::isVincolante()
{
    return Modalita::isModalitaCliente() && (PreferenzeStatiche::gestoreSpeseSpedizione || isCostoDelMetodo());
}

double GestoreSpedizione::getCostoMetodo(const Ordine &ordine)
{
    if (!isCostoDelMetodo())
        return 0;
    ListaDi<Spedizione> modi = Spedizione::getSpedizioni(OrdineCorrente::getCodiceListinoCorrente(&ordine));
    modi.removeIf([&ordine](const auto &modo) { return modo->getCodice() != ordine.getSpedizione(); });
    // Each band of weight has a cost of its own under the same code, of which the user has chosen one.
    const double scelto = ordine.getCostoDelMetodo().value_or(ordine.getSpeseSpedizione());
    if (modi.isEmpty() || std::ranges::count(modi, scelto, &Spedizione::getCostofisso) > 0)
        return modi.isEmpty() ? 0 : scelto;
    return modi.first()->getCostofisso();
}

double GestoreSpedizione::ricalcolaSpeseSpedizione(const Ordine *ordine) const
{
    if (!ordine)
        return 0;
    if (ordine->getTotalePezzi() == 0)
        throw Errore(u"Ancora nessun articolo nell'ordine, eccezione da catturare"_s);
    return getCosto(*ordine, ordine->getTotaleScontato());
}

GestoreSpedizioneImporto::GestoreSpedizioneImporto()
{
    for (int i = 0;; ++i) {
        const QString voce = Preferenze::getPreferenzaString(Definizioni::SPEDIZIONE_GESTORE_IMPORTO_VALORE_ + i);
        if (voce.isEmpty())
            return;
        m_voci.append(voce);
    }
}

bool GestoreSpedizioneImporto::isPerTipo(const QString &tipoDocumento) const
{
    const QString tipi = Preferenze::getPreferenzaString(Definizioni::SPEDIZIONE_GESTORE_IMPORTO_TIPIDOC);
    return tipi.isEmpty() || tipi.split(u',').contains(tipoDocumento);
}

double GestoreSpedizioneImporto::getCosto(const Ordine &ordine, double totale) const
{
    if (!isPerTipo(ordine.getTipoDocumento()))
        throw Errore(u"Tipo documento non supportato, eccezione da catturare"_s);
    const QString propria = getCampoScelto(ordine, Definizioni::SPEDIZIONE_GESTORE_IMPORTO_CUSTOM);
    const QString separatore = Preferenze::getPreferenzaString(Definizioni::SPEDIZIONE_GESTORE_IMPORTO_CUSTOM_SEP);
    // A total of exactly the threshold is a sum of cents, which binary numbers may miss by a hair.
    return getCostoSogliaMassima(propria.isEmpty() ? m_voci : propria.split(separatore),
                                 HelperNumber::arrotondaTotale(totale));
}

double GestoreSpedizionePercentuale::getCosto(const Ordine &, double totale) const
{
    const double percentuale = Preferenze::getPreferenzaNumber(Definizioni::SPEDIZIONE_GESTORE_PERCENTUALE_VALORE);
    return HelperNumber::arrotondaTotale(totale * numeroFinito(percentuale) / 100);
}

double GestoreSpedizioneCampo::getCosto(const Ordine &ordine, double) const
{
    return HelperNumber::parse(getCampoScelto(ordine, Definizioni::SPEDIZIONE_GESTORE_CAMPO_NUMERO));
}

double GestoreSpedizioneMultiazienda::getCosto(const Ordine &ordine, double totale) const
{
    const QString &azienda = ordine.getAzienda();
    if (azienda.isEmpty())
        throw Errore(u"Azienda non impostata nell'ordine"_s);
    const QString tabella =
        Preferenze::getPreferenzaString(Definizioni::SPEDIZIONE_GESTORE_MULTIAZIENDA + QString(u'_' + azienda));
    if (tabella.isEmpty())
        throw Errore("Valori non specificati per l'azienda "_L1 + azienda);
    return getCostoSoglieCrescenti(tabella.split(u';'), HelperNumber::arrotondaTotale(totale));
}
