#include "BancoInvio.h"
#include "Prova.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/StatiOrdine.h"
#include "control/scarico/RegoleSync.h"
#include "objects/clienti/Sospeso.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QRandomGenerator>

using namespace Qt::StringLiterals;

/// What customers pay with their orders reaches the company once, and as theirs, whatever becomes of the orders.
class PagamentiTest : public QObject
{
    Q_OBJECT

    using Libro = QMap<QString, std::pair<QString, double>>; ///< customer and amount of each payment

    static QMap<QString, double> perCliente(const Libro &libro)
    {
        QMap<QString, double> somme;
        for (const auto &[cliente, importo] : libro)
            somme[cliente] += importo;
        somme.removeIf([](const auto &somma) { return somma.value() == 0; });
        return somme;
    }

    /// Of a payment that comes again the company keeps the last state.
    static Libro getLibroDellAzienda(const BancoInvio &banco)
    {
        Libro libro;
        for (const auto &campi : banco.getPostati(BancoInvio::VISITE)) {
            const QJsonObject visita = QJsonDocument::fromJson(campi[u"corpo"_s].toUtf8()).object();
            libro[campi[u"id"_s]] = {visita["sog"_L1]["cod"_L1].toString(), visita["acc"_L1].toDouble()};
        }
        return libro;
    }

