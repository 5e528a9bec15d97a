#include "views/demo/RichiediDemoView.h"
#include "Prova.h"
#include "common/preferenze/Preferenze.h"
#include "common/rete/SoggettoEmail.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "views/PopupProva.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using D = Definizioni;

class RichiediDemoViewTest : public QObject
{
    Q_OBJECT

    struct Invio
    {
        ProgressListenerPtr listener;
        QString testo;
        QString destinatario;
    };
    QList<Invio> m_invii;

private Q_SLOTS:
    void init()
    {
        m_invii.clear();
        GanciCatalogo::get().inviaFileSingolo = [this](const ProgressListenerPtr &listener, const QString &,
                                                       const QString &, const QString &testo,
                                                       const std::shared_ptr<SoggettoEmail> &destinatario, bool) {
            m_invii.append({listener, testo, destinatario->getEmail()});
        };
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
        QCOMPARE(vista.isInvio(), isInviata);
        QCOMPARE(leggiPopup().size(), isInviata ? 0 : 1);
        QCOMPARE(m_invii.size(), isInviata ? 1 : 0);
        if (!isInviata)
            return;
        const QStringList righe = m_invii.first().testo.split(u'\n');
        QCOMPARE(righe.size(), 7);
        QCOMPARE(righe.first(), u"Richiesta demo da app"_s);
        QCOMPARE(righe.sliced(3), (QStringList{u"Agente"_s, u"Nome: "_s + dati.at(0), u"Email: "_s + dati.at(1),
                                               u"Telefono: "_s + dati.at(2)}));
        QCOMPARE(m_invii.first().destinatario, u"vendite@velmora.example"_s);
    }

    void aRequestGoesOutOnce()
    {
        RichiediDemoView vista;
        QSignalSpy eventi(&vista, &RichiediDemoView::evento);
        vista.nome = u"Anna"_s;
        vista.telefono = u"055"_s;
        vista.invia();
        vista.invia();
        QCOMPARE(m_invii.size(), 1);
        m_invii.first().listener->errore(Errore(u"HTTP 500"_s));
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::RICHIEDI_DEMO_ERRORE_RICHIESTA)});
        vista.invia();
        QCOMPARE(m_invii.size(), 2);
        QCOMPARE(eventi.size(), 0);
        m_invii.last().listener->completato();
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
        QVERIFY(!vista.isInvio());
    }
};

PROVA(RichiediDemoViewTest);
#include "RichiediDemoViewTest.moc"
