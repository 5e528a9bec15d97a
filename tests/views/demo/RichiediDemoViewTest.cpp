#include "views/demo/RichiediDemoView.h"
#include "Prova.h"
#include "common/preferenze/Preferenze.h"
#include "common/rete/SoggettoEmail.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "views/PopupProva.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using D = Definizioni;

class RichiediDemoViewTest : public QObject
{
    Q_OBJECT

    const QString PERCORSO = u"/sendhttp/send.php"_s;
    ServerProva m_server;

private Q_SLOTS:
    void init()
    {
        CicloProva::getInstance();
        installa({{u"SERVER_SITO"_s, m_server.url({})}});
        m_server.richieste.clear();
        m_server.setRisposta(PERCORSO, {.corpo = "<r><msg>OK</msg></r>"});
        Preferenze::setPreferenzaString(D::DEMO_DESTINATARIO, u"vendite@velmora.example"_s);
    }
    void cleanup() { leggiPopup(); }

    void whatIsMissingOrWrongIsNotSent_data()
    {
        QTest::addColumn<QStringList>("dati"); // name, e-mail and telephone
        QTest::addColumn<bool>("isInviata");
        QTest::newRow("no name") << QStringList{u""_s, u"anna@ditta.example"_s, u"055"_s} << false;
        QTest::newRow("no way to answer") << QStringList{u"Anna"_s, u""_s, u""_s} << false;
        QTest::newRow("no address") << QStringList{u"Anna"_s, u"anna rossi@ditta.example"_s, u"055"_s} << false;
        QTest::newRow("telephone") << QStringList{u"Anna"_s, u""_s, u"055"_s} << true;
        QTest::newRow("e-mail") << QStringList{u"Anna"_s, u"anna@ditta.example"_s, u""_s} << true;
    }
    void whatIsMissingOrWrongIsNotSent()
    {
        QFETCH(QStringList, dati);
        QFETCH(bool, isInviata);
        RichiediDemoView vista;
        vista.nome = dati.at(0);
        vista.email = dati.at(1);
        vista.telefono = dati.at(2);
        vista.isAzienda = false;
        vista.invia();
        QCOMPARE(vista.getLavoro()->isInCorso(), isInviata);
        QCOMPARE(leggiPopup().size(), isInviata ? 0 : 1);
        QTRY_VERIFY(!vista.getLavoro()->isInCorso());
        QCOMPARE(m_server.richieste.size(), isInviata ? 1 : 0);
        if (!isInviata)
            return;
        const QMap<QString, QString> campi = m_server.richieste.first().campi();
        const QStringList righe = campi[u"testo"_s].split(u'\n');
        QCOMPARE(righe.size(), 7);
        QCOMPARE(righe.first(), u"Richiesta demo da app"_s);
        QCOMPARE(righe.sliced(3), (QStringList{u"Agente"_s, u"Nome: "_s + dati.at(0), u"Email: "_s + dati.at(1),
                                               u"Telefono: "_s + dati.at(2)}));
        QCOMPARE(campi[u"cliente"_s], u"vendite@velmora.example"_s);
        QCOMPARE(campi[u"noazi"_s], u"1"_s);
    }

    void aRequestGoesOutOnce()
    {
        RichiediDemoView vista;
        QSignalSpy eventi(&vista, &RichiediDemoView::evento);
        vista.nome = u"Anna"_s;
        vista.telefono = u"055"_s;
        m_server.setGuasto(PERCORSO, ServerProva::Guasto::ErroreServer);
        vista.invia();
        vista.invia();
        QTRY_VERIFY(!vista.getLavoro()->isInCorso());
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::RICHIEDI_DEMO_ERRORE_RICHIESTA)});
        QCOMPARE(eventi.size(), 0);
        m_server.setGuasto(PERCORSO, ServerProva::Guasto::Nessuno);
        vista.invia();
        QTRY_COMPARE(eventi.size(), 1);
        QCOMPARE(m_server.richieste.size(), 2);
        QCOMPARE(eventi.first().first().toString(), u"goGrazie"_s);
    }

    void aBadRecipientIsToldAsAFailure()
    {
        Preferenze::setPreferenzaString(D::DEMO_DESTINATARIO, u"vendite"_s);
        RichiediDemoView vista;
        vista.nome = u"Anna"_s;
        vista.telefono = u"055"_s;
        vista.invia();
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::RICHIEDI_DEMO_ERRORE_RICHIESTA)});
        QVERIFY(!vista.getLavoro()->isInCorso());
    }
};

PROVA(RichiediDemoViewTest);
#include "RichiediDemoViewTest.moc"
