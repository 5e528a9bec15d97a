#include "BancoIncassi.h"
#include "DiscoPieno.h"
#include "IndirizziProva.h"
#include "common/HelperDate.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Sospeso.h"
#include "views/FotocameraProva.h"
#include "views/clienti/ClienteView.h"
#include "views/incassi/EstrattiContoView.h"
#include "views/incassi/IncassiView.h"
#include "views/incassi/IncassoView.h"
#include "views/incassi/TentataVenditaView.h"
#include "views/incassi/VisiteView.h"
#include "views/provvigioni/ProvvigioniView.h"

#include <QDirIterator>
#include <QJsonArray>
#include <QJsonDocument>
#include <QRandomGenerator>

#include <numeric>

using namespace Qt::StringLiterals;
using T = MCatalogo;

/// From the statement to the company: what the agent collects, and what he earns.
class IncassiTest : public QObject
{
    Q_OBJECT

    const QString INCASSI = u"INCASSI_ABILITATI=1 INCASSI_SU_ESTRATTO=1 INCASSI_LISTA=1 INCASSI_FOTOCAMERA_ABILITATA=1 "
                            "VISITE_INVIA=1 "_s;

    /// The customer owes these, as in "A=100 A=50": codes and amounts, by their due dates.
    static void deve(const BancoIncassi &banco, const QString &voci)
    {
        banco.esegui(u"DELETE FROM sospesi"_s);
        qint64 scadenza = 0;
        for (const QString &voce : voci.split(u' ')) {
            Sospeso sospeso;
            sospeso.setSoggetto(banco.cliente.get());
            sospeso.setCodice(voce.section(u'=', 0, 0));
            sospeso.setImporto(voce.section(u'=', 1).toDouble());
            sospeso.setDataScadenza(++scadenza);
            sospeso.salva();
        }
    }
    static QString getSaldi(EstrattiContoView *estratto)
    {
        return BancoIncassi::colonna(estratto->getSospesi(), "saldo").join(u' ').remove(u"€ "_s);
    }
    static void fotografa(IncassoView *incasso)
    {
        incasso->scatta();
        QTRY_VERIFY(FotocameraProva::premiOtturatore());
        QTRY_VERIFY(incasso->isFoto());
        leggiPopup();
    }
    static void incassa(const BancoIncassi &banco, const QList<int> &righe, const QString &importo = {})
    {
        auto *estratto = banco.attiva<EstrattiContoView>();
        for (const int riga : righe)
            estratto->scegli(riga);
        estratto->incassa();
        auto *incasso = banco.attiva<IncassoView>();
        static qint64 momento = 1'000'000; // what is left of two is told apart by it, and a clock can stand still
        incasso->getModulo()->getCampo(IncassoView::DATA).setValore(QString::number(++momento));
        if (!importo.isEmpty())
            incasso->getModulo()->getCampo(IncassoView::IMPORTO).setTesto(importo);
        incasso->salva();
    }
    /// All that the application keeps, but for the catalogue's.
    static QStringList getFoto()
    {
        QStringList foto;
        for (QDirIterator file(QDir::homePath(), {u"*.jpg"_s}, QDir::Files | QDir::Hidden,
                               QDirIterator::Subdirectories);
             file.hasNext();)
            foto += file.next();
        foto.sort();
        return foto;
    }

private Q_SLOTS:
    void init() { FotocameraProva::installa(); }

