#include "control/GestioneProva.h"

#include "control/ordini/CondizioniOrdini.h"
#include "control/ordini/OrdineInInvio.h"
#include "objects/ordini/StatoDescriptor.h"

using namespace Qt::StringLiterals;

class ElencoOrdiniTest : public GestioneProva
{
    Q_OBJECT

    static QString numeri(const ListaDi<Ordine> &ordini)
    {
        QString testo = u""_s;
        for (const auto &ordine : ordini)
            testo += QString::number(ordine->getNumeroOrdine());
        return testo;
    }
    static void salvaQuattro()
    {
        const std::tuple<qint64, QString, QString, QString, QString> ordini[] = {
            {giorno(2023, 12, 31, {23, 59, 59, 999}), u"B"_s, u""_s, u""_s, u"01"_s},
            {giorno(2024, 1, 1, {0, 0}), u"C"_s, u"OR"_s, uR"({"s":""})"_s, u""_s},
            {giorno(2024, 1, 1, {23, 59}), u"I"_s, u"FI"_s, uR"({"s":"E"})"_s, u"02"_s},
            {giorno(2024, 1, 2), u"I"_s, u""_s, uR"({"d":"E","s":"In prova"})"_s, u"01"_s}};
        int numero = 0;
        for (const auto &valori : ordini) {
            salvato([&](Ordine &ordine) {
                const auto &[data, stato, tipo, remoto, azienda] = valori;
                ordine.setData(data);
                ordine.setStato(stato);
                ordine.setTipoDocumento(tipo, false);
                ordine.setStato3(remoto);
                ordine.setAzienda(azienda);
                ordine.setNumeroOrdine(++numero);
                ordine.setReinvia(numero == 1 || numero == 4);
            });
        }
    }
    /// Long enough ago for any later save to differ in time.
    static std::unique_ptr<OrdineInInvio> parti(const Ordine &ordine)
    {
        esegui(u"UPDATE ordini SET ts = 1000"_s);
        return OrdineInInvio::inizia(ordine.getId());
    }
    static void aggiungiRiga(Ordine &ordine)
    {
        ordine.rimpiazzaRiga(OrdineProva::riga(OrdineProva::articolo(u"B"_s, 1), 1));
    }

private Q_SLOTS:
    void init() { apriAccount(); }

    void filters_data()
    {
        using Filtro = std::function<void()>;
        QTest::addColumn<Filtro>("filtro");
        QTest::addColumn<QString>("attesi");
        const auto riga = [](const char *nome, const Filtro &filtro, const QString &attesi) {
            QTest::newRow(nome) << filtro << attesi;
        };
        riga(
            "from a day",
            [] {
                Ordini::setFiltroDataInizio(giorno(2024, 1, 1, {15, 30}));
            },
            u"432"_s);
        riga(
            "to a day",
            [] {
                Ordini::setFiltroDataFine(giorno(2024, 1, 1, {15, 30}));
            },
            u"321"_s);
        riga(
            "a customer", [] { Ordini::setFiltroSoggetto(Ordini::getOrdini()[1]->getCliente().get()); }, u"3"_s);
        riga(
            "a local state", [] { Ordini::setFiltroStato(u"I"_s); }, u"43"_s);
        riga(
            "a remote state", [] { Ordini::setFiltroStato(u"E"_s); }, u"3"_s);
        riga(
            "a remote state in the company's own words", [] { Ordini::setFiltroStato(u"In prova"_s); }, u"4"_s);
        riga(
            "a wildcard is a letter", [] { Ordini::setFiltroStato(u"_"_s); }, u""_s);
        riga(
            "all states", [] { Ordini::setFiltroStato(M::m(T::ORDINE_FILTRO_TUTTI)); }, u"4321"_s);
        riga(
            "orders, also without a type", [] { Ordini::setFiltroTipo(u"OR"_s); }, u"421"_s);
        riga(
            "a company", [] { Ordini::setFiltroAzienda(u"01"_s); }, u"41"_s);
    }
    void filters()
    {
        QFETCH(std::function<void()>, filtro);
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 MULTIAZIENDA_ABILITATO=1"_s);
        salvaQuattro();
        filtro();
        QTEST(numeri(Ordini::getOrdini()), "attesi");
        const auto getNumeri = [] {
            ListaDi<Ordine> ordini;
            for (const QString &id : Ordini::getIdOrdini())
                ordini += Ordini::getFromId(id);
            return numeri(ordini);
        };
        QTEST(getNumeri(), "attesi");
        Ordini::resetFiltri();
        esegui(u"UPDATE ordini SET data = 1, id = 10 - numeroordine"_s); // of one moment: as they were stored
        QCOMPARE(numeri(Ordini::getOrdini()), u"1234"_s);
        QCOMPARE(getNumeri(), u"1234"_s);
    }

