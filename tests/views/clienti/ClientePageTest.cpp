#include "Prova.h"
#include "control/CicloProva.h"
#include "control/account/Modalita.h"
#include "control/clienti/Clienti.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

/// A person fills in the customer record on a phone.
class ClientePageTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> m_finestra;
    std::shared_ptr<Soggetto> m_cliente = std::make_shared<Soggetto>();

    void premi(Qt::Key tasto) const { QTest::keyClick(m_finestra->finestra, tasto); }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        Preferenze::setPreferenzaString(Definizioni::PAGAMENTI_LISTA, u"CO|Contanti;RB|Ricevuta"_s);
        Preferenze::setPreferenzaBoolean(Definizioni::LISTINI_ABILITATI, true);
        PreferenzeStatiche::inizializza();
        m_cliente->setDenominazione(u"Bar Sport"_s);
        m_cliente->salva();

        qputenv("QML_NO_TOUCH_COMPRESSION", "1"); // else the clock decides which moves arrive
        SchermataProva::sostituisci("CatalogoHomeView");
        m_finestra = std::make_unique<FinestraProva>();
        m_finestra->finestra->resize(500, 800);
        QVERIFY(QTest::qWaitForWindowExposed(m_finestra->finestra));
        StackScreenNavigatorCatalogo::getInstance().avvia(u"homeView"_s);
        SchermataProva::attiva()->data().set(NavigatorData::ID_CLIENTE, m_cliente->getId());
        SchermataProva::attiva()->dispatchEvent(u"goCliente"_s);
        QTRY_VERIFY(m_finestra->trova(u"denominazione"_s));
        QVERIFY(m_finestra->riposa());
    }

    void enterLeadsThroughTheFieldsAndKeepsThemInSight()
    {
        QVERIFY(m_finestra->tocca(u"denominazione"_s));
        QStringList visti;
        for (; m_finestra->getFuoco() != u"note"_s && visti.size() < 40; premi(Qt::Key_Return)) {
            visti += m_finestra->getFuoco();
            if (visti.last() == u"pagamento"_s)
                break;
        }
        QCOMPARE(visti.last(), u"pagamento"_s);
        const QQuickItem *campo = m_finestra->trova(u"pagamento"_s);
        const QRectF posto = campo->mapRectToScene(campo->boundingRect());
        QVERIFY2(posto.top() > 50 && posto.bottom() < 728, qPrintable(QString::number(posto.top())));
    }

    void aPickerOpensByKeyAndTouch()
    {
        premi(Qt::Key_Return);
        QVERIFY(m_finestra->toccaAppena(u"riga1"_s));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        QCOMPARE(m_finestra->trova(u"pagamento"_s)->property("text").toString(), u"Ricevuta"_s);
        QVERIFY(m_finestra->tocca(u"pagamento"_s));
        QVERIFY(m_finestra->toccaAppena(u"riga1"_s)); // below the one that takes the payment back
        premi(Qt::Key_Tab); // the list is still fading
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        QCOMPARE(m_finestra->trova(u"pagamento"_s)->property("text").toString(), u"Contanti"_s);
    }

    void thePriceListIsTypedAsWellAsPicked()
    {
        QTRY_COMPARE(m_finestra->getFuoco(), u"listino"_s);
        m_finestra->scrivi(u"L9"_s);
        QCOMPARE(m_finestra->trova(u"listino"_s)->property("text").toString(), u"L9"_s);

        QVERIFY(m_finestra->toccaAppena(u"listinoScelta"_s) && m_finestra->tocca(u"listinoScelta"_s)); // a double tap
        premi(Qt::Key_Back);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void tabLeadsFromANumberToTheNext()
    {
        QVERIFY(m_finestra->tocca(u"telefono"_s));
        m_finestra->scrivi(u"081 555"_s);
        premi(Qt::Key_Tab);
        QCOMPARE(m_finestra->getFuoco(), u"cellulare"_s);
    }

    void aFingerScrollsThePageFromTheNotesToo_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::newRow("empty") << QString();
        QTest::newRow("longer than their field, at the beginning") << QString(30, u'\n');
    }
    void aFingerScrollsThePageFromTheNotesToo()
    {
        QFETCH(QString, testo);
        QQuickItem *note = m_finestra->trova(u"note"_s);
        note->setProperty("text", testo);
        const auto comEra = qScopeGuard([note] { note->setProperty("text", QString()); });
        QVERIFY(m_finestra->riposa());
        note->nextItemInFocusChain()->forceActiveFocus(Qt::TabFocusReason); // brings them into sight
        premi(Qt::Key_Backtab); // no touch has been there yet
        QVERIFY(m_finestra->riposa());
        const QPointF prima = note->mapToScene({50, 50});
        m_finestra->lanciaColDito(prima, 6, -180);
        QVERIFY(m_finestra->getFuoco() != u"note"_s);
        QTRY_VERIFY(note->mapToScene({50, 50}).y() > prima.y() + 60);
    }

    void theFieldThatAMessageNamesIsMarkedAndInSight()
    {
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_CFPI, true);
        QVERIFY(m_finestra->tocca(u"salva"_s));
        QVERIFY(m_finestra->toccaAppena(u"ok"_s));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        const QQuickItem *campo = m_finestra->trova(u"partitaiva"_s);
        QVERIFY(campo->property("inErrore").toBool());
        QVERIFY(campo->mapToScene({}).y() >= 50);
        m_finestra->scrivi(u"1"_s);
        QVERIFY(!campo->property("inErrore").toBool());
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_CFPI, false);
    }

    void whatStandsInTheFieldsIsSaved()
    {
        for (int i = 0; i < 40 && m_finestra->getFuoco() != u"sconto"_s; ++i)
            premi(Qt::Key_Tab);
        m_finestra->scrivi(u"5+3"_s); // in place of the "0"
        m_finestra->premi(Qt::Key_Return, Qt::ControlModifier); // the field's button
        QTRY_VERIFY(GestorePopup::getInstance().getUltimo());
        premi(Qt::Key_Back);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        for (int i = 0; i < 40 && m_finestra->getFuoco() != u"salva"_s && m_finestra->getFuoco() != u"annulla"_s; ++i)
            premi(Qt::Key_Tab);
        QCOMPARE(m_finestra->getFuoco(), u"salva"_s);
        premi(Qt::Key_Return);
        QTRY_COMPARE(StackScreenNavigatorCatalogo::getInstance().getActiveScreenID(), u"homeView"_s);
        const auto salvato = Clienti::getFromId(m_cliente->getId());
        QCOMPARE(salvato->getPagamento(), u"CO"_s);
        QCOMPARE(salvato->getSconti(), u"5+3"_s);
        QCOMPARE(salvato->getListino(), u"L9"_s);
    }

    void aNewCustomersNameIsTypedBeforeTheFormHasSlidIn()
    {
        PagineProva::ferma();
        SchermataProva::attiva()->data().set(NavigatorData::ID_CLIENTE, QString());
        SchermataProva::attiva()->dispatchEvent(u"goCliente"_s);
        m_finestra->scrivi(u"Osteria"_s);
        PagineProva::accelera(1);
        QCOMPARE(m_finestra->trova(u"denominazione"_s)->property("text").toString(), u"Osteria"_s);
    }
};

PROVA(ClientePageTest);
#include "ClientePageTest.moc"
