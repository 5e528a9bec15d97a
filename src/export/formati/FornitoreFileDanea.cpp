#include "export/formati/FornitoreFileDanea.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/dispositivo/Properties.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/descrizioni/ValoriRiga.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "control/prezzi/HelperSconto.h"
#include "export/formati/DatiExport.h"
#include "export/formati/NodoExport.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>
#include <QScopedValueRollback>

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

namespace {
struct NomiDanea
{
    bool isMagazzino = false;
};
DellAccount<NomiDanea> s_nomiDanea;

/// The elements of the document, in the order in which the receiver lists them.
class DocumentoDanea
{
public:
    explicit DocumentoDanea(const Ordine &ordine) : m_ordine(ordine), m_cliente(ordine.getCliente()) { }

    void scrivi(const NodoExport &documento) const;

private:
    using P = Preferenze;
    static constexpr const char *CAMPI_LIBERI[] = {"CustomField1", "CustomField2", "CustomField3", "CustomField4"};

    static QString getNazione(const Soggetto &soggetto);
    static void scriviCampoLibero(const NodoExport &documento, qint64 numero, const QString &valore);
    QString getTipo() const;
    QString getNumerazione() const;
    QString getAgente() const;
    QString getNota() const;
    QString getValoreOmaggi(const QStringList &scelta) const;

    void scriviCliente(const NodoExport &documento) const;
    void scriviConsegna(const NodoExport &documento) const;
    void scriviCampiLiberi(const NodoExport &documento) const;
    void scriviVersione(const NodoExport &documento) const;
    void scriviRighe(const NodoExport &righe) const;

    const Ordine &m_ordine;
    const std::shared_ptr<Soggetto> m_cliente;
};

/// The rows of one document, with the settings that decide on them.
class RigheDanea
{
public:
    explicit RigheDanea(const Ordine &ordine);

    void scrivi(const NodoExport &righe, const RigaOrdine &riga) const;

private:
    using P = Preferenze;

    QString getSconti(const RigaOrdine &riga) const;
    NodoExport::Campo getCodiceIva(const RigaOrdine &riga) const;
    NodoExport::Campo getProvvigione(const RigaOrdine &riga) const;
    QString getNota(const RigaOrdine &riga) const;