    void answersSendersDownloadsAndTheFilterBar()
    {
        salvaQuattro();
        imposta(u"CodiceAgenteDanea=A1"_s);
        QCOMPARE(numeri(Ordini::getOrdiniDaInviare()), u"42"_s);
        QCOMPARE(Ordini::getAziendeConDocumenti(), (QStringList{u"01"_s, u"02"_s}));
        QCOMPARE(numeri(Ordini::getOrdiniNumeroTipoData(u"1/A1"_s, giorno(2023, 5, 5), u"OR"_s)), u"1"_s);
        QCOMPARE(numeri(Ordini::getOrdiniNumeroTipoData(u"1/B2"_s, giorno(2023, 5, 5), u"OR"_s)), u""_s);
        QCOMPARE(numeri(Ordini::getOrdiniNumeroTipoData(u"1"_s, giorno(2024, 5, 5), u"OR"_s)), u""_s);
        QStringList stati;
        for (const StatoDescriptor &stato : Ordini::getStatiPossibili())
            stati +=
                stato.getCodice() + QString::number(stato.getNumero()) + Ordini::getStatoCodice(stato.getDescrizione());
        stati.sort();
        QCOMPARE(stati.join(u' '), u"B1B C1C E1E I2I In prova1B"_s);
    }

    void theListReadsNoRowAndLosesNoSignature()
    {
        salvato([](Ordine &ordine) { ordine.setFirma1(u"firma"_s); });
        QString piano;
        ResolverGenerico::getInstance().perOgniRiga(
            "EXPLAIN QUERY PLAN SELECT "_L1 + Ordine::getColonneSenzaFirme() + " FROM ordini ORDER BY data DESC"_L1, {},
            [&piano](const Riga &riga) { piano += riga.getTesto("detail"); });
        QVERIFY2(piano.contains("COVERING INDEX"_L1), qPrintable(piano));
        Ordini::getOrdini().first()->salva();
        QCOMPARE(contaRighe(u"ordini"_s, u"firma1 = 'firma'"_s), 1U);
    }

    void whoWaitsIsFoundWithoutTheOrdersOfAllYears()
    {
        QString piano;
        ResolverGenerico::getInstance().perOgniRiga(
            "EXPLAIN QUERY PLAN SELECT * FROM ordini WHERE "_L1 + QLatin1StringView(CondizioniOrdini::DA_INVIARE), {},
            [&piano](const Riga &riga) { piano += riga.getTesto("detail"); });
        QCOMPARE(piano.count("USING INDEX ordini_in_attesa"_L1), 2);
    }