    void twoItemsAreCollectedAndSentByTouch()
    {
        BancoIncassi banco(INCASSI);
        banco.finestra();
        auto *estratto = banco.apri<EstrattiContoView>(u"estrattiContoView"_s);
        QCOMPARE(estratto->property("saldo"), u"3345,22"_s);
        QVERIFY(banco.tocca(u"sospeso1 sospeso2 sospeso0 sospeso2"_s));
        QCOMPARE(estratto->getTestoIncasso(), u"Incassa 2434,70€"_s);
        QVERIFY(banco.tocca(u"incassa scatta otturatore"_s));
        QTRY_VERIFY(banco.attiva<IncassoView>()->isFoto());
        QVERIFY(banco.tocca(u"nota"_s));
        banco.finestra().scrivi(u"assegno"_s);
        QVERIFY(banco.tocca(u"salva"_s));
        banco.finestra().tocca(u"salva"_s);
        QCOMPARE(getSaldi(estratto), u"0,00 0,00 910,52"_s);
        QCOMPARE(estratto->property("saldo"), u"910,52"_s);
        QCOMPARE(banco.colonna(estratto->getSospesi(), "isSceglibile").join(u' '), u"false false true"_s);

        QVERIFY(banco.tocca(u"sospeso2 incassa importo"_s));
        QTRY_COMPARE(banco.finestra().getFuoco(), u"importo"_s);
        banco.finestra().premi(Qt::Key_A, Qt::ControlModifier);
        banco.finestra().scrivi(u"10,5"_s);
        QVERIFY(banco.tocca(u"salva incassi"_s));
        QCOMPARE(estratto->property("saldo"), u"900,02"_s);
        QCOMPARE(banco.colonna(banco.attiva<IncassiView>()->getVisite(), "importo").join(u' '), u"10,50 2434,70"_s);
        QVERIFY(banco.tocca(u"elimina0 si"_s));
        QTRY_COMPARE(banco.attiva<IncassiView>()->getVisite()->rowCount(), 1);
        QVERIFY(banco.finestra().riposa()); // the question has gone, too
        banco.navigatore.indietro();
        QCOMPARE(estratto->property("saldo"), u"910,52"_s);

        banco.navigatore.avvia(u"invioView2"_s);
        QVERIFY(banco.tocca(u"invia"_s));
        QTRY_COMPARE(banco.sql(u"SELECT stato || note FROM visite"_s), QStringList{u"Iassegno"_s});
        QCOMPARE(banco.getPostati(banco.VISITE).size(), 1);
        QVERIFY(banco.getPostati(banco.VISITE).first().values().join(u' ').contains("2434.7"_L1));
        QTRY_VERIFY(banco.finestra().trova(u"completato"_s));

        auto *visite = banco.apri<VisiteView>(u"visiteView"_s);
        QCOMPARE(banco.colonna(visite->getVisite(), "isInviata"), QStringList{u"true"_s});
        QVERIFY(banco.tocca(u"allegato0 chiudi"_s));
    }

    void theStatementAgreesToTheCent_data()
    {
        QTest::addColumn<QString>("sospesi");
        QTest::addColumn<QList<int>>("scelti");
        QTest::addColumn<QString>("importo");
        QTest::addColumn<QList<double>>("quote");
        QTest::addColumn<QString>("saldi");
        using Q = QList<double>;
        QTest::newRow("in the order chosen") << "A=50 B=100" << QList{1, 0} << "120" << Q{100, 20} << "30,00 0,00";
        QTest::newRow("too much") << "A=100 B=50" << QList{0, 1} << "200" << Q{100, 50} << "0,00 0,00 -50,00";
        QTest::newRow("too little") << "A=100 B=50" << QList{0, 1} << "0,01" << Q{0.01, 0} << "99,99 50,00";
        QTest::newRow("a binary rest") << "A=0.1 B=0.2 C=5" << QList{0, 1, 2} << "0.3" << Q{0.1, 0.2, 0}
                                       << "0,00 0,00 5,00";
        QTest::newRow("negative") << "A=100 B=50" << QList{0, 1} << "-5" << Q{-5, 0} << "100,00 50,00 5,00";
        QTest::newRow("a credit note, given back in part")
            << "N=-30 M=-20" << QList{1, 0} << "-40" << Q{-20, -20} << "-10,00 0,00";
        QTest::newRow("and set off against an invoice")
            << "A=20 N=-50" << QList{0, 1} << "-30" << Q{20, -50} << "0,00 0,00";
        QTest::newRow("instalments of one invoice") << "A=70 A=30" << QList{0} << "70" << Q{70} << "0,00 30,00";
        QTest::newRow("a credit note first") << "N=-30 A=100" << QList{0, 1} << "70" << Q{-30, 100} << "0,00 0,00";
        QTest::newRow("a credit note, and too much")
            << "N=-30 A=100" << QList{0, 1} << "90" << Q{-30, 100} << "0,00 0,00 -20,00";
        QTest::newRow("a credit note last") << "A=100 N=-30" << QList{0, 1} << "70" << Q{100, -30} << "0,00 0,00";
        QTest::newRow("and money given back all the same")
            << "A=100 N=-30" << QList{0, 1} << "-5" << Q{25, -30} << "75,00 0,00";
        QTest::newRow("a credit note without a code")
            << "=-30 A=100" << QList{0, 1} << "70" << Q{-30, 100} << "0,00 0,00";
        QTest::newRow("for no item") << "A=70" << QList<int>() << "20" << Q() << "70,00 -20,00";
    }
    void theStatementAgreesToTheCent()
    {
        QFETCH(QString, sospesi);
        QFETCH(QList<int>, scelti);
        QFETCH(QString, importo);
        BancoIncassi banco(INCASSI);
        deve(banco, sospesi);
        auto *estratto = banco.apri<EstrattiContoView>(u"estrattiContoView"_s);
        for (const int riga : scelti)
            estratto->scegli(riga);
        estratto->incassa();
        auto *incasso = banco.attiva<IncassoView>();
        incasso->getModulo()->getCampo(IncassoView::IMPORTO).setTesto(importo);
        incasso->salva();
        incasso->salva();

        const ListaDi<Visita> visite = Visita::getVisiteTutte();
        QCOMPARE(visite.size(), 1);
        QCOMPARE(visite[0]->getAcconto(), HelperNumber::parse(importo));
        QCOMPARE(visite[0]->getCampi().isEmpty(), scelti.isEmpty());
        QList<double> date;
        for (const QJsonValue &voce : visite[0]->getCampiOggetto().value("xec"_L1).toArray())
            date += voce["imp"_L1].toDouble();
        QFETCH(QList<double>, quote);
        QVERIFY(date == quote); // exactly
        QTEST(getSaldi(estratto), "saldi");
    }

