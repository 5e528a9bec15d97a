// The article as the download brings it.
#include "common/HelperNumber.h"
#include "objects/FigliXML.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/DisponibilitaXML.h"

using namespace Qt::StringLiterals;

namespace {
struct CampoTesto
{
    const char *tag;
    void (Articolo::*imposta)(const QString &);
};
constexpr CampoTesto TESTI[] = {
    {Articolo::XML_CODICE, &Articolo::setCodice},
    {Articolo::XML_DESCRIZIONE, &Articolo::setDescrizione},
    {"va1", &Articolo::setVariante1},
    {Articolo::XML_IMMAGINE, &Articolo::setImmagine},
    {"det", &Articolo::setNota},
    {"va2", &Articolo::setVariante2},
    {Articolo::XML_BARCODE, &Articolo::setBarcode},
    {"um", &Articolo::setUnitadimisura},
    {"url", &Articolo::setUrl},
    {"ca1", &Articolo::setCampo1},
    {"ca2", &Articolo::setCampo2},
    {"ca3", &Articolo::setCampo3},
    {"gru", &Articolo::setGruppo},
    {"cor", &Articolo::setCorrelato},
    {"va3", &Articolo::setVariante3},
    {"va4", &Articolo::setVariante4},
    {"va5", &Articolo::setVariante5},
    {"va6", &Articolo::setVariante6},
    {"sts", &Articolo::setSteps},
    {Articolo::XML_CODICE_IVA, &Articolo::setCodiceIva},
};

struct CampoNumero
{
    const char *tag;
    void (Articolo::*imposta)(double);
    double predefinito = 0;
};
constexpr CampoNumero NUMERI[] = {
    {"pre", &Articolo::setPrezzo},      {"ord", &Articolo::setOrdinamento}, {"sco", &Articolo::setScontoMax, 100},
    {"nu1", &Articolo::setNumerico1},   {"nu2", &Articolo::setNumerico2},   {"ste", &Articolo::setStep},
    {"iva", &Articolo::setAliquotaiva}, {"pes", &Articolo::setPeso},
};
} // namespace

void Articolo::getFromXML(const ElementoXML &xml, bool saltaDisponibilita)
{
    if (!isSalvato())
        setIdProposto(HelperNumber::getTesto(HelperXML::getNumber(xml, "id")));
    setTs(HelperXML::getNumber(xml, "ts"));
    setModificato(true);

    for (const CampoTesto &campo : TESTI)
        (this->*campo.imposta)(HelperXML::getString(xml, campo.tag, u""_s));
    for (const CampoNumero &campo : NUMERI)
        (this->*campo.imposta)(HelperXML::getNumber(xml, campo.tag, campo.predefinito));
    setOfferta(HelperXML::getInt(xml, "off"));
    setNascosto(HelperXML::getBoolean(xml, "hid"));
    if (!saltaDisponibilita)
        leggiDisponibilita(*this, xml);
    if (PreferenzeStatiche::isIgnoraConfezioni)
        setStep(1);
    if (PreferenzeStatiche::isVariantiGruppo || PreferenzeStatiche::isArticoliGruppoDaComponentiSempre)
        setGruppo(HelperXML::getString(xml, "com", u""_s));

    setListini(leggiFigli<Listino>(xml, Listino::XML_ROOT));
    leggiCategorie(xml);
    leggiImmagini(xml);
    leggiVarianti(xml);
}

void Articolo::leggiCategorie(const ElementoXML &xml)
{
    const bool isDaArticolo = PreferenzeStatiche::isCategoriaDaArticolo;
    const QString predefinita = HelperXML::getString(xml, "cat", u""_s);
    if (isDaArticolo || PreferenzeStatiche::isMultiazienda)
        setCategoria(predefinita);

    const ListaDi<Categoria> lette = leggiFigli<Categoria>(xml, Categoria::XML_ROOT);
    if (isDaArticolo && lette.isEmpty())
        return;
    ListaDi<Categoria> categorie;
    bool isPrimoLivello = false;
    for (const std::shared_ptr<Categoria> &categoria : lette) {
        isPrimoLivello |= categoria->getLivello() == 1;
        if (categoria->getLivello() == 1 && isDaArticolo)
            setCategoria(categoria->getCategoria());
        else if (categoria->getLivello() > 0 && categoria->getLivello() <= Categoria::LIVELLO_MASSIMO)
            categorie.append(categoria);
    }
    if (!isPrimoLivello && !isDaArticolo) {
        categorie.append(std::make_shared<Categoria>());
        categorie.last()->setLivello(1);
        categorie.last()->setCategoria(predefinita);
    }
    setCategorieEsterne(categorie);
}

void Articolo::leggiImmagini(const ElementoXML &xml)
{
    ListaDi<ImmagineAggiuntiva> immagini;
    for (const ElementoXML &elemento : HelperXML::getListaElementi2(xml, XML_IMMAGINE_AGGIUNTIVA)) {
        immagini.append(std::make_shared<ImmagineAggiuntiva>());
        immagini.last()->setImmagine(HelperXML::getTesto(elemento));
    }
    if (!immagini.isEmpty())
        setImmaginiAggiuntive(immagini);
}

Articolo::Immagini Articolo::getImmagini(const ElementoXML &xml, const QString &id)
{
    Immagini immagini{Testo<255>(HelperXML::getString(xml, XML_IMMAGINE)), {}};
    for (const ElementoXML &elemento : HelperXML::getListaElementi2(xml, XML_IMMAGINE_AGGIUNTIVA))
        immagini.altre.append(Testo<255>(HelperXML::getTesto(elemento)));
    if (immagini.altre.isEmpty()) {
        immagini.altre = ResolverGenerico::getInstance().getValoriCampoQuery(
            u"SELECT immagine FROM immaginiaggiuntive WHERE articolo = ? AND immagine <> ''"_s, {id});
    }
    if (PreferenzeStatiche::isVariantiTabella) {
        for (const ElementoXML &elemento : HelperXML::getListaElementi2(xml, Variante::XML_ROOT))
            immagini.altre.append(HelperXML::getString(elemento, XML_IMMAGINE));
    }
    return immagini;
}

void Articolo::leggiVarianti(const ElementoXML &xml)
{
    if (!PreferenzeStatiche::isVariantiTabella && !PreferenzeStatiche::isBarcodeMultipli)
        return;
    ListaDi<Variante> varianti;
    if (PreferenzeStatiche::isVariantiTabella)
        varianti = leggiFigli<Variante>(xml, Variante::XML_ROOT);
    if (PreferenzeStatiche::isBarcodeMultipli) {
        for (const ElementoXML &elemento : HelperXML::getListaElementi2(xml, XML_CODICEAGGIUNTIVO)) {
            varianti.append(std::make_shared<Variante>());
            varianti.last()->setBarcode(HelperXML::getTesto(elemento));
        }
    }
    setVarianti(varianti);
}
