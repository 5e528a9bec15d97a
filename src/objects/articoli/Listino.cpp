#include "objects/articoli/Listino.h"

#include "common/eccezioni/GestoreEccezioni.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreScontoRiga.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

/// The quantity breaks of an article in a list. A price that was no number is NULL, which would sort first and read 0.
static constexpr QLatin1StringView SCAGLIONI("SELECT * FROM listini WHERE articolo = ? AND codice = ? AND soggetto = 0"
                                             " AND quantita > 0 AND ABS(prezzo) < 9e999");

const Tabella &Listino::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Listino::getCodice, &Listino::setCodice>("codice", "VARCHAR(50)", XML_CODICE),
        colonna<&Listino::m_idArticolo>("articolo", "BIGINT"),
        colonna<&Listino::m_idSoggetto>("soggetto", "BIGINT"),
        colonna<&Listino::m_prezzo>("prezzo", "FLOAT", XML_PREZZO),
        colonna<&Listino::m_quantita>("quantita", "FLOAT", XML_QUANTITA),
        colonna<&Listino::m_fisso>("fisso", "SMALLINT", XML_FISSO),
    };
    static const Tabella tabella{"listini", colonne};
    return tabella;
}

Listino::Listino() : m_aliquota(PreferenzeStatiche::aliquotaIvaDefault)
{ }

void Listino::getFromXML(const ElementoXML &xml)
{
    DBObject::getFromXML(xml);
    m_idArticolo = HelperXML::getString(xml, XML_ARTICOLO, u"0"_s);
    m_idSoggetto = HelperXML::getString(xml, XML_SOGGETTO, u"0"_s);
    m_aliquota = HelperXML::getNumber(xml, XML_ALIQUOTA, PreferenzeStatiche::aliquotaIvaDefault);
}

void Listino::setCodice(const QString &codice)
{
    imposta(m_codice, codice);
    if (m_descrizione.isEmpty())
        m_descrizione = codice;
}

std::shared_ptr<Soggetto> Listino::getSoggetto() const
{
    return ResolverGenerico::getInstance().getOggetto<Soggetto>(m_idSoggetto);
}

ListaDi<Listino> Listino::getRighe(const Articolo &articolo, const QString &coda, const Valori &valori)
{
    const ListaDi<Listino> righe = ResolverGenerico::getInstance().getLista<Listino>(
        "SELECT * FROM listini WHERE articolo = ?"_L1 + coda, Valori{articolo.getId()} + valori);
    for (const std::shared_ptr<Listino> &riga : righe)
        riga->m_aliquota = articolo.getAliquotaiva();
    return righe;
}

std::shared_ptr<Listino> Listino::getListino(const Articolo *articolo, const QString &codice)
{
    if (!articolo)
        return nullptr;
    const bool isFallback = PreferenzeStatiche::isListiniMultipliFallback;
    const QStringList codici = isFallback ? codice.split(LISTINI_MULTIPLI_FALLBACK_SEPARATORE) : QStringList(codice);
    for (const QString &candidato : codici) {
        const ListaDi<Listino> righe = getRighe(*articolo, u" AND codice = ? AND quantita = 0"_s, {candidato});
        if (righe.isEmpty())
            continue;
        if (righe.size() > 1 && !isFallback && !std::exchange(s_isSegnalatoListinoMultiplo, true)) {
            GestoreEccezioni::gestisciEccezioneNascosta(u"ATTENZIONE, trovati più listini per singolo codice ("_s
                                                        + codice + ") ed articolo ("_L1 + articolo->getCodice() + u')');
        }
        return righe.first();
    }
    return nullptr;
}

QString Listino::getCheVale(const Articolo &articolo, const QString &listini)
{
    if (!PreferenzeStatiche::isListiniMultipliFallback || !listini.contains(LISTINI_MULTIPLI_FALLBACK_SEPARATORE))
        return listini;
    const QStringList codici = listini.split(LISTINI_MULTIPLI_FALLBACK_SEPARATORE, Qt::SkipEmptyParts);
    const auto ultimo = std::find_if(codici.crbegin(), codici.crend(),
                                     [&](const QString &codice) { return getListino(&articolo, codice) != nullptr; });
    return ultimo == codici.crend() ? listini : *ultimo;
}

