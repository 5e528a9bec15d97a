#include "common/rete/HelperMail.h"

#include "Prova.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"

using namespace Qt::StringLiterals;

class HelperMailTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void checksAddresses_data()
    {
        QTest::addColumn<QString>("indirizzo");
        QTest::addColumn<QString>("errore"); // whatever the setting
        QTest::addColumn<bool>("isRigoroso"); // whether the strict form takes it, too
        const auto riga = [](const char *nome, const QString &indirizzo, const QString &chiave, bool isRigoroso) {
            QTest::newRow(nome) << indirizzo << (chiave.isEmpty() ? u""_s : M::m(chiave) + u" ("_s + indirizzo + u')')
                                << isRigoroso;
        };
        const QString spazi = M::HELPERMAIL_INDIRIZZO_CONTIENE_SPAZI;
        const QString errato = M::HELPERMAIL_INDIRIZZO_ERRATO;
        QTest::newRow("null") << QString() << M::m(M::HELPERMAIL_INDIRIZZO_NULLO) << false;
        riga("empty", u""_s, {}, true);
        riga("plain", u"mario.rossi_1@posta-x.ditta.it"_s, {}, true);
        riga("capital", u"Mario@ditta.it"_s, {}, false);
        riga("short domain", u"a@b.c"_s, {}, false);
        riga("two", u"a@ditta.it,b@ditta.it"_s, {}, false);
        riga("blank", u" a@ditta.it"_s, spazi, false);
        riga("line break at the end", u"a@ditta.it\n"_s, spazi, false);
        riga("header of its own", u"a@ditta.it\r\nBcc:b@ditta.it"_s, spazi, false);
        riga("no-break space", u"a\u00A0@ditta.it"_s, spazi, false);
        riga("NUL", u"a@ditta.it\0"_s, spazi, false);
        riga("no at", u"ditta.it"_s, errato, false);
        riga("no point", u"a@ditta"_s, errato, false);
    }
    void checksAddresses()
    {
        QFETCH(QString, indirizzo);
        QFETCH(QString, errore);
        QFETCH(bool, isRigoroso);
        const auto controlla = [&indirizzo](bool rigoroso) {
            Preferenze::setPreferenzaBoolean(DefinizioniCommon::EMAIL_REGEX, rigoroso);
            try {
                HelperMail::controllaIndirizzoMail(indirizzo);
            } catch (const Errore &rifiuto) {
                return rifiuto.messaggio();
            }
            return u""_s;
        };
        QCOMPARE(controlla(false), errore);
        QCOMPARE(controlla(true).isEmpty(), isRigoroso);
    }

    void readsRecipients_data()
    {
        QTest::addColumn<QString>("elenco");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("null") << QString() << u""_s;
        QTest::newRow("two") << u"Rossi=a@b.it;;c@d.it;"_s << u"Rossi (a@b.it)|c@d.it (c@d.it)"_s;
        QTest::newRow("no address") << u"Rossi="_s << u"Rossi"_s;
        QTest::newRow("no name") << u"=a@b.it"_s << u" (a@b.it)"_s;
        QTest::newRow("blanks") << u" Rossi = a@b.it ; c@d.it; ;"_s << u"Rossi (a@b.it)|c@d.it (c@d.it)"_s;
        QTest::newRow("refused ones") << u"Rossi=a @b.it;a=b=c@d.it;Bianchi;e@f.it"_s << u"e@f.it (e@f.it)"_s;
        QTest::newRow("line break in a name") << u"Rossi\r\nBcc: x=a@b.it"_s << u"Rossi Bcc: x (a@b.it)"_s;
        // With one of these some mail libraries refuse a subject, and the order with it.
        for (const char16_t aCapo : {u'\v', u'\f', u'\x1E', u'\x85', u'\u2028', u'\u2029', u'\0'})
            QTest::addRow("U+%04X in a name", aCapo)
                << "Rossi%1Bar=a@b.it"_L1.arg(QChar(aCapo)) << u"Rossi Bar (a@b.it)"_s;
    }
    void readsRecipients()
    {
        QFETCH(QString, elenco);
        QStringList destinatari;
        for (const SoggettoEmail &destinatario : HelperMail::getDestinatari(elenco))
            destinatari.append(destinatario.toString());
        QTEST(destinatari.join(u'|'), "attesi");
    }
};

PROVA(HelperMailTest);
#include "HelperMailTest.moc"
