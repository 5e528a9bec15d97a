#include "control/ordini/RipristinoDocumenti.h"

#include "common/file/HelperXML.h"
#include "control/clienti/SediCliente.h"
#include "control/prezzi/Accordo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
void scriviFiglio(ElementoXML elemento, const char *nome, const char *testo)
{
    elemento.remove_child(nome);
    elemento.append_child(nome).text().set(testo);
}

/// Ids are those of the device that sent the document: the code says which article it is here. This comes before the
/// order is read, so that its one recalculation sees the right articles.
void legaArticolo(ElementoXML riga)
{
    if (!DBObject::isIdValido(HelperXML::getString(riga, "art")))
        return;
    const QString id =
        ResolverGenerico::getInstance()
            .getValoriCampoQuery(
                u"SELECT id FROM articoli WHERE codice = ? AND codice <> '' ORDER BY rowid DESC LIMIT 1"_s,
                {HelperXML::getString(riga, "cod")})
            .value(0, u"0"_s);
    scriviFiglio(riga, "art", id.toUtf8());
    if (!DBObject::isIdValido(id)) {
        scriviFiglio(riga, "cof", riga.child_value("cod"));
        scriviFiglio(riga, "not", riga.child_value("des"));
    }
}

/// Whom a document names, by his code, else by his VAT number: of a chain's shops by name and, if need be, by town.
/// Private persons share one number: their tax codes tell them apart or, where one is missing, their names and towns.
/// Another code is another customer's, unless the order has had this one here; without any number he may be anybody.
/// Where all that fits several, the address decides, and only then whom the order has had.
QString getIdClienteStorico(const ElementoXML &xml, const QString &idPrima)
{
    const auto inviato = std::make_shared<Soggetto>();
    inviato->getFromXML(xml);
    const QRegularExpression accentate(u"[%\u00C0-\u024F]"_s); // LIKE knows no capitals of these, and % as any text
    const auto simile = [&](QString testo) { return testo.replace(accentate, u"_"_s); };
    const auto cerca = [&](const QString &nominati, const QString &certi) {
        const QString sql =
            u"WITH inviato(cod, piva, cf, nome, citta, via, prima) AS (VALUES (?, ?, ?, ?, ?, ?, ?)),"
            " clienti AS (SELECT *, soggetti.rowid AS riga, TRIM(denominazione) LIKE nome AS stessonome"
            " FROM inviato, soggetti WHERE (CAST(sedeaggiuntiva AS INTEGER) > 0) IS NOT 1)"
            " SELECT id FROM (SELECT *, stessonome AND TRIM(IFNULL(comune, '')) LIKE citta AS omonimo,"
            " stessonome AND SUM(stessonome) OVER () = 1 AS unico, COUNT(*) OVER () = 1 AS solo FROM clienti WHERE %1)"
            " WHERE %2 ORDER BY omonimo DESC, codicefiscale = cf DESC,"
            " TRIM(IFNULL(indirizzo, '')) LIKE NULLIF(via, '') DESC, id = prima DESC, unico DESC, riga DESC LIMIT 1"_s;
        return ResolverGenerico::getInstance()
            .getValoriCampoQuery(sql.arg(nominati, certi),
                                 {inviato->getCodice(), inviato->getPartitaIva(), inviato->getCodiceFiscale(),
                                  simile(inviato->getDenominazione()), simile(inviato->getComune()),
                                  simile(inviato->getIndirizzo()), idPrima})
            .value(0);
    };
    const QString conSuoCodice =
        u"(IFNULL(codice, '') = '' OR (cod = '' AND piva || cf <> '') OR (omonimo AND id = prima))"_s;
    QString id = cerca(u"codice = cod AND cod <> ''"_s, u"1"_s);
    if (id.isEmpty() && inviato->getPartitaIva().contains(QRegularExpression(u"[1-9]"_s)))
        id = cerca(u"partitaiva = piva"_s, u"(omonimo OR unico OR solo OR id = prima) AND "_s + conSuoCodice);
    else if (id.isEmpty())
        id = cerca(u"IFNULL(partitaiva, '') NOT GLOB '*[1-9]*'"
                   " AND IIF('' IN (cf, IFNULL(codicefiscale, '')), omonimo, codicefiscale = cf COLLATE NOCASE)"_s,
                   conSuoCodice);
    if (!id.isEmpty())
        return id;
    inviato->setIgnoraControlli(true); // he was good enough when the order was sent
    inviato->salva();
    return inviato->getId();
}

