#include "objects/clienti/Visita.h"
#include "Prova.h"
#include "common/HelperDate.h"
#include "common/testi/M.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

class VisitaTest : public QObject
{
    Q_OBJECT

    static qint64 giorno(int anno, int mese, int numero, int ora = 0)
    {
        return QDateTime(QDate(anno, mese, numero), QTime(ora, 0)).toMSecsSinceEpoch();
    }

    static std::shared_ptr<Soggetto> cliente(const QString &nome)
    {
        const auto nuovo = std::make_shared<Soggetto>();
        nuovo->setDenominazione(nome);
        nuovo->setStatisticheStringa(u"<xstat/>"_s);
        nuovo->salva();
        return nuovo;
    }

    static QString ordine(const QString &stato, const QString &tipo = {})
    {
        Ordine nuovo;
        nuovo.setStato(stato);
        nuovo.setTipoDocumento(tipo);
        nuovo.salva();
        return nuovo.getId();
    }

    static QStringList note(const ListaDi<Visita> &visite)
    {
        QStringList note;
        for (const auto &visita : visite)
            note.append(visita->getNote());
        return note;
    }

private Q_SLOTS:
    void initTestCase()
    {
        // Central Europe by its rule: a visit keeps its hour when the clocks change.
        qputenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");
        tzset();
    }
    void init() { apriCatalogoNuovo(); }

    void listsTheNewestFirst()
    {
        const auto rossi = cliente(u"Rossi"_s);
        const auto sede = cliente(u"Rossi Sud"_s);
        for (const int numero : {5, 9, 7}) {
            Visita visita;
            visita.setIdSoggetto(rossi->getId());
            visita.setIdSede(numero == 9 ? u"0"_s : sede->getId());
            visita.setDataEffettiva(giorno(2021, 3, numero));
            visita.setNote(QString::number(numero));
            visita.setAcconto(numero - 5);
            visita.setIdOrdine(QString::number(numero - 7));
            visita.salva();
        }
        Visita().salva();
        QCOMPARE(note(Visita::getVisite(rossi.get())), (QStringList{u"9"_s, u"7"_s, u"5"_s}));
        QCOMPARE(note(Visita::getVisite(rossi.get(), sede.get())), (QStringList{u"7"_s, u"5"_s}));
        QCOMPARE(Visita::getUltimaVisita(rossi.get(), sede.get())->getNote(), u"7"_s);
        QCOMPARE(Visita::getVisiteTutte().size(), 4);
        QCOMPARE(Visita::getIncassi(rossi.get()).size(), 2);
        QCOMPARE(note(Visita::getIncassi(rossi.get(), false)), QStringList(u"7"_s));
        const Soggetto nuovo;
        QVERIFY(Visita::getVisite(nullptr).isEmpty() && Visita::getVisite(&nuovo).isEmpty());
        QVERIFY(!Visita::getUltimaVisita(&nuovo) && Visita::getIncassi(&nuovo).isEmpty());
    }

