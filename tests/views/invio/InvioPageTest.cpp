#include "Prova.h"
#include "control/account/TrasferimentoInCorso.h"
#include "invio/BancoInvio.h"
#include "views/FinestraProva.h"
#include "views/PopupProva.h"
#include "views/SchermataProva.h"
#include "views/invio/InvioView.h"
#include "views/invio/InvioView2.h"
#include "views/invio/ScaricaStoricoView.h"

using namespace Qt::StringLiterals;
using T = MCatalogo;

/// The screens of sending, against the company's service.
class InvioPageTest : public QObject
{
    Q_OBJECT

    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

    void apri(const QString &evento)
    {
        navigatore.avvia(u"homeView"_s);
        SchermataProva::attiva()->vai(evento);
    }
    /// What the next popup says. It is closed as its user would.
    static QStringList attendiPopup()
    {
        const GestorePopup &gestore = GestorePopup::getInstance();
        if (!QTest::qWaitFor([&gestore] { return gestore.getUltimo() && !gestore.getUltimo()->isChiuso(); }, 60'000))
            return {};
        const QString testo = gestore.getUltimo()->property("text").toString();
        gestore.getUltimo()->close();
        return {testo};
    }

private Q_SLOTS:
    void initTestCase() { SchermataProva::sostituisci("CatalogoHomeView"); }
    void cleanup() { leggiPopup(); }

    void whatIsTickedGoesAndAFailureBringsTheRestBack()
    {
        BancoInvio banco;
        banco.ordini(4);
        banco.setGestore(banco.ORDINI, [&banco](const auto &) -> ServerProva::Risposta {
            return {.corpo = banco.ACCETTATO, .stato = banco.getPostati().size() == 2 ? 500 : 200};
        });
        FinestraProva finestra;
        apri(u"goInvio2"_s);
        QVERIFY(finestra.toccaAppena(u"riga0"_s) && finestra.toccaAppena(u"spunta1"_s)
                && finestra.toccaAppena(u"riga1"_s));
        QVERIFY(!finestra.trova(u"spunta0"_s)->property("checked").toBool());
        QVERIFY(finestra.trova(u"spunta1"_s)->property("checked").toBool());
        QVERIFY(finestra.toccaAppena(u"invia"_s) && finestra.toccaAppena(u"ok"_s));
        QCOMPARE(banco.getStati(), u"CICC"_s);

        QVERIFY(finestra.toccaAppena(u"invia"_s));
        QTRY_VERIFY(finestra.trova(u"completato"_s));
        QCOMPARE(banco.getNumeriPostati(), u"2 3 3 4"_s); // what he left out waits on
        QVERIFY(!finestra.trova(u"invia"_s)->isEnabled());
        QVERIFY(finestra.toccaAppena(u"registro"_s));
        QTRY_VERIFY(finestra.trova(u"messaggi"_s));
        QVERIFY(finestra.trova(u"messaggi"_s)
                    ->property("text")
                    .toString()
                    .startsWith(M::m(T::GESTOREINVIO2_OPERAZIONE_COMPLETATA)));
        QVERIFY(finestra.toccaAppena(u"chiudi"_s));
    }

    void anImpatientUserSendsEachOrderOnce()
    {
        BancoInvio banco(u"INVIO_AUTOMATICO_SALVATAGGIO=1"_s);
        banco.ordini(3);
        const auto ultimo = banco.ordine();
        {
            InvioView2 lasciata;
            lasciata.inizializza();
            lasciata.invia();
            lasciata.invia();
        }
        InvioView2 vista;
        vista.inizializza();
        Ordini::inviaOrdineNascosto(nullptr, ultimo);
        vista.invia();
        QTRY_VERIFY(!TrasferimentoInCorso::isAttivo());
        QCOMPARE(vista.getFase(), InvioView2::Completato);
        QCOMPARE(banco.ponte->mostrati, QStringList{M::m(T::INVIO_COMPLETATO)});
        QStringList numeri = banco.getNumeriPostati().split(u' ');
        numeri.sort();
        QCOMPARE(numeri.join(u' '), u"1 2 3 4"_s);
    }

    void aFailureIsToldAlsoAfterLeaving()
    {
        BancoInvio banco(u"DestinatarioPredefinito= DESTINATARIO_INIZIALE=x"_s);
        banco.ordine();
        auto vista = std::make_unique<InvioView2>();
        vista->inizializza();
        vista->invia();
        vista.reset();
        QCOMPARE(attendiPopup(), QStringList{M::m(T::INVIO_ERRORE) + ": "_L1 + M::m(T::HTTP2_DESTINATARIO_MANCANTE)});
    }

    void withoutACompanyTheFourthPressSends()
    {
        BancoInvio banco(u"DESTINATARIO_INIZIALE=ordini@ditta.example"_s);
        for (int volta = 1; volta <= 4; ++volta) {
            InvioView2 vista;
            vista.inizializza();
            vista.invia();
            QCOMPARE(leggiPopup().filter(u"ordini@ditta.example"_s).size(), volta < 4 ? 1 : 0);
            QCOMPARE(vista.isInviabile(), volta < 4);
        }
        QTRY_VERIFY(!TrasferimentoInCorso::isAttivo());
    }

    void missingGoodsStopOrOnlyWarn()
    {
        for (const bool isAvviso : {false, true}) {
            BancoInvio banco(isAvviso ? u"INVIO_AVVISA_DISPONIBILITA=1"_s : u"INVIO_RICHIEDI_DISPONIBILITA=1"_s);
            banco.ordine();
            InvioView2 vista;
            vista.inizializza();
            QVERIFY(!vista.isInviabile());
            QCOMPARE(attendiPopup(), vista.getMessaggi());
            QCOMPARE(vista.isInviabile(), isAvviso);
        }
    }

    void theOlderScreenSendsAll()
    {
        BancoInvio banco(u"CONSERVAZIONE_ORDINI=1"_s);
        banco.ordine([](Ordine &o) { o.setStato(u"I"_s); });
        banco.ordini(16);
        FinestraProva finestra;
        apri(u"goInvio"_s);
        auto &vista = *qobject_cast<InvioView *>(navigatore.getActiveView());
        QCOMPARE(vista.getNumeroOrdini(), QString(M::m(T::INVIO_CI_SONO) + " 16"_L1));
        QVERIFY(finestra.toccaAppena(u"impostazioni"_s) && finestra.toccaAppena(u"cloud"_s));
        QVERIFY(GestorePopup::getInstance().indietro());
        QTRY_VERIFY(!finestra.trova(u"cloud"_s));

        banco.setGuasto(banco.ORDINI, ServerProva::Guasto::ErroreServer);
        QVERIFY(finestra.toccaAppena(u"invia"_s) && finestra.toccaAppena(u"ok"_s));
        QVERIFY(vista.getMessaggi().first().endsWith("500"_L1));
        banco.setGuasto(banco.ORDINI, ServerProva::Guasto::Nessuno);
        QVERIFY(finestra.toccaAppena(u"invia"_s));
        QTRY_COMPARE(vista.getMessaggi().first(), M::m(T::INVIO_COMPLETATO));
        QCOMPARE(vista.getMessaggi().size(), 31);
        QCOMPARE(vista.getNumeroOrdini(), u""_s);
        QCOMPARE(banco.getStati(), QString(u'I' + QString(16, u'i')));
    }

    void sentDocumentsComeBack()
    {
        BancoInvio banco;
        FinestraProva finestra;
        navigatore.avvia(u"storicoView"_s);
        auto &vista = *qobject_cast<ScaricaStoricoView *>(navigatore.getActiveView());
        vista.cerca();
        QCOMPARE(attendiPopup(), QStringList{M::m(T::STORICO_NESSUN_DOCUMENTO_UTENTE)});

        ListaDi<Ordine> ordini{banco.ordine(), banco.ordine(), banco.ordine()};
        ordini += banco.ordine([](Ordine &o) { o.setData(o.getData() - 40 * 86'400'000LL); });
        QCOMPARE(banco.invia(), u""_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM ordini"_s);

        QVERIFY(finestra.toccaAppena(u"cerca"_s));
        QTRY_COMPARE(vista.getDocumenti()->rowCount(), 4);
        QCOMPARE(vista.getDocumenti()->index(0, 0).data(RigheStorico::Titolo).toString(), u"OR 1 5 Marzo 2026"_s);
        vista.scarica();
        QCOMPARE(attendiPopup(), QStringList{M::m(T::STORICO_NESSUNA_SELEZIONE)});
        QVERIFY(finestra.toccaAppena(u"riga0"_s) && finestra.toccaAppena(u"riga2"_s)
                && finestra.toccaAppena(u"rinumera"_s));
        vista.scarica();
        vista.scarica();
        QCOMPARE(attendiPopup(), QStringList{M::m(T::STORICO_OK)});
        QCOMPARE(banco.getStati(), u"ii"_s);

        QVERIFY(finestra.toccaAppena(u"agente"_s));
        finestra.scrivi(u"a02"_s);
        QCOMPARE(vista.getDocumenti()->rowCount(), 0);
        QVERIFY(finestra.toccaAppena(u"annullaAgente"_s));
        QCOMPARE(finestra.trova(u"agente"_s)->property("text").toString(), u""_s);
        QCOMPARE(finestra.getFuoco(), u"agente"_s);
        QVERIFY(finestra.toccaAppena(u"dataFine"_s));
        QVERIFY(vista.getCampoAperto() && GestorePopup::getInstance().indietro());
        QTRY_VERIFY(!vista.getDataFine().isEmpty());
        finestra.premi(Qt::Key_Return);
        QVERIFY(vista.getCampoAperto() && GestorePopup::getInstance().indietro());
        QVERIFY(finestra.toccaAppena(u"annullaDate"_s));
        QCOMPARE(finestra.getFuoco(), u"dataInizio"_s);
        QCOMPARE(vista.getDocumenti()->rowCount(), 4);
    }

    void datesIncludeTheirDays()
    {
        BancoInvio banco;
        const qint64 giorno = 86'400'000, data = banco.ordine()->getData();
        RigheStorico righe;
        righe.setDocumenti({{banco.ordine([&](Ordine &o) { o.setData(data - giorno); }), true},
                            {banco.ordine(), true},
                            {banco.ordine([&](Ordine &o) { o.setData(data + giorno); }), true}});
        righe.setFiltro({data + 1000, data - 9000, u"a01"_s});
        QCOMPARE(righe.getIdScelti().size(), 1);
    }
};

PROVA(InvioPageTest);
#include "InvioPageTest.moc"
