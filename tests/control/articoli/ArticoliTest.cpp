#include "Prova.h"
#include "control/articoli/NegozioProva.h"

#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ciclo/PonteGUI.h"
#include "objects/catalogo/CategoriaDescriptor.h"

using namespace Qt::StringLiterals;

class ArticoliTest : public QObject, NegozioProva
{
    Q_OBJECT

    struct Schermi : PonteGUI
    {
        void popupOk(QObject *, const QString &testo, int, const Seguito &) override { detti.append(testo); }
        void toast(const QString &testo, int secondi, QObject *) override
        {
            QCOMPARE(secondi, 5);
            avvisi = testo.split(u'\n');
        }
        void aggiornaPulsanteOrdine() override { }
        QStringList detti;
        QStringList avvisi; ///< of the last toast
    };
    std::shared_ptr<Schermi> m_schermi;

    static QString mostrati() { return codici(Articoli::getArticoli()); }
    static double ordinati(const char *codice) { return tessera(codice)->getNumeroOrdinati(); }
    static void cerca(const QString &testo, bool isEsplicita = false)
    {
        Articoli::setTestoSenzaAggiornareArticoli(testo);
        Articoli::setRicercaEsplicita(isEsplicita);
        Articoli::caricaArticoli();
    }

private Q_SLOTS:
    void init()
    {
        m_schermi = std::make_shared<Schermi>();
        PonteGUI::setInstance(m_schermi);
        apri();
        Articoli::inizializza();
    }
    void cleanup()
    {
        Articoli::setFunzioniPosizione({}, {});
        Ordini::setOrdine(nullptr);
    }

    void secondSelectorFollowsTheFirst()
    {
        const QList<CategoriaDescriptor *> selettori = GestoreCategorie::getCategorieDescriptors();
        const auto scegli = [&](int indice, const QString &voce) {
            selettori[indice]->seleziona(uint(selettori[indice]->getLista().indexOf(voce)));
        };
        const QString tutte = M::m(MCatalogo::CATEGORIE_TUTTE_2);
        QCOMPARE(selettori[0]->getLista(), (QStringList{M::m(MCatalogo::CATEGORIE_TUTTE_1), u"Uomo"_s, u"Donna"_s}));
        scegli(0, u"Uomo"_s);
        QCOMPARE(selettori[1]->getLista(), (QStringList{tutte, u"Scarpe"_s}));
        scegli(1, u"Scarpe"_s);
        QCOMPARE(mostrati(), u"S2 S1"_s);
        scegli(0, u"Donna"_s);
        QCOMPARE(selettori[1]->getTestoVisualizzato(), tutte);
        QCOMPARE(mostrati(), u"B1 C1"_s);

        imposta("CATEGORIE_BLOCCATE=1");
        QCOMPARE(GestoreCategorie::getCategorie(2), QStringList());
    }

