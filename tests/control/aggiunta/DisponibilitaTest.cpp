#include "ImmissioneProva.h"
#include "InstallazioneProva.h"
#include "Prova.h"
#include "ServerProva.h"

#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/ordini/HelperDisponibilita.h"

using namespace Qt::StringLiterals;

class DisponibilitaTest : public QObject, private ImmissioneProva
{
    Q_OBJECT

    ProgressListenerPtr ascolta()
    {
        m_esito.clear();
        return Esito(this).completato([this] { m_esito = u"ok"_s; }).errore([this](const Errore &errore) {
            m_esito = errore.messaggio();
        });
    }

    QString m_esito;

private Q_SLOTS:
    void showsALight_data()
    {
        QTest::addColumn<int>("modo");
        QTest::addColumn<double>("scorta");
        QTest::addColumn<QString>("colore");
        QTest::newRow("not managed") << 0 << -1.0 << u"purple"_s;
        QTest::newRow("none") << 1 << 0.0 << u"red"_s;
        QTest::newRow("below the reorder level") << 1 << 3.0 << u"yellow"_s;
        QTest::newRow("at it") << 1 << 5.0 << u"green"_s;
        QTest::newRow("the field is the stock") << 102 << 9.0 << u"red"_s;
        QTest::newRow("on its way") << 201 << 0.0 << u"yellow"_s;
        QTest::newRow("nothing on its way") << 202 << 0.0 << u"red"_s;
    }
    void showsALight()
    {
        QFETCH(int, modo);
        QFETCH(double, scorta);
        apri(u"DISPONIBILITA_PALLINO_VIOLA=1&DISPONIBILITA_PALLINO_CAMPO_SCORTA=%1"_s.arg(modo));
        QTEST(HelperDisponibilita::getColore(*articolo(u"A"_s, u"numerico1 = 5, disponibilita = %1"_s.arg(scorta))),
              "colore");
    }

    void aCompletedOrderMayGrowUpToTheStock()
    {
        apri(u"DISPONIBILITA_STIMATA=1&VINCOLA_QUANTITA_DISPONIBILE=1"_s);
        const auto conScorta = articolo(u"A"_s, u"disponibilita = 10"_s);
        ordina(conScorta, u"6"_s);
        const auto ordine = Ordini::getOrdine();
        ordine->setStato(u"C"_s);
        ordine->salva();
        Ordini::setOrdine(nullptr);
        QCOMPARE(conScorta->getDisponibilita(), 4.0);
        Ordini::setOrdine(ordine);
        ordina(conScorta, u"9"_s);
        ordine->salvaInterno(false); // as before it is printed
        ordina(conScorta, u"12"_s);
        QCOMPARE(righe(), u"A 10 10"_s);
    }