    /// Of 5,000 on each of two devices, ids of 32 bits would be shared now and then.
    void twoDevicesGiveNoIdTwice()
    {
        qint64 massimo = 0;
        for (int i = 0; i < 20; ++i) {
            Visita visita;
            visita.salva();
            massimo = std::max(massimo, visita.getId().toLongLong());
        }
        QVERIFY(massimo > 1'000'000'000'000 && massimo < 1'000'000'000'000'000);
    }

    void findsItsRowsThroughAnIndex_data()
    {
        QTest::addColumn<QString>("condizione");
        QTest::newRow("of a customer") << u"soggetto = '1'"_s;
        QTest::newRow("of an order") << u"ordine = '1'"_s;
        QTest::newRow("of a customer's orders") << u"ordine IN (SELECT id FROM ordini WHERE cliente = '1')"_s;
    }
    void findsItsRowsThroughAnIndex()
    {
        QFETCH(QString, condizione);
        QString piano;
        ResolverGenerico::getInstance().perOgniRiga("EXPLAIN QUERY PLAN SELECT * FROM visite WHERE "_L1 + condizione,
                                                    {}, [&](const Riga &riga) { piano += riga.getTesto("detail"); });
        QVERIFY2(piano.contains("SEARCH visite USING INDEX"_L1) && !piano.contains("SCAN"_L1), qPrintable(piano));
    }

    void sendsWhatTheSettingsAllow_data()
    {
        using Impostazioni = QList<std::pair<QString, QString>>;
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<QString>("attese");
        QTest::newRow("by default") << Impostazioni{} << u"libera completata campi or dd foto"_s;
        QTest::newRow("without orders") << Impostazioni{{Definizioni::VISITE_INVIA_ORDINI, u"0"_s}}
                                        << u"libera completata campi"_s;
        QTest::newRow("drafts too") << Impostazioni{{Definizioni::VISITE_INVIA_ORDINI_BOZZA, u"1"_s}}
                                    << u"libera completata campi or dd foto bozza orfana"_s;
        QTest::newRow("without some types") << Impostazioni{{Definizioni::VISITE_INVIA_ESCLUDI_TIPI, u"PR,DD"_s}}
                                            << u"libera completata campi or foto"_s;
        QTest::newRow("pictures are no reason")
            << Impostazioni{{Definizioni::VISITE_INVIA_SE_IMMAGINE, u"0"_s}} << u"libera completata campi or dd"_s;
    }
    void sendsWhatTheSettingsAllow()
    {
        using Impostazioni = QList<std::pair<QString, QString>>;
        QFETCH(Impostazioni, impostazioni);
        QFETCH(QString, attese);
        const auto salva = [](const QString &nota, double acconto, const QString &stato, const QString &ordine,
                              const QString &campi = {}, bool isFoto = false) {
            Visita visita;
            visita.setNote(nota);
            visita.setAcconto(acconto);
            visita.setStato(stato);
            visita.setIdOrdine(ordine);
            visita.setCampi(campi);
            if (isFoto)
                visita.setBitmapData(QImage(2, 2, QImage::Format_RGB32));
            visita.salva();
        };
        salva(u"libera"_s, -5, {}, {});
        salva(u"inviata"_s, 5, u"I"_s, {});
        salva(u"completata"_s, 5, u"C"_s, {});
        salva(u"vuota"_s, 0, {}, {});
        salva(u"campi"_s, 0, {}, {}, u"{}"_s);
        salva(u"or"_s, 5, {}, ordine(u"C"_s));
        salva(u"dd"_s, 5, {}, ordine(u"I"_s, u"DD"_s));
        salva(u"foto"_s, 0, {}, ordine(u"C"_s), {}, true);
        salva(u"bozza"_s, 5, {}, ordine(u"B"_s));
        salva(u"orfana"_s, 5, {}, u"123"_s);
        for (const auto &[chiave, valore] : impostazioni)
            Preferenze::setPreferenzaString(chiave, valore);

        const QStringList trovate = note(Visita::getVisiteDaInviare());
        QCOMPARE(QSet<QString>(trovate.begin(), trovate.end()).size(), trovate.size());
        QStringList ordinate = trovate;
        ordinate.sort();
        QStringList atteseOrdinate = attese.split(u' ');
        atteseOrdinate.sort();
        QCOMPARE(ordinate, atteseOrdinate);
        if (trovate.contains(u"or"_s)) // those of orders come behind
            QVERIFY(trovate.indexOf(u"or"_s) > trovate.indexOf(u"campi"_s));
    }

    void becomesJson()
    {
        Visita visita;
        QVERIFY(visita.toObject().isEmpty());
        visita.setIdSoggetto(u"123"_s);
        visita.setDataEffettiva(giorno(2021, 3, 5));
        QCOMPARE(visita.toObject(), (QJsonObject{{u"dae"_s, u"2021-03-05"_s}, {u"sog"_s, u"123"_s}}));
        QCOMPARE(visita.toObjectCompleto(), visita.toObject()); // nobody has that id

        const auto rossi = cliente(u"Rossi"_s);
        visita.setIdSoggetto(rossi->getId());
        visita.setIdSede(rossi->getId());
        visita.setRicorrente(true);
        visita.setAcconto(12.5);
        visita.setCampi(u"{\"campagna\":\"P\"}"_s);
        const QJsonObject completo = visita.toObjectCompleto();
        QCOMPARE(completo["sog"_L1]["den"_L1], u"Rossi"_s);
        QCOMPARE(completo["sog"_L1]["stat"_L1], u""_s);
        QCOMPARE(completo["sed"_L1]["stat"_L1], u"<xstat/>"_s);
        QCOMPARE(completo["cam"_L1]["campagna"_L1], u"P"_s);
        QCOMPARE(completo["ric"_L1], true);
        QCOMPARE(completo["acc"_L1], 12.5);
    }

    void changesOneField_data()
    {
        QTest::addColumn<QString>("campi");
        QTest::addColumn<QString>("chiave");
        QTest::addColumn<QJsonValue>("valore");
        QTest::addColumn<bool>("cambiato");
        QTest::addColumn<QString>("attesi");
        const QString chiave = u"k"_s;
        QTest::newRow("first") << QString() << chiave << QJsonValue(u"P"_s) << true << u"{\"k\":\"P\"}"_s;
        QTest::newRow("same") << u"{\"k\": \"P\"}"_s << chiave << QJsonValue(u"P"_s) << false << u"{\"k\":\"P\"}"_s;
        QTest::newRow("same number") << u"{\"k\":2.5}"_s << chiave << QJsonValue(u"2.5"_s) << false << u"{\"k\":2.5}"_s;
        QTest::newRow("none") << u"{\"a\":1}"_s << chiave << QJsonValue() << true << u"{\"a\":1,\"k\":\"\"}"_s;
        QTest::newRow("broken text") << u"{\"a\""_s << chiave << QJsonValue(1) << true << u"{\"k\":1}"_s;
        QTest::newRow("no key") << u"{\"a\""_s << QString() << QJsonValue(1) << false << u"{\"a\""_s;
    }
    void changesOneField()
    {
        QFETCH(QString, campi);
        QFETCH(QString, chiave);
        QFETCH(QJsonValue, valore);
        Visita visita;
        visita.setCampi(campi);
        QTEST(visita.rimpiazzaCampo(chiave, valore), "cambiato");
        QTEST(visita.getCampi(), "attesi");
    }

    void aCollectionNeedsCustomerAmountAndDate()
    {
        Visita visita;
        QVERIFY(visita.getDescrizioneOggettoInviabile().startsWith(M::m(u"TIPODOCUMENTO_VISITA")));
        QVERIFY(visita.getIsSelezionatoInvio());
        visita.setIdSoggetto(u"1"_s);
        visita.setDataEffettiva(1);
        QVERIFY(!visita.isIncassoSalvabile());
        QCOMPARE(visita.getTipoOggettoInviabile(), u"OGGETTO_INVIABILE_VISITA"_s);
        visita.setAcconto(-5);
        QVERIFY(visita.isIncassoSalvabile());
        QCOMPARE(visita.getTipoOggettoInviabile(), u"OGGETTO_INVIABILE_INCASSO"_s);
        visita.setDataEffettiva(0);
        QVERIFY(!visita.isIncassoSalvabile());
        visita.setDataEffettiva(1);
        visita.setIdSoggetto(u"0"_s);
        QVERIFY(!visita.isIncassoSalvabile());
    }

    void proposesTheNextVisit()
    {
        Soggetto rossi;
        rossi.setDataVisita(giorno(2021, 3, 20, 9));
        QCOMPARE(Visita::getProssimaVisita(rossi), 0);
        rossi.setIntervalloVisita(14);
        QCOMPARE(Visita::getProssimaVisita(rossi), giorno(2021, 4, 3, 9));
        QCOMPARE(rossi.getDataVisita(), giorno(2021, 3, 20, 9));
        rossi.setDataVisita(0);
        QCOMPARE(HelperDate::getDifferenzaGiorni(QDateTime::currentMSecsSinceEpoch(), Visita::getProssimaVisita(rossi)),
                 14);
    }

    void aNewOneBelongsToTheOpenDay()
    {
        Preferenze::setPreferenzaBoolean(Definizioni::TENTATA_VENDITA_ABILITATA, true);
        PreferenzeStatiche::inizializza();
        const auto visita = std::make_shared<Visita>();
        visita->salva();
        QCOMPARE(visita->getGiornata(), u""_s);
        Preferenze::setPreferenzaString(Definizioni::TENTATA_VENDITA_GIORNATA_ATTIVA, u"G1"_s);
        visita->salva();
        QCOMPARE(visita->getGiornata(), u""_s);

        const auto altra = std::make_shared<Visita>();
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        std::optional<Transazioni::Punto> punto(std::in_place, resolver.getTransazioni());
        altra->salva();
        QCOMPARE(altra->getGiornata(), u"G1"_s);
        punto.reset();
        QCOMPARE(altra->getGiornata(), u""_s);
        QVERIFY(!altra->isSalvato());
    }

    void deletingARowTwiceIsAnError()
    {
        Visita visita;
        Visita::eliminaVisita(visita);
        visita.salva();
        Visita::eliminaVisita(visita);
        QCOMPARE(contaRighe(u"visite"_s), 0U);
        QVERIFY_THROWS_EXCEPTION(Errore, Visita::eliminaVisita(visita));
    }
};

PROVA(VisitaTest);
#include "VisitaTest.moc"