    void choiceOutlivesAReloadOfTheSettings()
    {
        GestoreCategorie::selezionaCategoriaUno(u"Uomo"_s, 1);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_SERVER); // while the catalogue is shown
        cerca(u"ner"_s);
        QCOMPARE(mostrati(), u"S2"_s);
        imposta("CATEGORIE_ABILITATE=1"); // the selectors are others
        QCOMPARE(Articoli::getCategoria(0), u""_s);
    }

    void virtualSelectorShowsItsTitleAndItsValues()
    {
        esegui("UPDATE articoli SET campo1 = 'Rossi' WHERE codice = 'C1'");
        imposta("CATEGORIA_VIRTUALE0=Marca~campo1;CATEGORIA_PRESELEZIONATA1=Donna");
        Articoli::inizializza();
        CategoriaDescriptor *marca = GestoreCategorie::getCategorieDescriptors().last();
        QCOMPARE(marca->getTestoVisualizzato(), u"Marca"_s);
        QCOMPARE(marca->getLista(), (QStringList{u"Marca"_s, u"Rossi"_s}));
        marca->seleziona(1);
        QCOMPARE(mostrati(), u"C1"_s);
        marca->seleziona(0);
        QCOMPARE(mostrati(), u"B1 C1"_s);
    }

    void asksOnlyWhenTheChoiceChanges()
    {
        cerca(u"ner"_s);
        const ElencoArticoliPtr lista = Articoli::getArticoli();
        tessera("S1")->getCorrelati();
        cerca(u"ner"_s);
        QCOMPARE(Articoli::getArticoli(), lista);
        QCOMPARE(Articoli::getNext()->getCodice(), u"B1"_s);
        QCOMPARE(Articoli::getNext()->getCodice(), u"B1"_s);
        cerca(u"niente"_s);
        QVERIFY(!Articoli::getPrevious());

        cerca(u"ner"_s);
        apriCatalogoNuovo(); // another account
        QCOMPARE(Articoli::getTesto(), u""_s);
        QVERIFY(Articoli::isEmpty());
    }

    void failedLoadLeavesNoOldList()
    {
        Articoli::caricaArticoli();
        Preferenze::setPreferenzaString(Definizioni::ARTICOLI_CONDIZIONE_CUSTOM, u"assente = 1"_s);
        Articoli::setTestoSenzaAggiornareArticoli(u"a"_s);
        QString errore;
        int tessere = -1;
        Articoli::caricaArticoliAsincrono(
            7, [&](double, const ElencoArticoliPtr &lista) { tessere = lista->size(); },
            Esito().errore([&](const Errore &guasto) { errore = guasto.messaggio(); }));
        QTRY_COMPARE(tessere, 0);
        QVERIFY(errore.contains("assente"_L1));
    }

    void cutsTheRecentSearches()
    {
        imposta("RICERCA_ULTIME_CONSERVA=1;RICERCA_ULTIME_NUMERO=3;RICERCA_ULTIME=a~b~c~d~e");
        cerca(u"f"_s);
        QCOMPARE(Preferenze::getPreferenzaString(Definizioni::RICERCA_ULTIME), u"d;e;f"_s);
    }

    void eachListKeepsItsPosition()
    {
        imposta("ARTICOLI_SALVA_POSIZIONE=1");
        double posizione = 0;
        Articoli::setFunzioniPosizione([&] { return posizione; }, [&](double nuova) { posizione = nuova; });
        cerca(u""_s);
        posizione = 300;
        tessera("S1")->getCorrelati();
        cerca(u"ner"_s);
        QCOMPARE(posizione, 0.0);
        cerca(u""_s);
        QCOMPARE(posizione, 300.0);
    }

    void ordersWhatIsScanned()
    {
        imposta("ARTICOLI_AGGIUNGI_DIRETTAMENTE=1;BARCODE_RIDOTTO_8=1;BARCODE_RIDOTTO_QUANTITA=1");
        apriOrdine();
        cerca(u"21234567"_s);
        QCOMPARE(ordinati("S1"), 0.0); // typed
        cerca(u"21234567"_s, true);
        cerca(u"21234567"_s, true);
        Articoli::caricaArticoli();
        QCOMPARE(ordinati("S1"), 2.0);
        cerca(u"12345670005"_s, true);
        QCOMPARE(ordinati("S1"), 7.0);
        esegui("INSERT INTO varianti (articolo, barcode) SELECT id, 'ner' FROM articoli"); // codes of sizes
        cerca(u"ner"_s, true); // two hits
        QCOMPARE(m_schermi->avvisi, QStringList());
        QCOMPARE(Ordini::getRigheAttuali().size(), 1);

        // Two scans within the wait of one deferred load
        for (const QString &codice : {u"B1"_s, u"C1"_s}) {
            Articoli::setTestoSenzaAggiornareArticoli(codice);
            Articoli::setRicercaEsplicita(true);
            Articoli::caricaArticoliAsincrono(0, {});
        }
        QTRY_COMPARE(ordinati("B1") + ordinati("C1"), 2.0);
        QCOMPARE(m_schermi->detti, QStringList());
        Articoli::setMostraInOrdine(true);
        QCOMPARE(mostrati(), u"B1 C1 S1"_s);
    }

    void anEmptySearchOrdersNothing()
    {
        esegui("UPDATE articoli SET nascosto = 1 WHERE codice <> 'S1'");
        imposta("ARTICOLI_AGGIUNGI_DIRETTAMENTE=1");
        apriOrdine();
        cerca(u""_s, true);
        QCOMPARE(mostrati(), u"S1"_s);
        QVERIFY(Ordini::getRigheAttuali().isEmpty());
        QCOMPARE(m_schermi->avvisi, QStringList());
    }

    void tellsWhatWasNotOrdered()
    {
        esegui("UPDATE articoli SET disponibilita = 0 WHERE codice = 'B1'");
        esegui("UPDATE articoli SET campo1 = 'Fragile' WHERE codice IN ('C1', 'S2')");
        esegui("UPDATE articoli SET variante1 = 'S,M' WHERE codice = 'S1'");
        esegui("UPDATE articoli SET step = 6 WHERE codice = 'S2'");
        esegui("UPDATE articoli SET barcode = '2123456' WHERE codice IN ('S2', 'C1')");
        esegui(
            "INSERT INTO varianti (articolo, barcode) SELECT id, '06A115' FROM articoli WHERE codice IN ('S2', 'C1')");
        Preferenze::setPreferenzaBoolean(Definizioni::VINCOLA_QUANTITA_DISPONIBILE, true);
        imposta("ARTICOLI_AGGIUNGI_DIRETTAMENTE=1;ARTICOLI_AVVISO_CAMPO=1;BARCODE_MULTIPLI=1");
        apriOrdine();
        for (const QString &codice : {u"B1"_s, u"S1"_s, u"X9"_s, u"2123456"_s, u"06A115"_s, u"B1"_s, u"C1"_s})
            cerca(codice, true);
        const QString esaurito = M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE);
        const QString scegli = M::m(MCatalogo::VARIANTE_SELEZIONA);
        QCOMPARE(m_schermi->detti, QStringList()); // a popup would take the next scan
        QCOMPARE(m_schermi->avvisi.size(), 6);
        QCOMPARE(
            m_schermi->avvisi.first(5),
            (QStringList{"S1 Scarpa d'oro: "_L1 + scegli, "X9: "_L1 + M::m(MCatalogo::ELENCO_NESSUN_RISULTATO),
                         "2123456: "_L1 + M::m(MCatalogo::ORDINE_VELOCE_FALLITO),
                         "06A115: "_L1 + M::m(MCatalogo::ORDINE_VELOCE_FALLITO), "B1 Borsa nera: "_L1 + esaurito}));
        QVERIFY(m_schermi->avvisi.last().contains(u"Fragile"_s));
        QCOMPARE(ordinati("C1"), 1.0);
        QCOMPARE(Ordini::getRigheAttuali().size(), 1);

        cerca(u""_s);
        QStringList esito;
        const auto ordina = [&esito](const QString &quantita) {
            esito.clear();
            return GestoreCategorie::ordinaInteraVisualizzazione(
                quantita, Esito().dati<QString>([&esito](const QString &testo) { esito = testo.split(u'\n'); }));
        };
        for (const QString &quantita : {u"0,5"_s, u"1,5"_s, u"2000000068008"_s}) {
            ordina(quantita);
            QCOMPARE(esito, QStringList{M::m(MCatalogo::INTERA_QUANTITA_NON_CORRETTA)});
        }
        auto giro = ordina(u"2"_s);
        QTRY_VERIFY(!esito.isEmpty());
        QCOMPARE(esito.first(),
                 M::m(MCatalogo::INTERA_ARTICOLI_AGGIUNTI) + ": 2 (14 "_L1 + tessera("S2")->getUnitadimisura() + u')');
        QCOMPARE(esito.value(1), M::m(MCatalogo::INTERA_ARTICOLI_DA_SCEGLIERE) + ": 1"_L1);
        QVERIFY(esito.contains("B1: "_L1 + esaurito));
        QCOMPARE(esito.filter(QRegularExpression(u"^(S2|C1): "_s)).size(), 2);
        QCOMPARE(ordinati("S2") + ordinati("C1"), 15.0);

        // What was meant for one order never reaches the next.
        giro = ordina(u"1"_s);
        Ordini::setOrdine(std::make_shared<Ordine>());
        QTRY_VERIFY(!esito.isEmpty());
        QVERIFY(Ordini::getRigheAttuali().isEmpty());
    }

    void dropsOnlyTheEmptyOrderOfThisVisit()
    {
        using Ingresso = GestoreIngressoCatalogo;
        Ingresso::setEventoUscitaIndietro(u"indietro"_s);
        Ingresso::setEventoUscitaCategorie(u"categorie"_s);
        Ingresso::setEventoUscitaOrdine(u"ordine"_s);
        imposta("ORDINE_APRI_SEMPRE=1;ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE=1;ARTICOLI_CATEGORIE_GRAFICHE_BACK=1");
        QVERIFY(Ingresso::getOrdineIngresso(Esito()));
        QCOMPARE(Ingresso::getEventoUscitaIndietro(), u"categorie"_s);
        QVERIFY(!Ordini::getOrdine());

        Ingresso::getOrdineIngresso(Esito());
        tessera("S1")->ordinaDirettamenteIncrementa(1);
        QCOMPARE(Ingresso::getEventoUscitaIndietro(), u"ordine"_s);

        const auto aperto = apriOrdine();
        QCOMPARE(Ingresso::getOrdineIngresso(Esito()), aperto);
        QCOMPARE(Ingresso::getEventoUscitaBottone(), u"indietro"_s);
        QCOMPARE(Ordini::getOrdine(), aperto);
    }

    void swapsLevels()
    {
        const ListaDi<Categoria> categorie = Articolo::getArticoloCodice(u"S1"_s)->getCategorieEsterne();
        GestoreCategorie::scambiaCategorie({u"1=2"_s, u""_s, u"1=2=3"_s, u"4=2"_s}, categorie);
        QCOMPARE(categorie[0]->getLivello(), 4);
        QCOMPARE(categorie[1]->getLivello(), 1);
    }
};

PROVA(ArticoliTest);
#include "ArticoliTest.moc"
