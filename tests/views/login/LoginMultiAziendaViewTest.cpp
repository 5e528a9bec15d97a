#include "views/login/LoginMultiAziendaView.h"
#include "Prova.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/GanciCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/TrasferimentoInCorso.h"
#include "themes/ZelvoTheme.h"
#include "views/PopupProva.h"
#include "views/login/LoginGroup.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/PopupSiNo.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// Two companies on one device: mario is an agent of acme and a customer of beta.
class LoginMultiAziendaViewTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServizioProva> m_servizio;

    void accedi(const QString &nome, const QByteArray &tipo) const
    {
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>" + tipo + "</tipo>"));
        bool isFinito = false;
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionCompletato([&] { isFinito = true; });
        GestoreAccount::nuovoAccount(nome, u"segreta"_s, listener);
        QTRY_VERIFY(isFinito);
    }
    static QStringList getDescrizioni(const LoginMultiAziendaView &vista)
    {
        QStringList testi;
        for (const QVariant &riga : vista.getLogins())
            testi.append(riga.toMap().value(u"descrizione"_s).toString());
        return testi;
    }

private Q_SLOTS:
    void initTestCase()
    {
        m_servizio = std::make_unique<ServizioProva>();
        CicloProva::getInstance().avvioApplicazione();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        accedi(u"mario@acme"_s, "A");
        Preferenze::setPreferenzaUInt(Preferenze::FOREGROUND, 0x112233);
        accedi(u"mario@beta"_s, "C");
        Preferenze::setPreferenzaUInt(Preferenze::FOREGROUND, 0x445566);
    }
    void cleanup() { leggiPopup(); }

    void aTapSwitchesTheCompany()
    {
        LoginMultiAziendaView vista;
        vista.inizializza();
        QCOMPARE(getDescrizioni(vista), (QStringList{u"mario@acme"_s, u"mario@beta"_s}));
        QCOMPARE(vista.getSelezionato(), 1);
        QSignalSpy eventi(&vista, &LoginMultiAziendaView::evento);
        vista.goBack();
        QCOMPARE(eventi.takeFirst().first().toString(), u"goHomeCliente"_s);
        QCOMPARE(ZelvoTheme::getInstance().getFirstColor(), 0x445566U);

        vista.seleziona(0);
        QCOMPARE(vista.getSelezionato(), 0);
        QCOMPARE(GestoreAccount::getSuffisso(), u"mario_acme"_s);
        vista.goBack();
        QCOMPARE(eventi.takeFirst().first().toString(), u"goHomeAgente"_s);
        QCOMPARE(ZelvoTheme::getInstance().getFirstColor(), 0x112233U);
    }

    void aLostPasswordIsAskedFor()
    {
        LoginMultiAziendaView vista;
        vista.inizializza();
        const auto chiede = [&vista] {
            vista.seleziona(vista.getSelezionato());
            const bool isChiesta = qobject_cast<LoginGroup *>(GestorePopup::getInstance().getUltimo());
            leggiPopup();
            return isChiesta;
        };
        QVERIFY(!chiede());
        const QString password = Preferenze::getPreferenzaString(Definizioni::LOGIN_PASSWORD);
        Preferenze::setPreferenzaString(Definizioni::LOGIN_PASSWORD, u""_s);
        QVERIFY(chiede());
        Preferenze::setPreferenzaString(Definizioni::LOGIN_PASSWORD, password);
    }

    void aTransferKeepsTheCompany()
    {
        LoginMultiAziendaView vista;
        vista.inizializza();
        const TrasferimentoInCorso trasferimento;
        vista.seleziona(1);
        QCOMPARE(vista.getSelezionato(), 0);
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO)});
    }

    void aCompanyGoesOnlyAfterAYes()
    {
        LoginMultiAziendaView vista;
        vista.inizializza();
        for (const bool si : {false, true}) {
            vista.eliminaLogin(0);
            auto *domanda = qobject_cast<PopupSiNo *>(GestorePopup::getInstance().getUltimo());
            QVERIFY(domanda);
            QCOMPARE(domanda->getText(), M::m(MCatalogo::LOGIN_CONFERMA_ELIMINAZIONE));
            QVERIFY(domanda->getText().contains("not yet sent"_L1)); // what he loses
            domanda->triggered(si);
            QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
            QCOMPARE(vista.getLogins().size(), si ? 1 : 2);
        }
        QCOMPARE(getDescrizioni(vista), QStringList{u"mario@beta"_s});
        QCOMPARE(vista.getSelezionato(), 0);
    }
};

PROVA(LoginMultiAziendaViewTest);
#include "LoginMultiAziendaViewTest.moc"
