#include "CicloTerra.h"
#include "Prova.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/file/HelperXML.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/Ordine.h"

#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

class ListinoTest : public QObject
{
    Q_OBJECT

    static uint esegui(const QString &sql, const Valori &valori = {})
    {
        return ResolverGenerico::getInstance().eseguiQueryUpdate(sql, valori);
    }

    /// Article 1 and its price rows.
    static std::shared_ptr<Articolo> articolo()
    {
        auto nuovo = std::make_shared<Articolo>();
        nuovo->setIdProposto(u"1"_s);
        nuovo->setCodice(u"ART"_s);
        nuovo->setAliquotaiva(4);
        nuovo->salva();
        return nuovo;
    }
    static void prezzo(const QString &codice, double prezzo, double quantita = 0, const QString &soggetto = u"0"_s)
    {
        Listino riga;
        riga.setCodice(codice);
        riga.setIdArticolo(u"1"_s);
        riga.setPrezzo(prezzo);
        riga.setQuantita(quantita);
        riga.setIdSoggetto(soggetto);
        riga.salva();
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void theFirstListWithAPriceCounts()
    {
        const auto a = articolo();
        prezzo(u"B"_s, 7);
        prezzo(u"A"_s, 3, 10);
        QCOMPARE(a->getPrezzoListino(u"A"_s), 0.0);
        QCOMPARE(a->getPrezzoListino(u"A,B"_s), 0.0);
        PreferenzeStatiche::isListiniMultipliFallback = true;
        QCOMPARE(a->getPrezzoListino(u"A,B"_s), 7.0);
        prezzo(u"A"_s, 5);
        QCOMPARE(a->getPrezzoListino(u"A,B"_s), 5.0);

        const ListaDi<Listino> tutti = Listino::getListini(a.get());
        QCOMPARE(tutti.size(), 3);
        QCOMPARE(tutti.first()->getCodice(), u"A"_s);
        QCOMPARE(tutti.first()->getAliquota(), 4.0);
        QVERIFY(Listino::getListini(nullptr).isEmpty());
    }

    void twoPlainPricesAreReportedOnce()
    {
        QStringList segnalati;
        CicloTerra::get().gestisciEccezione = [&](const EccezioneNonGestita &e) { segnalati.append(e.messaggio); };
        const auto a = articolo();
        prezzo(u"A"_s, 5);
        prezzo(u"A"_s, 6);
        QCOMPARE(a->getPrezzoListino(u"A"_s), 5.0);
        QCOMPARE(a->getPrezzoListino(u"A"_s), 5.0);
        QCOMPARE(segnalati, QStringList{u"ATTENZIONE, trovati più listini per singolo codice (A) ed articolo (ART)"_s});
        CicloTerra::get().gestisciEccezione = {};
    }

    void theCheapestReachedQuantityWins()
    {
        articolo();
        prezzo(u"A"_s, 9);
        prezzo(u"A"_s, 5.5, 20);
        prezzo(u"A"_s, 5, 10);
        prezzo(u"A"_s, 1, 10, u"8"_s); // a customer's own
        QCOMPARE(Listino::getListinoQuantita(u"A"_s, u"1"_s, 25)->getQuantita(), 10.0);
        QVERIFY(!Listino::getListinoQuantita(u"A"_s, u"1"_s, 5));
        QVERIFY(!Listino::getListinoQuantita(u"A"_s, u"0"_s, 25));
        const ListaDi<Listino> scaglioni = Listino::getListiniQuantita(u"A"_s, u"1"_s);
        QCOMPARE(scaglioni.size(), 2);
        QCOMPARE(scaglioni.last()->getPrezzo(), 5.5);
        QVERIFY(Listino::getListiniQuantita(u""_s, u"1"_s).isEmpty());
        prezzo(Listino::CODICE_COSTO_ULTIMO.toString(), 2);
        QCOMPARE(Listino::getCodiciListiniGenerici(), QStringList{u"A"_s});
        esegui(u"UPDATE articoli SET nascosto = 1"_s);
        QCOMPARE(Listino::getCodiciListiniGenerici(), QStringList());
        const QScopedValueRollback mostrati(PreferenzeStatiche::isMostraNascostiSempre, true);
        QCOMPARE(Listino::getCodiciListiniGenerici(), QStringList{u"A"_s});
    }

    void aBreakWithoutAPriceIsPassedOver()
    {
        articolo();
        prezzo(u"A"_s, 8, 5);
        prezzo(u"A"_s, qQNaN(), 10);
        prezzo(u"A"_s, 0, 100);
        QCOMPARE(Listino::getListinoQuantita(u"A"_s, u"1"_s, 10)->getPrezzo(), 8.0);
        QCOMPARE(Listino::getListinoQuantita(u"A"_s, u"1"_s, 100)->getPrezzo(), 8.0);
        QCOMPARE(Listino::getListiniQuantita(u"A"_s, u"1"_s).size(), 2);
    }

    void remembersWhatTheCustomerPaidLast()
    {
        articolo();
        const auto ordine = [](int id, qint64 data, const QString &prezzo, const QString &sconti) {
            esegui(u"INSERT INTO ordini (id, cliente, data) VALUES (?, 8, ?)"_s, {id, data});
            esegui(u"INSERT INTO righe (id, ordine, articolo, prezzo, sconti) VALUES (?, ?, 1, ?, ?)"_s,
                   {id, id, prezzo, sconti});
        };
        const auto ultimo = [](bool escludi = false) {
            const auto listino = Listino::getUltimoPrezzoCliente(u"8"_s, u"1"_s, escludi);
            return listino ? listino->getPrezzo() : -1;
        };
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE articoli SET aliquotaiva = 10"_s);
        QCOMPARE(ultimo(), -1.0);
        ordine(1, 100, u"10"_s, u"M10+M5"_s);
        QCOMPARE(ultimo(), 8.55);
        QCOMPARE(Listino::getUltimoPrezzoCliente(u"8"_s, u"1"_s)->getAliquota(), 10.0);
        ordine(2, 200, u"7"_s, u""_s);
        QCOMPARE(ultimo(), 7.0);
        QVERIFY(!Listino::getUltimoPrezzoCliente(u"0"_s, u"1"_s));

        const auto corrente = std::make_shared<Ordine>();
        corrente->setId(u"2"_s);
        Ordini::setOrdine(corrente);
        QCOMPARE(ultimo(), 7.0);
        QCOMPARE(ultimo(true), 8.55);
        esegui(u"UPDATE righe SET sconti = NULL"_s);
        QCOMPARE(ultimo(), -1.0);
    }

    void readsADownloadedRow()
    {
        const DocumentoXML xml = HelperXML::getXMLdaStringSincrono(
            u"<xli><id>5</id><cod>A</cod><sog>8</sog><pre>2.5</pre><qta>3</qta><fix>true</fix></xli>"_s);
        Listino riga;
        riga.getFromXML(xml->document_element());
        QCOMPARE(riga.getIdProposto(), u"5"_s);
        QCOMPARE(riga.getIdSoggetto(), u"8"_s);
        QCOMPARE(riga.getPrezzo() + riga.getQuantita(), 5.5);
        QVERIFY(riga.isFisso());
        QCOMPARE(riga.getAliquota(), 22.0);
        riga.setCodice(u"B"_s);
        QCOMPARE(riga.getDescrizione(), u"A"_s);
    }
};

PROVA(ListinoTest);
#include "ListinoTest.moc"