    void whatWasPaidTooMuchIsSpentOnce()
    {
        BancoIncassi banco(INCASSI);
        deve(banco, u"A=100 B=80"_s);
        auto *estratto = banco.apri<EstrattiContoView>(u"estrattiContoView"_s);
        incassa(banco, {0}, u"150"_s);
        incassa(banco, {2, 1});
        QCOMPARE(getSaldi(estratto), u"0,00 0,00"_s);

        banco.esegui(u"DELETE FROM visite WHERE acconto = 150"_s);
        estratto->mostrata();
        QCOMPARE(estratto->property("saldo"), u"150,00"_s);
    }

    void paidInstalmentsStayPaidAfterADownload()
    {
        BancoIncassi banco(INCASSI);
        const QString rate = u"A=70 A=30 A=30 A=45"_s;
        deve(banco, rate);
        auto *estratto = banco.apri<EstrattiContoView>(u"estrattiContoView"_s);
        incassa(banco, {0, 2}); // the later one of two that are alike
        incassa(banco, {3}, u"30"_s);
        deve(banco, rate);
        estratto->mostrata();
        QCOMPARE(getSaldi(estratto), u"0,00 30,00 0,00 15,00"_s);
    }

    /// A bookkeeper who counts in cents: each item owes what its number says. What is left of the money comes last.
    static void annota(QList<int> &dovuti, const QList<int> &scelti, int soldi)
    {
        const auto somma = [&](int totale, int scelto) { return totale + dovuti[scelto]; };
        const int segno = soldi < 0 && std::accumulate(scelti.begin(), scelti.end(), 0, somma) < 0 ? -1 : 1;
        int resto = segno * soldi;
        for (const int scelto : scelti) {
            if (segno * dovuti[scelto] < 0)
                resto -= segno * std::exchange(dovuti[scelto], 0);
        }
        for (const int scelto : scelti) {
            const int quota = std::clamp(resto, 0, segno * dovuti[scelto]);
            dovuti[scelto] -= segno * quota;
            resto -= quota;
        }
        dovuti += -segno * resto;
    }

