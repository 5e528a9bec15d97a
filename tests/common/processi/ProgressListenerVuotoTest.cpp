#include "Prova.h"

#include "common/processi/ProgressListenerVuoto.h"

using namespace Qt::StringLiterals;

class ProgressListenerVuotoTest : public QObject
{
    Q_OBJECT

    QStringList m_ricevuti;

    /// A receiver that writes down what reaches it.
    std::shared_ptr<ProgressListenerVuoto> registratore(bool azzera = false)
    {
        auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setAzzeraAutomaticamente(azzera);
        listener->setFunctionCompletato([this] { m_ricevuti << u"completato"_s; });
        listener->setFunctionErrore([this](const Errore &errore) { m_ricevuti << errore.messaggio(); });
        listener->setFunctionSetDati([this](const std::any &dati) { m_ricevuti << std::any_cast<QString>(dati); });
        listener->setFunctionInfo([this](const QString &riga) { m_ricevuti << riga; });
        listener->setFunctionPopupOk([this](const QString &messaggio) { m_ricevuti << messaggio; });
        listener->setFunctionPercentuale([this](uint valore) { m_ricevuti << QString::number(valore); });
        listener->setFunctionRichiedi([this](const QString &domanda, const ProgressListener::Risposta &risposta) {
            m_ricevuti << domanda;
            risposta(u"sei"_s);
        });
        return listener;
    }

private Q_SLOTS:
    void init() { m_ricevuti.clear(); }

    void dropsWhatHasNoFunction()
    {
        ProgressListenerVuoto listener;
        listener.errore(Errore(u"perso"_s));
        listener.setDati(1);
        bool risposta = true;
        listener.richiedi(u"Continuare?"_s, [&](const std::any &valore) { risposta = std::any_cast<bool>(valore); });
        QVERIFY(!risposta);
    }

    void takesOnlyTheFirstOutcomeWhenAsked()
    {
        const auto listener = registratore(true);
        listener->setFunctionCompletato({});
        listener->completato();
        listener->info(u"riga"_s);
        listener->setDati(u"dati"_s);
        listener->errore(Errore(u"tardi"_s));
        listener->setDati(u"ancora"_s);
        listener->info(u"riga"_s);
        QCOMPARE(m_ricevuti, QStringList({u"riga"_s, u"dati"_s, u"riga"_s}));
    }

    void forgetsAFunctionSetDuringItsOwnCall()
    {
        const auto listener = registratore(true);
        listener->setFunctionCompletato([&] { listener->setFunctionCompletato([this] { m_ricevuti << u"nuova"_s; }); });
        listener->completato();
        listener->completato();
        QVERIFY(m_ricevuti.isEmpty());
    }

    void keepsItsFunctionWhenItThrows()
    {
        const auto listener = registratore(true);
        listener->setFunctionCompletato([] { throw Errore(u"rotto"_s); });
        QVERIFY_THROWS_EXCEPTION(Errore, listener->completato());
        QVERIFY_THROWS_EXCEPTION(Errore, listener->completato());
        listener->errore(Errore(u"tardi"_s));
        QVERIFY(m_ricevuti.isEmpty());
    }

    void survivesAFunctionThatDropsIt()
    {
        auto listener = registratore(true);
        const auto altro = std::make_shared<int>(7);
        int letto = 0;
        listener->setFunctionCompletato([&listener, &letto, altro] {
            listener.reset();
            letto = *altro;
        });
        listener->completato();
        QCOMPARE(letto, 7);
        QVERIFY(!listener);
    }

    void forwardsToAnotherReceiver()
    {
        ProgressListenerVuoto listener;
        listener.setListenerSecondario(registratore());
        listener.setFunctionCompletato([this] { m_ricevuti << u"mio"_s; });

        listener.percentuale(40);
        listener.info(u"riga"_s);
        listener.popupOk(u"messaggio"_s);
        listener.richiedi(u"?Quanti"_s,
                          [this](const std::any &valore) { m_ricevuti << std::any_cast<QString>(valore); });
        listener.setDati(u"dati"_s);
        listener.errore(Errore(u"errore"_s));
        listener.completato();
        QCOMPARE(m_ricevuti, QStringList({u"40"_s, u"riga"_s, u"messaggio"_s, u"?Quanti"_s, u"sei"_s, u"dati"_s,
                                          u"errore"_s, u"mio"_s}));

        listener.setListenerSecondario({});
        listener.completato();
        listener.info(u"riga"_s);
        QCOMPARE(m_ricevuti.size(), 8);
    }
};

PROVA(ProgressListenerVuotoTest);
#include "ProgressListenerVuotoTest.moc"
