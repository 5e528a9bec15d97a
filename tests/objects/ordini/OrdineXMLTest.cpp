#include "OrdineProva.h"
#include "Prova.h"
#include "common/file/HelperXML.h"
#include "objects/CatalogoProva.h"

#include <QXmlStreamReader>

using namespace Qt::StringLiterals;

class OrdineXMLTest : public QObject
{
    Q_OBJECT
    using P = OrdineProva;

    /// The children as name=text, without those that differ from run to run.
    static QString getFigli(const ElementoXML &xml)
    {
        QStringList figli;
        for (const ElementoXML &figlio : xml.children()) {
            const QString nome = QString::fromLatin1(figlio.name());
            const bool isVario = u"cli art cac xs xri"_s.split(u' ').contains(nome);
            figli << (isVario ? nome : QString(nome + u'=' + HelperXML::getTesto(figlio)));
        }
        return figli.join(u' ');
    }
    static std::shared_ptr<Ordine> leggi(const QString &testo, void (Ordine::*lettura)(const ElementoXML &))
    {
        const auto ordine = std::make_shared<Ordine>();
        std::invoke(lettura, ordine, HelperXML::getXMLdaStringSincrono(testo)->document_element());
        return ordine;
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void theServerGetsExactlyItsForm()
    {
        const auto riga = P::riga(P::articolo(u"A"_s, 12.5), 2, u"S10"_s);
        riga->setListino(u"L1"_s);
        riga->setTipoOmaggio(u"T"_s);
        riga->setVariante2(u"blu"_s);
        const auto fuori = P::rigaFuoriMagazzino(u"Imballo"_s, 0);
        fuori->setCodiceForzato(u"IMB"_s);
        fuori->setQuantitaOmaggio(1);
        const auto ordine = P::ordine({fuori, riga});
        ordine->setData(1'700'000'000'000);
        ordine->setNumeroOrdine(202300001);
        ordine->setInviaMailCliente(false);
        ordine->setSpesePagamento(2.5);
        ordine->setAgente(u"altro"_s);
        ordine->setCloud(2);

        pugi::xml_document documento;
        const ElementoXML xml = ordine->toXMLCompleto(documento);
        QCOMPARE(getFigli(xml), u"id=0 ts=0 dat=1700000000000 cli sta=B tol=25 tos=22.5 toi=30.5 num=202300001 spa=2.5 "
                                "tip=OR clo=1 cac xs xri xri"_s);
        QCOMPARE(getFigli(xml.child("xri")),
                 u"id=0 ts=0 art va2=blu qta=2 pre=12.5 sco=10 cod=A iva=22 prs=11.25 scs=S10 ste=0 des=Articolo A"_s);
        QCOMPARE(getFigli(xml.last_child()),
                 u"id=0 ts=0 qta=1 pre=0 sco=0 not=Imballo cof=IMB iva=22 prs=0 ste=0 qto=1 ivo=0 des=Imballo"_s);
    }

    void aCopyLosesNothingAndIsAlwaysXML()
    {
        const auto riga = P::riga(P::articolo(u"A"_s, 10), 2, u"M100"_s);
        riga->setListino(u"L1"_s);
        riga->setTipoOmaggio(u"T"_s);
        const auto ordine = P::ordine({riga});
        ordine->setInviaMailCliente(false);
        ordine->setNota(u"<a & b>\x01\x0b"_s + QChar(0) + QChar(0xFFFF) + u"è\n]]>"_s + QChar(0xD800));
        ordine->setCloud(1);
        ordine->setAgente(u"altro"_s);
        ordine->salva();
        const QString testo = ordine->getTestoCopia();
        QXmlStreamReader severo(testo);
        while (!severo.atEnd())
            severo.readNext();
        QVERIFY2(!severo.hasError(), qPrintable(severo.errorString()));

        const auto copia = leggi(testo, &Ordine::getFromXML);
        QVERIFY(copia->getNota().startsWith(u"<a & b>è\n]]>"_s) && !copia->isInviaMailCliente());
        QCOMPARE(copia->getAgente(), u"altro"_s);
        QCOMPARE(copia->getRighe(false).first()->getListino(), u"L1"_s);
        QCOMPARE(copia->getRighe(false).first()->getTipoOmaggio(), u"T"_s);
        copia->salva();
        QVERIFY(contaRighe(u"ordini"_s) == 1 && contaRighe(u"righe"_s) == 1);
        leggi(testo, &Ordine::getNuovoFromXML)->salva();
        QVERIFY(contaRighe(u"ordini"_s, u"cloud = 0"_s) == 1 && contaRighe(u"righe"_s) == 2);
    }

    void whatIsMissingOrNoNumberHasADefault()
    {
        const auto ordine =
            leggi(u"<xor><tol>999</tol><scp>10</scp><ssp>1,5</ssp><sci>Infinity</sci><num>1e99</num>"
                  "<xri><qta>2</qta><pre>5</pre><sco>50</sco><iva>x</iva></xri>"
                  "<xri><art>7</art><qta>1e300</qta><pre>1e300</pre><sco>y</sco><ts>1e99</ts></xri></xor>"_s,
                  &Ordine::getFromXML);
        QVERIFY(ordine->isInviaMailCliente() && ordine->getStato() == u'B' && ordine->getNumeroAssegnato() == 0);
        QCOMPARE(ordine->getSconti(), u"10"_s);
        QCOMPARE(ordine->getRigheFuoriMagazzino().first()->getSconti(), u"M50+Q0"_s);
        QCOMPARE(ordine->getRighe(false).first()->getSconti(), u"Q0"_s);
        QCOMPARE(ordine->getTotaleListino(), 10.0);
        QCOMPARE(ordine->getTotaleIvato(), 4.5);
        ordine->setScontoPercentuale(5);
        QCOMPARE(ordine->getSconti(), u"5"_s);
    }

    void aDocumentOfTheHistoryKeepsItsPrices()
    {
        P::imposta(u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=10 "
                   "GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO GESTORE_SCONTO_RIGA_LISTINO_VALORI=0=50"_s);
        const QString testo = u"<xor><id>5</id><sta>C</sta><ssp>3</ssp><xri><id>6</id><art>7</art><cod>A</cod>"
                              "<qta>1</qta><pre>100</pre></xri></xor>"_s;
        QCOMPARE(leggi(testo, &Ordine::getFromXML)->getTotaleImponibile(), 55.0);
        const auto storico = leggi(testo, &Ordine::getFromXMLnoID);
        QCOMPARE(storico->getTotaleImponibile(), 103.0);
        const auto riga = storico->getRighe(false).first();
        QVERIFY(!storico->isSalvato() && !riga->isSalvato() && riga->getCodiceStorico() == u'A');
    }
};

PROVA(OrdineXMLTest);
#include "OrdineXMLTest.moc"
