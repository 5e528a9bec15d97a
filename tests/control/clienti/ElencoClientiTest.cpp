#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
std::shared_ptr<Soggetto> salva(const QString &nome, const std::function<void(Soggetto &)> &completa = {})
{
    const auto cliente = std::make_shared<Soggetto>();
    cliente->setDenominazione(nome);
    if (completa)
        completa(*cliente);
    cliente->salva();
    return cliente;
}

std::shared_ptr<Sospeso> sospeso(double importo, double acconto)
{
    const auto voce = std::make_shared<Sospeso>();
    voce->setImporto(importo);
    voce->setAcconto(acconto);
    return voce;
}

/// The names of a new load, parted by blanks.
QString carica(const QString &testo = {})
{
    Clienti::setTestoRicerca(testo);
    Clienti::caricaClienti();
    QStringList nomi;
    for (qsizetype i = 0; i < Clienti::getClienti()->size(); ++i)
        nomi.append(Clienti::getClienti()->getCliente(i)->getDenominazione());
    return nomi.join(u' ');
}

QString statistiche(const QStringList &valori)
{
    return "<xstat><xss><xgv><v>"_L1 + valori.join("</v></xgv><xgv><v>"_L1) + "</v></xgv></xss></xstat>"_L1;
}
} // namespace

class ElencoClientiTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void finds_data()
    {
        QTest::addColumn<QString>("impostazione");
        QTest::addColumn<QString>("ordinamento");
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("trovati");
        const QString niente;
        QTest::newRow("everybody but branches and who is hidden")
            << niente << u""_s << u""_s << u"D'Angelo Rossi verdi"_s;
        QTest::newRow("a part of the name in any case") << niente << u""_s << u"OSS"_s << u"Rossi"_s;
        QTest::newRow("an apostrophe") << niente << u"den"_s << u"d'a"_s << u"D'Angelo"_s;
        QTest::newRow("a backquote as typed") << niente << u""_s << u"d`a"_s << u""_s;
        QTest::newRow("a backquote for an apostrophe")
            << QString(D::CLIENTI_ACCENTO_APOSTROFO) << u""_s << u"d`a"_s << u"D'Angelo"_s;
        QTest::newRow("no town by default") << niente << u""_s << u"Roma"_s << u""_s;
        QTest::newRow("town") << QString(D::CLIENTI_CERCA_COMUNE) << u""_s << u"roma"_s << u"verdi"_s;
        QTest::newRow("the whole postcode") << QString(D::CLIENTI_CERCA_COMUNE) << u""_s << u"80100"_s << u"Rossi"_s;
        QTest::newRow("no part of it") << QString(D::CLIENTI_CERCA_COMUNE) << u""_s << u"8010"_s << u""_s;
        QTest::newRow("address") << QString(D::CLIENTI_CERCA_INDIRIZZO) << u""_s << u"roma"_s << u"Rossi verdi"_s;
        QTest::newRow("blanks of a mail")
            << QString(D::CLIENTI_CERCA_INDIRIZZO) << u""_s << u"via\u00a0roma\u00a0"_s << u"Rossi"_s;
        QTest::newRow("such blanks as the company has")
            << QString(D::CLIENTI_CERCA_INDIRIZZO) << u""_s << u"via\u00a0po"_s << u"D'Angelo"_s;
        QTest::newRow("code") << QString(D::CLIENTI_CERCA_CODICE) << u""_s << u"c-7"_s << u"D'Angelo"_s;
        QTest::newRow("a branch finds its customer")
            << QString(D::CLIENTI_CERCA_DENOMINAZIONE_SEDI) << u""_s << u"rossi"_s << u"Rossi verdi"_s;
        QTest::newRow("by town only in the order by town") << niente << u"com"_s << u"ro"_s << u"verdi"_s;
        QTest::newRow("by VAT number in its order") << niente << u"pi"_s << u"99"_s << u"Rossi"_s;
    }

    void finds()
    {
        QFETCH(QString, impostazione);
        QFETCH(QString, ordinamento);
        QFETCH(QString, testo);
        salva(u"Rossi"_s, [](Soggetto &cliente) {
            cliente.setIndirizzo(u"Via Roma 1"_s);
            cliente.setComune(u"Napoli"_s);
            cliente.setCap(u"80100"_s);
            cliente.setPartitaIva(u"09990"_s);
        });
        salva(u"D'Angelo"_s, [](Soggetto &cliente) {
            cliente.setCodice(u"C-77"_s);
            cliente.setIndirizzo(u"Via\u00a0Po 3"_s);
        });
        salva(u"verdi"_s, [](Soggetto &cliente) {
            cliente.setComune(u"Roma"_s);
            const auto sede = std::make_shared<Soggetto>();
            sede->setDenominazione(u"Deposito Rossi"_s);
            cliente.setSediAggiuntive({sede});
        });
        salva(u"Rossi nascosto"_s, [](Soggetto &cliente) { cliente.setNascosto(true); });
        if (!impostazione.isEmpty())
            Preferenze::setPreferenzaBoolean(impostazione, true);
        Clienti::setOrdinamento(ordinamento);
        QTEST(carica(testo), "trovati");
    }

    void orders_data()
    {
        QTest::addColumn<QString>("ordinamento");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("by name, whatever the case") << u""_s << u"alfa Beta delta Gamma"_s;
        QTest::newRow("an order that nobody knows") << u"xyz"_s << u"alfa Beta delta Gamma"_s;
        QTest::newRow("by province, then name") << u"pro"_s << u"Beta delta alfa Gamma"_s;
        QTest::newRow("by next visit, then name with capitals first") << u"dav"_s << u"Gamma Beta alfa delta"_s;
        QTest::newRow("by turnover, losses before nothing")
            << QString(MCatalogo::CLIENTI_FATTURATO) << u"Gamma delta alfa Beta"_s;
    }

    void orders()
    {
        QFETCH(QString, ordinamento);
        salva(u"delta"_s, [](Soggetto &cliente) {
            cliente.setProvincia(u"na"_s);
            cliente.setStatisticheStringa(statistiche({u"5"_s, u"-7.5"_s}));
        });
        salva(u"Gamma"_s, [](Soggetto &cliente) {
            cliente.setProvincia(u"RM"_s);
            cliente.setDataVisita(1000);
            cliente.setStatisticheStringa(statistiche({u"0.5"_s}));
        });
        salva(u"alfa"_s, [](Soggetto &cliente) {
            cliente.setProvincia(u"rm"_s);
            cliente.setStatisticheStringa(u"<xstat><xss>"_s);
        });
        salva(u"Beta"_s, [](Soggetto &cliente) {
            cliente.setProvincia(u"NA"_s);
            cliente.setDataVisita(2000);
            cliente.setStatisticheStringa(statistiche({u"3"_s, u"-3"_s}));
        });
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE soggetti SET datavisita = NULL WHERE denominazione = 'delta'"_s); // as in older databases
        Clienti::setOrdinamento(ordinamento);
        QTEST(carica(), "attesi");
        if (ordinamento == "dav"_L1) {
            Preferenze::setPreferenzaBoolean(D::CLIENTI_ORDINA_VISITA_FILTRATI, true);
            QCOMPARE(carica(), u"Gamma Beta"_s);
        }
    }

    void keepsTheSearchThatTheNewOrderServes_data()
    {
        QTest::addColumn<QString>("da");
        QTest::addColumn<QString>("a");
        QTest::addColumn<bool>("rimane");
        QTest::newRow("town to name") << u"com"_s << u"den"_s << false;
        QTest::newRow("postcode to town") << u"cap"_s << u"com"_s << false;
        QTest::newRow("town again") << u"com"_s << u"com"_s << true;
        QTest::newRow("unset to name") << u""_s << u"den"_s << true;
        QTest::newRow("name to next visit") << u"den"_s << u"dav"_s << false;
        QTest::newRow("next visit to province") << u"dav"_s << u"pro"_s << true;
        QTest::newRow("turnover to name") << QString(MCatalogo::CLIENTI_FATTURATO) << u""_s << true;
    }

    void keepsTheSearchThatTheNewOrderServes()
    {
        QFETCH(QString, da);
        QFETCH(QString, a);
        QFETCH(bool, rimane);
        for (const bool isComeOrdinamento : {true, false}) {
            Preferenze::setPreferenzaBoolean(D::CLIENTI_CERCA_COME_ORDINAMENTO, isComeOrdinamento);
            Clienti::setOrdinamento(da);
            Clienti::setTestoRicerca(u"na"_s);
            Clienti::setOrdinamento(a);
            QCOMPARE(Clienti::getTestoRicerca(), rimane || !isComeOrdinamento ? u"na"_s : u""_s);
        }
    }

    void filters()
    {
        salva(u"Alfa"_s, [](Soggetto &cliente) {
            cliente.setGruppo(u"Bar"_s);
            cliente.setAgente(u"A1"_s);
            cliente.setCoordinate(u"41.5 12.6"_s);
            cliente.setSospesi({sospeso(100, 40), sospeso(10, 0)});
        });
        salva(u"Beta"_s, [](Soggetto &cliente) {
            cliente.setGruppo(u"Bar"_s);
            cliente.setCoordinate(u"x"_s);
            cliente.setSospesi({sospeso(100, 100.005)});
        });
        salva(u"Gamma"_s, [](Soggetto &cliente) {
            cliente.setAgente(u"A1"_s);
            cliente.setSospesi({sospeso(0, 5)});
        });
        Clienti::setFiltro(u"Bar"_s);
        QCOMPARE(carica(), u"Alfa Beta"_s);
        Clienti::setAgente(u"A1"_s);
        QCOMPARE(carica(), u"Alfa"_s);
        Clienti::setFiltro({});
        QCOMPARE(carica(), u"Alfa Gamma"_s);
        Clienti::setAgente({});

        Clienti::setSoloSospesi(true);
        QCOMPARE(carica(), u"Alfa Gamma"_s);
        Clienti::setSoloSospesi(false);
        Clienti::setFiltroGeolocalizzati(true);
        QCOMPARE(carica(), u"Alfa"_s);
        QCOMPARE(carica(), u"Alfa Beta Gamma"_s);

        PreferenzeStatiche::isCaricaSempreSospesi = true;
        Clienti::caricaClienti();
        QCOMPARE(Clienti::getClienti()->getCliente(0)->getSospeso(), 70.0);
        PreferenzeStatiche::isCaricaSempreSospesi = false;
    }

    void aRowCanBeChangedAndSaved()
    {
        const auto cliente = salva(u"Alfa"_s, [](Soggetto &nuovo) {
            nuovo.setNote(u"due\nrighe"_s);
            nuovo.setStatisticheStringa(statistiche({u"1"_s}));
        });
        const auto beta = salva(u"Beta"_s);
        Clienti::caricaClienti();
        const std::shared_ptr<ListaClienti> lista = Clienti::getClienti();
        lista->getCliente(0)->setDataVisita(5);
        lista->getCliente(0)->salva();
        const auto riletto = Clienti::getFromId(cliente->getId());
        QCOMPARE(riletto->getDataVisita(), 5);
        QCOMPARE(riletto->getNote(), cliente->getNote());
        QCOMPARE(riletto->getStatisticheStringa(), cliente->getStatisticheStringa());

        beta->elimina();
        QVERIFY(!lista->getCliente(1));
        QVERIFY(!Clienti::getFromId(u"0"_s));
    }

    /// Files that were upgraded keep the customer of a branch as a number.
    void readsAnOlderDatabase()
    {
        const auto alfa = salva(u"Alfa"_s);
        salva(u"Beta"_s);
        Connessione &connessione = ResolverGenerico::getInstance().getConnection();
        for (const QString &comando : {u"DROP INDEX soggetti_elenco"_s, u"DROP INDEX soggetti_sedeaggiuntiva"_s,
                                       u"ALTER TABLE soggetti DROP COLUMN sedeaggiuntiva"_s,
                                       u"ALTER TABLE soggetti ADD COLUMN sedeaggiuntiva BIGINT DEFAULT 0"_s,
                                       u"UPDATE soggetti SET nascosto = NULL"_s})
            connessione.esegui(comando);
        ResolverGenerico::getInstance().inizializza();

        const auto sede = std::make_shared<Soggetto>();
        sede->setDenominazione(u"Magazzino"_s);
        Clienti::setSedi(*alfa, {sede});
        QCOMPARE(carica(), u"Alfa Beta"_s);
        Preferenze::setPreferenzaBoolean(D::CLIENTI_CERCA_DENOMINAZIONE_SEDI, true);
        QCOMPARE(carica(u"magazz"_s), u"Alfa"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE soggetti SET agente = 'A1'"_s);
        QCOMPARE(Clienti::getAgenti(false).value(0).v, u"A1 (2)"_s);
    }

    void readsNoRowToFindCustomers()
    {
        QString piano;
        ResolverGenerico::getInstance().perOgniRiga(
            "EXPLAIN QUERY PLAN SELECT id FROM soggetti WHERE "_L1 + QLatin1StringView(Soggetto::IN_ELENCO)
                + " ORDER BY denominazione COLLATE NOCASE"_L1,
            {}, [&piano](const Riga &riga) { piano += riga.getTesto("detail") + u'\n'; });
        QCOMPARE(piano, u"SCAN soggetti USING INDEX soggetti_elenco\n"_s);
    }

    void anotherCompanyStartsAfresh()
    {
        int cambi = 0;
        const auto osservatore = Clienti::staticEventDispatcher().addNotifier([&cambi] { ++cambi; });
        salva(u"Alfa"_s);
        Clienti::setOrdinamento(u"com"_s);
        Clienti::setFiltro(u"Bar"_s);
        Clienti::setAgente(u"A1"_s);
        Clienti::setSoloSospesi(true);
        Clienti::setFiltroGeolocalizzati(true);
        Clienti::setScrollPosition(12.5);
        QCOMPARE(carica(u"a"_s), u""_s);
        QCOMPARE(cambi, 1);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_SYNC);
        QCOMPARE(Clienti::getOrdinamento(), u"com"_s);

        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
        QCOMPARE(cambi, 2);
        QVERIFY(!Clienti::getClienti() && !Clienti::getSoloSospesi());
        QVERIFY(Clienti::getTestoRicerca().isEmpty() && Clienti::getOrdinamento().isEmpty());
        QVERIFY(Clienti::getFiltroCorrente().isEmpty());
        QCOMPARE(Clienti::getScrollPosition(), 0.0);
        Clienti::caricaClienti();
        QCOMPARE(Clienti::getClienti()->size(), 1);
    }

    void offersGroupsAndAgents()
    {
        const auto gruppo = [](const QString &nome) { return [nome](Soggetto &cliente) { cliente.setGruppo(nome); }; };
        salva(u"a"_s, gruppo(u"bar"_s));
        salva(u"b"_s, gruppo(u"bar"_s));
        salva(u"c"_s, gruppo(u"Alberghi"_s));
        salva(u"d"_s, gruppo(u"1 stella"_s));
        salva(u"e"_s, [](Soggetto &cliente) {
            cliente.setGruppo(u"Chiusi"_s);
            cliente.setNascosto(true);
        });
        salva(u"f"_s, [](Soggetto &cliente) { cliente.setAgente(u"A1"_s); });
        QStringList filtri;
        for (const FiltroClienti &filtro : Clienti::getFiltri())
            filtri.append(filtro.k + u'=' + filtro.v);
        QCOMPARE(filtri, (QStringList{u'=' + M::m(MCatalogo::CLIENTI_FILTRI), u"1 stella=1 stella (1)"_s,
                                      u"Alberghi=Alberghi (1)"_s, u"bar=bar (2)"_s}));
        QCOMPARE(Clienti::getAgenti(false).size(), 1);
        QCOMPARE(Clienti::getAgenti(false).first().v, u"A1 (1)"_s);
        QStringList gruppi = Clienti::getGruppi();
        gruppi.sort();
        QCOMPARE(gruppi, (QStringList{u"1 stella"_s, u"Alberghi"_s, u"bar"_s}));
    }
};

PROVA(ElencoClientiTest);
#include "ElencoClientiTest.moc"