    /// The company's figures as they are now.
    static void ricevi(const BancoInvio &banco, double aperto)
    {
        QTest::qWait(5);
        const auto sospeso = std::make_shared<Sospeso>();
        sospeso->setImporto(aperto);
        banco.cliente->setSospesi(ListaDi<Sospeso>{sospeso});
        banco.cliente->setDataSospesi(QDateTime::currentMSecsSinceEpoch());
        banco.cliente->salva();
        QTest::qWait(5);
    }
    /// None takes the last one away, as a document in its place does.
    static void scatta(const QString &idOrdine, const std::optional<QColor> &tinta)
    {
        QImage foto(8, 8, QImage::Format_RGB32);
        foto.fill(tinta.value_or(Qt::black));
        Ordini::setOrdine(Ordini::getFromId(idOrdine));
        Ordini::getOrdine()->getVisita()->sostituisciAllegati(tinta ? foto : QImage(), {});
        Ordini::getOrdine()->salva();
    }

private Q_SLOTS:
    void eachReachesTheCompanyOnce_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("with completed orders") << u""_s;
        QTest::newRow("with drafts too") << u"VISITE_INVIA_ORDINI_BOZZA=1"_s;
    }
    void eachReachesTheCompanyOnce()
    {
        QFETCH(QString, impostazioni);
        BancoInvio banco(u"VISITE_INVIA=1 ORDINE_INVIATO_BLOCCATO=0 INVIA_ORDINE_EXCEL=0 ANTICRASH_TIMER=600000 "_s
                         + impostazioni);
        ListaDi<Soggetto> clienti;
        for (const QString &codice : {u"C1"_s, u"C2"_s, u"C3"_s})
            clienti += OrdineProva::cliente(codice, [&codice](Soggetto &cliente) { cliente.setCodice(codice); });
        QRandomGenerator caso(74);
        const auto getCaso = [&caso]() -> std::shared_ptr<Ordine> {
            const auto ordini =
                ResolverGenerico::getInstance().getLista<Ordine>(u"SELECT * FROM ordini ORDER BY data"_s);
            return ordini.isEmpty() ? nullptr : ordini[caso.bounded(ordini.size())];
        };
        Libro pagati; // by order
        QStringList passi;
        const auto salva = [&](const QString &passo) {
            const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
            ordine->salva();
            AntiCRASH::dopoAggiuntaRiga();
            pagati[ordine->getId()] = {ordine->getCliente()->getCodice(), ordine->getAcconto()};
            passi += u"%1 %2: %3 %4"_s.arg(passo, ordine->getNota(), pagati[ordine->getId()].first)
                         .arg(ordine->getAcconto());
            AntiCRASH::eliminaOrdineTemporaneo();
            Ordini::setOrdine(nullptr);
        };

        enum Passo { NUOVO, ALTRO_CLIENTE, ALTRO_ACCONTO, COME_ERA, ELIMINA, RECUPERA, INVIA, PASSI };
        for (int giro = 0; giro < 120; ++giro) {
            const int passo = caso.bounded(PASSI);
            const std::shared_ptr<Ordine> ordine = passo == NUOVO ? banco.ordine() : getCaso();
            if (!ordine)
                continue;
            if (passo == INVIA) {
                ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE ordini SET stato = 'C' WHERE stato = 'B'"_s);
                QCOMPARE(banco.invia(), u""_s);
                passi += u"send"_s;
                QVERIFY2(perCliente(getLibroDellAzienda(banco)) == perCliente(pagati), qPrintable(passi.join(u'\n')));
            } else if (passo == ELIMINA) {
                passi += "delete "_L1 + ordine->getNota();
                ordine->elimina();
            } else if (passo == RECUPERA) {
                if (AntiCRASH::getOrdineOld())
                    salva(u"recover"_s);
            } else {
                Ordini::setOrdine(ordine);
                if (passo == NUOVO) {
                    ordine->setNota(QString::number(giro));
                    ordine->setStato(caso.bounded(2) ? u"B"_s : u"C"_s);
                }
                if (passo == NUOVO || passo == ALTRO_CLIENTE)
                    ordine->setCliente(clienti[caso.bounded(clienti.size())].get());
                if (passo == NUOVO || passo == ALTRO_ACCONTO)
                    ordine->getVisita()->setAcconto(caso.bounded(9));
                salva(u"save"_s);
            }
        }
    }

    void thatOfADeletedOrderCountsUntilTheFiguresKnowIt_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<bool>("isScortaNuova"); // the catalogue is newer than the figures
        QTest::newRow("told by itself") << u""_s << false;
        QTest::newRow("told with its order") << u"VISITE_INVIA_ORDINI=0"_s << false;
        QTest::newRow("told with an order that the stock knows") << u"VISITE_INVIA_ORDINI=0"_s << true;
    }
    void thatOfADeletedOrderCountsUntilTheFiguresKnowIt()
    {
        QFETCH(QString, impostazioni);
        QFETCH(bool, isScortaNuova);
        BancoInvio banco(u"VISITE_INVIA=1 INCASSI_SU_ESTRATTO=1 "_s + impostazioni);
        const auto ordine = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(30); });
        ricevi(banco, 100);
        QCOMPARE(banco.invia(), u""_s);
        if (isScortaNuova)
            RegoleSync::notaScorta(QDateTime::currentMSecsSinceEpoch() + 1);
        OrdineProva::riletto(*ordine)->elimina();
        QCOMPARE(Sospeso::getSaldoCliente(*banco.cliente), 70.0);
        ricevi(banco, 70);
        QCOMPARE(Sospeso::getSaldoCliente(*banco.cliente), 70.0);

        const QString noto = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(20); })->getId();
        QCOMPARE(banco.invia(), u""_s);
        ricevi(banco, 50);
        StatiOrdine::setCloud(*Ordini::getFromId(noto), true); // its row is younger than the figures now
        Ordini::getFromId(noto)->elimina();
        QCOMPARE(Sospeso::getSaldoCliente(*banco.cliente), 50.0);
    }

    void thatTheFiguresKnowIsNoneAgainWhenItsOrderHasGoneTwice_data()
    {
        QTest::addColumn<bool>("isFotoInAttesa");
        QTest::newRow("the payment alone") << false;
        QTest::newRow("while another photo waits") << true;
    }
    void thatTheFiguresKnowIsNoneAgainWhenItsOrderHasGoneTwice()
    {
        QFETCH(bool, isFotoInAttesa);
        BancoInvio banco(u"VISITE_INVIA=1 VISITE_INVIA_ALLEGATO=1 INCASSI_SU_ESTRATTO=1"_s);
        const QString id = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(30); })->getId();
        QCOMPARE(banco.invia(), u""_s);
        ricevi(banco, 70);
        if (isFotoInAttesa)
            scatta(id, Qt::red);
        OrdineProva::imposta(u"VISITE_INVIA_ESCLUDI_TIPI=OR"_s);
        const std::shared_ptr<Ordine> ordine = Ordini::getFromId(id);
        ordine->setStato(u"C"_s);
        ordine->salva();
        QCOMPARE(banco.invia(), u""_s);
        Ordini::getFromId(id)->elimina();
        QCOMPARE(Sospeso::getSaldoCliente(*banco.cliente), 70.0);
    }

    void anotherPhotoOfASentOneArrives()
    {
        BancoInvio banco(u"VISITE_INVIA=1 VISITE_INVIA_ALLEGATO=1"_s);
        const auto ordine = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(30); });
        for (const QColor tinta : {Qt::red, Qt::red, Qt::blue, Qt::blue}) {
            scatta(ordine->getId(), tinta);
            Ordini::getFromId(ordine->getId())->salva(); // the photo waits all the same
            QCOMPARE(banco.invia(), u""_s);
        }
        QCOMPARE(banco.getPostati().size(), 1);
        const auto postati = banco.getPostati(BancoInvio::VISITE);
        QCOMPARE(postati.size(), 2);
        QCOMPARE(postati[1][u"imm"_s], HelperFile::getBase64(ordine->getVisita()->getFileAllegatoForzato(u"jpg"_s)));
        QVERIFY(!QJsonDocument::fromJson(postati[1][u"corpo"_s].toUtf8()).object().contains("sta"_L1));
        scatta(ordine->getId(), Qt::red);
        scatta(ordine->getId(), {}); // without one the same payment would come again
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getPostati(BancoInvio::VISITE).size(), 2);
    }

    void aPhotoThatCannotGoBringsNoPayment()
    {
        BancoInvio banco(u"VISITE_INVIA=1 VISITE_INVIA_ALLEGATO=1"_s);
        const QString id = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(30); })->getId();
        QCOMPARE(banco.invia(), u""_s);
        scatta(id, Qt::red);
        OrdineProva::imposta(u"VISITE_INVIA_ALLEGATO=0"_s);
        QCOMPARE(banco.invia(), u""_s);
        OrdineProva::imposta(u"VISITE_INVIA_ALLEGATO=1"_s);
        QVERIFY(QFile::remove(Ordini::getOrdine()->getVisita()->getFileAllegatoForzato(u"jpg"_s))); // no backup has it
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getPostati(BancoInvio::VISITE).size(), 1);
    }

    void anotherPhotoIsNoOtherPayment()
    {
        BancoInvio banco(u"VISITE_INVIA=1 VISITE_INVIA_ALLEGATO=1 INCASSI_SU_ESTRATTO=1"_s);
        for (const bool isArrivata : {false, true}) {
            const QString id = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(30); })->getId();
            QCOMPARE(banco.invia(), u""_s);
            ResolverGenerico::getInstance().eseguiQueryUpdate(
                u"UPDATE visite SET inviata = inviata + 86400000"_s); // the clock was ahead
            scatta(id, Qt::blue);
            for (int volta = 0; volta < 2; ++volta)
                ricevi(banco, 70);
            scatta(id, Qt::red);
            if (isArrivata)
                QCOMPARE(banco.invia(), u""_s);
            Ordini::getFromId(id)->elimina();
            QCOMPARE(Sospeso::getSaldoCliente(*banco.cliente), 70.0);
        }
    }
};

PROVA(PagamentiTest);
#include "PagamentiTest.moc"