    const bool m_isCodiceForzato =
        PreferenzeStatiche::isVariantiForzaCodice && !P::getPreferenzaBoolean(D::DANEA_VARIANTI_FORZA_CODICE_IGNORA);
    const bool m_isLotto = P::getPreferenzaBoolean(D::DANEA_LOTTO_VARIANTE1);
    const bool m_isSpalmato = P::getPreferenzaBoolean(D::DANEA_SPALMA_SCONTO);
    const bool m_isScontiEspansi = P::getPreferenzaBoolean(D::DANEA_SCONTI_ESPANSI);
    const bool m_isProvvigioni = P::getPreferenzaBoolean(D::DANEA_PROVVIGIONI);
    const bool m_isProvvigioniZero = P::getPreferenzaBoolean(D::DANEA_PROVVIGIONI_ZERO);
    const bool m_isNotaSeparata = P::getPreferenzaBoolean(D::DANEA_NOTA_SEPARATA);
    const uint m_campoNota = P::getPreferenzaUInt(D::DANEA_NOTA_RIGA_PREFISSO_CAMPO);
    const uint m_campoIva = P::getPreferenzaUInt(D::DANEA_CODICE_IVA_CAMPO_LIBERO);
    const QString m_ivaOmaggio = P::getPreferenzaString(D::DANEA_CODICE_IVA_OMAGGIO);
    QByteArray m_tagDisponibilita;
    double m_percentuale; ///< the order's own discounts, both as percentages
    double m_importo = 0;
};

void DocumentoDanea::scrivi(const NodoExport &documento) const
{
    documento.campi({{"DocumentType", getTipo()}});
    scriviCliente(documento);
    scriviConsegna(documento);

    const QString listino = P::getPreferenzaBoolean(D::DANEA_LISTINO_DEFXML) ? m_ordine.getListino() : QString();
    QStringList banca = m_cliente ? QStringList{m_cliente->getBanca(), m_cliente->getIban()} : QStringList();
    banca.removeAll(QString());
    documento.campi({
        {"Numbering", u'/' + getNumerazione()},
        {"Date", HelperDate::getYMDm(m_ordine.getData())},
        {"Number", QString::number(m_ordine.getNumeroOrdine())},
        {"Total", numero(m_ordine.getTotaleImponibile())},
        NodoExport::seNonVuoto("PriceList", listino),
        NodoExport::seNonVuoto("Warehouse", GestoreDescrizioni::elaboraOrdine(
                                                P::getPreferenzaString(D::EXPORT_CODICE_MAGAZZINO), &m_ordine)),
        {"PaymentName", m_ordine.getTipoPagamento()},
        {"PaymentBank", banca.join(u' ')},
    });
    scriviCampiLiberi(documento);
    if (P::getPreferenzaBoolean(D::DANEA_INFO_VERSIONE))
        scriviVersione(documento);

    const double acconto = P::getPreferenzaBoolean(D::ACCONTO_DURANTE_ORDINE) ? getAcconto(m_ordine) : 0;
    const double spese = m_ordine.getSpesePagamento() + m_ordine.getSpeseSpedizione();
    documento.campi({
        {"SalesAgent", getAgente()},
        {"PaymentAdvanceAmount", numero(acconto), acconto != 0},
        {"CostAmount", numero(spese), spese > 0},
        {"CostDescription", M::m(MCatalogo::ORDINE_DESCRIZIONE_SPESE), spese > 0},
        {"CostVatCode", QString::number(P::getPreferenzaUInt(D::ALIQUOTA_IVA, quint32(D::ALIQUOTA_IVA_DEFAULT))),
         spese > 0},
        {"ExpectedConclusionDate", HelperDate::getYMDm(m_ordine.getDataPrevista()), m_ordine.getDataPrevista() != 0},
        {"ExpectedConclusionDateEnd", HelperDate::getYMDm(m_ordine.getDataFine()), m_ordine.getDataFine() != 0},
    });
    scriviRighe(documento.aggiungi("Rows"));
}

QString DocumentoDanea::getNazione(const Soggetto &soggetto)
{
    return oppure(soggetto.getNazione(), M::m(MCatalogo::NAZIONE_PREDEFINITA));
}

void DocumentoDanea::scriviCampoLibero(const NodoExport &documento, qint64 numero, const QString &valore)
{
    if (numero >= 1 && numero <= std::ssize(CAMPI_LIBERI))
        documento.campi({{CAMPI_LIBERI[numero - 1], valore}});
}

QString DocumentoDanea::getTipo() const
{
    static const QHash<QString, QString> lettere{{u"DD"_s, u"D"_s}, {u"FI"_s, u"F"_s}, {u"FP"_s, u"L"_s},
                                                 {u"NC"_s, u"N"_s}, {u"PR"_s, u"Q"_s}, {u"RA"_s, u"G"_s}};
    const QString tipo = PreferenzeStatiche::tipiDocumentoAbilita ? m_ordine.getTipoDocumento() : QString();
    return oppure(P::getPreferenzaString(D::DANEA_TIPO_DOCUMENTO_FORZATO), lettere.value(tipo, u"C"_s));
}

QString DocumentoDanea::getNumerazione() const
{
    const QString agente = m_ordine.getAgente();
    const bool isDelCliente = P::getPreferenzaBoolean(D::DANEA_CODICE_CLIENTE_NUMBERING)
                              && (agente.isEmpty() || Modalita::isModalitaCliente());
    return isDelCliente ? P::getPreferenzaString(D::SYNC_CODICE_CLIENTE) : agente;
}

QString DocumentoDanea::getAgente() const
{
    QString agente = getNumerazione();
    if (m_cliente && P::getPreferenzaBoolean(D::DANEA_AGENTE_DA_SOGGETTO))
        agente = oppure(m_cliente->getAgente(), agente);
    if (P::getPreferenzaBoolean(D::DANEA_AGENTE_DA_SEZIONALE))
        agente = oppure(GestoreDescrizioni::getSezionaleAgenteOAnagrafica(&m_ordine), agente);
    const uint campo = P::getPreferenzaUInt(D::MULTIAZIENDA_CAMPO_AGENTE);
    if (m_cliente && PreferenzeStatiche::isMultiazienda && campo > 0) {
        const QString coppie = m_cliente->getCampoNumero(int(campo));
        agente =
            oppure(HelperString::cercaElementoChiaveValore(m_ordine.getAzienda(), coppie).value_or(QString()), agente);
    }
    return agente;
}

QString DocumentoDanea::getNota() const
{
    QString nota = m_ordine.getNota();
    if (m_cliente && !m_cliente->getChiusura().isEmpty() && P::getPreferenzaBoolean(D::DANEA_NOTA_CHIUSURA))
        nota += (nota.isEmpty() ? ""_L1 : " - chiusi "_L1) + m_cliente->getChiusura();
    const QString prefisso = P::getPreferenzaString(D::DANEA_PREFISSO_IGNORA_SCONTI_NOTA);
    return m_ordine.isIgnoraSconti() && !prefisso.isEmpty() ? prefisso + u' ' + nota : nota;
}

QString DocumentoDanea::getValoreOmaggi(const QStringList &scelta) const
{
    constexpr double SENZA_COSTO = -1;
    const auto &costi = m_ordine.getMappaImportoOmaggiTipo();
    const QList<double> valori = scelta.size() == 2 ? QList<double>{costi.value(scelta[1])} : costi.values();
    if (valori.isEmpty())
        return u"0"_s;
    if (valori.contains(SENZA_COSTO))
        return M::m(MCatalogo::DANEA_VALORE_OMAGGI_ERRATO);
    return HelperNumber::rappresentaTotale(std::accumulate(valori.begin(), valori.end(), 0.0));
}

void DocumentoDanea::scriviCliente(const NodoExport &documento) const
{
    if (!m_cliente)
        return;
    const Soggetto &cliente = *m_cliente;
    const uint referente = P::getPreferenzaUInt(D::DANEA_REFERENTE_CAMPO_LIBERO);
    documento.campi({
        {"CustomerCode", cliente.getCodice(),
         !cliente.getCodice().isEmpty() && P::getPreferenzaBoolean(D::DANEA_CODICE_CLIENTE, true)},
        {"CustomerName", cliente.getDenominazione()},
        {"CustomerAddress", cliente.getIndirizzo()},
        {"CustomerPostcode", cliente.getCap()},
        {"CustomerCity", cliente.getComune()},
        {"CustomerProvince", cliente.getProvincia()},
        {"CustomerCountry", getNazione(cliente)},
        {"CustomerFiscalCode", cliente.getCodiceFiscale()},
        {"CustomerVatCode", cliente.getPartitaIva()},
        {"CustomerEInvoiceDestCode", cliente.getCodiceFattura()},
        {"CustomerTel", cliente.getTelefono()},
        {"CustomerCellPhone", cliente.getCellulare()},
        {"CustomerFax", cliente.getFax()},
        {"CustomerEmail", oppure(cliente.getEmail(), cliente.getPec())},
        {"CustomerPec", cliente.getPec()},
        NodoExport::seNonVuoto("CustomerReference",
                               referente >= 1 && referente <= 3 ? cliente.getCampoNumero(int(referente)) : QString()),
    });
}

void DocumentoDanea::scriviConsegna(const NodoExport &documento) const
{
    const std::shared_ptr<Soggetto> sede = m_ordine.getSede();
    if (!sede) {
        documento.campi({NodoExport::seNonVuoto("DeliveryAddress", m_ordine.getLuogoConsegna())});
        return;
    }
    documento.campi({
        {"DeliveryCode", sede->getCodice(),
         !sede->getCodice().isEmpty() && P::getPreferenzaBoolean(D::DANEA_CODICE_CLIENTE, false)},
        {"DeliveryName", sede->getDenominazione()},
        {"DeliveryAddress", sede->getIndirizzo()},
        {"DeliveryPostcode", sede->getCap()},
        {"DeliveryCity", sede->getComune()},
        {"DeliveryProvince", sede->getProvincia()},
        {"DeliveryCountry", getNazione(*sede)},
    });
}

void DocumentoDanea::scriviCampiLiberi(const NodoExport &documento) const
{
    const uint campoNota = P::getPreferenzaUInt(D::DANEA_NOTA_CAMPO_CUSTOM);
    documento.campi({{"InternalComment", getNota(), campoNota == 0}});
    scriviCampoLibero(documento, campoNota, getNota());

    // Both settings are the number of a field, perhaps with "=" and a type of free goods.
    const QStringList pezzi = P::getPreferenzaString(D::DANEA_NUMERO_OMAGGI_CAMPO_CUSTOM).split(u'=');
    const QString tipo = pezzi.value(1);
    scriviCampoLibero(documento, HelperNumber::parseInt(pezzi[0]),
                      numero(tipo.isEmpty() ? m_ordine.getTotaleOmaggi() : m_ordine.getMappaPezziOmaggi().value(tipo)));
    const QStringList valore = P::getPreferenzaString(D::DANEA_VALORE_OMAGGI_CAMPO_CUSTOM).split(u'=');
    scriviCampoLibero(documento, HelperNumber::parseInt(valore[0]), getValoreOmaggi(valore));

    for (int campo = 0; const char *nome : CAMPI_LIBERI)
        documento.campi({NodoExport::seNonVuoto(nome, P::getPreferenzaString(D::DANEA_CUSTOM_FISSO_ + ++campo))});
}

void DocumentoDanea::scriviVersione(const NodoExport &documento) const
{
    const auto quando = [](double momento) {
        return momento > 0 ? HelperDate::getDMYHMnumerico(qint64(std::min(momento, 1e14))) : QString();
    };
    documento.campi({
        {"CatalogoAppVersion", P::getVersioneStringa() + u' ' + Properties::getInstance()->getPiattaforma()},
        {"CatalogoDateModified", quando(double(m_ordine.getTsRighe()))},
        {"CatalogoDateSent", quando(double(QDateTime::currentMSecsSinceEpoch()))},
        {"CatalogoDateUpdate", quando(P::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA))},
    });
}

