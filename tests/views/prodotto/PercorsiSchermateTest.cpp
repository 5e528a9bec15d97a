#include "PrezziProva.h"
#include "ProdottoProva.h"
#include "Prova.h"
#include "common/testi/M.h"
#include "views/prodotto/OrdinaArticoloView.h"
#include "views/prodotto/PopupTaglieColori.h"

using namespace Qt::StringLiterals;

/// What an order holds after several visits to the screens of its articles.
class PercorsiSchermateTest : public QObject, PrezziProva
{
    Q_OBJECT

    static inline int s_rifiuti = 0;

    /// %5 a discount, @9 a price, ! the tick of the net price, o the button of free goods; after a row's number,
    /// + and -, =5 its quantity and *2 its free pieces.
    static void suArticolo(const QString &codice, const QStringList &gesti)
    {
        auto *vista = ProdottoProva::mostra<OrdinaArticoloView>(u"goOrdinaArticoloView"_s, tessera(codice));
        for (const QString &gesto : gesti) {
            const int riga = gesto[0].digitValue();
            if (gesto[0] == u'%')
                vista->getCondizioni()->digitaSconto(gesto.mid(1));
            else if (gesto[0] == u'@')
                vista->getCondizioni()->digitaPrezzo(gesto.mid(1));
            else if (gesto == u'!')
                vista->getCondizioni()->setProperty("isForzato", true);
            else if (gesto == u'o')
                vista->omaggio();
            else if (gesto.size() > 2)
                vista->getRighe()->digita(riga, gesto.mid(2), gesto[1] == u'*');
            else if (!vista->getRighe()->index(riga).data(RigheUnita::IS_SOLA_LETTURA).toBool())
                vista->getRighe()->aggiungi(riga, gesto[1] == u'+' ? 1 : -1);
            try {
                vista->applicaDigitato();
            } catch (const EccezioneUtente &) {
                ++s_rifiuti;
            }
        }
        vista->salva();
    }

    /// 01 a cell, r0 a row, c0 a column; + and -, =5 their quantity.
    static void suGriglia(const QStringList &gesti)
    {
        PopupTaglieColori *griglia = PopupTaglieColori::apri(tessera(u"V"_s));
        for (const QString &gesto : gesti) {
            if (gesto.size() == 1)
                griglia->incrementaSelezione(gesto == u'+' ? 1 : -1);
            else if (gesto[0] == u'=')
                griglia->digita(gesto.mid(1));
            else if (gesto[0] == u'r')
                griglia->selezionaRiga(gesto[1].digitValue());
            else if (gesto[0] == u'c')
                griglia->selezionaColonna(gesto[1].digitValue());
            else
                griglia->toccaCella(gesto[0].digitValue(), gesto[1].digitValue());
        }
        griglia->ok();
        leggiPopup();
    }

    /// A screen, then what is done there: an article's, the grid of V, a tile's plus, or a command for the order.
    static void visita(const QString &testo)
    {
        QStringList gesti = testo.split(u',');
        const QString dove = gesti.takeFirst();
        if (dove == u"griglia") {
            suGriglia(gesti);
        } else if (dove == u"piu") {
            AggiuntaOrdine::aggiungiID(tessera(gesti[0]), 1);
        } else if (dove == u"lingua") {
            M::setLingua(gesti[0]);
        } else if (dove == u"sconti") {
            AggiuntaOrdine::sostituisciSconti(gesti[0]);
        } else if (dove == u"riapri" || dove == u"duplica") {
            Ordini::getOrdine()->salva();
            const std::shared_ptr<Ordine> letto = OrdineProva::riletto(*Ordini::getOrdine());
            Ordini::setOrdine(dove == u"riapri" ? letto : Ordini::getDuplicaOrdine(*letto));
            Ordini::getOrdine()->ricalcola(false, true);
        } else {
            suArticolo(dove, gesti);
        }
        Articoli::getMappaPrezziEffettivi(); // as the catalogue's tiles do
    }

private Q_SLOTS:
    void cleanup() { M::setLingua(u"it"_s); }

    void visits_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("cose");
        QTest::addColumn<QString>("visite"); // a question mark follows what the screen refuses
        QTest::addColumn<QString>("attese");
        QTest::addColumn<double>("totale");
        const auto caso = [](const char *nome, const QString &impostazioni, const QString &cose, const char *visite,
                             const char *attese, double totale) {
            QTest::newRow(nome) << impostazioni << cose << visite << attese << totale;
        };

