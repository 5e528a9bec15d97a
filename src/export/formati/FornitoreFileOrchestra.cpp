#include "export/formati/FornitoreFileOrchestra.h"

#include "common/HelperDate.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "export/formati/DatiExport.h"
#include "export/formati/NodoExport.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

namespace {
/// A line of the pack's description of itself: a table where there is no type, else a field of the last table. The
/// receiver knows these texts as they are, blanks and spelling included.
struct VoceOrchestra
{
    const char *nome;
    const char *tipo;
    const char *descrizione;
};

constexpr VoceOrchestra META_ORCHESTRA[] = {
    {"ORD_MVH", nullptr, "Testata Ordine a Cliente"},
    {"RegNum", "number", "Numero di Registrazione"},
    {"Partiva", "string", "Partita Iva del cliente"},
    {"CodFisc", "string", "Codice Fiscale del cliente"},
    {"Nome", "string", "Ragione Sociale del cliente"},
    {"Indir", "string", "Indirizzo del cliente"},
    {"Cap", "string", "Cap del cliente"},
    {"Citta", "string", "Citta del cliente"},
    {"Prov", "string", "Provincia del cliente"},
    {"Naz", "string", "Nazione del cliente"},
    {"CodCat", "string", "Categoria del cliente"},
    {"CodZon", "string", "Zona del cliente"},
    {"CodAge", "string", "Codice Agente"},
    {"RegDat", "date", "Data di registrazione Ordine"},
    {"DocDat", "date", "Data ordine"},
    {"DocNum", "string", "Numero Ordine"},

    {"ORD_MVR", nullptr, "Dettaglio Ordine a Cliente"},
    {"Recnum", "number", "Numero di dettaglio riga"},
    {"NumOrh", "number", "Numero di testata ordine"},
    {"CodART", "string", "Codice Articolo "},
    {"Descrizione", "string", "Descrizione Articolo"},
    {"Quantita", "number", "Qauntità ordinata"},
    {"Importo", "number", "Importo unitario"},
    {"ScoCAT", "number", "Sconto Categoria"},
    {"ScoRGP", "number", "Sconto Raggruppamento"},
    {"ScoCLI", "number", "Sconto Cliente"},
    {"ScoART", "number", "Sconto Articolo"},
    {"Tipo", "string", "Tipologia Merce "},
    {"CodIVA", "string", "Codice IVA "},

    {"ORD_PAG", nullptr, "Dettaglio Acconti Ordini"},
    {"PagNum", "number", "Numero registrazione acconto "},
    {"NumOrh", "number", "Numero testata ordine "},
    {"Data", "date", "Data versamento acconto "},
    {"Importo", "number", "Importo Acconto "},
    {"Descrizione", "String", "Descrizione "},
};

struct TipoOrchestra
{
    QLatin1StringView tipoDocumento;
    QLatin1StringView codice;
    QLatin1StringView causale; ///< stands in for the first character of the agent's code
};

TipoOrchestra getTipoOrchestra(const Ordine &ordine)
{
    constexpr TipoOrchestra TIPI[] = {
        {"OR"_L1, "ORC"_L1, "O"_L1}, {"FI"_L1, "VEN"_L1, "F"_L1}, {"DD"_L1, "DDT"_L1, "D"_L1}};
    for (const TipoOrchestra &tipo : TIPI) {
        if (ordine.getTipoDocumento() == tipo.tipoDocumento)
            return tipo;
    }
    return {{}, "ORC"_L1, {}};
}

QString getAgenteOrchestra()
{
    return Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA).toUpper();
}

QString getCausaleOrchestra(const Ordine &ordine)
{
    if (Modalita::isModalitaCliente())
        return Preferenze::getPreferenzaString(D::ORCHESTRA_CAUSALE_CLIENTE);
    const QString agente = Modalita::getCodiceAgenteOppureCliente();
    const QLatin1StringView lettera = getTipoOrchestra(ordine).causale;
    return agente.isEmpty() || lettera.isEmpty() ? QString() : lettera + agente.sliced(1);
}

/// The code of the customer who orders for himself.
QString getUtenteOrchestra(const Ordine &ordine)
{
    const std::shared_ptr<Soggetto> cliente = ordine.getCliente();
    if (!cliente)
        throw EccezioneUtente(u"Soggetto ordine nullo"_s);
    if (cliente->getCodice().isEmpty())
        throw EccezioneUtente(u"Codice soggetto vuoto"_s);
    if (ordine.getTipoDocumento() != "OR"_L1)
        throw EccezioneUtente(u"Tipo di documento non supportato in modalità cliente"_s);
    return cliente->getCodice();
}

void scriviTestaOrchestra(const NodoExport &testa, const Ordine &primo)
{
    const bool isCliente = Modalita::isModalitaCliente();
    const QString utente = isCliente ? getUtenteOrchestra(primo) : getAgenteOrchestra();
    if (utente.isEmpty())
        throw EccezioneUtente(u"Nome o codice agente non definiti"_s);
    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    testa.campi({
        {"type", u"ZELVO"_s},
        {"code", isCliente ? u"ZELVO_ORC_CLI"_s : u"ZELVO_"_s + getTipoOrchestra(primo).codice},
        {"vers", u"0.1"_s},
        {"desc", isCliente ? u"Importazione Ordini ZELVO"_s : u"ORDINI MARVEN - ZELVO"_s},
        {"from", isCliente ? utente : oppure(Preferenze::getPreferenzaString(D::NOME_AGENTE), utente)},
        {"user", utente},
        {"mail", Installazione::EMAIL_ORCHESTRA, isCliente},
        {"date", HelperDate::getYMDm(adesso) + u' ' + HelperDate::getHMSdp(adesso)},
    });
}