    void everyItemAgreesWithTheBookkeeper()
    {
        BancoIncassi banco(INCASSI);
        QRandomGenerator caso(7);
        const auto inEuro = [](int centesimi) { return HelperNumber::rappresentaTotale(centesimi / 100.0); };
        for (int cliente = 0; cliente < 40; ++cliente) {
            const bool isConCodici = cliente % 4 != 0; // without one, the company can't tell what was paid
            QStringList voci;
            QList<int> dovuti;
            while (voci.size() < 6) {
                dovuti += caso.bounded(-4'000, 10'000);
                voci += u"%1=%2"_s.arg(u"AABC"_s.mid(caso.bounded(isConCodici ? 4 : 5), 1)).arg(dovuti.last() / 100.0);
            }
            banco.esegui(u"DELETE FROM visite"_s);
            deve(banco, voci.join(u' '));
            auto *estratto = banco.apri<EstrattiContoView>(u"estrattiContoView"_s);
            for (int volta = 0; volta < 5; ++volta) {
                QList<int> righe;
                for (int riga = 0; riga < dovuti.size(); ++riga) {
                    if (dovuti[riga] != 0 && caso.bounded(2))
                        righe.insert(caso.bounded(righe.size() + 1), riga);
                }
                const int centesimi = caso.bounded(1, 12'000) * (caso.bounded(3) == 0 ? -1 : 1);
                incassa(banco, righe, inEuro(centesimi));
                annota(dovuti, righe, centesimi);
                dovuti.erase(std::remove(dovuti.begin() + voci.size(), dovuti.end(), 0), dovuti.end());
                if (caso.bounded(3) == 0) { // a download
                    deve(banco, voci.join(u' '));
                    estratto->mostrata();
                }
                QStringList attesi;
                for (const int dovuto : std::as_const(dovuti))
                    attesi += inEuro(dovuto);
                if (isConCodici)
                    QCOMPARE(getSaldi(estratto), attesi.join(u' '));
                const int saldo = std::accumulate(dovuti.begin(), dovuti.end(), 0);
                QCOMPARE(estratto->property("saldo").toString(), inEuro(saldo));
            }
        }
    }

    void theDayIsPickedAndNoPhotoIsLeftBehind()
    {
        BancoIncassi banco(INCASSI);
        banco.finestra();
        banco.apri<EstrattiContoView>(u"estrattiContoView"_s);
        const QStringList prima = getFoto();
        const auto fotografa = [&] {
            return banco.tocca(u"scatta otturatore"_s)
                   && QTest::qWaitFor(
                       [&] { return banco.finestra().trova(u"foto"_s) && !GestorePopup::getInstance().getUltimo(); },
                       60'000);
        };
        QVERIFY(banco.tocca(u"sospeso0 incassa"_s) && fotografa() && fotografa());
        QCOMPARE(getFoto().size(), prima.size() + 1);
        QVERIFY(banco.tocca(u"annulla"_s));
        QCOMPARE(getFoto(), prima);
        QVERIFY(Visita::getVisiteTutte().isEmpty());

        QVERIFY(banco.tocca(u"sospeso0 incassa"_s) && fotografa() && banco.tocca(u"data"_s));
        QTRY_VERIFY(banco.finestra().trova(u"ruota2"_s));
        banco.finestra().trova(u"ruota2"_s)->forceActiveFocus();
        banco.finestra().premi(Qt::Key_Up);
        banco.navigatore.indietro();
        const QString mostrata = banco.attiva<IncassoView>()->getModulo()->getCampo(IncassoView::DATA).getTesto();
        QVERIFY(banco.tocca(u"salva incassi"_s));
        const qint64 data = Visita::getVisiteTutte().at(0)->getDataEffettiva();
        QCOMPARE(QDateTime::fromMSecsSinceEpoch(data).date(), QDate::currentDate().addYears(-1));
        QCOMPARE(mostrata, HelperDate::getDMY(data));
        QVERIFY(getFoto() != prima);
        QVERIFY(banco.tocca(u"elimina0 si"_s));
        QTRY_COMPARE(getFoto(), prima);

        QVERIFY(banco.finestra().riposa());
        banco.navigatore.indietro();
        QVERIFY(banco.tocca(u"incassa"_s) && fotografa());
        banco.apri<EstrattiContoView>(u"estrattiContoView"_s); // all screens go, as at a change of account
        QTRY_COMPARE(getFoto(), prima);
    }

    void theListOfCustomersFollowsTheLatestNote()
    {
        BancoIncassi banco;
        QCOMPARE(Clienti::getNotaVisita(*banco.cliente), u""_s);
        const std::shared_ptr<Visita> incasso = banco.incasso();
        incasso->setNote(u"assegno"_s);
        incasso->salva();
        QCOMPARE(Clienti::getNotaVisita(*banco.cliente), u"assegno"_s);
        incasso->elimina();
        QCOMPARE(Clienti::getNotaVisita(*banco.cliente), u""_s);
    }

    void whatFailsNeverStoresAPaymentTwice()
    {
        BancoIncassi banco(INCASSI + u"INCASSI_SOLO_COLLEGATI=1"_s);
        auto *estratto = banco.apri<EstrattiContoView>(u"estrattiContoView"_s);
        estratto->incassa();
        QCOMPARE(leggiPopup(), QStringList{M::m(T::INCASSI_SOLO_COLLEGATI)});
        estratto->scegli(0);
        estratto->incassa();
        auto *incasso = banco.attiva<IncassoView>();
        fotografa(incasso);
        CampoModulo &importo = incasso->getModulo()->getCampo(IncassoView::IMPORTO);
        for (const QString &testo :
             {u"1.655,40"_s, u"1.655"_s, u"1.500"_s, u"0,001"_s, u"1e999"_s, u"2000000118000"_s}) {
            importo.setTesto(testo);
            importo.conferma();
            QVERIFY_THROWS_EXCEPTION(EccezioneCampo, incasso->salva());
        }
        importo.setTesto(u"1655,40"_s);
        const auto salvaSenzaSpazio = [incasso] {
            const DiscoPieno pieno;
            incasso->salva();
        };
        QVERIFY_THROWS_EXCEPTION(std::exception, salvaSenzaSpazio());
        QCOMPARE(banco.attiva<IncassoView>(), incasso);

        // No folder can be made for the photo.
        const QString cartella = HelperFile::getCartellaInterna() + u"/visite"_s;
        QDir(cartella).removeRecursively();
        HelperFile::scriviStringaSuFile(cartella, u"x"_s);
        incasso->salva();
        incasso->salva();
        QFile::remove(cartella);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::INCASSO_FOTO_PERSA)});
        QCOMPARE(banco.attiva<EstrattiContoView>(), estratto);
        QCOMPARE(banco.sql(u"SELECT acconto FROM visite"_s), QStringList{u"1655.4"_s});
    }

    void aVisitShowsItsDocumentAndTakesItAlong()
    {
        BancoIncassi banco;
        const IndirizziProva indirizzi;
        const std::shared_ptr<Visita> visita = banco.incasso(0);
        auto *visite = banco.apri<VisiteView>(u"visiteView"_s);
        QCOMPARE(banco.colonna(visite->getVisite(), "importo"), QStringList{u""_s});
        visite->apriAllegato(0);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::INCASSI_NESSUN_ALLEGATO)});
        const QString documento = visita->getFileAllegatoForzato(u"pdf"_s);
        HelperFile::scriviStringaSuFile(documento, u"%PDF"_s);
        visite->apriAllegato(0);
        QCOMPARE(indirizzi.aperti, QStringList{QUrl::fromLocalFile(documento).toString(QUrl::FullyEncoded)});

        banco.finestra();
        visite = banco.apri<VisiteView>(u"visiteView"_s);
        QVERIFY(banco.tocca(u"elimina0 no elimina0"_s));
        QVERIFY(QFile::exists(documento));
        QVERIFY(banco.tocca(u"si"_s));
        QTRY_VERIFY(banco.finestra().trova(u"vuoto"_s));
        QVERIFY(!QFile::exists(documento));
    }

    void aVanSalesDayClosesWithoutPrinting()
    {
        BancoIncassi banco(INCASSI
                           + u"TENTATA_VENDITA_ABILITATA=1 TENTATA_VENDITA_CHIUDI_GIORNATA=1 "
                             "TENTATA_VENDITA_GIORNATA_ATTIVA=G7"_s);
        banco.articolo = AziendaEsempio::articolo(u"AC009"_s);
        banco.ordini(2);
        QCOMPARE(banco.incasso()->getGiornata(), u"G7"_s);
        banco.finestra();
        auto *giornata = banco.apri<TentataVenditaView>(u"tentataVenditaView"_s);
        QVERIFY(banco.tocca(u"chiudi no ok chiudi si"_s)); // nothing closes before all is sent
        QCOMPARE(banco.attendiPopup(), M::m(T::TENTATA_VENDITA_CONFERMA_CHIUSURA)); // nothing here can print
        QCOMPARE(banco.getStati() + banco.sql(u"SELECT stato FROM visite"_s).join(u""_s), u"iiI"_s);
        QVERIFY(banco.tocca(u"no"_s)); // he thinks again
        QVERIFY(Ordini::isOrdinePossibile().isEmpty());
        QVERIFY(banco.tocca(u"chiudi si"_s));
        QCOMPARE(banco.attendiPopup(), M::m(T::TENTATA_VENDITA_CHIUSURA_OK));
        QVERIFY(banco.tocca(u"ok"_s));
        QVERIFY(!giornata->isChiudibile());
        QTRY_VERIFY(!giornata->getLavoro()->isInCorso());
        banco.apri<ClienteView>(u"clienteView"_s);
        QVERIFY(banco.tocca(u"ordine"_s));
        QCOMPARE(banco.attendiPopup(), M::m(T::TENTATA_VENDITA_BLOCCATA));
        QVERIFY(!Ordini::getOrdine());
    }

    void aSubAgentIsChosenByTouch()
    {
        BancoIncassi banco(u"SUBAGENTI=,B AGENTE_NOMEB=Bianchi"_s);
        banco.esegui(u"INSERT INTO sospesi (id, soggetto, agente, totale, pagato) VALUES (4, 0, 'B', 7, 0)"_s);
        banco.finestra();
        auto *provvigioni = banco.apri<ProvvigioniView>(u"provvigioniView"_s);
        QVERIFY(banco.tocca(u"agente riga1 sospese"_s));
        QCOMPARE(provvigioni->getAgente(), u"Agente: Bianchi"_s);
        QCOMPARE(provvigioni->getProvvigioni()->rowCount(), 1);
        QVERIFY(banco.tocca(u"agente riga0"_s));
        QVERIFY(provvigioni->getProvvigioni()->rowCount() > 1);
    }

    void commissionsAddUp_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<int>("agente");
        QTest::addColumn<bool>("isSospese");
        QTest::addColumn<QString>("totali");
        QTest::newRow("paid") << "" << 0 << false << "5,00|5,00|50,00|61,00|0,00";
        QTest::newRow("a document counts once, and too much paid is not owed")
            << "" << 0 << true << "30,00|12,00|200,00|122,00|6,00";
        QTest::newRow("so does its taxable amount")
            << "PROVVIGIONI_IMPONIBILI_FILTRA=1" << 0 << true << "30,00|12,00|100,00|122,00|6,00";
        QTest::newRow("an empty code is nobody") << "SUBAGENTI=,B," << 1 << true << "7,00|0,00|70,00|80,00|7,00";
        QTest::newRow("an agent without a code") << "CodiceAgenteDanea=" << 0 << true << "";
    }
    void commissionsAddUp()
    {
        QFETCH(QString, impostazioni);
        QFETCH(int, agente);
        QFETCH(bool, isSospese);
        BancoIncassi banco(u"DESCRIZIONE_PROVVIGIONETOTALE=[dare]|[aver]|[impo]|[totd]|[inca] "_s + impostazioni);
        banco.esegui(u"DELETE FROM sospesi"_s);
        banco.esegui(
            u"INSERT INTO sospesi (id, soggetto, agente, descrizione, totale, saldato, pagato, imponibile, "
            "totaledocumento) VALUES (1, 0, 'A01', 'F1', 5, 5, 5, 50, 61), (2, 0, 'A01', 'F2', 10, 10, 4, 100, 122), "
            "(3, 0, 'A01', 'F2', 20, 2, 25, 100, 122), (4, 0, 'B', 'F3', 7, 0, 0, 70, 80)"_s);
        auto *provvigioni = banco.apri<ProvvigioniView>(u"provvigioniView"_s);
        provvigioni->scegliAgente(agente);
        provvigioni->setProperty("isSospese", isSospese);
        QTEST(provvigioni->property("totali").toString(), "totali");
    }
};

PROVA(IncassiTest);
#include "IncassiTest.moc"
