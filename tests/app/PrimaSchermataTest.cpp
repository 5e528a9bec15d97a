#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ServizioEsempio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "views/FinestraProva.h"
#include "views/PopupProva.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

/// The whole application in its window: its start, and an agent's first download.
class PrimaSchermataTest : public QObject
{
    Q_OBJECT

    ServizioEsempio m_servizio;
    std::unique_ptr<FinestraProva> f;
    StackScreenNavigatorCatalogo &m_navigatore = StackScreenNavigatorCatalogo::getInstance();

    static bool attendi(const std::function<bool()> &condizione) { return QTest::qWaitFor(condizione, 120'000); }
    QVariant leggi(const QString &nome, const char *proprieta) const
    {
        const QQuickItem *voce = f->trova(nome);
        return voce ? voce->property(proprieta) : QVariant();
    }

private Q_SLOTS:
    void initTestCase()
    {
        installa(m_servizio.getInstallazione());
        m_servizio.impostazioniLogin = {{u"LOGIN_TIMEOUT"_s, u"600000"_s}};
        OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
        ResolverCatalogo::getInstance().apriSeChiuso();
        Preferenze::setPreferenzaNumber(D::LOGIN_TIMEOUT, 600'000);
        f = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowExposed(f->finestra));
    }

    void theChecksRunOnce()
    {
        OrdineProva::imposta(u"MESSAGGIO_TESTO=Buongiorno MESSAGGIO_INTERVALLO=1a"_s);
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        for (int i = 0; i < 2; ++i) {
            const auto ordine = OrdineProva::ordine({OrdineProva::riga(articolo, 1)});
            ordine->setStato(D::ORDINE_STATO_COMPLETATO);
            ordine->salva();
        }
        Ordini::setOrdine(OrdineProva::ordine({OrdineProva::riga(articolo, 1)}));
        AntiCRASH::dopoAggiuntaRiga();
        const QString copia = Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE);
        Ordini::setOrdine(nullptr);
        Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE, copia);

        m_navigatore.avvia(u"homeView"_s);
        const auto getDomanda = [] {
            const Popup *popup = GestorePopup::getInstance().getUltimo();
            return popup && !popup->isChiuso() ? popup->property("text").toString() : QString();
        };
        QVERIFY(attendi([&] { return !getDomanda().isEmpty(); }));
        QCOMPARE(getDomanda(), M::m(MCatalogo::AVVISO_ORDINI_INVIARE));
        QVERIFY(f->toccaAppena(u"ok"_s));
        QVERIFY(attendi([&] { return getDomanda() == M::m(MCatalogo::ANTICRASH_RECUPERA); }));
        QVERIFY(attendi([&] { return f->isInRiposo(); }));
        m_navigatore.indietro(); // once too often for the reminder, it must not throw the order away
        QCOMPARE(getDomanda(), M::m(MCatalogo::ANTICRASH_RECUPERA));
        QVERIFY(f->toccaAppena(u"no"_s));

        QVERIFY(f->toccaAppena(u"goSync"_s));
        QVERIFY(f->toccaAppena(u"indietro"_s));
        QVERIFY(attendi([&] { return f->isInRiposo(); }));
        QCOMPARE(m_navigatore.getActiveScreenID(), u"homeView"_s);
        QCOMPARE(leggiPopup(), QStringList());
    }

    void logInUpdateAndOpenTheCatalogue()
    {
        QVERIFY(f->toccaAppena(u"goLogin"_s));
        QVERIFY(f->toccaAppena(u"aggiungi"_s));
        QVERIFY(attendi([&] { return f->getFuoco() == "nome"_L1; }));
        QVERIFY(f->toccaAppena(u"password"_s)); // the popup is still fading in, and must leave him there
        QTest::qWait(500);
        f->scrivi(ServizioEsempio::PASSWORD);
        QVERIFY(f->toccaAppena(u"nome"_s));
        f->scrivi(ServizioEsempio::LOGIN);
        QVERIFY(f->toccaAppena(u"accedi"_s));
        QVERIFY(f->toccaAppena(u"ok"_s));
        QVERIFY(f->toccaAppena(u"indietro"_s));

        QVERIFY(f->toccaAppena(u"goSync"_s));
        QCOMPARE(leggi(u"ultimaSync"_s, "text").toString(), M::m(MCatalogo::SYNC_MAI));
        QVERIFY(f->toccaAppena(u"sincronizza"_s));
        QVERIFY(!f->trova(u"sincronizza"_s)->isEnabled());
        QVERIFY(attendi([&] { return f->trova(u"sincronizza"_s)->isEnabled(); }));
        QCOMPARE(leggi(u"anelloCatalogo"_s, "percentuale").toInt(), 100);
        const QStringList righe =
            leggi(u"messaggi"_s, "righe").toStringList(); // the pictures may have had a word since
        QVERIFY2(righe.join(u'\n').contains(M::m(MCatalogo::SYNC_COMPLETATA_IN)), qPrintable(righe.join(u'|')));
        QCOMPARE(leggi(u"messaggio0"_s, "text").toString(), righe.first());
        QVERIFY(leggi(u"ultimaSync"_s, "text").toString().startsWith(M::m(MCatalogo::SYNC_ULTIMA_SYNC)));
        if (GestorePopup::getInstance().getUltimo()) // the pictures are still on their way
            QVERIFY(f->toccaAppena(u"ok"_s));
        QVERIFY(attendi([&] { return leggi(u"anelloImmagini"_s, "percentuale").toInt() == 100; }));

        QVERIFY(f->toccaAppena(u"indietro"_s));
        QVERIFY(f->toccaAppena(u"goArticoli"_s));
        QVERIFY(attendi([&] { return f->isInRiposo() && m_navigatore.getActiveScreenID() == "articoliView"_L1; }));
        QVERIFY(contaRighe(u"articoli"_s) > 100);
    }

    void cleanupTestCase() { f.reset(); }
};

PROVA(PrimaSchermataTest);
#include "PrimaSchermataTest.moc"