ListaDi<Listino> Listino::getListini(const Articolo *articolo)
{
    return articolo ? getRighe(*articolo, u" ORDER BY codice"_s) : ListaDi<Listino>();
}

std::shared_ptr<Listino> Listino::getListinoQuantita(const QString &codice, const QString &idArticolo, double quantita)
{
    if (!isIdValido(idArticolo))
        return nullptr;
    return ResolverGenerico::getInstance()
        .getLista<Listino>(SCAGLIONI + " AND quantita <= ? ORDER BY prezzo = 0, prezzo LIMIT 1"_L1,
                           {idArticolo, codice, quantita})
        .value(0);
}

ListaDi<Listino> Listino::getListiniQuantita(const QString &codice, const QString &idArticolo)
{
    if (!isIdValido(idArticolo) || codice.isEmpty())
        return {};
    return ResolverGenerico::getInstance().getLista<Listino>(SCAGLIONI + " ORDER BY quantita"_L1, {idArticolo, codice});
}

std::shared_ptr<Listino> Listino::getUltimoPrezzoCliente(const QString &idSoggetto, const QString &idArticolo,
                                                         bool escludiOrdineCorrente)
{
    if (!isIdValido(idSoggetto) || !isIdValido(idArticolo))
        return nullptr;
    try {
        const std::shared_ptr<Ordine> corrente = Ordini::getOrdine();
        const QString escluso = escludiOrdineCorrente && corrente ? corrente->getId() : u"0"_s;
        std::shared_ptr<Listino> ultimo;
        ResolverGenerico::getInstance().perOgniRiga(
            u"SELECT r.* FROM righe r JOIN ordini o ON o.id = r.ordine"
            " WHERE r.articolo = ? AND o.cliente = ? AND o.id <> ? ORDER BY o.data DESC LIMIT 1"_s,
            {idArticolo, idSoggetto, escluso}, [&](const Riga &riga) {
                if (riga.isNullo(riga.getIndice("prezzo")) || riga.isNullo(riga.getIndice("sconti")))
                    return;
                RigaOrdine acquisto;
                acquisto.getFromRS(riga);
                const GestoreScontoRiga::Proprio pagato = GestoreScontoRiga::getProprio(acquisto);
                ultimo = std::make_shared<Listino>();
                ultimo->m_isUltimoPagato = true;
                ultimo->m_prezzo = HelperSconto::getPrezzoScontato(pagato.prezzo, pagato.sconti);
            });
        if (ultimo) {
            ultimo->m_idSoggetto = idSoggetto;
            ultimo->m_aliquota = HelperDisponibilita::getAliquota(Articolo::getCodiceDaId(idArticolo));
        }
        return ultimo;
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
        return nullptr;
    }
}

QHash<QString, double> Listino::getPrezziListino(const QString &codice, bool isSenzaZeri)
{
    return ResolverGenerico::getInstance().getNumeri(
        u"SELECT a.codice, l.prezzo FROM listini l JOIN articoli a ON a.id = l.articolo"
        " WHERE l.codice = ? AND l.soggetto = 0 AND l.quantita = 0 AND a.codice <> '' AND (l.prezzo <> 0 OR ?)"
        " ORDER BY l.rowid"_s,
        {codice, int(!isSenzaZeri)});
}

QStringList Listino::getCodiciListiniGenerici()
{
    // Nobody but the owner sells at what the company pays, and nobody at what only hidden articles still have.
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT codice FROM listini LEFT JOIN (SELECT id AS nascosto FROM articoli WHERE nascosto = 1)"
        " ON nascosto = articolo WHERE soggetto = 0 AND quantita = 0 AND codice <> ? AND (nascosto IS NULL OR ?)"_s,
        {Modalita::isModalitaTitolare() ? u""_s : CODICE_COSTO_ULTIMO.toString(),
         int(PreferenzeStatiche::isMostraNascostiSempre)});
}

QStringList Listino::getCodiciListiniClienti()
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT listino FROM soggetti WHERE listino IS NOT NULL"_s);
}
