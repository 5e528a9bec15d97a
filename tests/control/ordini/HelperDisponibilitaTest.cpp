#include "Prova.h"
#include "objects/articoli/TesseraProva.h"

#include "common/testi/MCatalogo.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/OrdineInInvio.h"
#include "control/scarico/RegoleSync.h"
#include "objects/articoli/ArticoloOrdinabile.h"

using namespace Qt::StringLiterals;

class HelperDisponibilitaTest : public QObject
{
    Q_OBJECT

    static constexpr double ULTIMA_SYNC = 1'600'000'000'000;

    /// Answers the order's id.
    static QString ordina(const Articolo &articolo, double quantita, const QString &variante1 = {},
                          const QString &stato = u"C"_s, const QString &tipo = {}, qint64 data = qint64(ULTIMA_SYNC))
    {
        Ordine ordine;
        ordine.setStato(stato);
        ordine.setTipoDocumento(tipo, false); // the document in hand stays an order
        ordine.setData(data);
        ordine.salva();
        const auto riga = getRiga(articolo, quantita - 1, variante1);
        riga->setQuantitaOmaggio(1);
        riga->setOrdine(&ordine);
        riga->salva();
        return ordine.getId();
    }

    static constexpr qint64 NESSUNA = 0;

    /// A download that ends well, with what happens while it runs. The stock is written as it is asked for, at another
    /// moment, or not at all.
    static void scarica(
        const std::function<void()> &intanto = [] {}, std::optional<qint64> scritta = {})
    {
        RegoleSync::notificaInizioSync();
        QTest::qSleep(2);
        const qint64 chiesta = QDateTime::currentMSecsSinceEpoch();
        QTest::qSleep(2);
        intanto();
        if (scritta != NESSUNA)
            RegoleSync::notaScorta(scritta.value_or(chiesta));
        RegoleSync::notaRiuscita();
        RegoleSync::svuotaCache();
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoSenzaOrdine();
        HelperDisponibilita::azzeraStimata();
        PreferenzeStatiche::isDisponibilitaStimata = true;
    }

