#include "FusoProva.h"
#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/eccezioni/Errore.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Ordine.h"

#include <QJsonObject>

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
std::shared_ptr<Soggetto> cliente(const QString &nome)
{
    const auto nuovo = std::make_shared<Soggetto>();
    nuovo->setDenominazione(nome);
    return nuovo;
}

std::shared_ptr<Sospeso> sospeso(double importo, qint64 scadenza = 1)
{
    const auto nuovo = std::make_shared<Sospeso>();
    nuovo->setImporto(importo);
    nuovo->setDataScadenza(scadenza);
    return nuovo;
}

std::shared_ptr<Soggetto> rileggi(const std::shared_ptr<Soggetto> &soggetto)
{
    return ResolverGenerico::getInstance().getOggetto<Soggetto>(soggetto->getId());
}

void esegui(const QString &sql)
{
    ResolverGenerico::getInstance().eseguiQueryUpdate(sql);
}
} // namespace

class SoggettoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void keepsTextsUpToTheirLength_data()
    {
        using Imposta = void (Soggetto::*)(const QString &);
        using Prendi = const QString &(Soggetto::*)() const;
        QTest::addColumn<std::function<QString(const QString &)>>("salvaERileggi");
        QTest::addColumn<int>("scritti");
        QTest::addColumn<int>("letti");
        const auto riga = [](const char *nome, Imposta imposta, Prendi prendi, int scritti, int letti) {
            const std::function<QString(const QString &)> funzione = [=](const QString &testo) {
                const auto nuovo = std::make_shared<Soggetto>();
                ((*nuovo).*imposta)(testo);
                nuovo->salva();
                return ((*rileggi(nuovo)).*prendi)();
            };
            QTest::newRow(nome) << funzione << scritti << letti;
        };
        riga("code, wider than its column", &Soggetto::setCodice, &Soggetto::getCodice, 100, 100);
        riga("long code", &Soggetto::setCodice, &Soggetto::getCodice, 300, 255);
        riga("e-mail, wider than its column", &Soggetto::setEmail, &Soggetto::getEmail, 300, 300);
        riga("postcode", &Soggetto::setCap, &Soggetto::getCap, 6, 5);
        riga("tax code", &Soggetto::setCodiceFiscale, &Soggetto::getCodiceFiscale, 20, 16);
        riga("free field", &Soggetto::setCampo2, &Soggetto::getCampo2, 300, 300);
        riga("statistics", &Soggetto::setStatisticheStringa, &Soggetto::getStatisticheStringa, 20000, 20000);
    }
    void keepsTextsUpToTheirLength()
    {
        QFETCH(std::function<QString(const QString &)>, salvaERileggi);
        QFETCH(int, scritti);
        QTEST(int(salvaERileggi(QString(scritti, u'à')).size()), "letti");
    }

    void cutsFreeFieldsOnlyWhenTold()
    {
        PreferenzeStatiche::isLimitaCampiDatabase = true;
        Soggetto soggetto;
        soggetto.setCampo3(QString(300, u'x'));
        QCOMPARE(soggetto.getCampo3().size(), 255);
    }

    void storesEveryField()
    {
        const auto scritto = cliente(u"Rossi & figli"_s);
        scritto->setDataVisita(1700000000123);
        scritto->setIntervalloVisita(14);
        scritto->setAliquota(0);
        scritto->setFidomax(1500.5);
        scritto->setScoperto(-3);
        scritto->setSconti(u"S10+S5"_s);
        scritto->setNascosto(true);
        scritto->setBloccato(true);
        scritto->setCoordinate(u"41.5 12.6"_s);
        scritto->setTsObbligato(5);
        scritto->salva();
        const auto letto = rileggi(scritto);
        QCOMPARE(letto->toObject(), scritto->toObject());
        QVERIFY(letto->isNascosto());
        QVERIFY(!letto->isSede());
        QCOMPARE_GT(letto->getTs(), 5.0); // the time of a customer can't be forced
    }

    void readsRowsOfOlderVersions()
    {
        esegui(u"INSERT INTO soggetti (id, denominazione, sconto) VALUES (7, 'Verdi', 12)"_s);
        const auto letto = ResolverGenerico::getInstance().getOggetto<Soggetto>(u"7"_s);
        QCOMPARE(letto->getAliquota(), Soggetto::ALIQUOTA_ASSENTE);
        QCOMPARE(letto->getDataVisita(), 0);
        QVERIFY(!letto->isSede());
        QVERIFY(!letto->getCodiceFattura().isNull());
        letto->salva();
        QCOMPARE(contaRighe(u"soggetti"_s, u"codicefattura = '' AND aliquota = -1 AND sconto = 0"_s), 1U);
    }

    void writesTheAddress_data()
    {
        QTest::addColumn<QStringList>("parti");
        QTest::addColumn<QString>("comune");
        QTest::addColumn<QString>("indirizzo");
        QTest::newRow("all") << QStringList{u"80040"_s, u"Via Roma 1"_s, u"Napoli"_s, u"NA"_s} << u"80040 Napoli (NA)"_s
                             << u"80040 Via Roma 1, Napoli (NA)"_s;
        QTest::newRow("street and town") << QStringList{{}, u"Via Roma 1"_s, u"Napoli"_s, {}} << u"Napoli"_s
                                         << u"Via Roma 1, Napoli"_s;
        QTest::newRow("province") << QStringList{{}, {}, {}, u"NA"_s} << u" (NA)"_s << u"(NA)"_s;
    }
    void writesTheAddress()
    {
        QFETCH(QStringList, parti);
        Soggetto soggetto;
        soggetto.setCap(parti[0]);
        soggetto.setIndirizzo(parti[1]);
        soggetto.setComune(parti[2]);
        soggetto.setProvincia(parti[3]);
        QTEST(soggetto.getComuneCompleto(), "comune");
        QTEST(soggetto.getIndirizzoCompleto(), "indirizzo");
    }

    void readsThePosition_data()
    {
        QTest::addColumn<QString>("coordinate");
        QTest::addColumn<double>("latitudine");
        QTest::addColumn<double>("longitudine");
        const double nessuna = std::numeric_limits<double>::quiet_NaN();
        QTest::newRow("commas") << u"41,5 12,6"_s << 41.5 << 12.6;
        QTest::newRow("skipped") << u"x"_s << nessuna << nessuna;
        QTest::newRow("two blanks") << u"41.5  12.6"_s << nessuna << nessuna;
        QTest::newRow("words") << u"nord sud"_s << 0.0 << 0.0;
    }
    void readsThePosition()
    {
        QFETCH(QString, coordinate);
        QFETCH(double, latitudine);
        QFETCH(double, longitudine);
        Soggetto soggetto;
        soggetto.setCoordinate(u"1 2"_s);
        QCOMPARE(soggetto.getLatitudine(), 1.0);
        soggetto.setCoordinate(coordinate);
        soggetto.setCoordinate({}); // changes nothing
        QVERIFY(soggetto.getLatitudine() == latitudine
                || std::isnan(soggetto.getLatitudine()) == std::isnan(latitudine));
        QVERIFY(soggetto.getLongitudine() == longitudine
                || std::isnan(soggetto.getLongitudine()) == std::isnan(longitudine));
    }

    void warnsWithTheChosenField()
    {
        Soggetto soggetto;
        soggetto.setCampo2(u"Paga tardi"_s);
        QCOMPARE(soggetto.getAvviso(), u""_s);
        Preferenze::setPreferenzaUInt(Definizioni::CLIENTE_CAMPO_AVVISO, 2);
        QCOMPARE(soggetto.getAvviso(), u"Paga tardi"_s);
        Preferenze::setPreferenzaUInt(Definizioni::CLIENTE_CAMPO_AVVISO, 4);
        QCOMPARE(soggetto.getAvviso(), u""_s);
    }

    void writesItsOpenItemsOnce()
    {
        const auto rossi = cliente(u"Rossi"_s);
        rossi->setSospesi({sospeso(10), sospeso(20)});
        rossi->salva();
        QCOMPARE(contaRighe(u"sospesi"_s, "soggetto = '"_L1 + rossi->getId() + u'\''), 2U);

        esegui(u"UPDATE sospesi SET saldato = 1"_s); // somebody else writes them
        rossi->salva();
        QCOMPARE(contaRighe(u"sospesi"_s, u"saldato = 1"_s), 2U);

        rossi->setSospesi({});
        rossi->salva();
        QCOMPARE(contaRighe(u"sospesi"_s), 0U);
    }

    void openItemsThatComeAgainKeepTheirIds()
    {
        const auto rossi = cliente(u"Rossi"_s);
        QStringList prima;
        for (const int scaricati : {3, 3, 4}) { // in the company's own order
            ListaDi<Sospeso> sospesi{sospeso(10, 3), sospeso(30, 1), sospeso(20, 1), sospeso(5, 2)};
            rossi->setSospesi(sospesi.first(scaricati));
            rossi->salva();
            const QStringList id =
                ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT id FROM sospesi ORDER BY rowid"_s);
            QCOMPARE(id.first(prima.size()), prima);
            prima = id;
        }
    }

    void anUndoneSaveCanBeRepeated()
    {
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_CFPI, true);
        const auto rossi = cliente(u"Rossi"_s);
        rossi->setSospesi({sospeso(10)});
        rossi->setIgnoraControlli(true);
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        std::optional<Transazioni::Punto> punto(std::in_place, resolver.getTransazioni());
        rossi->salva();
        QVERIFY(rossi->isSospesiScaduti());
        punto.reset();
        QVERIFY(!PreferenzeStatiche::mappaSospesiScaduti);

        rossi->salva();
        QCOMPARE(contaRighe(u"soggetti"_s), 1U);
        QCOMPARE(contaRighe(u"sospesi"_s), 1U);
        QVERIFY_THROWS_EXCEPTION(Errore, rossi->salva()); // the leave to skip the checks is used up
    }

    void replacesItsBranchesOnlyByAList()
    {
        const auto rossi = cliente(u"Rossi"_s);
        const auto nord = cliente(u"Nord"_s);
        const auto sud = cliente(u"Sud"_s);
        sud->setSospesi({sospeso(5)});
        rossi->setSediAggiuntive({nord, sud});
        rossi->salva();
        QCOMPARE(contaRighe(u"soggetti"_s, "sedeaggiuntiva = '"_L1 + rossi->getId() + u'\''), 2U);

        rileggi(rossi)->salva(); // no list
        QCOMPARE(contaRighe(u"soggetti"_s), 3U);

        rossi->setSediAggiuntive({nord});
        rossi->salva();
        QVERIFY(!rileggi(sud));
        QCOMPARE(contaRighe(u"sospesi"_s), 0U);
    }

    void hidesABranchThatAnOrderNames()
    {
        const auto rossi = cliente(u"Rossi"_s);
        const auto nord = cliente(u"Nord"_s);
        const auto sud = cliente(u"Sud"_s);
        rossi->setSediAggiuntive({nord, sud});
        rossi->salva();
        const auto ordine = std::make_shared<Ordine>();
        ordine->setIdCliente(rossi->getId());
        ordine->setIdSede(sud->getId());
        ordine->salva();

        rossi->setSediAggiuntive({});
        rossi->salva();
        QVERIFY(!rileggi(nord));
        QVERIFY(rileggi(sud)->isNascosto());
        QCOMPARE(rileggi(sud)->getSedeAggiuntiva(), rossi->getId());
    }

    void isDeletedWithAllThatIsItsOwn()
    {
        const auto provvigione = sospeso(3);
        provvigione->salva();
        const auto rossi = cliente(u"Rossi"_s);
        rossi->setSospesi({sospeso(1)});
        ListaDi<Soggetto> sedi;
        for (int i = 0; i < 2; ++i) {
            sedi.append(cliente(u"Sede"_s));
            sedi.last()->setSospesi({sospeso(2)});
        }
        rossi->setSediAggiuntive(sedi);
        rossi->salva();
        cliente(u"Verdi"_s)->salva();
        QCOMPARE(contaRighe(u"soggetti"_s), 4U);

        rossi->elimina();
        QCOMPARE(contaRighe(u"soggetti"_s), 1U);
        QCOMPARE(contaRighe(u"sospesi"_s), 1U); // the commission
    }

    void isHiddenWhileSomethingNamesIt_data()
    {
        QTest::addColumn<QString>("riga"); ///< the customer is 1, its branch 2
        QTest::addColumn<uint>("rimasti");
        QTest::newRow("an order") << u"ordini (id, cliente) VALUES (9, 1)"_s << 2U;
        QTest::newRow("an order for its branch") << u"ordini (id, cliente, sede) VALUES (9, 5, 2)"_s << 2U;
        QTest::newRow("an unsent collection") << u"visite (id, soggetto, acconto) VALUES (9, 1, 50)"_s << 2U;
        QTest::newRow("an unsent visit") << u"visite (id, sede, stato) VALUES (9, 2, 'C')"_s << 2U;
        QTest::newRow("a sent visit") << u"visite (id, soggetto, stato) VALUES (9, 1, 'I')"_s << 0U;
        QTest::newRow("another's order") << u"ordini (id, cliente, sede) VALUES (9, 5, 0)"_s << 0U;
    }
    void isHiddenWhileSomethingNamesIt()
    {
        QFETCH(QString, riga);
        QFETCH(uint, rimasti);
        esegui(u"INSERT INTO soggetti (id, denominazione, sedeaggiuntiva) VALUES (1, 'A', '0'), (2, 'B', '1')"_s);
        esegui(u"INSERT INTO "_s + riga);
        ResolverGenerico::getInstance().getOggetto<Soggetto>(u"1"_s)->elimina();
        QCOMPARE(contaRighe(u"soggetti"_s), rimasti);
        QCOMPARE(contaRighe(u"soggetti"_s, u"id = 1 AND nascosto = 1"_s), rimasti / 2);
    }

    void anUndoneDeletionTakesNothingFromTheNextSave()
    {
        const auto rossi = cliente(u"Rossi"_s);
        rossi->salva();
        rossi->setSospesi({sospeso(1)});
        rossi->setSediAggiuntive({cliente(u"Sede"_s)});
        std::optional<Transazioni::Punto> punto(std::in_place, ResolverGenerico::getInstance().getTransazioni());
        rossi->elimina();
        punto.reset();
        rossi->salva();
        QCOMPARE(contaRighe(u"soggetti"_s), 2U);
        QCOMPARE(contaRighe(u"sospesi"_s), 1U);
    }

    void isHiddenWhole()
    {
        const auto provvigione = sospeso(3);
        provvigione->salva();
        const auto rossi = cliente(u"Rossi"_s);
        rossi->setSospesi({sospeso(1)});
        rossi->salva();
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_CFPI, true);

        esegui(u"CREATE TRIGGER guasto BEFORE UPDATE ON soggetti BEGIN SELECT RAISE(ABORT, 'guasto'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, rossi->nascondi());
        QVERIFY(!rossi->isNascosto());
        QCOMPARE(contaRighe(u"sospesi"_s), 2U);
        QVERIFY_THROWS_EXCEPTION(Errore, rossi->controllaSalvataggio());
        esegui(u"DROP TRIGGER guasto"_s);

        rossi->nascondi();
        QVERIFY(rileggi(rossi)->isNascosto());
        QCOMPARE(contaRighe(u"sospesi"_s), 1U);
        rossi->salva(); // without checks, as long as this object lives

        cliente(u"Mai salvato"_s)->nascondi();
        QCOMPARE(contaRighe(u"sospesi"_s), 1U);
    }

    void isHiddenEvenWhenItsOpenItemsStay()
    {
        const auto rossi = cliente(u"Rossi"_s);
        rossi->setSospesi({sospeso(1)});
        rossi->salva();
        esegui(u"CREATE TRIGGER guasto BEFORE DELETE ON sospesi BEGIN SELECT RAISE(ABORT, 'guasto'); END"_s);
        rossi->nascondi();
        QVERIFY(rileggi(rossi)->isNascosto());
        QCOMPARE(contaRighe(u"sospesi"_s), 1U);
    }

    void knowsWhoIsLate()
    {
        const qint64 domani = QDateTime::currentMSecsSinceEpoch() + 86'400'000;
        const auto salva = [](const ListaDi<Sospeso> &sospesi) {
            const auto nuovo = cliente(u"Rossi"_s);
            nuovo->setSospesi(sospesi);
            nuovo->salva();
            return nuovo;
        };
        sospeso(50)->salva(); // a commission is nobody's debt
        const auto scaduto = salva({sospeso(10), sospeso(-4)});
        QVERIFY(scaduto->isSospesiScaduti());
        const auto puntuale = salva({sospeso(10, domani)});
        FusoProva orologio;
        orologio.vai(FusoProva::OGGI);
        QVERIFY(!puntuale->isSospesiScaduti());
        esegui(u"UPDATE sospesi SET datascadenza = 1"_s); // as if that day had passed
        orologio.vai(FusoProva::DOMANI);
        QVERIFY(puntuale->isSospesiScaduti());
        QVERIFY(!salva({sospeso(10), sospeso(-10, domani)})->isSospesiScaduti()); // nothing open on the whole
        QVERIFY(!cliente(u"Nuovo"_s)->isSospesiScaduti());

        scaduto->setSospesi({});
        scaduto->salva();
        QVERIFY(!scaduto->isSospesiScaduti());
    }
};

PROVA(SoggettoTest);
#include "SoggettoTest.moc"
