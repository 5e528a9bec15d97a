#include "objects/ordini/Ordine.h"

#include "common/HelperNumber.h"
#include "control/account/Modalita.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/LetturaXML.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

/// Writes and reads the element of an order.
class OrdineXML
{
public:
    using ScritturaRiga = ElementoXML (RigaOrdine::*)(ElementoXML) const;
    using LetturaRiga = void (RigaOrdine::*)(const ElementoXML &);

    static void scriviTestata(const Ordine &ordine, ElementoXML xml);
    static void scriviResto(const Ordine &ordine, ElementoXML xml, ScritturaRiga scrivi);
    static void leggi(Ordine &ordine, const ElementoXML &xml, LetturaRiga leggiRiga);

private:
    // The children that are a field as it stands
    static constexpr std::pair<const char *, QString Ordine::*> TESTI[] = {
        {"luo", &Ordine::m_luogoConsegna},
        {"not", &Ordine::m_nota},
        {"pag", &Ordine::m_tipoPagamento},
        {"spe", &Ordine::m_spedizione},
        {"tip", &Ordine::m_tipoDocumento},
        {"azi", &Ordine::m_azienda},
        {"age", &Ordine::m_agente},
        {"scs", &Ordine::m_sconti},
        {"scd", &Ordine::m_scontiPredefinitiRighe},
        {"lis", &Ordine::m_listino},
        {"st3", &Ordine::m_stato3},
        {"sez", &Ordine::m_sezionale},
        {"cac", &Ordine::m_cacheTotali},
        {"ca1", &Ordine::m_campo1},
        {"ca2", &Ordine::m_campo2},
        {"ca3", &Ordine::m_campo3},
        {"ca4", &Ordine::m_campo4},
    };
    static constexpr std::pair<const char *, double Ordine::*> IMPORTI[] = {
        {"ssp", &Ordine::m_speseSpedizione},
        {"spa", &Ordine::m_spesePagamento},
        {"sci", &Ordine::m_scontoImporto},
        {"scp", &Ordine::m_scontoPercentuale},
    };
};

void OrdineXML::scriviTestata(const Ordine &ordine, ElementoXML xml)
{
    const auto testo = [xml](const char *nome, const QString &valore) {
        HelperXML::aggiungiFiglioNonVuoto(xml, nome, valore);
    };
    const auto numero = [&](const char *nome, double valore) { testo(nome, HelperNumber::getTesto(valore)); };
    const auto seNonZero = [&](const char *nome, double valore) {
        if (valore != 0)
            numero(nome, valore);
    };
    testo("id", ordine.getId());
    numero("ts", ordine.getTs());
    numero("dat", ordine.m_data);
    testo("cli", ordine.m_cliente);
    testo("sta", ordine.m_stato);
    seNonZero("dap", ordine.m_dataPrevista);
    testo("luo", ordine.m_luogoConsegna);
    testo("tol", HelperNumber::getTestoCalcolato(ordine.getTotaleListino()));
    testo("tos", HelperNumber::getTestoCalcolato(ordine.getTotaleScontato()));
    testo("toi", HelperNumber::getTestoCalcolato(ordine.getTotaleIvato()));
    testo("num", QString::number(ordine.getNumeroOrdine()));
    testo("not", ordine.m_nota);
    testo("pag", ordine.m_tipoPagamento);
    testo("spe", ordine.m_spedizione);
    seNonZero("ssp", ordine.m_speseSpedizione);
    seNonZero("spa", ordine.m_spesePagamento);
    testo("tip", ordine.getTipoDocumento());
    seNonZero("sci", ordine.m_scontoImporto);
    seNonZero("scp", ordine.m_scontoPercentuale);
    seNonZero("daf", ordine.m_dataFine);
    seNonZero("inv", ordine.m_isInviaMailCliente);
    if (DBObject::isIdValido(ordine.m_sede))
        testo("sed", ordine.m_sede);
    seNonZero("rei", ordine.m_isReinvia);
    testo("azi", ordine.m_azienda);
    testo("age", Modalita::getCodiceAgenteOppureCliente());
    seNonZero("clo", ordine.m_cloud != 0);
    testo("scs", ordine.m_sconti);
    testo("scd", ordine.m_scontiPredefinitiRighe);
    testo("lis", ordine.m_listino);
    testo("sig", ordine.getFirma1());
    testo("si2", ordine.getFirma2());
    testo("st3", ordine.m_stato3);
    seNonZero("igs", ordine.m_isIgnoraSconti);
    testo("sez", ordine.m_sezionale);
    seNonZero("ssm", ordine.m_isSpeseSpedizioneManuali);
    testo("cac", ordine.m_cacheTotali);
    testo("ca1", ordine.m_campo1);
    testo("ca2", ordine.m_campo2);
    testo("ca3", ordine.m_campo3);
    testo("ca4", ordine.m_campo4);
}