void DocumentoDanea::scriviRighe(const NodoExport &righe) const
{
    const RigheDanea scrittore(m_ordine);
    for (const auto &riga : getRigheTutte(m_ordine))
        scrittore.scrivi(righe, *riga);
    if (P::getPreferenzaBoolean(D::DANEA_NOTA_ORDINE_SEPARATA))
        righe.aggiungi("Row").campi({{"Description", getNota()}});
}

RigheDanea::RigheDanea(const Ordine &ordine) : m_percentuale(ordine.getScontoPercentuale())
{
    static const QRegularExpression nomeElemento(uR"(\A([\p{L}_][\p{L}\d_.-]*)?\z)"_s);
    const QString tag = P::getPreferenzaString(D::DANEA_TAG_DISPONIBILITA_RIGA);
    if (!nomeElemento.match(tag).hasMatch())
        throw EccezioneUtente(D::DANEA_TAG_DISPONIBILITA_RIGA + u" non valido: "_s + tag);
    m_tagDisponibilita = tag.toUtf8();

    // The amount is a share of what the order is worth before the amount is taken off.
    const double importo = ordine.getScontoImporto();
    const bool isGiaTolto = P::getPreferenzaBoolean(D::ORDINE_SCONTO_IMPORTO_SU_TOTALE);
    const double base = ordine.getTotaleScontato() + (isGiaTolto ? importo : 0);
    if (importo > 0 && base > 0)
        m_importo = importo / base * 100;
}

