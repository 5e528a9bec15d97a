#include "views/clienti/SoggettoItemRenderer.h"
#include "Prova.h"
#include "common/HelperDate.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/clienti/Clienti.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using T = MCatalogo;

/// A customer's row with its visits. Every question is answered as on the screen.
class SoggettoItemRendererTest : public QObject
{
    Q_OBJECT

    const qint64 m_visita = QDateTime(QDate::currentDate().addDays(4), QTime(9, 0)).toMSecsSinceEpoch();

    static std::shared_ptr<SoggettoItemRenderer> apri(qint64 visita, int intervallo)
    {
        const auto cliente = std::make_shared<Soggetto>();
        cliente->setDenominazione(u"èlite"_s);
        cliente->setDataVisita(visita);
        cliente->setIntervalloVisita(intervallo);
        cliente->salva();
        const auto riga = std::make_shared<SoggettoItemRenderer>();
        riga->setSoggetto(cliente);
        return riga;
    }
    static Popup *ultimo() { return GestorePopup::getInstance().getUltimo(); }

    /// Answers one popup after the other: "s", "n", or the text of a note. Returns the questions.
    static QStringList rispondi(const QStringList &risposte)
    {
        QStringList domande;
        for (const QString &risposta : risposte) {
            Popup *popup = ultimo();
            if (!popup)
                return domande += u"no popup"_s;
            domande += popup->property("text").toString();
            if (auto *siNo = qobject_cast<PopupSiNo *>(popup))
                siNo->triggered(risposta == "s"_L1);
            else if (auto *nota = qobject_cast<PopupInput *>(popup))
                nota->ok(risposta);
            else
                popup->close();
            const QPointer<Popup> chiuso(popup);
            [&] { QTRY_VERIFY(!chiuso); }();
        }
        if (ultimo())
            domande += u"and another popup"_s;
        return domande;
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
    }
    void init()
    {
        apriCatalogoNuovo();
        PreferenzeStatiche::isGiroVisite = true;
        PreferenzeStatiche::isSoggettoNotaVisita = true;
    }

    void marksWhoIsOverdue()
    {
        const auto riga = apri(0, 0);
        QCOMPARE(riga->property("iniziale").toString(), u"È"_s);
        QVERIFY(!riga->property("isScaduto").toBool());
        const auto sospeso = std::make_shared<Sospeso>();
        sospeso->setImporto(100);
        sospeso->setDataScadenza(QDateTime::currentMSecsSinceEpoch() - HelperDate::MILLISECONDS_PER_DAY);
        riga->getSoggetto()->setSospesi({sospeso});
        riga->getSoggetto()->salva();
        for (const bool isColore : {true, false}) {
            PreferenzeStatiche::isColoreSospesiClienti = isColore;
            riga->setSoggetto(Clienti::getFromId(riga->getSoggetto()->getId()));
            QCOMPARE(riga->property("isScaduto").toBool(), isColore);
        }
    }