void OrdineXML::scriviResto(const Ordine &ordine, ElementoXML xml, ScritturaRiga scrivi)
{
    if (const std::shared_ptr<Soggetto> cliente = ordine.getCliente())
        cliente->toXML(xml);
    if (const std::shared_ptr<Soggetto> sede = ordine.getSede())
        sede->toXMLSede(xml);
    const ListaDi<RigaOrdine> righe = ordine.getRigheTutte(false);
    RigaOrdine::caricaArticoli(righe);
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        std::invoke(scrivi, riga, xml);
}

void OrdineXML::leggi(Ordine &ordine, const ElementoXML &xml, LetturaRiga leggiRiga)
{
    for (const auto &[nome, campo] : TESTI)
        ordine.*campo = HelperXML::getString(xml, nome);
    for (const auto &[nome, campo] : IMPORTI)
        ordine.*campo = leggiNumeroFinito(xml, nome);
    ordine.setTs(leggiNumeroFinito(xml, "ts"));
    ordine.setIdCliente(HelperXML::getString(xml, "cli"));
    ordine.setIdSede(HelperXML::getString(xml, "sed"));
    ordine.m_stato = HelperXML::getString(xml, "sta", Definizioni::ORDINE_STATO_BOZZA);
    ordine.m_data = HelperXML::getDate(xml, "dat");
    ordine.m_dataPrevista = HelperXML::getDate(xml, "dap");
    ordine.m_dataFine = HelperXML::getDate(xml, "daf");
    constexpr double ULTIMO_INTERO_ESATTO = 9e15;
    const double numero = HelperXML::getNumber(xml, "num");
    ordine.m_numeroOrdine = std::abs(numero) <= ULTIMO_INTERO_ESATTO ? qint64(numero) : 0;
    ordine.m_cloud = HelperXML::getInt(xml, "clo");
    ordine.m_stato2 = HelperXML::getInt(xml, "st2");
    ordine.m_isInviaMailCliente = HelperXML::getBoolean(xml, "inv", true);
    ordine.m_isReinvia = HelperXML::getBoolean(xml, "rei");
    ordine.m_isIgnoraSconti = HelperXML::getBoolean(xml, "igs");
    ordine.m_isSpeseSpedizioneManuali = HelperXML::getBoolean(xml, "ssm");
    ordine.m_rigaDelleFirme.clear();
    ordine.m_firma1 = HelperXML::getString(xml, "sig");
    ordine.m_firma2 = HelperXML::getString(xml, "si2");
    if (ordine.m_sconti.isEmpty())
        ordine.m_sconti = HelperNumber::getTesto(ordine.m_scontoPercentuale);
    ordine.setModificato(true);

    ordine.m_righe.emplace();
    ordine.m_righeFuoriMagazzino.emplace();
    for (const ElementoXML &elemento : HelperXML::getListaElementi2(xml, RigaOrdine::XML_ROOT)) {
        const auto riga = std::make_shared<RigaOrdine>();
        std::invoke(leggiRiga, riga, elemento);
        (riga->isFuoriMagazzino() ? ordine.m_righeFuoriMagazzino : ordine.m_righe)->append(riga);
    }
}

