#include "control/ordini/RipristinoDocumenti.h"

#include "common/file/HelperXML.h"
#include "control/clienti/ComparatoreClientiCodicePiva.h"
#include "control/clienti/SediCliente.h"
#include "control/prezzi/Accordo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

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

/// The matcher hands out a customer only once, so each document gets a new one, over the few who may be meant.
std::shared_ptr<Soggetto> cercaClienteStorico(const QString &codice, const QString &codiceFiscale,
                                              const QString &partitaIva, const QString &nome)
{
    if (codice.isEmpty() && partitaIva.isEmpty())
        return nullptr;
    ComparatoreClientiCodicePiva comparatore;
    comparatore.inizializza(ResolverGenerico::getInstance().getLista<Soggetto>(
        u"SELECT *, denominazione = ?4 COLLATE NOCASE AS omonimo FROM soggetti WHERE codice = NULLIF(?1, '')"
        " OR codicefiscale = NULLIF(?3, '') OR (partitaiva = NULLIF(?2, '') AND (?2 > '00000000000'"
        // All private persons have one number.
        " OR (omonimo AND (?3 = '' OR codicefiscale COLLATE NOCASE IN ('', ?3)))))"
        // The last one wins: a customer before his branches, and of a chain's shops the one of that name.
        " ORDER BY CAST(sedeaggiuntiva AS INTEGER) > 0 DESC, omonimo, rowid"_s,
        {codice, partitaIva, codiceFiscale, nome}));
    return comparatore.getCliente(codice, codiceFiscale, partitaIva, nome);
}

/// The customer's branch with that code, else at that place. One that he doesn't have here is kept for the order alone.
QString getIdSedeStorico(const QString &idCliente, const ElementoXML &xml)
{
    const std::shared_ptr<Soggetto> cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(idCliente);
    if (!xml || !cliente)
        return {};
    const auto inviata = std::make_shared<Soggetto>();
    inviata->getFromXML(xml);
    const auto getPosto = [](const Soggetto &sede) {
        return QStringList{sede.getDenominazione(), sede.getIndirizzo(), sede.getComune()}.join(u'\n').toLower();
    };
    const auto getCodiceEPosto = [&](const Soggetto &sede) {
        return QString(sede.getCodice() + u'\r' + getPosto(sede));
    };
    aggiornaSottolista<Soggetto>(SediCliente::getSedi(*cliente), {inviata},
                                 {getCodiceEPosto, &Soggetto::getCodice, getPosto});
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

RipristinoDocumenti::Risultato RipristinoDocumenti::ripristina(ElementoXML xml)
{
    const double ts = HelperXML::getNumber(xml, "ts");
    std::shared_ptr<Ordine> ordine;
    if (m_documenti)
        ordine = m_documenti->getDocumento(xml);
    if (ordine && !(ts >= m_tsRipristinati.value(ordine->getId(), ordine->getTs()))) {
        m_documenti->aggiungi(xml, ordine->getId());
        return Risultato::Saltato;
    }
    const ElementoXML cliente = HelperXML::getFiglioXML(xml, "xs");
    if (!cliente)
        throw Errore(u"Documento dello storico senza cliente"_s);

    const Risultato risultato = ordine ? Risultato::Aggiornato : Risultato::Nuovo;
    if (!ordine) {
        ordine = std::make_shared<Ordine>();
        ordine->setIdProposto(
            HelperXML::getString(xml, "id")); // tells it the next time, whatever is corrected until then
    }
    for (const ElementoXML &riga : xml.children(RigaOrdine::XML_ROOT))
        legaArticolo(riga);
    ordine->getFromXMLnoID(xml);
    for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRigheFuoriMagazzino()) {
        if (!riga->getCodiceStorico().isEmpty()) // an article that isn't here: copies keep its VAT rate
            riga->setAccordo(Accordo().getTesto());
    }
    ordine->setStato(Definizioni::ORDINE_STATO_INVIATO);
    ordine->setCloud(1);
    ordine->setReinvia(false);

    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ordine->setIdCliente(getIdCliente(cliente));
    ordine->setIdSede(
        getIdSedeStorico(ordine->getIdCliente(), HelperXML::getFiglioXML(xml, Soggetto::XML_SEDEAGGIUNTIVA)));
    ordine->salva();
    punto.conferma();
    m_tsRipristinati.insert(ordine->getId(), ts);
    if (m_documenti)
        m_documenti->aggiungi(xml, ordine->getId());
    return risultato;
}

QString RipristinoDocumenti::getIdCliente(const ElementoXML &xml)
{
    const auto leggi = [&xml](const char *nome) { return HelperXML::getString(xml, nome); };
    const QString chiave = QStringList{leggi("cod"), leggi("pi"), leggi("cf"), leggi("den")}.join(u'\n');
    std::shared_ptr<Soggetto> cliente = cercaClienteStorico(leggi("cod"), leggi("cf"), leggi("pi"), leggi("den"));
    if (!cliente)
        cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(m_clientiCreati.value(chiave, u"0"_s));
    if (!cliente) {
        cliente = std::make_shared<Soggetto>();
        cliente->getFromXML(xml);
        cliente->setIgnoraControlli(true); // he was good enough when the order was sent
        cliente->salva();
        m_clientiCreati.insert(chiave, cliente->getId());
    }
    return cliente->getId();
}