void scriviMetaOrchestra(const NodoExport &meta)
{
    NodoExport campi = meta;
    for (const VoceOrchestra &voce : META_ORCHESTRA) {
        const NodoExport::Campo nome{"name", QString::fromUtf8(voce.nome)};
        const NodoExport::Campo descrizione{"desc", QString::fromUtf8(voce.descrizione)};
        if (voce.tipo)
            campi.aggiungi("field", {nome, {"type", QString::fromUtf8(voce.tipo)}, descrizione});
        else
            campi = meta.aggiungi("table", {nome, descrizione}).aggiungi("fields");
    }
}

void scriviOrdineOrchestra(const NodoExport &record, const Ordine &ordine, const Soggetto &cliente)
{
    if (cliente.getPartitaIva().isEmpty() && cliente.getCodiceFiscale().isEmpty())
        throw EccezioneUtente("Soggetto "_L1 + cliente.getDenominazione() + " senza codice fiscale e partita iva"_L1);
    const QString numeroOrdine = QString::number(ordine.getNumeroOrdine());
    record.aggiungi("row", {{"table", u"ORD_MVH"_s}})
        .campi({
            {"REGNUM", numeroOrdine},
            {"TIPO", u"G"_s},
            {"CODCLI", cliente.getCodice()},
            {"PARTIVA", cliente.getPartitaIva()},
            {"CODFISC", cliente.getCodiceFiscale()},
            {"DENOMINAZIONE", cliente.getDenominazione()},
            {"NOME"},
            {"COGNOME"},
            {"INDIR", cliente.getIndirizzo()},
            {"NUMCIV"},
            {"CAP", cliente.getCap()},
            {"CITTA", cliente.getComune()},
            {"PROV", cliente.getProvincia()},
            {"NAZ", cliente.getNazione()},
            {"CODCAT"},
            {"CODZON"},
            {"CODAGE", getAgenteOrchestra()},
            {"CODCAM", getCausaleOrchestra(ordine)},
            {"REGDAT", HelperDate::getYMDm(ordine.getData())},
            {"DOCDAT", HelperDate::getYMDm(ordine.getData())},
            {"DOCNUM", numeroOrdine},
            {"DOCNOT", ordine.getNota()},
        });
    const uint campoIva = Preferenze::getPreferenzaBoolean(D::ORCHESTRA_ALIQUOTA_CAMPO1) ? 1 : 0;
    for (int posizione = 0; const auto &riga : getRighe(ordine)) {
        record.aggiungi("row", {{"table", u"ORD_MVR"_s}})
            .campi({
                {"RECNUM", QString::number(posizione++)},
                {"NUMORH", numeroOrdine},
                {"CODART", riga->getCodiceForzato()},
                {"DESCRIZIONE", riga->getDescrizioneArticolo()},
                {"QUANTITA", numero(riga->getQuantita())},
                {"IMPORTO", numero(riga->getPrezzo())},
                {"SCOCAT", u"0"_s},
                {"SCORGP", u"0"_s},
                {"SCOCLI", numero(riga->getScontoLegacy())},
                {"SCOART", u"0"_s},
                {"TIPO", u"M"_s},
                {"CODIVA", oppure(riga->getCampoArticolo(campoIva), numero(riga->getAliquotaIva()))},
            });
    }
}
} // namespace

QString FornitoreFileOrchestra::componiNome(const Ordine &ordine)
{
    return HelperDate::getYMD(QDateTime::currentMSecsSinceEpoch()) + u'_' + Modalita::getCodiceAgenteOppureCliente()
           + u'_' + getNumero(ordine) + "_ZELVO_"_L1 + getTipoOrchestra(ordine).codice + ".xml"_L1;
}

void FornitoreFileOrchestra::esportaMultiplo(const QList<std::shared_ptr<Ordine>> &ordini, const QString &file)
{
    QList<const Ordine *> puntatori;
    for (const auto &ordine : ordini)
        puntatori.append(ordine.get());
    scriviPacco(puntatori, file);
}

void FornitoreFileOrchestra::scriviPacco(const QList<const Ordine *> &ordini, const QString &file)
{
    if (ordini.isEmpty())
        throw EccezioneUtente(u"Array di ordini vuoto"_s);
    const pugi::xml_document documento;
    const NodoExport pacco = NodoExport(documento).aggiungi("pack", {{"version", u"0.1"_s}});
    scriviTestaOrchestra(pacco.aggiungi("head"), *ordini.first());
    scriviMetaOrchestra(pacco.aggiungi("meta"));
    const NodoExport dati = pacco.aggiungi("data").aggiungi("set", {{"id", u"ORD_MVH"_s}});
    for (int posizione = 0; const Ordine *ordine : ordini)
        scriviOrdineOrchestra(dati.aggiungi("rec", {{"id", QString::number(posizione++)}}), *ordine,
                              *esigiCliente(*ordine));
    HelperXML::scriviXMLBasesuFile(pacco.getElemento(), file);
}