/// The customer's branch at that place, else with that code in that town. One he lacks is kept for the order alone.
QString getIdSedeStorico(const QString &idCliente, const ElementoXML &xml)
{
    const std::shared_ptr<Soggetto> cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(idCliente);
    if (!xml || !cliente)
        return {};
    const auto inviata = std::make_shared<Soggetto>();
    inviata->getFromXML(xml);
    const auto getPosto = [](const Soggetto &sede) {
        return QString(sede.getDenominazione() + sede.getIndirizzo() + sede.getComune()).remove(u' ').toLower();
    };
    const auto getCodiceEPosto = [&](const Soggetto &sede) { return sede.getCodice() + u'\r' + getPosto(sede); };
    const auto getCodiceEComune = [](const Soggetto &sede) { // the code may only be its position in a list
        return sede.getCodice().isEmpty() ? u""_s : sede.getCodice() + u'\r' + sede.getComune().trimmed().toLower();
    };
    aggiornaSottolista<Soggetto>(SediCliente::getSedi(*cliente), {inviata},
                                 {getCodiceEPosto, getPosto, getCodiceEComune});
    if (inviata->isSalvato())
        return inviata->getId();
    inviata->setGenitore(*cliente);
    inviata->setNascosto(true);
    inviata->setIgnoraControlli(true);
    inviata->salva();
    return inviata->getId();
}
} // namespace

RipristinoDocumenti::RipristinoDocumenti(bool isRinumera)
{
    if (!isRinumera)
        m_documenti.emplace();
}

void RipristinoDocumenti::ripristina(ElementoXML xml)
{
    const double ts = HelperXML::getNumber(xml, "ts");
    std::shared_ptr<Ordine> ordine = m_documenti ? m_documenti->getDocumento(xml) : nullptr;
    if (ordine && !(ts >= m_tsRipristinati.value(ordine->getId(), ordine->getTs())))
        return m_documenti->aggiungi(xml, ordine->getId());
    const ElementoXML cliente = HelperXML::getFiglioXML(xml, "xs");
    if (!cliente)
        throw Errore(u"Documento dello storico senza cliente"_s);

    if (!ordine) {
        ordine = std::make_shared<Ordine>();
        ordine->setIdProposto(HelperXML::getString(xml, "id")); // tells it the next time, whatever is corrected
    }
    for (const ElementoXML &riga : xml.children(RigaOrdine::XML_ROOT))
        legaArticolo(riga);
    const QString idClientePrima = ordine->getIdCliente();
    ordine->getFromXMLnoID(xml);
    for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRigheFuoriMagazzino()) {
        if (!riga->getCodiceStorico().isEmpty()) // an article that isn't here: copies keep its VAT rate
            riga->setAccordo(Accordo().getTesto());
    }
    ordine->setStato(Definizioni::ORDINE_STATO_INVIATO);
    ordine->setCloud(1);
    ordine->setReinvia(false);

    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ordine->setIdCliente(getIdClienteStorico(cliente, idClientePrima));
    ordine->setIdSede(getIdSedeStorico(ordine->getIdCliente(), xml.child(Soggetto::XML_SEDEAGGIUNTIVA)));
    ordine->salva();
    punto.conferma();
    m_tsRipristinati.insert(ordine->getId(), ts);
    if (m_documenti)
        m_documenti->aggiungi(xml, ordine->getId());
}
