#include "control/GestioneProva.h"

#include "DiscoPieno.h"
#include "control/ordini/TentataVendita.h"

using namespace Qt::StringLiterals;

class TentataVenditaTest : public GestioneProva
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        apriAccount();
        imposta(u"TENTATA_VENDITA_ABILITATA=1 TENTATA_VENDITA_CHIUDI_GIORNATA=1 TENTATA_VENDITA_GIORNATA_ATTIVA=G1"_s);
    }

    void theDayClosesOnlyAtTheEndOfTheDialogue_data()
    {
        QTest::addColumn<QString>("invio"); // how the sending of what waits ends; "": nothing waits
        QTest::addColumn<QString>("risposte");
        QTest::addColumn<QString>("esito");
        const QString chiusa = M::m(T::TENTATA_VENDITA_CHIUSURA_OK) + u"|ok"_s;
        QTest::newRow("nothing waits") << u""_s << u"y"_s << chiusa;
        QTest::newRow("sent first") << u"ok"_s << u"yy"_s << chiusa;
        QTest::newRow("not sent") << u"ok"_s << u"n"_s << rifiuto(T::TENTATA_VENDITA_INVII_ERRORE);
        QTest::newRow("the sending fails") << u"rete"_s << u"y"_s << u"! rete"_s;
        QTest::newRow("not confirmed") << u""_s << u"n"_s << u""_s;
    }
    void theDayClosesOnlyAtTheEndOfTheDialogue()
    {
        QFETCH(QString, invio);
        QFETCH(QString, risposte);
        salvato(invio.isEmpty() ? u"I"_s : u"C"_s);
        GanciCatalogo::get().inviaOggetti = [&](const ListaDi<DBObject> &, const ProgressListenerPtr &listener) {
            invio == u"ok" ? listener->completato() : listener->errore(Errore(invio));
        };
        qsizetype domande = 0;
        TentataVendita::chiudiGiornata(
            ascolta().richiedi([&](const QString &, const ProgressListener::Risposta &risposta) {
                risposta(risposte.mid(domande++, 1) == u"y");
            }));
        QCOMPARE(domande, risposte.size());
        QTEST(m_esiti.join(u'|'), "esito");
        QCOMPARE(Ordini::isOrdinePossibile(), m_esiti.contains(u"ok"_s) ? M::m(T::TENTATA_VENDITA_BLOCCATA) : u""_s);
    }

    void aClosingThatTheDiskRefusesLeavesTheDayOpen()
    {
        const auto chiudi = [this] {
            TentataVendita::chiudiGiornata(
                ascolta().richiedi([](const QString &domanda, const ProgressListener::Risposta &risposta) {
                    risposta(domanda == M::m(T::TENTATA_VENDITA_CONFERMA_CHIUSURA));
                }));
        };
        {
            const DiscoPieno pieno;
            chiudi();
        }
        QCOMPARE(m_esiti, QStringList{u"! "_s + M::m(M::IMPOSTAZIONI_SENZA_SPAZIO)});
        QVERIFY(TentataVendita::isGiornataChiudibile());
        chiudi();
        QVERIFY(!TentataVendita::isOrdinePossibile());
    }

    void aDayHasOnlyItsOwnDocuments()
    {
        salvato();
        imposta(u"TENTATA_VENDITA_GIORNATA_ATTIVA=G_"_s);
        TentataVendita::stampaDocumentiGiornata(ascolta());
        TentataVendita::stampaIncassiGiornata(ascolta());
        imposta(u"TENTATA_VENDITA_GIORNATA_ATTIVA="_s);
        TentataVendita::stampaDocumentiGiornata(ascolta());
        QCOMPARE(m_esiti, (QStringList{u"! Nessun documento per la giornata G_"_s,
                                       u"! Nessuna visita o incasso per la giornata G_"_s,
                                       u"! Nessun identificativo giornata"_s}));
        QVERIFY(!TentataVendita::isOrdinePossibile());
        imposta(u"TENTATA_VENDITA_ABILITATA=0"_s);
        QVERIFY(TentataVendita::isOrdinePossibile());
    }
};

PROVA(TentataVenditaTest);
#include "TentataVenditaTest.moc"