ElementoXML Ordine::toXML(ElementoXML genitore) const
{
    const_cast<Ordine *>(this)->ricalcola(true, false);
    const ElementoXML xml = genitore.append_child(XML_ROOT);
    OrdineXML::scriviTestata(*this, xml);
    return xml;
}

ElementoXML Ordine::toXMLCompleto(ElementoXML genitore) const
{
    const ElementoXML xml = toXML(genitore);
    OrdineXML::scriviResto(*this, xml, &RigaOrdine::toXMLCompleto);
    return xml;
}

ElementoXML Ordine::toXMLCopia(ElementoXML genitore) const
{
    const ElementoXML xml = toXML(genitore);
    if (!m_isInviaMailCliente)
        HelperXML::aggiungiFiglioNonVuoto(xml, "inv", u"0"_s);
    OrdineXML::scriviResto(*this, xml, &RigaOrdine::toXMLCopia);
    return xml;
}

QString Ordine::getTestoCopia() const
{
    pugi::xml_document documento;
    ElementoXML xml = toXMLCopia(documento);
    // The company hears who sends the order; recovered, it is still of the agent who took it.
    xml.remove_child("age");
    HelperXML::aggiungiFiglioNonVuoto(xml, "age", m_agente);
    // Money that was collected must outlive a crash, but is no part of a duplicate.
    const std::shared_ptr<Visita> visita = leggiVisita();
    if (m_visita || visita->getAcconto() != 0)
        HelperXML::aggiungiFiglioNonVuoto(xml, "acc", HelperNumber::getTesto(visita->getAcconto()));
    HelperXML::aggiungiFiglioNonVuoto(xml, "vis", visita->getId());
    HelperXML::aggiungiFiglioNonVuoto(xml, "rif", m_erroreGestoreScontoRiga);
    return HelperXML::getMarkup(xml);
}

void Ordine::leggiCopia(const ElementoXML &xml)
{
    setId(leggiIdProprio(xml));
    OrdineXML::leggi(*this, xml, &RigaOrdine::getFromXML);
    if (const double acconto = leggiNumeroFinito(xml, "acc"); xml.child("acc") && acconto != getAcconto())
        getVisita()->setAcconto(acconto);
}

void Ordine::getFromXML(const ElementoXML &xml)
{
    leggiCopia(xml);
    calcola(Ricalcolo::Completo, true);
}

void Ordine::ripristina(const ElementoXML &xml)
{
    // If the order was deleted since, its visit has stayed, with what was paid.
    const QString idVisita = HelperXML::getString(xml, "vis");
    const auto visita = ResolverGenerico::getInstance().getOggetto<Visita>(idVisita);
    if (visita && !isIdValido(visita->getIdOrdine()))
        m_visita = visita;
    leggiCopia(xml);
    if (m_visita)
        m_visita->setIdProposto(idVisita); // if it went too: the company may know the payment by it
    m_erroreGestoreScontoRiga = HelperXML::getString(xml, "rif");
    calcola(isCompletatoSalvato() ? Ricalcolo::SoloSomme : Ricalcolo::Completo, true);
}

void Ordine::getFromXMLnoID(const ElementoXML &xml)
{
    OrdineXML::leggi(*this, xml, &RigaOrdine::getFromXMLnoID);
    calcola(Ricalcolo::SoloSomme, true);
}

void Ordine::getNuovoFromXML(const ElementoXML &xml)
{
    getFromXML(xml);
    setId(u"0"_s);
    m_cloud = 0;
    for (const std::shared_ptr<RigaOrdine> &riga : getRigheTutte(false)) {
        riga->setId(u"0"_s);
        riga->setOrdine(nullptr);
    }
}
