#include "export/formati/FornitoreFileFatturaPA.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/MappaOrdinata.h"
#include "common/file/HelperXML.h"
#include "common/file/ScrittoreXML.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/descrizioni/ValoriRiga.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "export/formati/DatiExport.h"
#include "export/formati/NodoExport.h"
#include "export/formati/TestoFattura.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;
using T = TestoFattura;

namespace {
constexpr int DECIMALI_FATTURA = 8; ///< the most that quantities, prices and references may have

/// With a point and two decimals, as the schema wants them; where more are allowed, those that are not 0.
QString decimaleFattura(double valore, int decimaliMassimi = 2)
{
    QString testo = HelperNumber::rappresenta(valore, decimaliMassimi).replace(u',', u'.');
    for (int decimali = decimaliMassimi; decimali > 2 && testo.endsWith(u'0'); --decimali)
        testo.chop(1);
    return testo;
}

/// The schema takes codes in capitals only.
QString inMaiuscole(const QString &codice)
{
    return codice.toUpper().remove(u' ');
}

void scriviSedeFattura(const NodoExport &parte, const QString &via, const QString &cap, const QString &comune,
                       const QString &provincia)
{
    parte.aggiungi("Sede").campi({
        {"Indirizzo", T::latino(via, 60)},
        {"CAP", cap},
        {"Comune", T::latino(comune, 60)},
        NodoExport::seNonVuoto("Provincia", inMaiuscole(provincia)),
        {"Nazione", u"IT"_s},
    });
}

/// By the fiscal code. A customer who has none is known by the VAT number, which may name its country.
void scriviIdentitaFattura(const NodoExport &dati, const Soggetto &cliente)
{
    const QString codice = inMaiuscole(cliente.getCodiceFiscale());
    const QString partitaIva = inMaiuscole(cliente.getPartitaIva());
    if (!codice.isEmpty() || partitaIva.isEmpty()) {
        dati.campi({NodoExport::seNonVuoto("CodiceFiscale", codice)});
        return;
    }
    static const QRegularExpression conPaese(u"^([A-Z]{2})(.+)$"_s);
    const QRegularExpressionMatch parti = conPaese.match(partitaIva);
    dati.aggiungi("IdFiscaleIVA")
        .campi({{"IdPaese", parti.hasMatch() ? parti.captured(1) : u"IT"_s},
                {"IdCodice", parti.hasMatch() ? parti.captured(2) : partitaIva}});
}

void scriviTestataFattura(const NodoExport &testata, const Soggetto &cliente)
{
    const auto leggi = [](Chiave chiave, const QString &predefinito) {
        return Preferenze::getPreferenzaString(chiave, predefinito);
    };
    const QString trasmittente = Installazione::PARTITA_IVA_TRASMITTENTE;
    const QString destinatario = oppure(cliente.getCodiceFattura(), oppure(cliente.getPec(), u"0000000"_s));
    const NodoExport trasmissione = testata.aggiungi("DatiTrasmissione");
    trasmissione.aggiungi("IdTrasmittente").campi({{"IdPaese", u"IT"_s}, {"IdCodice", trasmittente}});
    trasmissione.campi({
        {"ProgressivoInvio", u"18001"_s},
        {"FormatoTrasmissione", u"FPR12"_s},
        {"CodiceDestinatario", destinatario.contains(u'@') ? destinatario : inMaiuscole(destinatario)},
    });

    const QString codiceCedente = inMaiuscole(leggi(D::PARTNER_CODICEFISCALE, trasmittente));
    const NodoExport cedente = testata.aggiungi("CedentePrestatore");
    const NodoExport datiCedente = cedente.aggiungi("DatiAnagrafici");
    datiCedente.aggiungi("IdFiscaleIVA").campi({{"IdPaese", u"IT"_s}, {"IdCodice", codiceCedente}});
    datiCedente.campi({NodoExport::seNonVuoto("CodiceFiscale", codiceCedente)});
    datiCedente.aggiungi("Anagrafica")
        .campi({{"Denominazione", T::latino(leggi(D::PARTNER_NOME, u"Denominazione"_s), 80)}});
    datiCedente.campi({{"RegimeFiscale", u"RF01"_s}});
    scriviSedeFattura(cedente, leggi(D::PARTNER_VIA, u"Indirizzo"_s), leggi(D::PARTNER_CAP, u"00100"_s),
                      leggi(D::PARTNER_COMUNE, u"Comune"_s), leggi(D::PARTNER_PROVINCIA, u"RM"_s));

    const NodoExport cessionario = testata.aggiungi("CessionarioCommittente");
    const NodoExport datiCessionario = cessionario.aggiungi("DatiAnagrafici");
    scriviIdentitaFattura(datiCessionario, cliente);
    datiCessionario.aggiungi("Anagrafica").campi({{"Denominazione", T::latino(cliente.getDenominazione(), 80)}});
    scriviSedeFattura(cessionario, cliente.getIndirizzo(), cliente.getCap(), cliente.getComune(),
                      cliente.getProvincia());

    testata.campi({{"SoggettoEmittente", u"CC"_s}});
}

void scriviScontoFattura(const NodoExport &genitore, const char *forma, double valore, int decimaliMassimi = 2)
{
    // The format knows no negative discount: a price above the list's is a surcharge.
    genitore.aggiungi("ScontoMaggiorazione")
        .campi({{"Tipo", valore < 0 ? u"MG"_s : u"SC"_s}, {forma, decimaleFattura(std::abs(valore), decimaliMassimi)}});
}

/// What leads from the unit price to the line's total, in the first form that does so to the cent: its discounts one by
/// one, all of them as one, or an amount for each piece.
void scriviScontiFattura(const NodoExport &linea, const RigaOrdine &riga, double prezzo, double quantita)
{
    for (QList<double> sconti : {ValoriRiga::getSconti(riga), QList<double>{riga.getScontoLegacy()}}) {
        for (double &sconto : sconti)
            sconto = HelperNumber::arrotonda(sconto, 2);
        sconti.removeAll(0);
        if (ValoriRiga::getTotaleDopo(riga, sconti) != riga.getPrezzoTotaleScontato()
            || std::ranges::any_of(sconti, [](double sconto) { return std::abs(sconto) > 100; }))
            continue;
        for (const double sconto : std::as_const(sconti))
            scriviScontoFattura(linea, "Percentuale", sconto);
        return;
    }
    const double importo =
        quantita == 0 ? 0
                      : HelperNumber::arrotonda(prezzo - riga.getPrezzoTotaleScontato() / quantita, DECIMALI_FATTURA);
    if (importo != 0)
        scriviScontoFattura(linea, "Importo", importo, DECIMALI_FATTURA);
}

void scriviGeneraliFattura(const NodoExport &generali, const Ordine &ordine)
{
    generali.campi({
        {"TipoDocumento", u"TD06"_s},
        {"Divisa", u"EUR"_s},
        {"Data", HelperDate::getYMDm(ordine.getData())},
        {"Numero",
         T::semplice(QString::number(ordine.getNumeroOrdine()) + u'/' + Modalita::getCodiceAgenteOppureCliente(), 20)},
    });
    if (ordine.getScontoImporto() > 0)
        scriviScontoFattura(generali, "Importo", ordine.getScontoImporto());
    if (ordine.getScontoPercentuale() > 0)
        scriviScontoFattura(generali, "Percentuale", ordine.getScontoPercentuale());
    generali.campi(
        {{"ImportoTotaleDocumento", decimaleFattura(HelperNumber::arrotondaTotale(ordine.getTotaleIvato()))}});
}

/// A text that is longer than its field goes on in the next.
void scriviDatoFattura(const NodoExport &linea, const QString &tipo, const QString &testo)
{
    for (const QString &pezzo : T::aPezzi(testo)) {
        linea.aggiungi("AltriDatiGestionali")
            .campi({{"TipoDato", T::semplice(tipo, 10)}, NodoExport::seNonVuoto("RiferimentoTesto", pezzo.trimmed())});
    }
}

void scriviDatoFattura(const NodoExport &linea, const QString &tipo, double numero)
{
    linea.aggiungi("AltriDatiGestionali")
        .campi({{"TipoDato", tipo}, {"RiferimentoNumero", decimaleFattura(numero, DECIMALI_FATTURA)}});
}

/// What the format has no place for rides on the first line.
void scriviDatiOrdineFattura(const NodoExport &linea, const Ordine &ordine, const Soggetto &cliente)
{
    scriviDatoFattura(linea, u"AgeCod"_s, Modalita::getCodiceAgenteOppureCliente());
    if (!ordine.getNota().isEmpty())
        scriviDatoFattura(linea, u"NotaOrd"_s, ordine.getNota());
    if (const std::shared_ptr<Soggetto> sede = ordine.getSede(); sede && !sede->getCodice().isEmpty())
        scriviDatoFattura(linea, u"CodiceSede"_s, sede->getCodice());
    const std::tuple<Chiave, QString, QString> datiCliente[] = {
        {D::FATTURAPA_TAG_CAMPO1C, {}, cliente.getCampo1()},
        {D::FATTURAPA_TAG_CAMPO2C, {}, cliente.getCampo2()},
        {D::FATTURAPA_TAG_CAMPO3C, {}, cliente.getCampo3()},
        {D::FATTURAPA_TAG_GRUPPO, {}, cliente.getGruppo()},
        {D::FATTURAPA_TAG_TELEFONO, u"Telefono"_s, cliente.getTelefono()},
        {D::FATTURAPA_TAG_EMAIL, u"Email"_s, cliente.getEmail()},
    };
    for (const auto &[chiave, predefinito, valore] : datiCliente) {
        if (const QString tipo = Preferenze::getPreferenzaString(chiave, predefinito); !tipo.isEmpty())
            scriviDatoFattura(linea, tipo, valore);
    }
}

/// Why a line bears no VAT, where that is the article's own nature: the company publishes it as the article's VAT code.
/// "" for a customer who pays none, whose reason nobody told us.
QString getNaturaFattura(const RigaOrdine &riga)
{
    static const QRegularExpression nature(uR"(\A(N[1457]|N2\.[12]|N3\.[1-6]|N6\.[1-9])\z)"_s);
    const Articolo *articolo = riga.getArticolo().get();
    if (riga.getAliquotaIva() != 0 || !articolo || articolo->getAliquotaiva() != 0)
        return {};
    const QString codice = inMaiuscole(articolo->getCodiceIva());
    return nature.match(codice).hasMatch() ? codice : QString();
}

void scriviLineaFattura(const NodoExport &linea, const RigaOrdine &riga)
{
    constexpr qsizetype CODICE_MASSIMO = 35;
    const QString codice = riga.getCodiceForzato().trimmed();
    const bool isCodiceLungo = codice.size() > CODICE_MASSIMO; // cut, it could be another article's
    if (!codice.isEmpty() && !isCodiceLungo)
        linea.aggiungi("CodiceArticolo").campi({{"CodiceTipo", u"Codice"_s}, {"CodiceValore", codice}});
    // The format knows no negative quantity: what comes back has a negative price.
    const double quantita = std::abs(riga.getQuantita());
    const double prezzo = riga.getQuantita() < 0 ? -riga.getPrezzo() : riga.getPrezzo();
    const QString unita = riga.getUnitadimisuraForzata().isEmpty() ? QString() : ValoriRiga::getQuantita(riga).unita;
    linea.campi({
        {"Descrizione", oppure(T::latino(riga.getDescrizioneArticolo(), 1000), oppure(T::latino(codice, 35), u"-"_s))},
        {"Quantita", decimaleFattura(quantita, DECIMALI_FATTURA)},
        NodoExport::seNonVuoto("UnitaMisura", T::semplice(unita, 10)),
        {"PrezzoUnitario", decimaleFattura(prezzo, DECIMALI_FATTURA)},
    });
    scriviScontiFattura(linea, riga, prezzo, quantita);
    linea.campi({
        {"PrezzoTotale", decimaleFattura(riga.getPrezzoTotaleScontato())},
        {"AliquotaIVA", decimaleFattura(riga.getAliquotaIva())},
        NodoExport::seNonVuoto("Natura", getNaturaFattura(riga)),
    });
    if (isCodiceLungo)
        scriviDatoFattura(linea, u"Codice"_s, codice);
    const double provvigione =
        GestoreProvvigioni::getProvvigione(nullptr, riga.getPrezzo(), riga.getScontoLegacy(), &riga);
    if (provvigione != 0) {
        scriviDatoFattura(linea, u"AgeVal"_s, provvigione);
        scriviDatoFattura(linea, u"AgePerc"_s, getPercentualeProvvigione(riga, provvigione));
    }
}

void scriviBeniFattura(const NodoExport &beni, const Ordine &ordine, const Soggetto &cliente)
{
    MappaOrdinata<std::pair<double, QString>, double> imponibili; // by rate and reason for none
    for (int posizione = 0; const auto &riga : getRigheTutte(ordine)) {
        const NodoExport linea = beni.aggiungi("DettaglioLinee").campi({{"NumeroLinea", QString::number(++posizione)}});
        scriviLineaFattura(linea, *riga);
        if (posizione == 1)
            scriviDatiOrdineFattura(linea, ordine, cliente);
        if (!riga->getNota().isEmpty())
            scriviDatoFattura(linea, u"NotaRiga"_s, riga->getNota());
        imponibili[{riga->getAliquotaIva(), getNaturaFattura(*riga)}] += riga->getPrezzoTotaleScontato();
    }
    for (const auto &chiave : imponibili.keys()) {
        const auto &[aliquota, natura] = chiave;
        // Rounded as in the order's total: a return's half cents go the other way.
        const double imponibile = HelperNumber::arrotondaTotale(imponibili.value(chiave));
        beni.aggiungi("DatiRiepilogo")
            .campi({
                {"AliquotaIVA", decimaleFattura(aliquota)},
                NodoExport::seNonVuoto("Natura", natura),
                {"ImponibileImporto", decimaleFattura(imponibile)},
                {"Imposta", decimaleFattura(HelperNumber::arrotondaTotale(imponibile * aliquota / 100))},
            });
    }
}

void scriviAllegatoFattura(const NodoExport &allegati, const Ordine &ordine, const QString &nomeFile)
{
    const auto rendi = [&ordine](Chiave chiave, const QString &predefinito) {
        return GestoreDescrizioni::interpretaOrdineStringa(ordine,
                                                           Preferenze::getPreferenzaString(chiave, predefinito));
    };
    const pugi::xml_document documento;
    const NodoExport info = NodoExport(documento).aggiungi(
        "Fatturaelettronicainfo", {{"xmlns:xsd", u"http://www.w3.org/2001/XMLSchema"_s},
                                   {"xmlns:xsi", u"http://www.w3.org/2001/XMLSchema-instance"_s}});
    info.campi({
        {"Patentinodataemissione", u"0001-01-01T00:00:00"_s},
        {"Patentinodatascadenza", u"0001-01-01T00:00:00"_s},
        {"Fileidentity", nomeFile},
        {"Modellodocumento", rendi(D::DESCRIZIONE_FATTURAPA_MODELLO, D::DESCRIZIONE_FATTURAPA_MODELLO_DEFAULT)},
        {"Nomefileagenziaentrate", nomeFile},
        {"Pagamento", ordine.getTipoPagamento()},
        {"Origine", u"Fatturaelettronicainfo"_s},
    });
    // The receiver expects this declaration, and bytes in UTF-8 all the same.
    const QString prefisso = Preferenze::getPreferenzaString(D::FATTURAPA_TAG_ALLEGATI_PREFISSO);
    const QByteArray contenuto = prefisso.toUtf8() + ScrittoreXML().scrivi(info.getElemento());
    allegati.campi({
        {"NomeAttachment", u"Documentoapp"_s},
        {"FormatoAttachment", T::semplice(rendi(D::DESCRIZIONE_FATTURAPA_FORMATO_ATTACHMENT, u"xml"_s), 10)},
        {"DescrizioneAttachment",
         T::latino(rendi(D::DESCRIZIONE_FATTURAPA_DESCRIZIONE_ATTACHMENT, u"Trevolink"_s), 100)},
        {"Attachment", QString::fromLatin1(contenuto.toBase64())},
    });
}
} // namespace

