#include "objects/ordini/RigaOrdine.h"

#include "common/HelperNumber.h"
#include "objects/ordini/LetturaXML.h"

using namespace Qt::StringLiterals;

namespace {
constexpr const char *XML_VARIANTI[] = {"va1", "va2", "va3", "va4", "va5", "va6"};
} // namespace

ElementoXML RigaOrdine::toXML(ElementoXML genitore) const
{
    const ElementoXML xml = genitore.append_child(XML_ROOT);
    const auto testo = [xml](const char *nome, const QString &valore) {
        HelperXML::aggiungiFiglioNonVuoto(xml, nome, valore);
    };
    const auto numero = [&](const char *nome, double valore) { testo(nome, HelperNumber::getTesto(valore)); };
    const PrezziRiga prezzi = getPrezzi();
    testo("id", getId());
    numero("ts", getTs());
    if (isIdValido(m_articolo))
        testo("art", m_articolo);
    if (isIdValido(m_ordine))
        testo("ord", m_ordine);
    for (uint i = 0; i < std::size(XML_VARIANTI); ++i)
        testo(XML_VARIANTI[i], getVariante(i + 1));
    numero("qta", m_quantita);
    numero("pre", m_prezzo);
    numero("sco", prezzi.sconto);
    testo("not", m_nota);
    testo("bar", m_barcode);
    testo("civ", m_codiceIva);
    testo("cio", m_codiceIvaOmaggio);
    testo("cod", getCodiceArticolo());
    if (const QString forzato = getCodiceForzato(); forzato != m_codiceArticolo)
        testo("cof", forzato);
    numero("iva", m_aliquotaIva);
    numero("prs", prezzi.unitarioScontato());
    testo("scs", m_sconti);
    testo("um", m_unitadimisura);
    numero("ste", m_step);
    testo("ca1", m_campo1);
    testo("ca2", m_campo2);
    if (m_quantitaOmaggio != 0) {
        numero("qto", m_quantitaOmaggio);
        numero("ivo", m_ivaOmaggio);
        testo("tio", m_tipoOmaggio);
    }
    return xml;
}

ElementoXML RigaOrdine::toXMLCompleto(ElementoXML genitore) const
{
    const ElementoXML xml = toXML(genitore);
    HelperXML::aggiungiFiglioNonVuoto(xml, "des", getDescrizioneArticolo());
    return xml;
}

ElementoXML RigaOrdine::toXMLCopia(ElementoXML genitore) const
{
    const ElementoXML xml = toXMLCompleto(genitore);
    if (m_quantitaOmaggio == 0)
        HelperXML::aggiungiFiglioNonVuoto(xml, "tio", m_tipoOmaggio);
    HelperXML::aggiungiFiglioNonVuoto(xml, "lis", m_listino);
    HelperXML::aggiungiFiglioNonVuoto(xml, "acc", m_accordo);
    return xml;
}

void RigaOrdine::getFromXML(const ElementoXML &xml)
{
    static constexpr std::pair<const char *, QString RigaOrdine::*> testi[] = {
        {"not", &RigaOrdine::m_nota},         {"cof", &RigaOrdine::m_codice},
        {"um", &RigaOrdine::m_unitadimisura}, {"tio", &RigaOrdine::m_tipoOmaggio},
        {"ca1", &RigaOrdine::m_campo1},       {"ca2", &RigaOrdine::m_campo2},
        {"civ", &RigaOrdine::m_codiceIva},    {"cio", &RigaOrdine::m_codiceIvaOmaggio},
        {"lis", &RigaOrdine::m_listino},      {"acc", &RigaOrdine::m_accordo},
    };
    static constexpr std::pair<const char *, double RigaOrdine::*> numeri[] = {
        {"qta", &RigaOrdine::m_quantita}, {"pre", &RigaOrdine::m_prezzo},          {"iva", &RigaOrdine::m_aliquotaIva},
        {"ste", &RigaOrdine::m_step},     {"qto", &RigaOrdine::m_quantitaOmaggio}, {"ivo", &RigaOrdine::m_ivaOmaggio},
    };
    setId(leggiIdProprio(xml));
    setTs(leggiNumeroFinito(xml, "ts"));
    setIdArticolo(HelperXML::getString(xml, "art"));
    setIdOrdine(HelperXML::getString(xml, "ord"));
    for (const auto &[nome, campo] : testi)
        this->*campo = HelperXML::getString(xml, nome);
    for (const auto &[nome, campo] : numeri)
        this->*campo = leggiNumeroFinito(xml, nome);
    for (uint i = 0; i < std::size(XML_VARIANTI); ++i)
        setVariante(i + 1, HelperXML::getString(xml, XML_VARIANTI[i]));
    setSconti(HelperXML::getString(xml, "scs"));
    if (m_sconti.isEmpty() && m_accordo.isEmpty())
        setScontiLegacy(HelperXML::getNumber(xml, "sco"), HelperXML::getNumber(xml, "sc2"));
    setModificato(true);
}

void RigaOrdine::getFromXMLnoID(const ElementoXML &xml)
{
    getFromXML(xml);
    setId(u"0"_s);
    m_descrizioneStorico = HelperXML::getString(xml, "des");
    m_codiceStorico = HelperXML::getString(xml, "cod");
}
