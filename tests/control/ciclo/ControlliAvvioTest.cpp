#include "control/ciclo/ControlliAvvio.h"
#include "common/dispositivo/PermessoMemoria.h"
#include "common/dispositivo/Properties.h"
#include "control/GestioneProva.h"
#include "control/ciclo/GestoreMessaggi.h"
#include "control/ordini/AntiCRASH.h"

#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

/// What the user is told and asked when the first home is shown.
class ControlliAvvioTest : public GestioneProva
{
    Q_OBJECT

    struct Schermi : PonteProva
    {
        void popupOk(QObject *, const QString &testo, int, const Seguito &dopo) override
        {
            mostrati += testo;
            seguito = dopo;
        }
        void popupSiNo(QObject *, const QString &testo, const RispostaSiNo &funzione) override
        {
            mostrati += testo;
            risposta = funzione;
        }
        void popupBivio(QObject *vista, const QString &testo, const RispostaSiNo &funzione) override
        {
            popupSiNo(vista, testo, funzione);
        }
        void mostraPopupSync(QObject *, const QString &testo) override { mostrati += testo; }
        void mostraViewOrdine(QObject *) override { mostrati += u"ordine"_s; }
        void aggiornaPulsanteOrdine() override { }

        Seguito seguito;
        RispostaSiNo risposta;
    };
    const std::shared_ptr<Schermi> m_schermi = std::make_shared<Schermi>();

    QString getMostrati() { return std::exchange(m_schermi->mostrati, {}).join(u'|'); }
    QString avvia()
    {
        ControlliAvvio::esegui();
        return getMostrati();
    }
    static void setOreFa(Chiave chiave, int ore)
    {
        Preferenze::setPreferenzaNumber(chiave, double(QDateTime::currentMSecsSinceEpoch() - ore * 3'600'000LL));
    }

private Q_SLOTS:
    void init()
    {
        apriAccount();
        PonteGUI::setInstance(m_schermi);
        Preferenze::setPreferenzaString(D::DESTINATARIO, u"ordini@acme.example"_s); // a company has set it up
    }

    void aDownloadIsProposed()
    {
        imposta(u"SYNC_INIZIALE_PROPONI=0 AVVISO_SYNC_VECCHIA=1"_s);
        QCOMPARE(avvia(), QString());
        imposta(u"SYNC_INIZIALE_PROPONI=1"_s);
        QCOMPARE(avvia(), M::m(T::SYNC_INIZIALE));
        QVERIFY(!PreferenzeStatiche::isImmaginiWorker);

        OrdineProva::articolo(u"A"_s, 1);
        setOreFa(D::ULTIMA_SYNC_RIUSCITA, 71);
        QCOMPARE(avvia(), QString());
        setOreFa(D::ULTIMA_SYNC_RIUSCITA, 73);
        QCOMPARE(avvia(), M::m(T::SYNC_DATI_NON_AGGIORNATI));
        QCOMPARE(avvia(), QString());
        setOreFa(D::AVVISO_SYNC_ULTIMO_AVVISO, 5);
        QCOMPARE(avvia(), M::m(T::SYNC_DATI_NON_AGGIORNATI));
        setOreFa(D::AVVISO_SYNC_ULTIMO_AVVISO, 5);
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        QCOMPARE(avvia(), QString());
    }

    void theProposalWaitsForThePermission()
    {
        using Stato = PermessoMemoria::Stato;
        imposta(u"SYNC_INIZIALE_PROPONI=1"_s);
        const auto ripristina = qScopeGuard([] { Properties::setInstance(std::make_shared<Properties>()); });
        const QScopedValueRollback sistema(Properties::testoSistema, {[] { return u"Android 13"_s; }});
        const QScopedValueRollback stato(PermessoMemoria::getStato, {[] { return Stato::Sconosciuto; }});
        const QScopedValueRollback richiesta(PermessoMemoria::richiedi,
                                             {[](const auto &risposta) { risposta(Stato::Negato); }});
        Properties::setInstance(std::make_shared<Properties>());
        QCOMPARE(avvia(), M::m(T::PERMISSION_SPIEGAZIONE));
        m_schermi->seguito();
        QCOMPARE(getMostrati(), M::m(T::SYNC_INIZIALE));
    }

    void aCrashCopyIsRecoveredOrPutAside()
    {
        Ordini::setOrdine(salvato());
        AntiCRASH::dopoAggiuntaRiga();
        const QString copia = Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE);
        Ordini::setOrdine(nullptr);
        Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE, u"<rotta"_s);
        QCOMPARE(avvia(), M::m(T::ANTICRASH_RECUPERA));
        m_schermi->risposta(true);
        QCOMPARE(getMostrati(), M::m(T::ANTICRASH_ERRORE));
        QVERIFY(AntiCRASH::isOrdinePresente());

        Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE, copia);
        m_schermi->risposta(true);
        QCOMPARE(getMostrati(), u"ordine"_s);
        QCOMPARE(Ordini::getOrdine()->getRighe(false).size(), 1);
        m_schermi->risposta(false);
        QCOMPARE(avvia(), QString());
        QVERIFY(AntiCRASH::getOrdineOld());
        Ordini::setOrdine(nullptr);
    }

    void anOrderThatGoesAgainIsWaitingToo()
    {
        const auto ordine = salvato([](Ordine &inviato) { inviato.setStato(u"I"_s); });
        QCOMPARE(avvia(), QString());
        ordine->setReinvia(true);
        ordine->salva();
        QCOMPARE(avvia(), M::m(T::AVVISO_ORDINI_INVIARE));
    }

    void theDaysVisits()
    {
        PreferenzeStatiche::isGiroVisite = true;
        const auto daVisitare = [](Soggetto &cliente) {
            cliente.setIntervalloVisita(7);
            cliente.setDataVisita(QDateTime::currentMSecsSinceEpoch() + 3'600'000);
        };
        OrdineProva::cliente(u"A"_s, daVisitare);
        QCOMPARE(avvia(), M::m(T::GIRO_VISITA_MESSAGGIO_AVVIO_1));
        OrdineProva::cliente(u"B"_s, daVisitare);
        QCOMPARE(avvia(), M::m(T::GIRO_VISITA_MESSAGGIO_AVVIO_PIU).replace("[num]"_L1, "2"_L1));
        QVERIFY(PreferenzeStatiche::isSoggettoEspanso);
    }

    void theStartMessage_data()
    {
        QTest::addColumn<QString>("regola");
        QTest::addColumn<QString>("attesi"); ///< at first, again, a day later, with a new text
        QTest::newRow("every start") << u"1a"_s << u"AAAB"_s;
        QTest::newRow("daily") << u"1g"_s << u"A-AB"_s;
        QTest::newRow("once") << u"1"_s << u"A--B"_s;
        QTest::newRow("no rule") << QString() << u"----"_s;
    }
    void theStartMessage()
    {
        QFETCH(QString, regola);
        imposta(u"MESSAGGIO_TESTO=A MESSAGGIO_INTERVALLO="_s + regola);
        const auto chiedi = [] { return GestoreMessaggi::getMessaggio().leftJustified(1, u'-'); };
        QString mostrati = chiedi();
        mostrati += chiedi();
        setOreFa(D::MESSAGGIO_ULTIMOTS, 25);
        mostrati += chiedi();
        imposta(u"MESSAGGIO_TESTO=B"_s);
        mostrati += chiedi();
        QTEST(mostrati, "attesi");
    }
};

PROVA(ControlliAvvioTest);
#include "ControlliAvvioTest.moc"