QString FornitoreFileFatturaPA::getNomeFile(const std::shared_ptr<Ordine> &ordine)
{
    m_nomeFile = FornitoreFileBase::getNomeFile(ordine);
    return m_nomeFile;
}

QString FornitoreFileFatturaPA::componiNome(const Ordine &ordine)
{
    return GestoreDescrizioni::elaboraOrdine(PreferenzeStatiche::descrizioneFatturaPANomeFile, &ordine);
}

void FornitoreFileFatturaPA::scrivi(const Ordine &ordine, const QString &file)
{
    const std::shared_ptr<Soggetto> cliente = esigiCliente(ordine);
    const pugi::xml_document documento;
    const NodoExport fattura = NodoExport(documento).aggiungi(
        "ns2:FatturaElettronica",
        {{"versione", u"FPR12"_s}, {"xmlns:ns2", u"http://ivaservizi.agenziaentrate.gov.it/docs/xsd/fatture/v1.2"_s}});
    scriviTestataFattura(fattura.aggiungi("FatturaElettronicaHeader"), *cliente);
    const NodoExport corpo = fattura.aggiungi("FatturaElettronicaBody");
    scriviGeneraliFattura(corpo.aggiungi("DatiGenerali").aggiungi("DatiGeneraliDocumento"), ordine);
    scriviBeniFattura(corpo.aggiungi("DatiBeniServizi"), ordine, *cliente);
    if (Preferenze::getPreferenzaBoolean(D::FATTURAPA_TAG_ALLEGATI))
        scriviAllegatoFattura(corpo.aggiungi("Allegati"), ordine, m_nomeFile);
    HelperXML::scriviXMLsuFile(fattura.getElemento(), file);
}
