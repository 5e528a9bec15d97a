#include "control/account/Account.h"
#include "Prova.h"
#include "common/eccezioni/Errore.h"

using namespace Qt::StringLiterals;

class AccountTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void fitsOnALine()
    {
        Account account;
        account.suffisso = u"anna_ditta"_s;
        account.descrizione = u"Anna"_s;
        account.logo = u"null"_s;
        account.setNomeUtente(u"anna@ditta"_s);
        QCOMPARE(account.toString(), u"anna_ditta;Anna;;anna@ditta"_s);
        QCOMPARE(account.toString(u'|'), u"anna_ditta|Anna||anna@ditta"_s);

        const Account letto = Account::getFromString(account.toString());
        QCOMPARE(letto.nomeUtente(), u"anna@ditta"_s);
        QCOMPARE(letto.id, -1);
        QVERIFY(letto.logo.isEmpty() && !letto.logo.isNull());
    }

    void aShortLineLeavesFieldsUnset()
    {
        const Account letto = Account::getFromString(u"a;b"_s);
        QCOMPARE(letto.descrizione, u"b"_s);
        QVERIFY(letto.logo.isNull() && letto.nomeUtente().isNull());
        QVERIFY(Account::getFromString({}).suffisso.isEmpty());
    }

    void refusesANameThatWouldBreakTheLine()
    {
        Account account;
        account.setNomeUtente(u"anna"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, account.setNomeUtente(u"a;b"_s));
        QCOMPARE(account.nomeUtente(), u"anna"_s);
    }
};

PROVA(AccountTest);
#include "AccountTest.moc"
