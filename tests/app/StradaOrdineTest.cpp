#include "AziendaEsempio.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ServizioEsempio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/Modalita.h"
#include "control/ciclo/ControlliAvvio.h"
#include "control/ordini/Ordini.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "themes/ZelvoTheme.h"
#include "views/FinestraProva.h"
#include "views/ordine/OrdineView.h"

#include <QDir>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>

using namespace Qt::StringLiterals;

/// The main road, by the fingers of an agent of the example company: customer, articles, total, signature, sending.
class StradaOrdineTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServizioEsempio> m_servizio;
    std::unique_ptr<FinestraProva> m_finestra;
    QPointingDevice *m_dito = QTest::createTouchDevice();
    StackScreenNavigatorCatalogo &m_navigatore = StackScreenNavigatorCatalogo::getInstance();

    /// A step that fails ends the test.
    void attendi(const QString &cosa, const std::function<bool()> &condizione) const
    {
        if (QTest::qWaitFor(condizione, 60'000))
            return;
        const Popup *popup = GestorePopup::getInstance().getUltimo();
        qFatal("No %s on %s. %s", qPrintable(cosa), qPrintable(m_navigatore.getActiveScreenID()),
               popup ? qPrintable(popup->getPagina().fileName() + u' ' + popup->property("text").toString()) : "");
    }
    void attendiSchermata(const QString &id) const
    {
        attendi(id, [&] {
            return m_navigatore.getActiveScreenID() == id && !GestorePopup::getInstance().getUltimo()
                   && m_finestra->isInRiposo();
        });
    }
    QQuickItem *trova(const QString &nome) const
    {
        attendi(nome, [&] {
            const QQuickItem *voce = m_finestra->trova(nome);
            return voce && voce->isEnabled() && m_finestra->isInRiposo();
        });
        QQuickItem *voce = m_finestra->trova(nome);
        for (QQuickItem *attorno = voce; attorno; attorno = attorno->parentItem()) {
            if (attorno->metaObject()->indexOfMethod("porta(QQuickItem*)") >= 0)
                QMetaObject::invokeMethod(attorno, "porta", Q_ARG(QQuickItem *, voce));
        }
        m_finestra->finestra->grabWindow(); // lays out what has just come
        return voce;
    }
    /// Through these places of an item, as parts of its width and height.
    void passaIlDito(const QString &nome, const QList<QPointF> &parti) const
    {
        const QQuickItem *voce = trova(nome);
        QList<QPoint> punti;
        for (const QPointF &parte : parti)
            punti += voce->mapToScene({voce->width() * parte.x(), voce->height() * parte.y()}).toPoint();
        QTest::touchEvent(m_finestra->finestra, m_dito).press(0, punti.first());
        for (const QPoint &punto : punti.mid(1))
            QTest::touchEvent(m_finestra->finestra, m_dito).move(0, punto);
        QTest::touchEvent(m_finestra->finestra, m_dito).release(0, punti.last());
    }
    void tocca(const QString &nome) const { passaIlDito(nome, {{0.5, 0.6}}); }

    void cerca(const QString &codice) const
    {
        if (m_finestra->trova(u"svuota"_s))
            tocca(u"svuota"_s);
        tocca(u"testoRicerca"_s);
        m_finestra->scrivi(codice);
        m_finestra->premi(Qt::Key_Return);
        attendi(codice, [&] {
            const QQuickItem *primo = m_finestra->trova(u"codice"_s);
            return primo && primo->property("text").toString().contains(codice) && !m_finestra->trova(u"tessera1"_s);
        });
    }
    void premiPiu(const QString &codice) const
    {
        cerca(codice);
        tocca(u"piu"_s);
    }
    QString getTotaleDelModulo() const { return trova(u"totIvato"_s)->property("valore").toString().section(u' ', 1); }

    void apriFinestra(QSize lati, const QString &home)
    {
        m_finestra.reset();
        ZelvoTheme::setInstance(std::make_unique<ZelvoTheme>(std::min(lati.width(), lati.height()) >= 600));
        m_finestra = std::make_unique<FinestraProva>();
        m_finestra->finestra->resize(lati);
        QVERIFY(QTest::qWaitForWindowExposed(m_finestra->finestra));
        PagineProva::accelera(10);
        m_navigatore.avvia(home);
        attendi(home, [&] {
            m_finestra->finestra->grabWindow();
            return OperazioniPianificateZelvoCatalog::getInstance().getNavigator() == m_navigatore.getActiveView();
        });
    }

    void riempiCella(const QString &cella) const
    {
        for (const QString &tasto : {cella, u"quantitaPiu"_s, u"ok"_s})
            tocca(tasto);
    }
    /// One from the grid of sizes, one by its plus alone, one from its own page.
    void scegliTreArticoli() const
    {
        tocca(u"aggiungiButton"_s);
        attendiSchermata(u"articoliView"_s);
        premiPiu(u"UO001"_s);
        riempiCella(u"cella1_2"_s);
        attendiSchermata(u"articoliView"_s);
        premiPiu(u"AC009"_s);
        cerca(u"CA001"_s);
        tocca(u"immagine"_s);
        attendiSchermata(u"productView"_s);
        tocca(u"piu"_s);
        riempiCella(u"cella0_0"_s);
        tocca(u"indietro"_s);
        attendiSchermata(u"articoliView"_s);
    }

    static QString leggiPDF(const QString &file)
    {
        QProcess lettore;
        lettore.start(u"pdftotext"_s, {u"-layout"_s, file, u"-"_s});
        lettore.waitForFinished(-1);
        return QString::fromUtf8(lettore.readAllStandardOutput());
    }

private Q_SLOTS:
    void initTestCase()
    {
        QCoreApplication::setApplicationVersion(u"3.12.5"_s);
        m_servizio = std::make_unique<ServizioEsempio>();
        installa(m_servizio->getInstallazione());
        auto &ciclo = OperazioniPianificateZelvoCatalog::getInstance();
        ciclo.avvioApplicazione();
        std::optional<QString> esito;
        Preferenze::setPreferenzaNumber(Definizioni::LOGIN_TIMEOUT, 600'000);
        const auto login = ciclo.getFornitoreLogin();
        login->setListener(Esito(this).completato([&] { esito = u""_s; }).errore([&](const Errore &errore) {
            esito = errore.messaggio();
        }));
        login->login(ServizioEsempio::LOGIN, ServizioEsempio::PASSWORD);
        QTRY_VERIFY(esito);
        QCOMPARE(*esito, u""_s);
        AziendaEsempio::carica(AziendaEsempio::SenzaImpostazioni);
        OrdineProva::imposta(u"ANTICRASH_TIMER=50 SUGGERIMENTI_LONGPRESS=1,2,3,4,5"_s);
    }
    void cleanupTestCase() { m_finestra.reset(); }

    void fromTheCustomerToTheCompany_data()
    {
        QTest::addColumn<QSize>("lati");
        QTest::newRow("phone") << QSize(390, 844);
        QTest::newRow("tablet") << QSize(1280, 800);
    }
    void fromTheCustomerToTheCompany()
    {
        QFETCH(QSize, lati);
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM ordini"_s); // the list sums one order
        apriFinestra(lati, u"homeView"_s);
        tocca(u"goOrdini"_s);
        attendiSchermata(u"ordiniView"_s);
        tocca(u"nuovo"_s);
        tocca(u"ricerca"_s);
        m_finestra->scrivi(u"Boutique Aurora"_s);
        attendi(u"single customer"_s, [&] { return !m_finestra->trova(u"riga1"_s); });
        tocca(u"riga0"_s);
        attendiSchermata(u"ordineView"_s);
        scegliTreArticoli();
        tocca(u"ordine"_s);
        attendiSchermata(u"ordineView"_s);
        const QString pieno = getTotaleDelModulo();

        // The battery dies: all that is left is the copy among the settings.
        attendi(u"copy of the three lines"_s, [] {
            return Preferenze::getPreferenzaString(Definizioni::ANTICRASH_ORDINE)
                       .count("<"_L1 + QLatin1StringView(RigaOrdine::XML_ROOT) + u'>')
                   == 3;
        });
        Ordini::setOrdine(nullptr);
        apriFinestra(lati, u"homeView"_s);
        ControlliAvvio::esegui(); // a process does it once
        tocca(u"si"_s);
        attendiSchermata(u"ordineView"_s);
        QCOMPARE(trova(u"cliente"_s)->property("text").toString(), u"Boutique Aurora"_s);
        QCOMPARE(getTotaleDelModulo(), pieno);

        const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
        tocca(u"scontoPercentuale"_s);
        attendi(u"number to type over"_s,
                [&] { return m_finestra->finestra->activeFocusItem()->property("selectedText") == u"0"_s; });
        m_finestra->scrivi(u"10+5"_s);
        tocca(u"btnFirma"_s);
        QCOMPARE(ordine->getScontoPercentuale(), 14.5);
        passaIlDito(u"firma1"_s, {{0.1, 0.7}, {0.3, 0.2}, {0.5, 0.8}, {0.7, 0.3}, {0.9, 0.6}});
        tocca(u"ok"_s);
        attendiSchermata(u"ordineView"_s);
        QCOMPARE(trova(u"labelNotaFirma"_s)->property("text").toString(), M::m(MCatalogo::ORDINE_FIRMATO_IMPORTI));
        const QString totale = getTotaleDelModulo();
        QVERIFY(HelperNumber::parse(totale) > 0 && HelperNumber::parse(totale) < HelperNumber::parse(pieno));

        tocca(u"anteprima"_s);
        attendiSchermata(u"anteprimaOrdineView"_s);
        tocca(u"indietro"_s);
        attendiSchermata(u"ordineView"_s);
        tocca(u"salva"_s);
        tocca(u"si"_s);
        attendiSchermata(u"homeView"_s);

        tocca(u"goOrdini"_s);
        attendiSchermata(u"ordiniView"_s);
        tocca(u"totale"_s);
        const QString inElenco = trova(u"totale"_s)->property("text").toString();
        QVERIFY2(inElenco.contains(totale), qPrintable(inElenco));
        tocca(u"indietro"_s);
        attendiSchermata(u"homeView"_s);

        tocca(u"goInvio2"_s);
        attendiSchermata(u"invioView2"_s);
        tocca(u"invia"_s);
        attendi(u"sent order"_s, [&] { return OrdineProva::riletto(*ordine)->getStato() == u"I"; });

        const QDir ricevuto(
            QDir(m_servizio->getCartellaRicevuti()).entryInfoList({u"[0-9]*"_s}, QDir::Dirs).last().filePath());
        QVERIFY(leggiPDF(ricevuto.entryInfoList({u"*.pdf"_s}).value(0).filePath()).contains(totale));
        const QJsonObject campi =
            QJsonDocument::fromJson(HelperFile::getByteArray(ricevuto.filePath(u"campi.json"_s))).object();
        const DocumentoXML xml = FornitoreInvioHTTP2::getXMLDecifrato(campi["corpo"_L1].toString());
        QCOMPARE(HelperNumber::rappresentaTotale(HelperXML::getNumber(xml->first_child(), "toi")), totale);
    }

    void aCustomerWhoHasSavedIsAtHomeWithoutAnOrder()
    {
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE soggetti SET id = 1 WHERE codice = 'C002'"_s);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        apriFinestra({390, 844}, u"homeClientiView"_s);
        tocca(u"goArticoli"_s);
        attendiSchermata(u"articoliView"_s);
        const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
        premiPiu(u"AC009"_s);
        tocca(u"indietro"_s);
        attendiSchermata(u"ordineView"_s);
        tocca(u"salva"_s);
        tocca(u"si"_s);
        // His order goes at once, and he hears of it when the form has long gone.
        attendi(u"word of the sending"_s, [] {
            const Popup *popup = GestorePopup::getInstance().getUltimo();
            return popup && popup->property("text") == M::m(MCatalogo::INVIO_COMPLETATO);
        });
        tocca(u"ok"_s);
        attendiSchermata(u"homeClientiView"_s);
        QVERIFY(!Ordini::getOrdine());
        QCOMPARE(OrdineProva::riletto(*ordine)->getStato(), u"I"_s);
    }
};

PROVA(StradaOrdineTest);
#include "StradaOrdineTest.moc"