    void aLongListIsSummedOnDemand()
    {
        for (int i = 0; i < 20; ++i)
            salvato();
        Ordini::getOrdini();
        QCOMPARE(Ordini::getDescrizioneTotale(),
                 u"%1: 488,00 (400,00 %2)"_s.arg(M::m(T::ORDINE_TOTALE), M::m(T::ORDINE_IVA_ESCLUSA)));
        salvato([](Ordine &ordine) { ordine.setScontoPercentuale(50); });
        esegui(u"UPDATE ordini SET cachetotali = ''"_s);
        imposta(u"ORDINI_SALVA_CACHE=1"_s);
        Ordini::getOrdini();
        QCOMPARE(Ordini::getDescrizioneTotale(), M::m(T::ORDINI_RICALCOLA_TOTALE));
        QCOMPARE(Ordini::getDescrizioneTotale(true),
                 u"%1: 500,20 (%2: 420,00, %3: 410,00)"_s.arg(M::m(T::ORDINE_TOTALE), M::m(T::ORDINE_LISTINO),
                                                              M::m(T::ORDINE_SCONTATO)));
        QCOMPARE(contaRighe(u"ordini"_s, u"cachetotali = ''"_s), 0U);
    }

    void anOrderGoesOnce()
    {
        const auto ordine = salvato(u"C"_s);
        auto invio = parti(*ordine);
        QVERIFY(invio && !OrdineInInvio::inizia(ordine->getId()));
        invio->getOrdine()->setNota(u"never stored"_s);
        Ordini::setInviato(*invio->getOrdine());
        invio.reset();
        QCOMPARE(contaRighe(u"ordini"_s, u"stato = 'I' AND cloud = 0 AND reinvia = 0 AND nota = '' AND ts > 1000"_s),
                 1U);
        QVERIFY(!OrdineInInvio::inizia(ordine->getId()));

        QVERIFY(OrdineInInvio::inizia(ordine->getId(), OrdineInInvio::Scopo::Conservazione));
        Ordini::setCloud(*ordine, true); // an object that still says "completed"
        QCOMPARE(contaRighe(u"ordini"_s, u"stato = 'I' AND cloud = 1"_s), 1U);
        QVERIFY(!OrdineInInvio::inizia(ordine->getId(), OrdineInInvio::Scopo::Conservazione));
    }

    void whatIsSavedWhileItGoesStillWaits_data()
    {
        QTest::addColumn<QString>("stato");
        QTest::addColumn<int>("inAttesa");
        QTest::newRow("completed again") << u"C"_s << 1;
        QTest::newRow("back to a draft") << u"B"_s << 0;
    }
    void whatIsSavedWhileItGoesStillWaits()
    {
        QFETCH(QString, stato);
        QFETCH(int, inAttesa);
        const auto ordine = salvato(u"C"_s);
        const auto invio = parti(*ordine);
        aggiungiRiga(*ordine);
        ordine->setStato(stato);
        ordine->salva();
        QCOMPARE(invio->getOrdine()->getRighe().size(), 1);
        Ordini::setInviato(*invio->getOrdine());
        QCOMPARE(contaRighe(u"righe"_s), 2U);
        QCOMPARE(Ordini::getOrdiniDaInviare().size(), inAttesa);
        QCOMPARE(contaRighe(u"ordini"_s, u"stato = 'B'"_s), 1U - inAttesa);
    }

    void anOrderThatWentWhileOpenGoesAgainOnlyWhenChanged()
    {
        const auto aperto = OrdineProva::riletto(*salvato(u"C"_s));
        Ordini::setOrdine(aperto);
        aperto->ricalcola(false);
        Ordini::setInviato(*parti(*aperto)->getOrdine(), true);
        QVERIFY(!Ordini::isNecessarioSalvataggio(*aperto));
        aperto->salva();
        QCOMPARE(contaRighe(u"ordini"_s, u"stato = 'I' AND cloud = 1 AND reinvia = 0"_s), 1U);

        aggiungiRiga(*aperto);
        QVERIFY(Ordini::isNecessarioSalvataggio(*aperto)); // though sent orders are locked
        aperto->salva();
        QCOMPARE(Ordini::getOrdiniDaInviare().size(), 1);
    }
};

PROVA(ElencoOrdiniTest);
#include "ElencoOrdiniTest.moc"