void RigheDanea::scrivi(const NodoExport &righe, const RigaOrdine &riga) const
{
    const Articolo *articolo = riga.getArticolo().get();
    const auto &[quantita, unita] = ValoriRiga::getQuantita(riga);
    righe.aggiungi("Row").campi({
        {"Code", oppure(m_isCodiceForzato ? riga.getCodiceForzato() : QString(), riga.getCodiceArticolo())},
        {"Description", articolo ? articolo->getDescrizione() : riga.getDescrizioneArticolo()},
        {"Qty", numero(quantita)},
        {"Um", unita},
        NodoExport::seNonVuoto(m_isLotto ? "Lot" : "Size", riga.getVariante1()),
        NodoExport::seNonVuoto("Color", m_isLotto ? QString() : riga.getVariante2()),
        {"Price", numero(riga.getPrezzo())},
        {"Discounts", getSconti(riga) + u'%'},
        getCodiceIva(riga),
        getProvvigione(riga),
        NodoExport::seNonVuoto(m_tagDisponibilita.constData(), articolo && !m_tagDisponibilita.isEmpty()
                                                                   ? numero(articolo->getDisponibilita())
                                                                   : QString()),
        {"Notes", getNota(riga), !m_isNotaSeparata},
    });
    if (m_isNotaSeparata && !riga.getNota().isEmpty())
        righe.aggiungi("Row").campi({{"Description", riga.getNota()}});
}

