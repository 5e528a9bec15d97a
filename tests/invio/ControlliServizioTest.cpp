#include "Prova.h"
#include "ServizioEsempio.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

/// What the terminal says to who has written a company's settings and users by hand.
class ControlliServizioTest : public QObject
{
    Q_OBJECT

    static QByteArray impostazione(const char *chiave, const char *valore)
    {
        return QByteArray("<set><k>") + chiave + "</k><v>" + valore + "</v></set>";
    }
    static QByteArray utente(const char *nome, const char *tipo, const QByteArray &password)
    {
        return QByteArray("<user><nome>") + nome + "</nome><tipo>" + tipo + "</tipo><pass>" + password
               + "</pass></user>";
    }

private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(u"."_s)); }

    void theExampleHasNoMistakes() { ServizioEsempio().controlla(); }

    void mistakesAreNamed()
    {
        const QByteArray md5(32, '0'), sha512(128, 'f');
        ServizioEsempio servizio;
        servizio.setFile(u"impostazioni.xml"_s,
                         "<r>" + impostazione("ListiniAbilitati", "1") + impostazione("ListinoAbilitato", "1")
                             + impostazione("ORDINE_VELOCE_POP", "true") + impostazione("Dimensione Testo_WIN", "3")
                             + impostazione("VINCOLA_QUANTITA_DISPONIBILE_FI", "si")
                             + impostazione("ListiniAbilitati_FI", "1") + impostazione("LANG_0", "CLIENTE_CAMPO1=Area")
                             + impostazione("CLIENTE_NASCONDI_fax", " 1 ") + impostazione("SCONTO_MAX_AGENTE", "15%")
                             + impostazione("ALIQUOTA_SPEDIZIONE", "-1") + impostazione("ORDINE_MINIMO_IMPONIBILE", "")
                             + impostazione("ORDINE_MINIMO_IMPONIBILE_GRUPPO_Bar", "1.000") + "</r>");
        servizio.setFile(u"auth.xml"_s, "<r>" + utente("anna", "A", sha512) + utente("ugo", "agente", md5)
                                            + utente("eva", "C", "segreta") + utente("", "D", "") + "</r>");
        for (const char *avviso :
             {"impostazioni.xml: there is no setting ListinoAbilitato",
              "impostazioni.xml: ORDINE_VELOCE_POP is 0 or 1, not true",
              "impostazioni.xml: VINCOLA_QUANTITA_DISPONIBILE_FI is 0 or 1, not si",
              "impostazioni.xml: there is no setting ListiniAbilitati_FI",
              "impostazioni.xml: SCONTO_MAX_AGENTE is a plain number, not 15%",
              "impostazioni.xml: ORDINE_MINIMO_IMPONIBILE_GRUPPO_Bar is a plain number, not 1.000",
              "auth.xml: tipo of ugo is A, T, C, P or D, not \"agente\"", "auth.xml: pass of eva is no digest"})
            QTest::ignoreMessage(QtWarningMsg, avviso);
        servizio.controlla();
    }
};

PROVA(ControlliServizioTest);
#include "ControlliServizioTest.moc"