    void countsOrdersThatTheStockLacks_data()
    {
        QTest::addColumn<QString>("stato");
        QTest::addColumn<QString>("tipo");
        QTest::addColumn<int>("dopoSync");
        QTest::addColumn<QString>("gruppi");
        QTest::addColumn<bool>("inviati");
        QTest::addColumn<double>("ordinati");
        QTest::newRow("complete") << u"C"_s << u""_s << 0 << u""_s << true << 3.0;
        QTest::newRow("a draft") << u"B"_s << u""_s << 1 << u""_s << true << 0.0;
        QTest::newRow("sent since the download") << u"I"_s << u""_s << 1 << u""_s << true << 3.0;
        QTest::newRow("sent before it") << u"I"_s << u""_s << 0 << u""_s << true << 0.0;
        QTest::newRow("sent ones are left out") << u"I"_s << u""_s << 1 << u""_s << false << 0.0;
        QTest::newRow("of the same group") << u"C"_s << u"PR"_s << 0 << u"X,Y|OR,PR"_s << true << 3.0;
        QTest::newRow("of another group") << u"C"_s << u"X"_s << 0 << u"X,Y|OR,PR"_s << true << 0.0;
        QTest::newRow("without a type") << u"C"_s << u""_s << 0 << u"X,Y|OR,PR"_s << true << 3.0;
        QTest::newRow("no group holds the type") << u"C"_s << u"X"_s << 0 << u"X,Y"_s << true << 3.0;
    }
    void countsOrdersThatTheStockLacks()
    {
        QFETCH(QString, stato);
        QFETCH(QString, tipo);
        QFETCH(int, dopoSync);
        QFETCH(QString, gruppi);
        QFETCH(bool, inviati);
        Preferenze::setPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA, ULTIMA_SYNC);
        Preferenze::setPreferenzaString(Definizioni::DISPONIBILITA_SEDE_TIPIDOCUMENTO, gruppi);
        Preferenze::setPreferenzaBoolean(Definizioni::DISPONIBILITA_STIMATA_ORDINI_INVIATI, inviati);
        const auto articolo = salvaArticolo(u"A"_s);
        ordina(*articolo, 3, {}, stato, tipo, qint64(ULTIMA_SYNC) + dopoSync);
        QTEST(HelperDisponibilita::getQuantitaOrdinata(articolo->getId()), "ordinati");
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(u"0"_s), 0.0);
    }

    void aSentOrderCountsUntilTheNextFigures_data()
    {
        using Passo = std::function<void(const QString &id)>;
        const auto invia = [](const QString &id) { StatiOrdine::setInviato(*ElencoOrdini::getFromId(id)); };
        const auto esegui = [](const QString &sql) { ResolverGenerico::getInstance().eseguiQueryUpdate(sql); };
        const auto spostaSync = [](double ore) {
            Preferenze::setPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA,
                                            double(QDateTime::currentMSecsSinceEpoch()) + ore * 3'600'000);
        };
        QTest::addColumn<Passo>("passo");
        QTest::addColumn<double>("subito");
        QTest::addColumn<double>("dopoUnAggiornamento");
        QTest::newRow("sent") << Passo(invia) << 3.0 << 0.0;
        QTest::newRow("sent, and saved again unchanged") << Passo([=](const QString &id) {
            invia(id);
            ElencoOrdini::getFromId(id)->salva();
        }) << 3.0 << 0.0;
        QTest::newRow("sent before the figures, and printed since") << Passo([=](const QString &id) {
            invia(id);
            QTest::qSleep(2);
            scarica();
            StatiOrdine::setCloud(*ElencoOrdini::getFromId(id), true);
        }) << 0.0 << 0.0;
        QTest::newRow("a change that waits to go again") << Passo([=](const QString &id) {
            invia(id);
            esegui(u"UPDATE ordini SET reinvia = 1"_s);
            scarica();
        }) << 3.0 << 3.0;
        QTest::newRow("sent while the figures came")
            << Passo([=](const QString &id) { scarica([=] { invia(id); }); }) << 3.0 << 0.0;
        QTest::newRow("an Update that found nothing new") << Passo([=](const QString &id) {
            invia(id);
            scarica([] {}, NESSUNA);
        }) << 3.0 << 0.0;
        QTest::newRow("an Update that failed after its stock") << Passo([=](const QString &id) {
            invia(id);
            RegoleSync::notificaInizioSync();
            RegoleSync::notaScorta(QDateTime::currentMSecsSinceEpoch());
            HelperDisponibilita::getOrdinati();
            scarica([] {}, NESSUNA);
        }) << 0.0 << 0.0;
        QTest::newRow("a catalogue that was written before") << Passo([=](const QString &id) {
            const qint64 scritto = QDateTime::currentMSecsSinceEpoch() - 1;
            invia(id);
            scarica([] {}, scritto);
            QTest::qSleep(2);
            scarica([] {}, scritto);
        }) << 3.0 << 0.0;
        QTest::newRow("a stock that was written while an older one came") << Passo([=](const QString &id) {
            const qint64 vecchia = QDateTime::currentMSecsSinceEpoch() - 1;
            invia(id);
            qint64 nuova = 0;
            scarica(
                [&nuova] {
                    nuova = QDateTime::currentMSecsSinceEpoch();
                    QTest::qSleep(2);
                },
                vecchia);
            scarica([] {}, nuova);
        }) << 0.0 << 0.0;
        QTest::newRow("a stock that was written before an Update that left it out") << Passo([=](const QString &id) {
            invia(id);
            const qint64 scritta = QDateTime::currentMSecsSinceEpoch();
            QTest::qSleep(2);
            scarica([] {}, NESSUNA);
            scarica([] {}, scritta);
        }) << 0.0 << 0.0;
        QTest::newRow("sent, and taken back as a draft") << Passo([=](const QString &id) {
            invia(id);
            esegui(u"UPDATE ordini SET stato = 'B'"_s);
        }) << 3.0 << 0.0;
        QTest::newRow("taken back while it went") << Passo([=](const QString &id) {
            const auto invio = OrdineInInvio::inizia(id);
            esegui(u"UPDATE ordini SET stato = 'B', ts = 1"_s);
            StatiOrdine::setInviato(*invio->getOrdine());
        }) << 3.0 << 0.0;
        QTest::newRow("by another device")
            << Passo([=](const QString &) { esegui(u"UPDATE ordini SET stato = 'I', data = data + 1"_s); }) << 3.0
            << 0.0;
        QTest::newRow("by another device while the figures came") << Passo([=](const QString &) {
            qint64 intanto = 0;
            scarica([&intanto] {
                QTest::qSleep(2);
                intanto = QDateTime::currentMSecsSinceEpoch();
            });
            esegui(u"UPDATE ordini SET stato = 'I', data = %1"_s.arg(intanto));
        }) << 3.0 << 0.0;
        // A wrong clock is forgotten with the second figures that follow.
        QTest::newRow("the clock was ahead as figures came") << Passo([=](const QString &id) {
            spostaSync(24);
            invia(id);
            HelperDisponibilita::azzeraOrdinati();
            QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(u"1"_s), 3.0);
            scarica();
        }) << 3.0 << 0.0;
        QTest::newRow("the clock was ahead, and nothing new has come since") << Passo([=](const QString &) {
            spostaSync(24);
            esegui(u"UPDATE ordini SET stato = 'I', data = %1"_s.arg(QDateTime::currentMSecsSinceEpoch() + 3'600'000));
            scarica([] {}, NESSUNA);
        }) << 0.0 << 0.0;
        QTest::newRow("the clock was ahead as it went") << Passo([=](const QString &id) {
            invia(id);
            esegui(u"UPDATE ordini SET inviato = inviato + 86400000"_s);
            scarica();
        }) << 3.0 << 0.0;
    }
    void aSentOrderCountsUntilTheNextFigures()
    {
        QFETCH(std::function<void(const QString &)>, passo);
        Preferenze::setPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA, ULTIMA_SYNC);
        Articolo articolo;
        articolo.setIdProposto(u"1"_s);
        articolo.salva();
        passo(ordina(articolo, 3)); // taken before the last figures came
        HelperDisponibilita::azzeraOrdinati();
        QTEST(HelperDisponibilita::getQuantitaOrdinata(u"1"_s), "subito");
        QTest::qSleep(2);
        scarica();
        QTEST(HelperDisponibilita::getQuantitaOrdinata(u"1"_s), "dopoUnAggiornamento");
    }

    void theNextCompanyStartsAfresh()
    {
        Preferenze::setPreferenzaString(Definizioni::DISPONIBILITA_SEDE_TIPIDOCUMENTO, u"X,Y|OR,PR"_s);
        const auto articolo = salvaArticolo(u"A"_s);
        ordina(*articolo, 3, {}, u"C"_s, u"X"_s);
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(articolo->getId()), 0.0);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(articolo->getId()), 3.0); // no type chosen, every order
    }

    void sumsTheLinesOfAVariant()
    {
        const auto articolo = salvaArticolo(u"A"_s);
        ordina(*articolo, 2, u"S"_s);
        ordina(*articolo, 4, u"S"_s);
        ordina(*articolo, 2, u"M"_s);
        ordina(*articolo, 3, M::m(MCatalogo::OMAGGIO_VARIANTE));
        ordina(*salvaArticolo(u"B"_s), 9, u"S"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE righe SET quantitaomaggio = NULL, variante2 = NULL WHERE variante1 = 'M'"_s);

        ArticoloOrdinabile unita;
        unita.setId(articolo->getId());
        const auto ordinati = [&](const QString &variante1) {
            unita.setVariante1(variante1);
            return HelperDisponibilita::getQuantitaOrdinataVarianti(unita);
        };
        QCOMPARE(ordinati(u"S"_s), 6.0);
        QCOMPARE(ordinati(u"M"_s), 1.0);
        QCOMPARE(ordinati(u""_s), 3.0);
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(articolo->getId()), 10.0);
    }

    void takesOrdersOffTheStock_data()
    {
        QTest::addColumn<double>("scorta");
        QTest::addColumn<QString>("campo");
        QTest::addColumn<bool>("stimata");
        QTest::addColumn<double>("unita");
        QTest::addColumn<double>("tessera");
        QTest::newRow("enough") << 9.0 << u"disponibilita"_s << true << 2.0 << 2.0;
        QTest::newRow("too little") << 5.0 << u"disponibilita"_s << true << 0.0 << 0.0;
        QTest::newRow("as stored") << 5.0 << u"disponibilita"_s << false << 5.0 << 5.0;
        QTest::newRow("not managed") << -1.0 << u"disponibilita"_s << true << -1.0 << -1.0;
        QTest::newRow("a numeric field") << 5.0 << u"numerico1"_s << true << 3.0 << 3.0;
        QTest::newRow("the other one") << 5.0 << u"numerico2"_s << false << 20.0 << 20.0;
        QTest::newRow("no field") << 9.0 << u"altro"_s << true << 2.0 << -1.0;
    }
    void takesOrdersOffTheStock()
    {
        QFETCH(double, scorta);
        QFETCH(QString, campo);
        QFETCH(bool, stimata);
        const auto articolo = salvaArticolo(u"A"_s);
        ordina(*articolo, 7);
        PreferenzeStatiche::nascondiIndisponibiliCampo = campo;
        PreferenzeStatiche::isDisponibilitaStimata = stimata;
        const auto tessera = getTessera(u"A"_s);
        tessera->setDisponibilita(scorta);
        tessera->setNumerico1(10);
        tessera->setNumerico2(20);
        const auto unita = ArticoloOrdinabile::getFromImageDescriptor(*tessera);
        unita->setNumerico1(10);
        unita->setNumerico2(20);
        QTEST(tessera->getDisponibilita(), "tessera");
        QTEST(unita->getDisponibilita(), "unita");
        QCOMPARE(unita->clone()->getDisponibilita(), unita->getDisponibilita());
        PreferenzeStatiche::nascondiIndisponibiliCampo = u"disponibilita"_s;
    }
};

PROVA(HelperDisponibilitaTest);
#include "HelperDisponibilitaTest.moc"