    void findsTheLinesBeyondTheStock()
    {
        apri();
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, u"disponibilita = 5, variante1 = 'S,M'"_s));
        AggiuntaOrdine::aggiungiAO(0, 3);
        AggiuntaOrdine::inserisciRighe({}, false);
        ordina(articolo(u"B"_s, u"disponibilita = 5"_s), u"5"_s);
        ordina(articolo(u"C"_s, u"disponibilita = -1"_s), u"5"_s);
        QCOMPARE(HelperDisponibilita::getRigheIndisponibili(Ordini::getOrdine().get()),
                 Ordini::getRigheAttuali().first(2));
    }

    void aSavedOrderCountsForItsVariants()
    {
        apri();
        ordina(articolo(u"A"_s, u"variante1 = 'S,M'"_s), u"4"_s);
        const auto unita = AggiuntaOrdine::getArticoloOrdinabile(0);
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinataVarianti(*unita), 0.0);
        Ordini::getOrdine()->setStato(u"C"_s);
        Ordini::getOrdine()->salva();
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinataVarianti(*unita), 4.0);
    }

    void asksTheCompany()
    {
        ServerProva server;
        server.setRisposta(u"/scorte"_s, {.corpo = "A\t7,5\r\nB\t3\r\nC\r\nC\t1\t2\r\n"});
        apri(u"DISPONIBILITA_TEMPO_REALE_AGGIORNA_DB=1&DISPONIBILITA_TEMPO_REALE_URL="_s + server.url(u"/scorte"_s));
        const auto a = articolo(u"A"_s), b = articolo(u"B"_s), c = articolo(u"C"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(a);
        HelperDisponibilita::aggiornaDisponibilita(ascolta());
        QTRY_COMPARE(m_esito, u"ok"_s);
        QCOMPARE(server.richieste.last().campi().value(u"q"_s), u"A"_s);
        QCOMPARE(a->getDisponibilita(), 7.5);
        QCOMPARE(HelperDisponibilita::getQuantitaDisponibile(b->getIdArticolo()), 3.0);
        QCOMPARE(HelperDisponibilita::getQuantitaDisponibile(c->getIdArticolo()), -1.0);

        HelperDisponibilita::aggiornaDisponibilita(ascolta());
        apri(u"DISPONIBILITA_TEMPO_REALE_AGGIORNA_DB=1"_s); // another company has a B too
        const QString altrove = articolo(u"B"_s)->getIdArticolo();
        QTRY_VERIFY(!m_esito.isEmpty());
        QCOMPARE(HelperDisponibilita::getQuantitaDisponibile(altrove), -1.0);
    }

    void asksTheService_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QString>("esito");
        QTest::newRow("all there") << R"({"ok":1})"_ba << u"ok"_s;
        QTest::newRow("missing") << R"({"miss":[{"a":"B"},{"a":"A","r":"2","q":5,"o":["11",12]}]})"_ba << u"MANCA"_s;
        QTest::newRow("nothing named") << R"({"miss":[]})"_ba << u"Lista articoli senza disponibilita vuota"_s;
        QTest::newRow("something else") << R"({"ok":0})"_ba << u"Risposta disponibilita non supportata"_s;
        QTest::newRow("null") << "null"_ba << u"Risultato disponibilita non JSON"_s;
    }
    void asksTheService()
    {
        QFETCH(QByteArray, risposta);
        QFETCH(QString, esito);
        ServerProva server;
        installa({{u"SERVER_PRODOTTO"_s, server.url({})}});
        apri();
        const QString percorso = QUrl(GestoreServer::getUrlDisponibilita()).path();
        server.setRisposta(percorso, {.corpo = risposta});
        HelperDisponibilita::controllaDisponibilita(ascolta());
        QCOMPARE(m_esito, u"ok"_s); // no order, no request

        const auto a = OrdineProva::articolo(u"A"_s, 10);
        for (const int numero : {11, 12, 13}) {
            const auto ordine = OrdineProva::ordine({OrdineProva::riga(a, 0.1), OrdineProva::riga(a, 0.1, {}, 0.1)});
            ordine->setNumeroOrdine(numero);
            ordine->setStato(numero == 13 ? u"B"_s : u"C"_s);
            ordine->salva();
        }
        HelperDisponibilita::controllaDisponibilita(ascolta());
        QTRY_VERIFY(!m_esito.isEmpty());
        QCOMPARE(m_esito,
                 esito.replace("MANCA"_L1, u"%1: A %2 2/5 (%3 11, 12)"_s.arg(M::m(MCatalogo::DISPONIBILITA_MANCANTE),
                                                                             M::m(MCatalogo::EMAILORDINE_QUANTITA),
                                                                             M::m(MCatalogo::ORDINE_TITLE_DOCUMENTI))));
        const auto richiesta = std::ranges::find(server.richieste, percorso, &ServerProva::Richiesta::percorso);
        QCOMPARE(richiesta->campi().value(u"articoli"_s), uR"([{"a":"A","o":["11","12"],"q":0.6}])"_s);
    }
};

PROVA(DisponibilitaTest);
#include "DisponibilitaTest.moc"