        const QString tetto = u"SCONTO_MAX_AGENTE=15"_s, dinamico = u"&PREZZO_MANUALE_DINAMICO=1"_s;
        const QString suo = u"R soggetto = CLIENTE, prezzo = "_s;
        caso("the agent's cap outlasts changes", tetto, {}, "A,0=2,%40 riapri piu,A duplica A,0-", "A 2 10 X15", 17);
        caso("a refused price is the lowest one", tetto, suo + u'9', "A,0=1,@7?", "A 1 9 X15", 7.65);
        caso("below the customer's own", tetto, suo + u'8', "A,0=1,@7", "A 1 8 M12.5", 7);
        caso("and outlasts a press like any other", tetto, u"R sconti = '4'"_s, "A,0=1,@8? piu,A", "A 2 10 X15", 17);
        caso("a net price takes the cap once", tetto + dinamico, {}, "A,0=1,!,%15 A,%15", "A 1 8.5 N0", 8.5);
        caso("and a discount in its place", tetto + dinamico, {}, "A,0=1,!,@9,%10", "A 1 9 N0", 9);
        const QString scaglioni = u"ListiniPrezzoPerQuantita=1"_s, ottoDaCinque = u"B prezzo = 8, quantita = 5"_s;
        caso("a tick that a raised price has set goes with it", scaglioni + dinamico, ottoDaCinque,
             "A,0=1,@90,@9 A,0=5", "A 5 8 L0", 40);
        caso("also on another visit", scaglioni + dinamico, ottoDaCinque, "A,0=1,@90 riapri A,@9 A,0=5", "A 5 8 L0",
             40);
        caso("the user's own stays", scaglioni + dinamico, ottoDaCinque, "A,0=1,!,@90,@9 riapri A,@7 A,0=5", "A 5 7 N0",
             35);
        caso("typed prices are net where the agent wants it so", scaglioni + u"&PREZZO_MANUALE_IN_RIGA_ORDINE=1"_s,
             ottoDaCinque, "A,0=1,@9 A,0=5 B,0=5", "A 5 9 N0, B 5 8 L0", 85);
        caso("a discount in place of a raised price outlasts a press", tetto, {}, "A,0=1,@12,%10 piu,A riapri A,0+",
             "A 3 10 M10", 27);
        caso("and comes off a break", u"ListiniPrezzoPerQuantita=1&LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1"_s,
             u"B prezzo = 8, quantita = 5"_s, "A,0=5,@12,%10", "A 5 8 M10", 36);
        caso("a discount that a rule displaced stays away", {}, u"R minimo = 5, sconti = '10'"_s,
             "A,0=4,%5 riapri A,0+,0+", "A 6 10 Q10", 54);
        caso("a discount that is no number takes none away", {}, {}, "A,0=1,%10 A,%1O? A,%5+x?", "A 1 10 M10", 9);

        const QString omaggi = u"OMAGGI_ABILITATI=1"_s, daCinque = u"R minimo = 5, sconti = '10'"_s;
        caso("free goods stay free", omaggi, daCinque, "A,0=6,o riapri A,0=2,1+ duplica A,%5",
             "A 2 10 M5, A/Omaggio 2 10 Q100", 19);
        caso("in another language", omaggi, {}, "A,0=6,o riapri lingua,en sconti,5", "A 6 10 M5, A/Omaggio 1 10 Q100",
             57);
        caso("where they keep their row", omaggi, {}, "A,0=6,o lingua,es A,o,1+", "A 6 10, A/Omaggio 3 10 Q100", 60);
        caso("and under an order-wide discount",
             omaggi
                 + u"&GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO&GESTORE_SCONTO_RIGA_LISTINO_VALORI=0=5"
                   "&GESTORE_SCONTO_RIGA_SOLO_MAGGIORE=0"_s,
             {}, "A,0=6,o", "A 6 10 E5, A/Omaggio 1 10 Q100", 57);
        caso("they hold no price for the paid ones", omaggi + dinamico, {}, "A,0=1,o,!,@6 A,0=0 A,0=1",
             "A 1 10, A/Omaggio 1 10 Q100", 10);
        caso("under a customer's own pack they come in the article's",
             omaggi + u"&SCONTI_DATI_OPZIONALI=step&ORDINA_CONFEZIONI_VINCOLA=1"_s,
             u"A step = 4;R sconti = '10', note = '6'"_s, "A,0+,o", "A 6 10 B10, A/Omaggio 4 10 Q100", 54);
        const QString gruppi = u"IMAGEDESCRIPTOR_GRUPPO=1&LISTINI_QUANTITA_GRUPPI=1"_s;
        caso("and keep no line out of its group", omaggi + u'&' + gruppi, daCinque, "B,0=5 A,0=2,o B,0=1",
             "A 2 10, A/Omaggio 1 10 Q100, B 1 10", 30);
        caso("nor do sizes", gruppi, daCinque, "V,0=1,1=1 B,0=3", "B 3 10 Q10, V/M 1 10 Q10, V/S 1 10 Q10", 45);