    void aVisitLeadsToTheNext_data()
    {
        QTest::addColumn<bool>("isData");
        QTest::addColumn<int>("intervallo");
        QTest::addColumn<QString>("risposte");
        QTest::addColumn<int>("giorni"); ///< from the visit to the next one, -1 for none
        QTest::addColumn<QString>("nota"); ///< of the visit recorded, "-" for none
        QTest::newRow("a week later") << true << 7 << u"s,ok"_s << 7 << u"ok"_s;
        QTest::newRow("not a week later") << true << 7 << u"n,ok"_s << 0 << u"ok"_s;
        QTest::newRow("the appointment is over") << true << 0 << u"s"_s << -1 << u"-"_s;
        QTest::newRow("the appointment stays") << true << 0 << u"n"_s << 0 << u"-"_s;
        QTest::newRow("never planned") << false << 0 << u"ok"_s << -1 << u"ok"_s;
        QTest::newRow("nothing to note") << false << 0 << u",s"_s << -1 << u""_s;
        QTest::newRow("no visit after all") << false << 0 << u",n"_s << -1 << u"-"_s;
    }
    void aVisitLeadsToTheNext()
    {
        QFETCH(bool, isData);
        QFETCH(int, intervallo);
        QFETCH(QString, risposte);
        QFETCH(int, giorni);
        QFETCH(QString, nota);
        const auto riga = apri(isData ? m_visita : 0, intervallo);
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_CFPI, true); // which he lacks
        riga->visitato();
        const QStringList domande = rispondi(risposte.split(u','));
        QCOMPARE(domande.size(), risposte.count(u',') + 1);
        const QDateTime prossima = QDateTime::fromMSecsSinceEpoch(m_visita).addDays(giorni);
        if (intervallo > 0) {
            QVERIFY(domande.first().endsWith(
                HelperDate::getGiornoSettimana(QDateTime::fromMSecsSinceEpoch(m_visita).date().dayOfWeek() % 7) + u' '
                + HelperDate::getDMY(m_visita + 7 * HelperDate::MILLISECONDS_PER_DAY) + u'?'));
        }
        const auto salvato = Clienti::getFromId(riga->getSoggetto()->getId());
        QCOMPARE(salvato->getDataVisita(), giorni < 0 ? 0 : prossima.toMSecsSinceEpoch());
        const ListaDi<Visita> visite = Visita::getVisite(salvato.get());
        QCOMPARE(visite.size(), nota == "-"_L1 ? 0 : 1);
        if (!visite.isEmpty()) {
            QCOMPARE(visite.first()->getNote(), nota);
            QCOMPARE(visite.first()->getAcconto(), 0);
            QCOMPARE(riga->property("notaVisita").toString(), nota);
        }
    }

    void aDateThatCannotBeSavedIsNotShown()
    {
        const auto riga = apri(m_visita, 7);
        const QString prima = riga->property("dataVisita").toString();
        QVERIFY(prima.endsWith(HelperDate::getDMYHM(m_visita)));
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"CREATE TRIGGER guasto BEFORE UPDATE ON soggetti BEGIN SELECT RAISE(ABORT, 'full'); END"_s);
        riga->visitato();
        const QStringList domande = rispondi({u"s"_s, u""_s, u"ok"_s});
        QVERIFY2(domande.at(1).contains(u"full"_s), qPrintable(domande.at(1)));
        QCOMPARE(riga->property("dataVisita").toString(), prima);
        QCOMPARE(riga->property("notaVisita").toString(), u"ok"_s);
    }

    /// A download goes on while its customers are in view.
    void whatADownloadBroughtStays()
    {
        const auto riga = apri(m_visita, 7);
        const QString id = riga->getSoggetto()->getId();
        QSignalSpy eliminati(riga.get(), &SoggettoItemRenderer::eliminaSoggetto);
        const auto nuovo = Clienti::getFromId(id);
        nuovo->setTelefono(u"0832 1234"_s);
        nuovo->salva();
        riga->visitato();
        rispondi({u"s"_s, u"ok"_s});
        QCOMPARE(Clienti::getFromId(id)->getTelefono(), u"0832 1234"_s);
        QVERIFY(Clienti::getFromId(id)->getDataVisita() > m_visita);

        nuovo->elimina();
        riga->visitato();
        rispondi({u"s"_s, u"ok"_s});
        QVERIFY(Clienti::getFromId(id)->isNascosto()); // his visit is still to be sent
        QCOMPARE(contaRighe(u"visite"_s), 1U);
        QCOMPARE(eliminati.value(0).value(0).toString(), id);
    }

    void aNoteThatCannotBeSavedIsNotLost()
    {
        const auto riga = apri(0, 0);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"CREATE TRIGGER guasto BEFORE INSERT ON visite BEGIN SELECT RAISE(ABORT, 'full'); END"_s);
        riga->visitato();
        rispondi({u"torno lunedì"_s, u""_s}); // the message is read
        QCOMPARE(ultimo()->property("defaultText").toString(), u"torno lunedì"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"DROP TRIGGER guasto"_s);
        rispondi({u"torno lunedì"_s});
        QCOMPARE(riga->property("notaVisita").toString(), u"torno lunedì"_s);
    }

    void aReminderNeedsAVisit()
    {
        const auto riga = apri(0, 0);
        riga->cambiaNotifica(nullptr);
        QCOMPARE(rispondi({u""_s}), QStringList{M::m(T::CLIENTI_DATA_APPUNTAMENTO_ASSENTE)});
        QVERIFY(riga->property("dataVisita").toString().endsWith(M::m(T::CLIENTI_NON_IMPOSTATA)));
        const auto scegli = [] {
            Popup *popup = ultimo();
            qobject_cast<PopupDataSiNo *>(popup)->ok();
            delete popup;
        };
        riga->cambiaData(nullptr);
        scegli();
        QVERIFY(Clienti::getFromId(riga->getSoggetto()->getId())->getDataVisita() > 0);
        riga->cambiaNotifica(nullptr);
        scegli();
        QVERIFY(riga->property("isNotifica").toBool());
        // It is not stored, and yet the list keeps it when it is loaded again.
        riga->setSoggetto(Clienti::getFromId(riga->getSoggetto()->getId()));
        QVERIFY(riga->property("isNotifica").toBool());
        riga->getSoggetto()->setDataVisita(0);
        riga->getSoggetto()->salva();
        riga->setSoggetto(Clienti::getFromId(riga->getSoggetto()->getId()));
        QVERIFY(!riga->property("isNotifica").toBool());
    }

    void theMenuDeletesAndNotes()
    {
        const auto riga = apri(0, 0);
        const QString id = riga->getSoggetto()->getId();
        QSignalSpy eliminati(riga.get(), &SoggettoItemRenderer::eliminaSoggetto);
        const auto scegli = [&](int voce, const QStringList &risposte) {
            riga->apriMenu(riga.get());
            auto *menu = qobject_cast<ListaFumetto *>(ultimo());
            Q_EMIT menu->scelta(voce);
            delete menu;
            rispondi(risposte);
        };
        scegli(1, {u"chiuso il lunedì"_s});
        scegli(1, {u"chiuso il lunedì"_s}); // unchanged
        scegli(1, {u""_s, u"n"_s}); // emptied, but not meant
        QCOMPARE(contaRighe(u"visite"_s), 1U);
        scegli(0, {u"n"_s});
        QVERIFY(Clienti::getFromId(id) && eliminati.isEmpty());
        scegli(0, {u"s"_s});
        QVERIFY(Clienti::getFromId(id)->isNascosto()); // his visit is still to be sent
        QCOMPARE(eliminati.value(0).value(0).toString(), id);
    }
};

PROVA(SoggettoItemRendererTest);
#include "SoggettoItemRendererTest.moc"
