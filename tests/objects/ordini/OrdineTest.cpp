#include "FusoProva.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/processi/Esito.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Visita.h"

#include <QDateTime>
#include <QDir>
#include <QRandomGenerator>

#include <numeric>

using namespace Qt::StringLiterals;

class OrdineTest : public QObject
{
    Q_OBJECT
    using P = OrdineProva;
    using Passo = std::function<void(Ordine &)>;

    static std::shared_ptr<Ordine> getOrdine()
    {
        return P::ordine({P::riga(P::articolo(u"B"_s, 10), 2), P::riga(P::articolo(u"A"_s, 5), 1, u"M10"_s, 1),
                          P::rigaFuoriMagazzino(u"Imballo"_s, 3)});
    }
    static void esegui(const QString &sql) { ResolverGenerico::getInstance().getConnection().esegui(sql); }

    static void impostaACaso(QRandomGenerator &caso)
    {
        const QList<QStringList> scelte = {
            {u"DecimaliIntermedi=2"_s, u"DecimaliIntermedi=3"_s, u"DecimaliIntermedi=5"_s},
            {u"DecimaliTotali=2"_s, u"DecimaliTotali=3"_s},
            {u"DecimaliSconto=0"_s, u"DecimaliSconto=2"_s},
            {u"ALIQUOTA_SPEDIZIONE=-1"_s, u"ALIQUOTA_SPEDIZIONE=10"_s},
            {u"CAMPO_RAPPORTO_FATTURABILE=0"_s, u"CAMPO_RAPPORTO_FATTURABILE=1"_s, u"CAMPO_RAPPORTO_FATTURABILE=101"_s},
            {u"OMAGGI_TIPI="_s, uR"(OMAGGI_TIPI=[{"cod":"T","iva":"ZP"},{"cod":"U","iva":"4"}])"_s},
            {u"SPEDIZIONE_GESTORE="_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=3.3"_s},
            {u"GESTORE_SCONTO_RIGA="_s,
             u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO GESTORE_SCONTO_RIGA_LISTINO_VALORI=500=4;2000=12+3"_s,
             uR"(GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS CANVASS_CAMPO_ARTICOLO=campo1 CANVASS_DATI=[)"
             R"({"categorie":"1","sconto":"7","pezzi_minimo":9},{"categorie":"2","sconto":"3+2","sconto_netto":"1"}])"_s},
        };
        QStringList voci;
        for (const QStringList &scelta : scelte)
            voci << scelta[caso.bounded(scelta.size())];
        for (const char *interruttore :
             {"CALCOLA_QUANTITA", "OMAGGI_GESTIONE_NUOVA", "OMAGGI_ALIQUOTA_PADRE", "OMAGGI_ALIQUOTA_ZERO_SE_PRESENTE",
              "ORDINE_SCONTO_IMPORTO_SU_TOTALE", "CAMPO_RAPPORTO_FATTURABILE_RICALCOLA",
              "CANVASS_RIMPIAZZA_PREZZI_NETTI", "GESTORE_SCONTO_RIGA_SOLO_MAGGIORE", "OrdinaRigheDescrizione"})
            voci << u"%1=%2"_s.arg(QLatin1StringView(interruttore)).arg(caso.bounded(2));
        P::imposta(voci.join(u' '));
    }
    static std::shared_ptr<Ordine> getOrdineACaso(QRandomGenerator &caso, const ListaDi<Articolo> &articoli)
    {
        const QStringList sconti = {u""_s, u"S10+Q5"_s, u"M33.33"_s, u"M100"_s, u"N0"_s, u"M-7.5"_s};
        ListaDi<RigaOrdine> righe = {P::rigaFuoriMagazzino(u"Extra"_s, caso.bounded(50.0), caso.bounded(3))};
        for (int i = caso.bounded(1, 15); i > 0; --i) {
            righe.append(P::riga(articoli[caso.bounded(articoli.size())], caso.bounded(80) / 4.0,
                                 sconti[caso.bounded(sconti.size())], std::max(0, caso.bounded(-3, 4))));
            righe.last()->setTipoOmaggio(QStringList{u"T"_s, u"U"_s}.value(caso.bounded(3)));
        }
        const auto ordine = P::ordine(righe);
        ordine->setScontoPercentuale(std::max(0, caso.bounded(-100, 200)) / 10.0);
        ordine->setScontoImporto(std::max(0, caso.bounded(-999, 999)) / 100.0);
        ordine->setSpeseSpedizione(caso.bounded(2000) / 100.0);
        ordine->setSpeseSpedizioneManuali(caso.bounded(2));
        ordine->setSpesePagamento(caso.bounded(300) / 100.0);
        ordine->setIgnoraSconti(caso.bounded(4) == 0);
        ordine->ricalcola(false);
        return ordine;
    }
    static QList<qint64> getMillesimi(const Ordine &ordine)
    {
        QList<qint64> millesimi;
        for (const double totale : {ordine.getTotaleListino(), ordine.getTotaleScontato(), ordine.getTotaleImponibile(),
                                    ordine.getTotaleIva(), ordine.getTotaleIvato(), ordine.getTotalePezzi()})
            millesimi << qRound64(totale * 1000);
        return millesimi;
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void randomOrdersKeepTheirTotalsInTheDatabaseAndInTheirCopy()
    {
        QRandomGenerator caso(7);
        Transazioni::Punto senzaAttese(ResolverGenerico::getInstance().getTransazioni());
        ListaDi<Articolo> articoli;
        for (int i = 0; i < 12; ++i) {
            articoli << P::articolo(u"A%1"_s.arg(i), caso.bounded(90.0), QList<double>{0, 4, 10, 22}[i % 4],
                                    [&](Articolo &a) {
                                        a.setCampo1(QString::number(i % 3));
                                        a.setNumerico1(i / 2.0);
                                    });
        }
        for (int giro = 0; giro < 200; ++giro) {
            if (giro % 4 == 0)
                impostaACaso(caso);
            const auto ordine = getOrdineACaso(caso, articoli);
            const QList<qint64> attesi = getMillesimi(*ordine);
            const QList<double> imponibili = ordine->getImponibiliTotali();
            QCOMPARE(ordine->getTotaleImponibile(), std::accumulate(imponibili.begin(), imponibili.end(), 0.0));

            Ordine copia;
            copia.getFromXML(HelperXML::getXMLdaStringSincrono(ordine->getTestoCopia())->document_element());
            QCOMPARE(getMillesimi(copia), attesi);
            ordine->salva();
            const auto riletto = P::riletto(*ordine);
            QCOMPARE(qRound64(riletto->getCacheTotaleIvato() * 1000), attesi[4]);
            QCOMPARE(getMillesimi(*riletto), attesi);
            riletto->ricalcola(false);
            QCOMPARE(getMillesimi(*riletto), attesi);
        }
    }

    void aFailedSaveChangesNothingAndCanBeRepeated()
    {
        P::imposta(u"TENTATA_VENDITA_ABILITATA=1 TENTATA_VENDITA_GIORNATA_ATTIVA=G1"_s);
        const QString cartella = HelperFile::getCartellaInterna() + "/visite"_L1;
        QDir(cartella).removeRecursively();
        HelperFile::scriviByteSuFile(cartella, "in the way");
        const auto ordine = getOrdine();
        const ListaDi<RigaOrdine> righe = ordine->getRigheTutte(false);
        righe[0]->setModificato(false);
        QImage foto(4, 4, QImage::Format_RGB32);
        foto.fill(Qt::red);
        ordine->getVisita()->setBitmapData(foto);
        ordine->getVisita()->setIdSoggetto(u"9"_s); // another customer's answers go, once it is saved
        ordine->getVisita()->setCampi(u"{}"_s);

        QVERIFY_THROWS_EXCEPTION(Errore, ordine->salva());
        QCOMPARE(contaRighe(u"ordini"_s) + contaRighe(u"righe"_s) + contaRighe(u"visite"_s), 0U);
        QVERIFY(!ordine->isSalvato() && ordine->getStato3().isEmpty() && ordine->getNumeroAssegnato() == 0);
        QCOMPARE(ordine->getRigheTutte(false), righe);
        QVERIFY(!righe[0]->isSalvato() && !righe[0]->isSegnatoModificato() && righe[0]->getIdOrdine() == u'0');
        QVERIFY(!ordine->getVisita()->isSalvato() && ordine->getVisita()->getIdOrdine() == u'0');
        QCOMPARE(ordine->getVisita()->getCampi(), u"{}"_s);

        QFile::remove(cartella);
        ordine->salva();
        const auto riletto = P::riletto(*ordine);
        QCOMPARE(riletto->getRigheTutte(false).size(), 3);
        QCOMPARE(riletto->getStato3(), uR"({"tvg":"G1"})"_s);
        QVERIFY(riletto->getNumeroAssegnato() > 0 && riletto->getVisita()->isFileImmagineAllegato());
    }

    void aGreaterWriteThatIsUndoneGivesTheLinesBack()
    {
        const auto ordine = getOrdine();
        {
            const Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
            ordine->salva();
        }
        QVERIFY(!ordine->isSalvato());
        QCOMPARE(ordine->getRigheTutte(false).size(), 3);
    }

    void rowsThatAreGoneComeBackUnderTheirIds()
    {
        const auto ordine = getOrdine();
        ordine->salva();
        const QString idOrdine = ordine->getId(), idRiga = ordine->getRigheTutte(false).first()->getId();
        esegui(u"DELETE FROM ordini"_s);
        esegui(u"DELETE FROM righe"_s);
        ordine->salva();
        QCOMPARE(ordine->getId(), idOrdine);
        QCOMPARE(P::riletto(*ordine)->getRighe(false).first()->getId(), idRiga);
        QCOMPARE(contaRighe(u"righe"_s), 3U);
    }

    /// Of two copies the company takes the later one, and a device's clock may be set back.
    void eachCopyIsLaterThanTheOneBefore()
    {
        const auto ordine = getOrdine();
        ordine->salva();
        const qint64 domani = QDateTime::currentDateTime().addDays(1).toMSecsSinceEpoch();
        esegui(u"UPDATE ordini SET ts = %1"_s.arg(domani));
        const auto riletto = P::riletto(*ordine);
        for (const auto &salvato : {riletto, riletto, ordine}) // one may have been read long ago
            salvato->salva();
        QCOMPARE(qint64(P::riletto(*ordine)->getTs()), domani + 3); // doubles are compared roughly
        StatiOrdine::setInviato(*ordine); // and then it is corrected
        P::riletto(*ordine)->salva();
        QCOMPARE_GT(qint64(P::riletto(*ordine)->getTs()), domani + 3);
    }

    void linesComeSortedAndLeaveWithTheSave()
    {
        const auto ordine = getOrdine();
        const auto primaDelSalvataggio = ordine->getRighe(false).first();
        ordine->salva();
        ordine->rimuoviRighe({primaDelSalvataggio});
        QCOMPARE(ordine->getQuantitaOrdinataCodice(u"A"_s), 2.0);
        QCOMPARE(ordine->getQuantitaOrdinataCodice(u"B"_s), 0.0);
        QCOMPARE(P::riletto(*ordine)->getRighe(false).first()->getCodiceArticolo(), u"A"_s);
        ordine->salva();
        QCOMPARE(contaRighe(u"righe"_s), 2U);

        esegui(u"DELETE FROM articoli"_s);
        QCOMPARE(P::riletto(*ordine)->getTotaleScontato(), 7.5);
    }

    /// Older databases have them with an empty text where others have a 0.
    void linesFromOutsideTheCatalogueAreToldFromTheOthers()
    {
        const auto ordine = getOrdine();
        ordine->salva();
        esegui(u"UPDATE righe SET articolo = '' WHERE articolo = 0"_s);
        for (const bool isNuovo : {false, true}) {
            P::imposta(u"ORDINA_RIGHE_NUOVO=%1"_s.arg(int(isNuovo)));
            QCOMPARE(P::riletto(*ordine)->getRighe(false).size(), 2);
            QCOMPARE(P::riletto(*ordine)->getRigheFuoriMagazzino().size(), 1);
        }
    }

    void whoAsksForThePiecesOfAnExchangePricesNothing()
    {
        const auto ordine = P::ordine({P::riga(P::articolo(u"A"_s, 10), 2), P::riga(P::articolo(u"B"_s, 5), -2)});
        ordine->setStato(u"C"_s);
        ordine->salva();
        P::imposta(u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO GESTORE_SCONTO_RIGA_LISTINO_VALORI=0=50"_s);
        const auto riletto = P::riletto(*ordine);
        QCOMPARE(riletto->getTotalePezzi(), 0.0);
        QCOMPARE(riletto->getTotaleImponibile(), 10.0);
    }

    void anOrderOfAListKeepsItsSignaturesAndLines()
    {
        QImage firma(3, 2, QImage::Format_RGB32);
        firma.fill(Qt::blue);
        const auto ordine = getOrdine();
        ordine->setFirmaBD(firma, 2);
        QVERIFY_THROWS_EXCEPTION(Errore, ordine->setFirmaBD(firma, 3));
        ordine->salva();
        ResolverGenerico::getInstance()
            .getLista<Ordine>("SELECT "_L1 + Ordine::getColonneSenzaFirme() + " FROM ordini"_L1)
            .first()
            ->salva();
        QCOMPARE(contaRighe(u"righe"_s), 3U);
        QImage letta;
        P::riletto(*ordine)->getFirmaBDAsincrono(2,
                                                 Esito(this).dati<QImage>([&](const QImage &dati) { letta = dati; }));
        QTRY_COMPARE(letta.size(), firma.size());
        QVERIFY(!ordine->isFirmato());
    }

    /// Also where nobody asks for it, and after it was sent: then it goes again, under its id.
    void whatWasPaidFollowsTheOrderToAnotherCustomer()
    {
        const auto ordine = getOrdine();
        ordine->getVisita()->setAcconto(30);
        ordine->setStato(u"C"_s);
        ordine->salva();
        esegui(u"UPDATE visite SET stato = 'I', inviata = 5"_s);
        P::riletto(*ordine)->salva();
        QCOMPARE(Visita::getVisiteDaInviare().size(), 0);

        const auto corretto = P::riletto(*ordine);
        corretto->setIdCliente(u"77"_s);
        esegui(u"CREATE TRIGGER guasto BEFORE UPDATE ON visite BEGIN SELECT RAISE(ABORT, 'no'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, corretto->salva());
        QCOMPARE(P::riletto(*ordine)->getIdCliente(), ordine->getIdCliente());
        esegui(u"DROP TRIGGER guasto"_s);
        corretto->salva();
        const auto daInviare = Visita::getVisiteDaInviare();
        QCOMPARE(daInviare.size(), 1);
        QCOMPARE(daInviare.first()->getId(), ordine->getVisita()->getId());
        QCOMPARE(contaRighe(u"visite"_s, u"soggetto = 77 AND acconto = 30"_s), 1U);
    }

    /// In an older database only its time tells when it was sent: later than the company's figures, it counts again.
    void aSaveLeavesTheTimeOfWhatWasSent()
    {
        const auto ordine = getOrdine();
        ordine->getVisita()->setAcconto(30);
        ordine->salva();
        esegui(u"UPDATE visite SET stato = 'I', ts = 5"_s);
        P::riletto(*ordine)->salva();
        QCOMPARE(contaRighe(u"visite"_s, u"ts = 5"_s), 1U);
    }

    void deletingTakesTheLinesAndFreesOrTakesTheVisit()
    {
        const auto resta = getOrdine(), primo = getOrdine(), secondo = getOrdine();
        for (const auto &ordine : {resta, primo, secondo}) {
            ordine->getVisita();
            ordine->salva();
        }
        primo->setRighe({}); // not saved: the rows go all the same
        primo->elimina();
        P::imposta(u"VISITE_ELIMINA_CON_ORDINE=1"_s);
        secondo->elimina();
        QCOMPARE(contaRighe(u"righe"_s), 3U);
        QCOMPARE(contaRighe(u"visite"_s), 2U);
        QCOMPARE(contaRighe(u"visite"_s, u"ordine = 0"_s), 1U);
    }

    void whatTheCompanyHeardWithADeletedOrderIsNoOtherPayment()
    {
        const auto elimina = [](const QString &stato, const QString &impostazioni, bool isReinvia = false) {
            P::imposta(impostazioni);
            const auto ordine = getOrdine();
            ordine->getVisita()->setAcconto(30);
            ordine->setStato(stato);
            ordine->setReinvia(isReinvia);
            ordine->salva();
            ordine->elimina();
            return Visita::getVisiteDaInviare().size();
        };
        QCOMPARE(elimina(u"I"_s, u"VISITE_INVIA_ORDINI=0"_s), 0);
        QCOMPARE(elimina(u"I"_s, u"VISITE_INVIA_ORDINI=1 VISITE_INVIA_ESCLUDI_TIPI=OR"_s), 0);
        QCOMPARE(elimina(u"B"_s, {}), 1);
        QCOMPARE(elimina(u"I"_s, u"VISITE_INVIA_ESCLUDI_TIPI="_s), 2); // it was to come by itself
        QCOMPARE(elimina(u"I"_s, u"VISITE_INVIA_ORDINI=0"_s, true), 3); // it may have been paid since
    }

    void listsTakeTheStoredTotalsOrStoreThem()
    {
        const auto ordine = getOrdine();
        ordine->setCacheTotali(uR"({"tos":"12,5"})"_s);
        ordine->salva();
        QCOMPARE(P::riletto(*ordine)->getCacheTotaleScontato(), 12.5);
        QCOMPARE(P::riletto(*ordine)->getCacheTotaleListino(true), 28.0);
        esegui(u"DELETE FROM righe"_s);
        QCOMPARE(P::riletto(*ordine)->getCacheTotaleScontato(), 27.5);
    }

    void sumsAreNeverRecalculated()
    {
        const auto ordini = Ordine::sommaOrdini({getOrdine(), getOrdine()});
        QVERIFY(ordini->getTotalePezzi() == 10 && ordini->getTotaleScontato() == 55);
        const auto visita = std::make_shared<Visita>();
        visita->setAcconto(75);
        const auto visite = Ordine::sommaVisite({visita, visita});
        QVERIFY(visite->getTotalePezzi() == 0 && visite->getTotaleIvato() == 150);
    }

    void onlyAnUnsavedOrderOfAnotherTypeGetsANewNumber()
    {
        const auto ordine = getOrdine();
        ordine->setNumeroOrdine(7);
        ordine->setTipoDocumento(u"OR"_s);
        ordine->setTipoDocumento(u"FI"_s, false);
        QCOMPARE(ordine->getNumeroAssegnato(), 7);
        ordine->setTipoDocumento(u"PR"_s);
        const qint64 numero = QDate::currentDate().year() * 100'000LL + 1;
        QCOMPARE(ordine->getNumeroAssegnato(), numero);
        ordine->salva();
        ordine->setTipoDocumento(u"OR"_s);
        QCOMPARE(ordine->getNumeroAssegnato(), numero);
    }

    void anOrderIsOfTheDayOfItsFirstGoods_data()
    {
        QTest::addColumn<Passo>("sera");
        QTest::addColumn<QString>("nuove");
        const auto caso = [](const char *nome, const char *nuove, const Passo &sera) {
            QTest::newRow(nome) << sera << QString::fromLatin1(nuove);
        };
        caso("left open", "date delivery", [](Ordine &ordine) { ordine.setNota(u"Suonare"_s); });
        caso("for a day that was chosen", "", [](Ordine &ordine) { ordine.setData(ordine.getData() - 1); });
        caso("to be delivered on one", "date", [](Ordine &ordine) { ordine.setDataPrevista(1); });
        caso("with typed goods", "",
             [](Ordine &ordine) { ordine.setRigheFuoriMagazzino({P::rigaFuoriMagazzino(u"Imballo"_s, 3)}); });
        caso("stored", "", [](Ordine &ordine) { ordine.salva(); });
    }
    void anOrderIsOfTheDayOfItsFirstGoods()
    {
        QFETCH(Passo, sera);
        P::imposta(u"DATA_PREVISTA_GIORNI_FUTURI=2"_s);
        const auto articolo = P::articolo(u"A"_s, 5);
        FusoProva orologio;
        orologio.vai(FusoProva::OGGI);
        const int anno = QDate::currentDate().year();
        const auto ordine = std::make_shared<Ordine>();
        ordine->setNumeroOrdine(7);
        sera(*ordine);
        const qint64 data = ordine->getData(), consegna = ordine->getDataPrevista();
        QTest::qSleep(2);
        orologio.vai(FusoProva::DOMANI);
        for (int volta = 0; volta < 2; ++volta)
            ordine->aggiungiRiga(P::riga(articolo, 1));
        QStringList nuove;
        if (ordine->getData() != data)
            nuove += u"date"_s;
        if (ordine->getDataPrevista() != consegna)
            nuove += u"delivery"_s;
        QTEST(nuove.join(u' '), "nuove");
        // Each year has numbers of its own.
        QCOMPARE(ordine->getNumeroAssegnato(), nuove.isEmpty() || QDate::currentDate().year() == anno ? 7 : 0);
    }

    void aSentOrderMayChangeUntilSomeDaysBeforeItsDelivery()
    {
        Ordine ordine;
        ordine.setStato(u"I"_s);
        QVERIFY(!ordine.isModificabile());
        P::imposta(u"ORDINE_INVIATO_BLOCCATO=0 ORDINE_INVIATO_MODIFICABILE_GIORNI=2"_s);
        QVERIFY(ordine.isModificabile());
        ordine.setDataPrevista(QDate::currentDate().addDays(3).startOfDay().toMSecsSinceEpoch());
        QVERIFY(ordine.isModificabile());
        ordine.setDataPrevista(QDate::currentDate().addDays(1).endOfDay().toMSecsSinceEpoch());
        QVERIFY(!ordine.isModificabile());
    }
};

PROVA(OrdineTest);
#include "OrdineTest.moc"