        const QString blu = u"V variante2 = 'Blu'"_s;
        caso("a size's column gives nothing away", omaggi, blu, "V,o griglia,c0,=10", "V/Omaggio 1 10 Q100, V/S 10 10",
             100);
        caso("their own cell does", omaggi, blu, "V,o griglia,10,+", "V/Omaggio 2 10 Q100", 0);
        caso("a cell takes the number of its paid pieces", omaggi + u"&OMAGGI_GESTIONE_NUOVA=1"_s, blu,
             "V,0=5,0*2 griglia,00,=7", "V/S 7+2 10", 70);
        const QString confezioni = u"ARTICOLI_STEP_MULTIPLI=1"_s, esclusive = u"&ARTICOLI_STEP_MULTIPLI_ESCLUSIVI=1"_s;
        const QString due = u"A steps = 'CF=6' || char(59) || 'CT=24'"_s;
        caso("a row's plus is one pack of each size", confezioni, due, "griglia,r0,+", "V/M 6 10, V/S 6 10", 120);
        caso("a pack's own cell adds that pack", confezioni, due, "griglia,00,+,01,+", "V/S 30 10", 300);
        caso("a locked cell orders nothing", confezioni + esclusive, due, "griglia,00,+,01,=48", "V/S 6 10", 60);
        caso("a pack that is typed into is the one in use", confezioni + esclusive, due, "A,0+ A,1=2 A,1+", "A 72 10",
             720);
        const QString pacchetto = u"A gruppo = CASE codice WHEN 'V' THEN 'P,6' WHEN 'A' THEN 'P,2' END"_s;
        caso("a package filled in two visits", u"ARTICOLI_PACCHETTO=1"_s, pacchetto, "griglia,00,=3 griglia,01,=3",
             "A 2 10, V/M 3 10, V/S 3 10", 80);
        caso("or emptied so", u"ARTICOLI_PACCHETTO=1"_s, pacchetto, "griglia,r0,=3 griglia,00,=0 griglia,01,=0", "", 0);
        const QString diConfezioni = u"A step = 6, gruppo = CASE codice WHEN 'A' THEN 'P,2' WHEN 'B' THEN 'P,1' END"_s;
        caso("a package of packs", u"ARTICOLI_PACCHETTO=1"_s, diConfezioni, "A,0+ A,0=18 piu,B", "A 30 10, B 12 10",
             420);
        const QString minimo = u"ARTICOLI_PACCHETTO=1&ORDINA_MINIMO_INCREMENTO=1&QUANTITA_PER_CONFEZIONI_MINIMA=1"_s;
        caso("then one of pieces", minimo, diConfezioni, "A,0+ A,0+", "A 14 10, B 7 10", 210);
        caso("as on the tile", minimo, diConfezioni, "piu,A piu,A", "A 14 10, B 7 10", 210);
        caso("and all go with it", minimo, diConfezioni, "piu,A A,0=0", "", 0);

        const QString promozione = u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS&CANVASS_CAMPO_ARTICOLO=campo1"
                                   R"(&CANVASS_DATI=[{"categorie":"x","pezzi_minimo":"2","sconto":"10",)"
                                   R"("sconto_netto":"1"}])"_s;
        const QString netta = promozione + u"&CANVASS_RIMPIAZZA_PREZZI_NETTI=1"_s;
        caso("a net promotion counts once", netta, {}, "A,0=2 riapri piu,A duplica A,%5", "A 3 9 M5+E0", 25.65);
        caso("and goes with its pieces", netta, {}, "A,0=1 B,0=1 duplica B,0-", "A 1 10 E0", 10);
        caso("a typed price outlasts a press under it", netta, u"R sconti = '4'"_s, "A,0=2,@8 piu,A", "A 3 9 M20+E0",
             21.6);
        caso("and a net one stays net", netta + dinamico, {}, "A,0=2,!,@8 A,@7", "A 2 6.3 N0+E0", 12.6);
        caso("a price made net holds no promotion", promozione + dinamico, {}, "A,0=2 A,!", "A 2 10 N0+E10", 18);
    }
    void visits()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, cose);
        QFETCH(QString, visite);
        prepara(impostazioni, cose);
        s_rifiuti = 0;
        for (const QString &una : QString(visite).remove(u'?').split(u' '))
            visita(una);
        QCOMPARE(s_rifiuti, visite.count(u'?'));
        QTEST(righe(), "attese");
        QTEST(Ordini::getOrdine()->getTotaleScontato(), "totale");
    }
};

PROVA(PercorsiSchermateTest);
#include "PercorsiSchermateTest.moc"
