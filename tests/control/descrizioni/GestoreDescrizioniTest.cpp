#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/Ganci.h"
#include "common/eccezioni/Errore.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using G = GestoreDescrizioni;

namespace {
QString rendi(const QString &modello, const QString &denominazione)
{
    Soggetto cliente;
    cliente.setDenominazione(denominazione);
    return G::interpreta(modello, &cliente);
}
} // namespace

class GestoreDescrizioniTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void renders_data()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("valore"); // of [deno]
        QTest::addColumn<QString>("atteso");
        const auto riga = [](const char *nome, const QString &modello, const QString &valore, const QString &atteso) {
            QTest::newRow(nome) << modello << valore << atteso;
        };
        // The grammar
        riga("texts and tags", u"a [deno] b[deno]"_s, u"x"_s, u"a x bx"_s);
        riga("a bracket without an end", u"[deno] a [b"_s, u"x"_s, u"x a [b"_s);
        riga("no nesting", u"[a [deno]"_s, u"x"_s, u"[a [deno]"_s);
        riga("a value is no template", u"[deno]"_s, u"[code]"_s, u"[code]"_s);
        riga("an unknown tag", u"[foo]"_s, u"x"_s, u"[foo]"_s);
        riga("loses its options", u"[foo;limit=2]"_s, u"x"_s, u"[foo]"_s);
        riga("in another case", u"[Deno]"_s, u"x"_s, u"[Deno]"_s);
        riga("line breaks", u"a&#13;[deno]"_s, u"b&#13;c"_s, u"a\nb\nc"_s);

        // Lengths
        riga("limit", u"[deno;limit=3]"_s, u"ABCDE"_s, u"ABC"_s);
        riga("no limit", u"[deno;limit=0]"_s, u"ABCDE"_s, u"ABCDE"_s);
        riga("a limit that is no number", u"[deno;limit=x]"_s, u"ABCDE"_s, u"ABCDE"_s);
        riga("a limit below zero", u"[deno;limit=-2]"_s, u"ABCDE"_s, u"ABCDE"_s);
        riga("filled on the left", u"[deno;limitf=6;limitv=0;limitr=1]"_s, u"42"_s, u"000042"_s);
        riga("too long for its width", u"[deno;limitf=6;limitv=0;limitr=1]"_s, u"1234567"_s, u"123456"_s);
        riga("nothing to fill with", u"[deno;limitf=6]"_s, u"42"_s, u"42"_s);
        riga("a longer fill text", u"[deno;limitf=5;limitv=ab]"_s, u"x"_s, u"xabab"_s);
        riga("cuts the value away", u"[deno;limitf=4;limitv=ab;limitr=1]"_s, u"x"_s, u"abab"_s);
        riga("a width beyond reason", u"[deno;limitf=4000000000;limitv=a;limitr=1;remove=a]"_s, u"x"_s, u"x"_s);

        // Patterns
        riga("every match goes", u"[deno;remove=\\d]"_s, u"a1b2"_s, u"ab"_s);
        riga("zero becomes a blank", D::DESCRIZIONE_QUANTITA_TASTIERA_DEFAULT.toString().replace(u"qtyo"_s, u"deno"_s),
             u"0,00"_s, u" "_s);
        riga("other numbers stay", D::DESCRIZIONE_QUANTITA_TASTIERA_DEFAULT.toString().replace(u"qtyo"_s, u"deno"_s),
             u"2,50"_s, u"2,50"_s);
        riga("an empty replacement is none", u"[deno;regexs=a;regexr=;regexend]"_s, u"a"_s,
             u"[deno;regexs=a;regexr=;regexend]"_s);
        const QString margine = u"[deno;regexs=(\\d+)(,)?(\\d*);regexr=($1,$3%);regexm=1;regexend]"_s;
        riga("groups", margine, u"12,5"_s, u"(12,5%)"_s);
        riga("only what matches", margine, u"non calcolabile"_s, u""_s);
        riga("the flag off", u"[deno;regexs=a;regexr=b;regexm=0;regexend]"_s, u"xa"_s, u"xb"_s);
        riga("a bracket in a pattern", u"[deno;regexs=a\\]b;regexr=c;regexend]"_s, u"a]b"_s, u"c"_s);
        riga("a semicolon in a pattern", u"[deno;regexs=a;b;regexr=c;d;regexend]"_s, u"a;b"_s, u"c;d"_s);
        riga("an invalid pattern", u"[deno;regexs=(;regexr=c;regexm=1;regexend;remove=*]"_s, u"a("_s, u"a("_s);
        riga("a search without end", u"[deno;regexs=^(a+a+)+$;regexr=c;regexm=1;regexend]"_s, QString(60, u'a') + u'!',
             QString(60, u'a') + u'!');

        // Defaults and choices
        riga("a default", u"[deno;default=-]"_s, u""_s, u"-"_s);
        riga("not needed", u"[deno;default=-]"_s, u"x"_s, u"x"_s);
        riga("after everything else", u"[deno;remove=x;default=n.d.]"_s, u"x"_s, u"n.d."_s);
        riga("an empty default is none", u"[deno;default=]"_s, u""_s, u"[deno;default=]"_s);
        riga("if", u"[deno;if={curr};else={null};endif]"_s, u"1"_s, u"€"_s);
        riga("else", u"[deno;if={curr};else={null};endif;default=X]"_s, u"10"_s, u""_s);
        riga("texts to choose from", u"[deno;if=s\u00EC;else=deno;endif]"_s, u"0"_s, u"deno"_s);
        riga("chosen after the cut", u"[deno;limit=1;if=a;else=b;endif;remove=a]"_s, u"12"_s, u""_s);
    }
    void renders()
    {
        QFETCH(QString, modello);
        QFETCH(QString, valore);
        QTEST(rendi(modello, valore), "atteso");
    }

    void writesForAnExport_data()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("valore");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("escapes values only") << u"<a>[deno]</a>&"_s << u"a & <b>"_s << u"<a>A &amp; &lt;B></a>&"_s;
        QTest::newRow("after the cut") << u"[deno;limit=3]"_s << u"a&bc"_s << u"A&amp;B"_s;
        QTest::newRow("after what is removed") << u"[deno;remove=A]"_s << u"a&b"_s << u"&amp;B"_s;
        QTest::newRow("a chosen value once")
            << u"[deno;if={deno};else={deno};endif;remove=A]"_s << u"a&b"_s << u"&amp;B"_s;
        QTest::newRow("a chosen text stays") << u"[deno;if=x;else=<br/>;endif]"_s << u"a"_s << u"<br/>"_s;
        QTest::newRow("and so does a default") << u"[deno;default=a&b]"_s << u""_s << u"a&b"_s;
        QTest::newRow("fit for an attribute") << u"[deno]"_s << u"\"'\x01\uFFFE]]>"_s << u"&quot;&apos;]]&gt;"_s;
        QTest::newRow("a cut through a pair") << u"[deno;limit=3]"_s << u"😀😀"_s << u"😀"_s;
        QTest::newRow("line breaks") << u"[deno]"_s << u"a&#13;b"_s << u"A\nB"_s;
        QTest::newRow("a value without options") << u"[user;limit=1]"_s << u""_s << u"d&amp;g"_s;
        QTest::newRow("without what is excluded") << u"[deno]-"_s << u"1-2.3"_s << u"123-"_s;
    }
    void writesForAnExport()
    {
        QFETCH(QString, modello);
        QFETCH(QString, valore);
        Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, u"d&g"_s);
        const UscitaDescrizioni uscita(
            {.isMaiuscolo = true, .isXML = true, .caratteriEsclusi = {u"-"_s, u"("_s, u"\\."_s}});
        QTEST(rendi(modello, valore), "atteso");
    }

    void knowsWhatHoldsEverywhere_data()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("atteso");
        const QDate oggi = QDate::currentDate();
        const auto riga = [](const QString &modello, const QString &atteso) {
            QTest::newRow(qPrintable(modello)) << modello << atteso;
        };
        riga(u"[curr] [m_GENNAIO] [m_NOKEY;limit=2] [m_]"_s, u"€ Gennaio NO "_s);
        riga(u"[ditt]|[ditn]|[dit1]|[dit2]|[dit3]|[idaz]"_s, u"Ditta|Ditta|uno|due|tre|ACME"_s);
        riga(u"[agec] [coda] [agen] [agee] [cagd] [cagf]"_s, u"A7 A7 A7 a@b.it A7 A7"_s);
        riga(u"[alip] [moda][modb] [null;default=x][user;default=x]"_s, u"4.5 TA "_s);
        riga(u"[oggi]"_s, oggi.toString(u"dd/MM/yyyy"));
        riga(u"[p_NomeDitta] [p_MAI_SCRITTA]"_s, u"Ditta "_s);
        riga(u"[p_AUTH_PASSWORD][p_PasswordEmail][p_NOTIFICHE_PUSH_TOKEN_G]"_s, u""_s);
    }
    void knowsWhatHoldsEverywhere()
    {
        const std::pair<Chiave, QString> preferenze[] = {
            {D::NOME_DITTA, u"Ditta"_s},          {D::DITTA_RIGA1, u"uno"_s},
            {D::DITTA_RIGA2, u"due"_s},           {D::DITTA_RIGA3, u"tre"_s},
            {D::CIFRATURA_ID_AZIENDA, u"ACME"_s}, {D::CODICE_AGENTE_DANEA, u"A7"_s},
            {D::EMAIL_AGENTE, u"a@b.it"_s},       {D::ALIQUOTA_IVA, u"4.5"_s},
            {D::MODALITA, u"titolare"_s},         {D::LOGIN_PASSWORD, u"segreta"_s},
            {u"PasswordEmail", u"segreta"_s},     {u"NOTIFICHE_PUSH_TOKEN_G", u"segreto"_s},
        };
        for (const auto &[chiave, valore] : preferenze)
            Preferenze::setPreferenzaString(chiave, valore);
        QFETCH(QString, modello);
        QTEST(G::interpreta(modello, nullptr), "atteso"); // not even a record is needed
    }

    void refusesAFileNameWithoutACode()
    {
        try {
            G::interpreta(u"[cagf].xml"_s, nullptr);
            QFAIL("nobody complained");
        } catch (const Errore &errore) {
            QCOMPARE(errore.messaggio(), M::m(MCatalogo::AGENTE_NON_INSERITO));
        }
    }

    void choosesTheTemplateOfATile_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<QString>("chiuso"); // while no order is open
        QTest::addColumn<QString>("aperto");
        QTest::newRow("name") << u"CATALOGO1"_s << u"immagine"_s << u"immagine"_s;
        QTest::newRow("code") << u"CATALOGO1CODICE"_s << u"Cod: [code]"_s << u"Cod: [code]"_s;
        QTest::newRow("price") << u"CATALOGO1PREZZO"_s << u"[pric]"_s << u"[pric]"_s;
        QTest::newRow("quantity") << u"CATALOGO2"_s << u" "_s << u"[qtyo][avas]"_s;
        QTest::newRow("details") << u"DESCRIZIONE_CATALOGO3SCHEDA"_s << u"[not2]"_s << u"[not2]"_s;
        QTest::newRow("picture title") << u"ZOOM1"_s << u"[code]: [desc]"_s << u"[prir]€ - [code] [desc]"_s;
        QTest::newRow("picture quantity") << u"ZOOM2"_s << u"[avai]"_s << u"[qtyo][avas]"_s;
    }
    void choosesTheTemplateOfATile()
    {
        QFETCH(QString, nome);
        Preferenze::setPreferenzaString(D::DESCRIZIONE_CATALOGO1IMMAGINE, u"immagine"_s);
        Preferenze::setPreferenzaString(D::DESCRIZIONE_CATALOGO1CODICE, u"Cod: [code]"_s);
        PreferenzeStatiche::inizializza();
        // A record without tags leaves those of the template.
        const DBObject senzaTag;
        QTEST(G::interpreta(nome, &senzaTag), "chiuso");
        Ordini::nuovoOrdine({});
        QTEST(G::interpreta(nome, &senzaTag), "aperto");
    }

    void followsTheLayout()
    {
        const DBObject senzaTag;
        QCOMPARE(G::interpreta(u"CATALOGO1"_s, &senzaTag), u"[desc]"_s);
        Preferenze::setPreferenzaString(D::ITEM_RENDERER_ARTICOLI, D::LAYOUT_RIGA);
        G::cambiaLayout();
        QCOMPARE(G::interpreta(u"CATALOGO1"_s, &senzaTag), u"[code]: [desc]"_s);
        Preferenze::setPreferenzaString(D::ITEM_RENDERER_ARTICOLI, D::LAYOUT_SCHEDA);
        PreferenzeStatiche::inizializza();
        QCOMPARE(G::interpreta(u"CATALOGO1"_s, &senzaTag), u"[desc]"_s);
    }

    /// What the texts about visits and past sales ask of the engine.
    void tablesHandOnWhatTheyDontKnow()
    {
        static const TabellaTag<QString> righe{{u"desc", [](const QString &testo) { return testo; }}};
        const TabellaTag<QString> storico(
            {{u"data", [](const QString &) { return u"oggi"_s; }}},
            [](const QString &testo, const Tag &tag) { return righe.getValore(testo, tag); });
        QCOMPARE(storico.rendi(u"[data;limit=2] [desc;limit=3;default=x] [foo;limit=3]"_s, u"articolo"_s),
                 u"og art [foo]"_s);
        const TabellaTag<QString> visite({}, &TabellaTag<QString>::svuota);
        QCOMPARE(visite.rendi(u"[xyz][xyz;default=n.d.][curr]"_s, {}), u"n.d.€"_s);
        const TabellaTag<QString> primaVisite({}, [](const QString &, const Tag &tag) { return tag.getOriginale(); });
        QCOMPARE(righe.rendi(primaVisite.rendi(u"[desc;limit=3]"_s, {}), u"articolo"_s), u"art"_s);
    }
};

PROVA(GestoreDescrizioniTest);
#include "GestoreDescrizioniTest.moc"
