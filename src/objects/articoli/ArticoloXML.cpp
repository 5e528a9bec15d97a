// The article as the download brings it.
#include "common/HelperNumber.h"
#include "objects/FigliXML.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/DisponibilitaXML.h"

using namespace Qt::StringLiterals;

void Articolo::getFromXML(const ElementoXML &xml, bool saltaDisponibilita)
{
    if (!isSalvato())
        setIdProposto(HelperNumber::getTesto(HelperXML::getNumber(xml, "id")));
    setTs(HelperXML::getNumber(xml, "ts"));
    setModificato(true);

    tabella().leggi(*this, xml);
    setScontoMax(HelperXML::getNumber(xml, "sco", 100));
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