QString RigheDanea::getSconti(const RigaOrdine &riga) const
{
    constexpr int DECIMALI_SPALMATI = 6; // with two, a large order would be some euros off its total
    const double sconto = riga.getScontoLegacy();
    QString sconti = ValoriRiga::getScontiEsatti(riga);
    if (!m_isSpalmato)
        return m_isScontiEspansi ? HelperSconto::rappresenta(sconti, HelperSconto::TIPO_EXPORT) : numero(sconto);
    const QScopedValueRollback decimali(PreferenzeStaticheCommon::decimaliSconto, DECIMALI_SPALMATI);
    if (!m_isScontiEspansi)
        return numero(HelperNumber::sommaSconti({sconto, m_percentuale, m_importo}));
    sconti = HelperSconto::setSconto(sconti, numero(m_percentuale), HelperSconto::SCONTO_ORDINE_PERCENTUALE);
    sconti = HelperSconto::setSconto(sconti, numero(m_importo), HelperSconto::SCONTO_ORDINE_IMPORTO);
    return HelperSconto::rappresenta(sconti, HelperSconto::TIPO_EXPORT);
}

NodoExport::Campo RigheDanea::getCodiceIva(const RigaOrdine &riga) const
{
    const QString omaggio = oppure(m_ivaOmaggio, riga.getTipoOmaggioLegacy());
    if (!omaggio.isEmpty() && riga.getScontoLegacy() == 100)
        return {"VatCode", omaggio};
    if (riga.getArticolo() && m_campoIva > 0)
        return {"VatCode", riga.getCampoArticolo(m_campoIva), m_campoIva <= 3};
    return {"VatCode", numero(riga.getAliquotaIva())};
}

NodoExport::Campo RigheDanea::getProvvigione(const RigaOrdine &riga) const
{
    const double importo = m_isProvvigioni ? GestoreProvvigioni::getProvvigione(nullptr, 0, 0, &riga) : 0;
    const double percentuale =
        importo == 0 ? 0 : HelperNumber::arrotondaTotale(getPercentualeProvvigione(riga, importo));
    return {"CommissionPerc", numero(percentuale), percentuale != 0 || m_isProvvigioniZero};
}

QString RigheDanea::getNota(const RigaOrdine &riga) const
{
    const Articolo *articolo = riga.getArticolo().get();
    QString prefisso = riga.getCampoArticolo(m_campoNota);
    if (articolo && (m_campoNota == 11 || m_campoNota == 12))
        prefisso = numero(m_campoNota == 11 ? articolo->getNumerico1() : articolo->getNumerico2());
    return prefisso.isEmpty() ? riga.getNota() : prefisso + u' ' + riga.getNota();
}
} // namespace

void FornitoreFileDanea::setNomeFileMag(bool isAttivo)
{
    s_nomiDanea.isMagazzino = isAttivo;
}

QString FornitoreFileDanea::componiNome(const Ordine &ordine)
{
    if (const QString modello = Preferenze::getPreferenzaString(D::DANEA_NOME_PATTERN); !modello.isEmpty())
        return GestoreDescrizioni::interpretaOrdineStringa(ordine, modello);

    const QString agente = ordine.getAgente();
    const auto estensione = Preferenze::getPreferenzaBoolean(D::DANEA_ESTENSIONE_DEFXML) ? ".defxml"_L1 : ".xml"_L1;
    if (Preferenze::getPreferenzaBoolean(D::DANEA_NOME_MAG))
        setNomeFileMag(true);
    if (!s_nomiDanea.isMagazzino && !Preferenze::getPreferenzaBoolean(D::DANEA_NOME_NUOVO)) {
        return Preferenze::getPreferenzaString(D::PREFISSO_FILE_DANEA) + u' ' + getNumero(ordine)
               + (agente.isEmpty() ? QString() : u'-' + agente) + estensione;
    }
    if (agente.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::AGENTE_NON_INSERITO));
    const QString giorno = HelperDate::getYMD(ordine.getTsRighe());
    if (s_nomiDanea.isMagazzino)
        return "ordine-"_L1 + agente + u'-' + getNumero(ordine) + u'-' + giorno + ".xml"_L1;
    return giorno + u'-' + agente + u'-' + getNumero(ordine) + estensione;
}

void FornitoreFileDanea::scrivi(const Ordine &ordine, const QString &file)
{
    const pugi::xml_document documento;
    const NodoExport radice = NodoExport(documento).aggiungi(
        "EasyfattDocuments", {{"AppVersion", u"2"_s}, {"Creator", u"Danea Soft"_s}, {"CreatorUrl", u"www.danea.it"_s}});
    DocumentoDanea(ordine).scrivi(radice.aggiungi("Documents").aggiungi("Document"));
    HelperXML::scriviXMLsuFile(radice.getElemento(), file);
}
