#include "export/formati/FornitoreFileReadyPro.h"

#include "common/HelperDate.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "export/formati/DatiExport.h"
#include "export/formati/NodoExport.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/TipoPagamento.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

namespace {
void scriviClienteReadyPro(const NodoExport &ordine, const Soggetto &cliente, const Soggetto *sede)
{
    ordine.aggiungi("Anag").campi({
        {"Name", cliente.getDenominazione()},
        {"Address", cliente.getIndirizzo()},
        {"ZipCode", cliente.getCap()},
        {"City", cliente.getComune()},
        {"Province", cliente.getProvincia()},
        {"CountryCode", cliente.getNazione()},
        {"EmailAddress", cliente.getEmail()},
        {"PhoneNumber", cliente.getTelefono()},
        {"CellularNumber", cliente.getCellulare()},
        {"FaxNumber", cliente.getFax()},
        {"VatNumber", cliente.getPartitaIva()},
        {"PersonalID", cliente.getCodiceFiscale()},
        {"LanguageRFC", u"it-it"_s},
        {"EInvoiceAddress", oppure(cliente.getCodiceFattura(), cliente.getPec())},
    });
    if (!sede)
        return;
    ordine.aggiungi("DestinationAddress")
        .campi({
            {"Name1", sede->getDenominazione()},
            {"Address1", sede->getIndirizzo()},
            {"ZipCode", sede->getCap()},
            {"City", sede->getComune()},
            {"Province", sede->getProvincia()},
            {"CountryCode", sede->getNazione()},
        });
}

void scriviRigaReadyPro(const NodoExport &nodo, const RigaOrdine &riga)
{
    const QString codice = riga.getCodiceForzato();
    nodo.campi({{"RowType", u"Product"_s}}).aggiungi("Product").campi({{"Code", codice}});
    nodo.campi({
        {"Quantity", numero(riga.getQuantita())},
        {"Price", numero(riga.getPrezzo())},
        {"PriceIncludingVAT", numero(riga.getPrezzoUnitarioIvato())},
        {"DiscountPercent", numero(riga.getScontoLegacy())},
    });
    if (const Articolo *articolo = riga.getArticolo().get())
        nodo.aggiungi("Tax").campi(
            {{"Code", articolo->getCampo3()}, {"PercentAmount", numero(articolo->getAliquotaiva())}});
    nodo.campi({{"Notes", riga.getNota()}, {"OrderDetailRef", codice}});
}
} // namespace

QString FornitoreFileReadyPro::componiNome(const Ordine &ordine)
{
    const QString agente = esigiAgente(Modalita::getCodiceAgenteOppureCliente());
    esigiCliente(ordine);
    return HelperDate::getYMD(ordine.getData()) + u'_' + agente + u'_' + getNumero(ordine) + ".xml"_L1;
}

void FornitoreFileReadyPro::scrivi(const Ordine &ordine, const QString &file)
{
    const pugi::xml_document documento;
    const NodoExport radice =
        NodoExport(documento).aggiungi("ReadyFeed", {{"feedtype", u"WebOrder"_s}, {"version", u"1.0"_s}});
    const NodoExport nodo = radice.aggiungi("WebOrders").aggiungi("WebOrder");
    nodo.campi({
        {"DocDate", HelperDate::getYMDm(ordine.getData())},
        {"SourceSite", Installazione::SITO_CATALOGO},
        {"OrderRef", getNumero(ordine) + u'/' + Modalita::getCodiceAgenteOppureCliente()},
    });
    scriviClienteReadyPro(nodo, *esigiCliente(ordine), ordine.getSede().get());
    if (const QString &pagamento = ordine.getTipoPagamento(); !pagamento.isEmpty()) {
        const std::shared_ptr<TipoPagamento> tipo = TipoPagamento::getTipoPagamento(pagamento);
        nodo.aggiungi("Payment").campi({
            {"Code", tipo ? tipo->getCodice() : pagamento},
            {"Name", tipo ? tipo->getDescrizione() : pagamento},
        });
    }
    const double totale = ordine.getTotaleIvato();
    const NodoExport righe = nodo.aggiungi("DocRows");
    for (const auto &riga : getRigheTutte(ordine))
        scriviRigaReadyPro(righe.aggiungi("WebOrderRow"), *riga);
    if (ordine.getSpeseSpedizione() > 0) {
        righe.aggiungi("WebOrderRow")
            .campi({
                {"RowType", u"ShippingExpenses"_s},
                {"Quantity", u"1"_s},
                {"Price", numero(ordine.getSpeseSpedizione())},
            });
    }
    nodo.campi({
        {"SourceSiteTotal", numero(totale)},
        {"InsuranceAmount"},
        {"Notes", Preferenze::getPreferenzaBoolean(D::READYPRO_NOTA_ORDINE) ? ordine.getNota() : QString()},
    });
    HelperXML::scriviXMLsuFile(radice.getElemento(), file);
}
