#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using T = MCatalogo;

using Voci = QList<std::array<double, 3>>; // amount, paid, days until due

/// Deletion, branches and overdue balances.
class ClientiTest : public QObject
{
    Q_OBJECT

    static std::shared_ptr<Soggetto> sede(const QString &nome, const QString &indirizzo, const QString &comune)
    {
        const auto nuova = std::make_shared<Soggetto>();
        nuova->setDenominazione(nome);
        nuova->setIndirizzo(indirizzo);
        nuova->setComune(comune);
        return nuova;
    }

    static QString nomi(const ListaDi<Soggetto> &lista)
    {
        QStringList nomi;
        for (const std::shared_ptr<Soggetto> &soggetto : lista)
            nomi.append(soggetto->getDenominazione());
        nomi.sort();
        return nomi.join(u' ');
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void deletesOrHides_data()
    {
        QTest::addColumn<QString>("codice");
        QTest::addColumn<bool>("nascondi");
        QTest::addColumn<bool>("ordine");
        QTest::addColumn<QString>("domanda");
        QTest::addColumn<int>("nascosti");
        const QString semplice = T::CLIENTI_CONFERMA_ELIMINAZIONE;
        const QString gestionale = T::CLIENTI_CONFERMA_ELIMINA_GESTIONALE;
        QTest::newRow("made here") << u""_s << false << false << semplice << 0;
        QTest::newRow("made here, hiding on") << u""_s << true << false << semplice << 0;
        QTest::newRow("the company's") << u"C1"_s << false << false << gestionale << 0;
        QTest::newRow("the company's, hiding on") << u"C1"_s << true << false << semplice << 1;
        QTest::newRow("in an order") << u""_s << false << true << semplice << 1;
    }

    void deletesOrHides()
    {
        QFETCH(QString, codice);
        QFETCH(bool, nascondi);
        QFETCH(bool, ordine);
        QFETCH(QString, domanda);
        QFETCH(int, nascosti);
        PreferenzeStatiche::isClientiNascondiSeElimina = nascondi;
        const auto cliente = std::make_shared<Soggetto>();
        cliente->setDenominazione(u"Rossi"_s);
        cliente->setCodice(codice);
        cliente->setSospesi({std::make_shared<Sospeso>()});
        cliente->salva();
        if (ordine) {
            Ordine nuovo;
            nuovo.setIdCliente(cliente->getId());
            nuovo.salva();
        }

        for (const bool risposta : {false, true}) {
            QCOMPARE(contaRighe(u"soggetti"_s, u"nascosto = 0"_s), 1U);
            Clienti::eliminaOppureNascondi(cliente,
                                           [&](const QString &testo, const std::function<void(bool)> &rispondi) {
                                               QCOMPARE(testo, M::m(domanda));
                                               rispondi(risposta);
                                           });
        }
        QCOMPARE(contaRighe(u"soggetti"_s), uint(nascosti));
        QCOMPARE(contaRighe(u"soggetti"_s, u"nascosto = 1"_s), uint(nascosti));
        QCOMPARE(contaRighe(u"sospesi"_s), 0U);
        Clienti::eliminaOppureNascondi({}, [](const QString &, const auto &) { QFAIL("asked about nobody"); });
    }

    void replacesTheBranches()
    {
        // Checks that a customer fails don't keep its branches from being saved.
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTE_CAMPO_OBBLIGATO_ + T::CLIENTI_CAP, true);
        Soggetto cliente;
        Clienti::setSedi(cliente, {sede(u"Nord"_s, {}, {}), sede(u"Sud"_s, {}, {})});
        ListaDi<Soggetto> sedi = Clienti::getSedi(cliente);
        QCOMPARE(nomi(sedi), u"Nord Sud"_s);
        sedi.removeIf([](const auto &una) { return una->getDenominazione() == "Sud"_L1; });
        sedi.append(sede(u"Est"_s, {}, {}));
        Clienti::setSedi(cliente, sedi);
        QCOMPARE(nomi(Clienti::getSedi(cliente)), u"Est Nord"_s);

        // A save that fails changes neither the rows nor the customer: its next save has its checks again.
        Connessione &connessione = ResolverGenerico::getInstance().getConnection();
        connessione.esegui(
            u"CREATE TEMP TRIGGER guasto BEFORE DELETE ON soggetti BEGIN SELECT RAISE(FAIL, 'x'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, Clienti::setSedi(cliente, {}));
        connessione.esegui(u"DROP TRIGGER guasto"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, cliente.salva());
        cliente.setCap(u"80100"_s);
        cliente.salva();
        QCOMPARE(nomi(Clienti::getSedi(cliente)), u"Est Nord"_s);

        Clienti::setSedi(cliente, {});
        QVERIFY(Clienti::getSedi(cliente).isEmpty());
        QVERIFY(Clienti::getSedi(Soggetto()).isEmpty());
    }

    void searchesBranches_data()
    {
        QTest::addColumn<QStringList>("campi");
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("trovate");
        const QString comune = Definizioni::SEDI_RICERCA_COMUNE;
        const QString nome = Definizioni::SEDI_RICERCA_DENOMINAZIONE;
        QTest::newRow("town") << QStringList{comune} << u"rom"_s << u"Nord"_s;
        QTest::newRow("no name") << QStringList{comune} << u"sud"_s << u""_s;
        QTest::newRow("town and name") << QStringList{comune, nome} << u"O"_s << u"Est Nord Sud"_s;
        QTest::newRow("address") << QStringList{Definizioni::SEDI_RICERCA_INDIRIZZO} << u"via"_s << u"Est"_s;
        QTest::newRow("an empty text") << QStringList{comune} << u""_s << u"Est Nord Sud"_s;
        QTest::newRow("no field") << QStringList() << u""_s << u""_s;
    }

    void searchesBranches()
    {
        QFETCH(QStringList, campi);
        QFETCH(QString, testo);
        Preferenze::setPreferenzaBoolean(Definizioni::SEDI_RICERCA_COMUNE, false);
        for (const QString &campo : campi)
            Preferenze::setPreferenzaBoolean(campo, true);
        const ListaDi<Soggetto> sedi{sede(u"Nord"_s, {}, u"ROMA"_s), sede(u"Sud"_s, {}, u"Bologna"_s),
                                     sede(u"Est"_s, u"Via Po"_s, u"Como"_s)};
        QTEST(nomi(Clienti::cercaSedi(testo, sedi)), "trovate");
    }

    void refusesABranchWithoutAddressOrTown()
    {
        const auto getRifiuto = [](const std::shared_ptr<Soggetto> &una) {
            try {
                Clienti::controllaSedeValida(*una);
                return u""_s;
            } catch (const EccezioneUtente &errore) {
                return errore.messaggio();
            }
        };
        QCOMPARE(getRifiuto(sede(u"Nord"_s, {}, {})), M::m(T::SEDE_INDIRIZZO_MANCANTE));
        QCOMPARE(getRifiuto(sede(u"Nord"_s, u"Via Po"_s, {})), M::m(T::SEDE_COMUNE_MANCANTE));
        QCOMPARE(getRifiuto(sede({}, u"Via Po"_s, u"Como"_s)), u""_s);
    }

    void sumsWhatIsOverdue_data()
    {
        QTest::addColumn<Voci>("voci");
        QTest::addColumn<double>("scaduto");
        QTest::newRow("a part is paid") << Voci{{100, 30, -1}} << 70.0;
        QTest::newRow("only what is due") << Voci{{100, 30, -1}, {50, 0, 2}} << 70.0;
        QTest::newRow("balanced by a credit") << Voci{{100, 0, -1}, {-100, 0, 2}} << 0.0;
        QTest::newRow("not due yet") << Voci{{100, 0, 2}} << 0.0;
        QTest::newRow("paid with what is no number") << Voci{{100, qQNaN(), -1}} << 100.0;
    }

    void sumsWhatIsOverdue()
    {
        QFETCH(Voci, voci);
        ListaDi<Sospeso> sospesi;
        for (const auto &[importo, acconto, giorni] : voci) {
            const auto sospeso = std::make_shared<Sospeso>();
            sospeso->setImporto(importo);
            sospeso->setAcconto(acconto);
            sospeso->setDataScadenza(QDateTime::currentDateTime().addDays(qint64(giorni)).toMSecsSinceEpoch());
            sospesi.append(sospeso);
        }
        Soggetto cliente;
        cliente.setSospesi(sospesi);
        cliente.salva();
        Clienti::precaricaSospesiScaduti();
        QTEST(PreferenzeStatiche::mappaSospesiScaduti->value(cliente.getId()), "scaduto");
    }
};

PROVA(ClientiTest);
#include "ClientiTest.moc"
