#include "AziendaEsempio.h"
#include "DiscoPieno.h"
#include "Gzip.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ScaricoProva.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/HelperCrypto.h"
#include "control/account/Modalita.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/SchermoProva.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/StatiOrdine.h"
#include "control/scarico/ArticoliInFila.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/TesseraProva.h"
#include "sync/Testi.h"

#include <QCryptographicHash>
#include <QProcess>

#include <csignal>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;
using Guasto = ServerProva::Guasto;

class GestoreSyncTest : public QObject
{
    Q_OBJECT

    static constexpr char UCCISO[] =
        "PROVA_UCCISO"; ///< set for the process that is to be killed: a link to its database

    std::optional<ScaricoProva> s;

    /// A and B and two customers, without the example's bulk.
    void scaricaPiccolo()
    {
        s->setXML(s->CATALOGO, s->elementi("xar", "A B", "<pre>1</pre>"));
        s->setXML(s->CLIENTI, s->elementi("xs", "C1 C2"));
        QCOMPARE(s->scarica(), u""_s);
    }
    static std::shared_ptr<Ordine> ordine(const QString &articolo, const QString &cliente)
    {
        return OrdineProva::ordine({OrdineProva::riga(AziendaEsempio::articolo(articolo), 1)},
                                   AziendaEsempio::cliente(cliente));
    }
    static QByteArray moltiCodici(int quanti)
    {
        QByteArrayList codici;
        while (codici.size() < quanti)
            codici.append("N" + QByteArray::number(codici.size()));
        return codici.join(' ');
    }
    /// The agent leaves the screen during an import of 10,000 articles, and saves an order. From then on the function
    /// is called between the slices.
    void ordinaDuranteLoScarico(const std::function<void()> &dopo)
    {
        scaricaPiccolo();
        s->setXML(s->CATALOGO, s->elementi("xar", moltiCodici(10'000)));
        QTimer turno;
        bool isSalvato = false;
        turno.callOnTimeout([&] { std::exchange(isSalvato, true) ? dopo() : ordine(u"A"_s, u"C1"_s)->salva(); });
        s->scarica([&](const QString &riga) {
            if (!riga.startsWith("<art_"_L1))
                return;
            HelperSync::disconnect();
            turno.start(0);
        });
    }
    static QString getTutto()
    {
        return ScaricoProva::leggi("SELECT group_concat(id || ts || nascosto) FROM articoli UNION ALL"
                                   " SELECT group_concat(id || ts || nascosto) FROM soggetti");
    }

private Q_SLOTS:
    void init() { s.emplace(); }
    void cleanup() { s.reset(); }

    void bringsTheWholeCompany()
    {
        OrdineProva::imposta(u"TABELLE_GENERICHE_ABILITATE=1"_s);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(contaRighe(u"articoli"_s), 141U);
        QCOMPARE(contaRighe(u"soggetti"_s), 37U);
        for (const QString &tabella : u"varianti listini tipipagamenti spedizioni tabelle"_s.split(u' '))
            QVERIFY2(contaRighe(tabella) > 0, qPrintable(tabella));
        QVERIFY(contaRighe(u"sconti"_s, u"soggetto = 0"_s) > 0 && contaRighe(u"sospesi"_s, u"soggetto = '0'"_s) > 0);
        for (const QString &nome : u"logo.jpg stats.xml categories.xml polo-blu.jpg"_s.split(u' '))
            QVERIFY2(QDir(PreferenzeStaticheCommon::cartellaImmagini).exists(nome), qPrintable(nome));
        QCOMPARE(Preferenze::getPreferenzaString(D::NOME_AGENTE), u"Mario Venturi"_s);
        QCOMPARE(contaRighe(u"datesospesi"_s), 37U);
        QVERIFY(Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA) > 0);
        QVERIFY(std::is_sorted(s->diario->percentuali.cbegin(), s->diario->percentuali.cend()));
        QCOMPARE(s->diario->percentuali.last(), 100U);

        const char *conteggi = "SELECT COUNT(*) FROM sconti UNION ALL SELECT COUNT(*) FROM sospesi UNION ALL SELECT"
                               " SUM(id) FROM varianti UNION ALL SELECT SUM(id) FROM soggetti";
        const QString prima = s->leggi(conteggi);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi(conteggi), prima);
        QVERIFY(s->diario->contiene("<art_aggiunti>"_L1 + Testi::aggiuntiModificati(0, 120)));
    }

    void aLargeCatalogueArrivesInItsOrder()
    {
        const QByteArray molto = "<!--" + QByteArray(ArticoliInFila::FILE_GRANDE / 100, ' ') + "-->";
        s->setXML(s->CATALOGO, s->elementi("xar", moltiCodici(120), molto) + s->elementi("xar", "N7 Z"));
        for (int giro = 0; giro < 2; ++giro) {
            QCOMPARE(s->scarica(), u""_s);
            QCOMPARE(s->leggi("SELECT codice FROM articoli ORDER BY rowid"),
                     QString::fromUtf8(moltiCodici(120) + " N7 Z"));
        }
        s->setXML(s->CATALOGO, s->elementi("xar", moltiCodici(120), molto) + "<xar><cod>Y</xar>");
        QVERIFY(s->scarica().contains(u"(xar "_s));
        QCOMPARE(contaRighe(u"articoli"_s), 122U);
    }

    void whatNoLongerComesIsDeletedOrHidden()
    {
        s->setXML(s->CATALOGO, s->elementi("xar", "A B D"));
        s->setXML(s->CLIENTI, s->elementi("xs", "C1 C2 C3 C4"));
        QCOMPARE(s->scarica(), u""_s);
        ordine(u"A"_s, u"C1"_s)->salva();
        Ordini::setOrdine(ordine(u"D"_s, u"C3"_s)); // open, and never saved
        OrdineProva::cliente(u"made here"_s);

        s->setXML(s->CATALOGO, s->elementi("art", "C"));
        s->setXML(s->CLIENTI, "<xs><den>nameless</den></xs>" + s->elementi("xs", "C5"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("articoli"), u"A* C D*"_s);
        QCOMPARE(s->codici("soggetti"), u"C1* C3* C5"_s);
        QCOMPARE(contaRighe(u"soggetti"_s, u"denominazione = 'made here'"_s), 1U);
        const QString eliminazione = M::m(T::GESTORESYNC_ELIMINAZIONE_ARTICOLO);
        QVERIFY(s->diario->righe.contains(eliminazione + "* A"_L1)
                && s->diario->righe.contains(eliminazione + " B"_L1));
        QVERIFY(s->diario->righe.contains(Testi::con(T::SYNC_SOGGETTO_NON_IMPORTABILE, u"nameless"_s)));
        QVERIFY(s->diario->righe.contains(u"Eliminazione soggetto C1 e altri 3"_s));

        QCOMPARE(s->scarica(), u""_s);
        QVERIFY(!s->diario->righe.contains(eliminazione + "* A"_L1));
    }

    /// The user has left the screen, and works on a draft when the download ends.
    void anOpenDraftLeavesAPriceListThatIsGivenUp()
    {
        OrdineProva::imposta(u"ListiniAbilitati=1"_s);
        for (const QString &nuovo : {u"L26"_s, u"L27"_s, u"L28"_s, u"L29"_s}) {
            const QByteArray codice = nuovo.toLatin1(),
                             cliente = codice < "L28" ? "C1" : "K1"; // he gets a new one, too
            s->setXML(s->CATALOGO, s->elementi("xar", codice, "<xli><cod>" + codice + "</cod><pre>9</pre></xli>"));
            s->setXML(s->CLIENTI, s->elementi("xs", cliente, "<pi>1</pi><lis>" + codice + "</lis>"));
            QCOMPARE(s->scarica(), u""_s);
            if (!Ordini::getOrdine()) {
                Ordini::nuovoOrdine({});
                Ordini::setCliente(*AziendaEsempio::cliente(u"C1"_s));
            }
            QCOMPARE(ArticoloOrdinabile::getFromImageDescriptor(*getTessera(nuovo))->getPrezzoApplicabile(), 9.0);
        }
    }

    void whatIsGoneHasNoStockUntilItComesBack()
    {
        OrdineProva::imposta(u"DISPONIBILITA_CODICE_AGENTE=1 DISPONIBILITA_SEDE_CAMPO=1"_s);
        const auto getScorte = [] {
            return ScaricoProva::leggi("SELECT codice || CAST(disponibilita AS INT) || '/' || CAST(numerico1 AS INT)"
                                       " FROM articoli ORDER BY codice");
        };
        const QByteArray mio = "dis_" + Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA).toUtf8();
        const QByteArray tutti = s->elementi("xar", "A", "<dis>7</dis><" + mio + ">5</" + mio + '>')
                                 + s->elementi("xar", "B", "<dis>-1</dis><" + mio + ">-1</" + mio + '>')
                                 + s->elementi("xar", "C");
        for (const QString &attese : {u"A5/7 B-1/-1 C0/0"_s, u"A0/0 B-1/-1 C0/0"_s, u"A5/7 B-1/-1 C0/0"_s}) {
            s->setXML(s->CATALOGO, attese.startsWith(u"A5"_s) ? tutti : s->elementi("xar", "C"));
            QCOMPARE(s->scarica(), u""_s);
            QCOMPARE(getScorte(), attese);
            if (contaRighe(u"ordini"_s) == 0) {
                ordine(u"A"_s, u"C1"_s)->salva();
                ordine(u"B"_s, u"C1"_s)->salva();
            }
        }
    }

    void soldGoodsStayOffAStockThatWasWrittenBefore()
    {
        const QByteArray catalogo = "<r>" + s->elementi("xar", "A") + "</r>";
        s->setScritto(s->CATALOGO, catalogo, 3600);
        QCOMPARE(s->scarica(), u""_s);
        const QString id = s->leggi("SELECT id FROM articoli");
        const auto venduto =
            OrdineProva::ordine({OrdineProva::riga(ResolverGenerico::getInstance().getOggetto<Articolo>(id), 4)});
        venduto->salva();
        StatiOrdine::setInviato(*venduto, false);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(id), 4.0);
        // The stock counts as soon as it is stored, whatever becomes of the rest.
        s->setScritto(s->CATALOGO, catalogo, -3600); // by a server's clock that jumps
        s->setGuasto(s->CARTELLA + s->CLIENTI, Guasto::Spazzatura);
        QVERIFY(!s->scarica().isEmpty());
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinata(id), 0.0);
    }

    void ofTwoArticlesWithOneCodeTheLaterIsUpdated()
    {
        for (const QString &codice : {u"A"_s, u"A"_s, u""_s})
            OrdineProva::articolo(codice, 1);
        s->setXML(s->CATALOGO, s->elementi("xar", "A B B", "<pre>2</pre>") + "<xar><pre>3</pre></xar>");
        s->setXML(s->CLIENTI, "");
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi("SELECT codice || prezzo FROM articoli ORDER BY rowid"), u"A1.0 A2.0 B2.0 B2.0 3.0"_s);
    }

    void aRepeatedCodeKeepsItsRecords()
    {
        s->setXML(s->CATALOGO, s->elementi("xar", "A", "<pre>1</pre>") + s->elementi("xar", "A", "<pre>2</pre>"));
        s->setXML(s->CLIENTI, s->elementi("xs", "C", "<ind>1</ind>") + s->elementi("xs", "C", "<ind>2</ind>"));
        const char *righe =
            "SELECT id || ':' || prezzo FROM articoli UNION SELECT id || ':' || indirizzo FROM soggetti";
        QCOMPARE(s->scarica(), u""_s);
        const QString prima = s->leggi(righe);
        QCOMPARE(prima.count(u':'), 4);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi(righe), prima);
    }

    /// The rows stay when the company's file is right again, and their orders go on being doubtful.
    void codesThatStandTwiceAreNamedUntilTheyDont()
    {
        const auto getNominati = [this] {
            QStringList nominati;
            for (const Chiave testo : {MCatalogo::SYNC_ARTICOLI_DOPPI, MCatalogo::SYNC_CLIENTI_DOPPI})
                nominati += s->diario->righe.filter(M::m(testo)).join(u'|').section(u": "_s, 1);
            return nominati.join(u'/');
        };
        for (const char *codici : {"A B A B C", "A B C"}) {
            s->setXML(s->CATALOGO, s->elementi("xar", codici));
            s->setXML(s->CLIENTI, s->elementi("xs", QByteArray(codici).replace("B C", "D")));
            QCOMPARE(s->scarica(), u""_s);
            QCOMPARE(getNominati(), u"A, B/A"_s);
        }
        for (const char *tabella : {"articoli", "soggetti"}) {
            ResolverGenerico::getInstance().eseguiQueryUpdate(
                u"UPDATE %1 SET nascosto = 1 WHERE id IN (SELECT MIN(id) FROM %1 GROUP BY codice)"_s.arg(
                    QLatin1StringView(tabella)));
        }
        QCOMPARE(ManutenzioneDB::getCodiciArticoliDoppi() + ManutenzioneDB::getCodiciClientiDoppi(), QStringList());
    }

    void customersWithOneVATNumberKeepTheirRecords_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QByteArray>("prima"); // the codes of the first file, and of the later ones
        QTest::addColumn<QByteArray>("poi");
        const QString perChiave = u"SYNC_COMPARATORE_CLIENTI_LEGACY=1 SYNC_CONFRONTA_CLIENTI_CODICE=0"_s;
        QTest::newRow("older matcher") << perChiave << "C1 C2"_ba
                                       << "C1 C2"_ba;
        QTest::newRow("older matcher, in another order") << perChiave << "C1 C2"_ba
                                                         << "C2 C1"_ba;
        QTest::newRow("older matcher, a new one first") << perChiave << "C1"_ba
                                                        << "C2 C1"_ba;
        QTest::newRow("older matcher, no codes") << perChiave << " "_ba
                                                 << " "_ba;
        QTest::newRow("one without a code joins") << u""_s << "C1"_ba
                                                  << "C1 "_ba;
    }
    void customersWithOneVATNumberKeepTheirRecords()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QByteArray, prima);
        QFETCH(QByteArray, poi);
        OrdineProva::imposta(impostazioni);
        s->setXML(s->CATALOGO, s->elementi("xar", "A"));
        const QByteArray numero =
            impostazioni.isEmpty() ? "<pi>IT 01234567897</pi>" : "<pi>01234567897</pi>"; // one is cut
        QStringList ultimi;
        for (const QByteArray &codici : {prima, poi, poi}) {
            s->setXML(s->CLIENTI, s->elementi("xs", codici, numero).replace("<den>", "<den>Bar "));
            QCOMPARE(s->scarica(), u""_s);
            const QStringList clienti = s->leggi("SELECT id || ':' || codice FROM soggetti").split(u' ');
            QCOMPARE(clienti.size(), codici.split(' ').size());
            for (const QString &cliente : std::exchange(ultimi, clienti))
                QVERIFY2(clienti.contains(cliente), qPrintable(cliente));
        }
    }

    void aCustomerMadeHereTakesTheCodeThatTheCompanyGivesHim()
    {
        const QString id =
            OrdineProva::cliente(u"Bar"_s, [](Soggetto &s) { s.setPartitaIva(u"01234567897"_s); })->getId();
        s->setXML(s->CATALOGO, s->elementi("xar", "A"));
        s->setXML(s->CLIENTI, s->elementi("xs", "C1", "<pi>01234567897</pi>") + s->elementi("xs", "C2"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("soggetti"), u"C1 C2"_s);
        QCOMPARE(AziendaEsempio::cliente(u"C1"_s)->getId(), id);
    }

    /// Customers are "code.name". After "/" come the VAT number, where it isn't that of a chain, and the tax code: "0R"
    /// is a private person, "-" has no number. The agent's notes on those that are here already are a, b, c; "!" hides
    /// one of them. Whoever comes has the note of the one whom he was taken for, and that one's orders.
    void whoComesIsTakenForNobodyElse_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("salvati");
        QTest::addColumn<QString>("arrivano");
        QTest::addColumn<QString>("attesi");
        QTest::addColumn<QString>("attesiIncrementale"); // where only what has changed is published
        const auto caso = [](const char *nome, const char *salvati, const char *arrivano, const char *attesi,
                             const char *attesiIncrementale = nullptr, const char *impostazioni = "") {
            QTest::newRow(nome) << QString::fromLatin1(impostazioni) << QString::fromUtf8(salvati)
                                << QString::fromUtf8(arrivano) << QString::fromUtf8(attesi)
                                << QString::fromUtf8(attesiIncrementale ? attesiIncrementale : attesi);
        };
        caso("sold, under the old code", "C.Bar", "C.Caffè/2", "C.Caffè=a");
        caso("sold, under a new code", "C.Bar", "K.Bar/2", "K.Bar=", "C.Bar=a K.Bar=");
        caso("a new code", "C.Bar", "K.Bar", "K.Bar=", "C.Bar=a K.Bar=");
        caso("hidden, and back", "C.Bar!", "C.Bar", "C.Bar=a");

        caso("made here", ".Bar", "K.Bar", "K.Bar=a");
        caso("made here, under the office's name", ".Bar", "K.Aurora", "K.Aurora=a");
        caso("made here and deleted", ".Bar!", "K.Bar", "K.Bar=");
        caso("made here, without a number", ".Bar/-", "K.Bar/-", ".Bar=a K.Bar=");
        caso("made here, without a number, by tax code", ".Bar/-Z", "K.Aurora/-Z", "K.Aurora=a",
             ".Bar=a K.Aurora=", "SYNC_CONFRONTA_CLIENTI_CF=1");
        caso("made here, older matcher", ".Bar", "K.Bar", ".Bar=a K.Bar=", "K.Bar=a",
             "SYNC_COMPARATORE_CLIENTI_LEGACY=1");

        caso("shops", ".Roma .Milano .Parma", "P.Parma R.Roma M.Milano", "M.Milano=b P.Parma=c R.Roma=a");
        caso("shops, one by one", ".Roma .Milano .Parma", "M.Milano", ".Parma=c .Roma=a M.Milano=b");
        caso("shops, one unknown", ".Roma .Milano .Parma", "T.Torino P.Parma", ".Milano=b .Roma=a P.Parma=c T.Torino=");
        caso("shops, written otherwise", ".Caffè_Roma .Milano", "M.MILANO R.CAFFE\u0300__roma",
             "M.MILANO=b R.CAFFE\u0300__roma=a");
        caso("shops, the first known", "C.Roma .Milano", "K.Milano C.Roma", "C.Roma=a K.Milano=b");
        caso("shops, under the company's name", "C.Rossi .Milano", "C.Rossi K.Rossi", ".Milano=b C.Rossi=a K.Rossi=");
        caso("shops, two of one name here", ".Rossi .Rossi", "K.Rossi", ".Rossi=a .Rossi=b K.Rossi=");
        caso("shops, two of one name there", ".Rossi", "K.Rossi L.Rossi", ".Rossi=a K.Rossi= L.Rossi=");
        caso("shops, another one comes", "C.Roma .Pesaro", "C.Roma K.Rimini", ".Pesaro=b C.Roma=a K.Rimini=");
        caso("shops, two that nobody knows", ".Pesaro", "K.Rimini L.Torino", ".Pesaro=a K.Rimini= L.Torino=");
        caso("shops, one of two known by name", ".Pesaro .Roma", "K.Rimini R.Roma", ".Pesaro=a K.Rimini= R.Roma=b");
        caso("shops, older matcher", ".Roma .Milano", "M.Milano R.Roma", "M.Milano=b R.Roma=a", nullptr,
             "SYNC_COMPARATORE_CLIENTI_LEGACY=1 SYNC_CONFRONTA_CLIENTI_CODICE=0");

        // A company that changes its codes publishes everybody once without one.
        caso("without codes for once", "C.Roma D.Milano", ".Milano .Roma", ".Milano=b .Roma=a",
             ".Milano= .Roma= C.Roma=a D.Milano=b");
        caso("without a code for once", "C.Roma D.Milano", "C.Roma .Milano", ".Milano=b C.Roma=a",
             ".Milano= C.Roma=a D.Milano=b");
        caso("without codes, one renamed", "C.Roma D.Milano", ".Milano .Milano",
             ".Milano= .Milano=", ".Milano= C.Roma=a D.Milano=b");
        caso("a shop without a code", "C.Roma", ".Roma C.Roma", ".Roma= C.Roma=a");
        caso("never any codes", ".Roma .Milano", ".Milano .Roma", ".Milano=b .Roma=a");
        caso("never any codes, one renamed", ".Roma .Milano", ".Torino .Roma", ".Milano=b .Roma=a .Torino=");

        const char *maiCosi = ""; // only changes are published by one code each
        caso("one code twice, in another order", "C.Roma C.Milano", "C.Milano C.Roma", "C.Milano=b C.Roma=a", maiCosi);
        caso("one code twice, under one name", "C.Bar! C.Bar", "C.Bar", "C.Bar=b", maiCosi);
        caso("one code twice, one new", "C.Roma", "C.Milano C.Roma", "C.Milano= C.Roma=a", maiCosi);
        caso("one code twice, one left", "C.Roma C.Milano", "C.Roma", "C.Milano=b C.Roma=a", maiCosi);
        caso("one code twice, one renamed", "C.Roma C.Milano", "C.Torino C.Roma",
             "C.Milano=b C.Roma=a C.Torino=", maiCosi);
        caso("one code twice, one left and renamed", "C.Roma C.Milano", "C.Torino", "C.Roma=a C.Torino=b", maiCosi);

        const char *nessuno = ".Neri=c .Rossi=a .Verdi=b B.B= N.Neri= R.R= V.V=";
        caso("private persons", ".Rossi/0R .Verdi/0V .Neri/0", "B.B/0B V.V/0V R.R/0R N.Neri/0",
             "B.B= N.Neri=c R.R=a V.V=b", nessuno);
        caso("private persons of one name", ".Rossi/0R", "B.Rossi/0B", ".Rossi=a B.Rossi=");
        caso("private persons, only one tax code", ".Rossi/0 .Verdi/0V", "V.Verdi/0 R.Rossi/0R", "R.Rossi=a V.Verdi=b",
             ".Rossi=a .Verdi=b R.Rossi= V.Verdi=");
        caso("private persons, one twice", ".Casa/0R .Mare/0R", ".Mare/0R .Casa/0R", ".Casa=a .Mare=b", maiCosi);
        caso("private persons, one without tax code", ".Verdi/0V", "K.Verdi/0 V.Verdi/0V", "K.Verdi= V.Verdi=a",
             ".Verdi=a K.Verdi= V.Verdi=");
        caso("private persons without tax codes", ".Rossi/0", "B.Bianchi/0", ".Rossi=a B.Bianchi=");
    }
    void whoComesIsTakenForNobodyElse()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, salvati);
        QFETCH(QString, arrivano);
        const auto leggi = [](const QString &testo) {
            const auto cliente = std::make_shared<Soggetto>();
            const QString numero = testo.section(u'/', 1).remove(u'!');
            cliente->setCodice(testo.section(u'.', 0, 0));
            cliente->setDenominazione(testo.section(u'.', 1).section(u'/', 0, 0).remove(u'!').replace(u'_', u' '));
            cliente->setPartitaIva(numero.isEmpty() ? u"1"_s : numero.first(1).remove(u'-'));
            cliente->setCodiceFiscale(numero.mid(1));
            cliente->setNascosto(testo.endsWith(u'!'));
            return cliente;
        };
        QByteArray xml;
        for (const QString &arrivato : arrivano.split(u' ')) {
            const auto cliente = leggi(arrivato);
            xml += u"<xs><cod>%1</cod><den>%2</den><pi>%3</pi><cf>%4</cf></xs>"_s
                       .arg(cliente->getCodice(), cliente->getDenominazione(), cliente->getPartitaIva(),
                            cliente->getCodiceFiscale())
                       .toUtf8();
        }
        QFETCH(QString, attesiIncrementale);
        for (const bool isIncrementale : {false, true}) {
            if (isIncrementale && attesiIncrementale.isEmpty())
                break;
            const QString nome = isIncrementale ? "catalog_xs_"_L1 + s->CHIAVE_AGENTE + "_%1"_L1 : s->CLIENTI;
            if (isIncrementale) {
                ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM soggetti"_s);
                OrdineProva::imposta(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE SuffissoFileAgente=S"
                                     " INCREMENTALE_OTTIMIZZA_PRIMA=0"_s);
                s->setFile(u"catalog_xar_S_index.txt"_s, "");
                s->setFile(nome.arg(u"index.txt"_s), nome.arg(u"1.xml"_s).toLatin1());
                s->setXML(nome.arg(u"1.xml"_s), "");
                QCOMPARE(s->scarica(), u""_s);
                s->setFile(nome.arg(u"index.txt"_s),
                           nome.arg(u"1.xml\n"_s).toLatin1() + nome.arg(u"2.xml"_s).toLatin1());
            } else {
                s->setXML(s->CATALOGO, s->elementi("xar", "A"));
            }
            OrdineProva::imposta(impostazioni);
            char nota = 'a';
            for (const QString &salvato : salvati.split(u' ')) {
                const auto cliente = leggi(salvato);
                cliente->setNote(QString(QChar::fromLatin1(nota++)));
                cliente->setIgnoraControlli(true);
                cliente->salva();
            }
            s->setXML(isIncrementale ? nome.arg(u"2.xml"_s) : nome, xml);
            for (int volta = isIncrementale; volta < 2; ++volta) {
                QCOMPARE(s->scarica(), u""_s);
                const QString trovati =
                    s->leggi("SELECT codice || '.' || replace(denominazione, ' ', '_') || '=' || note"
                             " FROM soggetti WHERE nascosto IS NOT 1 ORDER BY 1");
                QTEST(trovati, isIncrementale ? "attesiIncrementale" : "attesi");
            }
        }
    }

    void whoComesLeavesTheOthersTheirPriceLists()
    {
        OrdineProva::imposta(u"SYNC_ELIMINA_CLIENTI=0"_s);
        s->setXML(s->CATALOGO, s->elementi("xar", "A"));
        for (const QByteArray &codice : {"A"_ba, "B"_ba}) { // shops of a chain
            s->setXML(s->CLIENTI, s->elementi("xs", codice, "<pi>1</pi><lis>" + codice + "</lis>"));
            QCOMPARE(s->scarica(), u""_s);
        }
        QCOMPARE(s->leggi("SELECT codice || listino FROM soggetti ORDER BY 1"), u"AA BB"_s);
    }

    void privatePersonsAreToldApartByTheirTaxCode()
    {
        const auto crea = [](const QString &nome) {
            return OrdineProva::cliente(nome, [&](Soggetto &cliente) {
                cliente.setPartitaIva(u"00000000000"_s);
                cliente.setCodiceFiscale(nome.left(1));
            });
        };
        const QStringList nuovi{crea(u"Rossi"_s)->getId(), crea(u"Verdi"_s)->getId()};
        crea(u"Neri"_s);
        s->setXML(s->CATALOGO, s->elementi("xar", "A"));
        const auto arrivano = [this](const QByteArray &codici) {
            QByteArray xml;
            for (const QByteArray &codice : codici.split(' '))
                xml += s->elementi("xs", codice, "<pi>00000000000</pi><cf>" + codice.first(1) + "</cf>");
            s->setXML(s->CLIENTI, xml);
            QCOMPARE(s->scarica(), u""_s);
        };
        arrivano("B1 V1 R1");
        QCOMPARE((QStringList{AziendaEsempio::cliente(u"R1"_s)->getId(), AziendaEsempio::cliente(u"V1"_s)->getId()}),
                 nuovi);
        arrivano("B1 V1 R1 C1");
        QCOMPARE(s->leggi("SELECT denominazione FROM soggetti ORDER BY 1"), u"B1 C1 Neri R1 V1"_s);
    }

    void aPrivatePersonIsNotTakenForAnotherOneWithoutTaxCode_data()
    {
        QTest::addColumn<QString>("suo");
        QTest::addColumn<QByteArray>("codice"); // which is also the name
        QTest::addColumn<QByteArray>("altrui");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("neither has one") << u""_s << "B1"_ba
                                         << ""_ba << u"B1 Rossi"_s;
        QTest::newRow("only he has one") << u"R"_s << "B1"_ba
                                         << ""_ba << u"B1 Rossi"_s;
        QTest::newRow("only the other one has one") << u""_s << "B1"_ba
                                                    << "<cf>B</cf>"_ba << u"B1 Rossi"_s;
        QTest::newRow("it is he") << u"R"_s << "ROSSI"_ba
                                  << ""_ba << u"ROSSI"_s;
    }
    void aPrivatePersonIsNotTakenForAnotherOneWithoutTaxCode()
    {
        QFETCH(QString, suo);
        QFETCH(QByteArray, codice);
        QFETCH(QByteArray, altrui);
        OrdineProva::cliente(u"Rossi"_s, [&](Soggetto &cliente) {
            cliente.setPartitaIva(u"00000000000"_s);
            cliente.setCodiceFiscale(suo);
        });
        s->setXML(s->CATALOGO, s->elementi("xar", "A"));
        s->setXML(s->CLIENTI, s->elementi("xs", codice, "<pi>00000000000</pi>" + altrui));
        QCOMPARE(s->scarica(), u""_s);
        QTEST(s->leggi("SELECT denominazione FROM soggetti ORDER BY 1"), "attesi");
    }

    void rubbishReplacesNoFileThatIsKept()
    {
        scaricaPiccolo();
        const auto leggi = [] {
            const QString cartella = PreferenzeStaticheCommon::cartellaImmagini;
            return QByteArrayList{HelperFile::getByteArray(cartella + "/stats.xml"_L1),
                                  HelperFile::getByteArray(cartella + "/categories.xml"_L1)};
        };
        const QByteArrayList prima = leggi();
        s->setFile(u"stats_%1.xml"_s.arg(s->CHIAVE_AGENTE), "Service unavailable"_ba);
        s->setFile(u"categories.xml"_s, prima.last().chopped(20));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(leggi(), prima);
        QVERIFY(s->diario->contiene(u": xml error"_s));
    }

    void ofATableOnlyWhatDiffersIsWritten_data()
    {
        QTest::addColumn<QByteArray>("regole");
        QTest::addColumn<uint>("intatte");
        QTest::newRow("the same") << "A B C D"_ba << 4U;
        QTest::newRow("one changed") << "A X C D"_ba << 3U;
        QTest::newRow("longer") << "A B C D E"_ba << 4U;
        QTest::newRow("shorter") << "A B X"_ba << 2U;
        QTest::newRow("shifted") << "X A B C D"_ba << 0U;
    }
    void ofATableOnlyWhatDiffersIsWritten()
    {
        QFETCH(QByteArray, regole);
        const auto pubblica = [this](const QByteArray &articoli) {
            s->setXML(u"sconti.xml"_s, s->elementi("xsc", articoli, "<sco>5</sco>").replace("cod>", "art>"));
            s->setXML(u"prov%1.xml"_s.arg(s->CHIAVE_AGENTE), s->elementi("xpr", articoli));
        };
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        resolver.eseguiQueryUpdate(u"INSERT INTO sconti (id, soggetto, articolo) VALUES (1, 7, 'suo')"_s);
        pubblica("A B C D");
        scaricaPiccolo();
        resolver.eseguiQueryUpdate(u"UPDATE sconti SET ts = 1 WHERE soggetto = 0"_s);
        resolver.eseguiQueryUpdate(u"UPDATE sospesi SET ts = 1"_s);
        pubblica(regole);
        scaricaPiccolo();
        QCOMPARE(s->leggi("SELECT articolo FROM sconti ORDER BY rowid"), "suo "_L1 + QString::fromLatin1(regole));
        QCOMPARE(s->leggi("SELECT codice FROM sospesi ORDER BY rowid"), QString::fromLatin1(regole));
        QTEST(contaRighe(u"sconti"_s, u"ts = 1"_s), "intatte");
        QTEST(contaRighe(u"sospesi"_s, u"ts = 1"_s), "intatte");
    }

    void aSpoiledFileChangesNothing_data()
    {
        QTest::addColumn<QString>("file");
        QTest::addColumn<int>("guasto");
        QTest::addColumn<bool>("isErrore");
        const std::pair<const char *, Guasto> guasti[] = {{"cut", Guasto::Taglio},
                                                          {"blank", Guasto::Vuoto},
                                                          {"web page", Guasto::PaginaWeb},
                                                          {"rubbish", Guasto::Spazzatura},
                                                          {"500", Guasto::ErroreServer}};
        for (const auto &[nome, guasto] : guasti) {
            QTest::addRow("catalogue, %s", nome) << ScaricoProva::CATALOGO << int(guasto) << true;
            QTest::addRow("side files, %s", nome) << QString() << int(guasto) << (guasto == Guasto::Spazzatura);
        }
    }
    void aSpoiledFileChangesNothing()
    {
        QFETCH(QString, file);
        QFETCH(int, guasto);
        QFETCH(bool, isErrore);
        scaricaPiccolo();
        const auto getStato = [&] {
            return s->codici("articoli") + s->codici("soggetti")
                   + s->leggi("SELECT SUM(id) FROM sconti UNION ALL SELECT SUM(id) FROM sospesi UNION ALL SELECT"
                              " SUM(id) FROM tipipagamenti UNION ALL SELECT SUM(id) FROM spedizioni")
                   + HelperFile::getStringaDaFile(PreferenzeStaticheCommon::cartellaImmagini + "/stats.xml"_L1)
                   + s->leggi("SELECT data FROM datesospesi");
        };
        const QString prima = getStato();
        Preferenze::setPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA, 1);
        const QStringList accessori{s->CLIENTI,      u"prov%1.xml"_s.arg(s->CHIAVE_AGENTE),
                                    u"sconti.xml"_s, u"stats_%1.xml"_s.arg(s->CHIAVE_AGENTE),
                                    u"paym.xml"_s,   u"sped.xml"_s};
        for (const QString &nome : file.isEmpty() ? accessori : QStringList(file))
            s->setGuasto(s->CARTELLA + nome, Guasto(guasto));
        QCOMPARE(!s->scarica().isEmpty(), isErrore);
        QCOMPARE(s->diario->esiti.size(), 1);
        QCOMPARE(getStato(), prima);
        QCOMPARE(Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA) == 1, isErrore);
    }

    void whatCantBeReadDeletesNothing_data()
    {
        QTest::addColumn<QString>("file");
        QTest::addColumn<QByteArray>("contenuto");
        QTest::addColumn<bool>("isErrore");
        const QString agente = ScaricoProva::CHIAVE_AGENTE + ".xml"_L1;
        const std::pair<QString, const char *> file[] = {
            {ScaricoProva::CATALOGO, "<xar><cod>N</cod></xar>"},  {ScaricoProva::CLIENTI, "<xs><cod>N</cod></xs>"},
            {"prov"_L1 + agente, "<xpr><cod>N</cod></xpr>"},      {u"sconti.xml"_s, "<xsc><art>N</art></xsc>"},
            {u"paym.xml"_s, "<xpa><cod>N</cod></xpa>"},           {u"sped.xml"_s, "<xsp><cod>N</cod></xsp>"},
            {"stats_"_L1 + agente, "<xstat><cod>N</cod></xstat>"}};
        for (const auto &[nome, elemento] : file) {
            const bool isErrore = nome.startsWith("cat"_L1) || nome.startsWith("prov"_L1) || nome == "sconti.xml"_L1;
            QTest::addRow("%s in a namespace", qPrintable(nome.left(8)))
                << nome << "<r xmlns=\"urn:x\">"_ba + elemento + "</r>" << isErrore;
            QTest::addRow("an excuse for %s", qPrintable(nome.left(8)))
                << nome << "<Error><code>500</code></Error>"_ba << isErrore;
        }
        QTest::newRow("an excuse by any other name") << u"sconti.xml"_s << "<r><!-- 500 -->No database</r>"_ba << true;
        QTest::newRow("a namespace with a prefix")
            << ScaricoProva::CLIENTI << "<n:r xmlns:n='x'><n:xs><n:cod>N</n:cod></n:xs></n:r>"_ba << true;
        QTest::newRow("articles of other names")
            << ScaricoProva::CATALOGO << "<r><xar><sku>N</sku><pre>1</pre></xar><xar/></r>"_ba << true;
        QTest::newRow("customers of other names")
            << ScaricoProva::CLIENTI << "<r><xs><code>N</code><den>New</den></xs><xs/></r>"_ba << false;
        QTest::newRow("customers a level deeper")
            << ScaricoProva::CLIENTI << "<r><clienti><xs><cod>N</cod></xs></clienti></r>"_ba << false;
    }
    void whatCantBeReadDeletesNothing()
    {
        QFETCH(QString, file);
        QFETCH(QByteArray, contenuto);
        scaricaPiccolo();
        const auto getStato = [] {
            return ScaricoProva::leggi("SELECT id FROM articoli UNION ALL SELECT id FROM soggetti")
                   + ScaricoProva::leggi(
                       "SELECT SUM(id) FROM sconti UNION ALL SELECT SUM(id) FROM sospesi UNION ALL"
                       " SELECT COUNT(*) FROM tipipagamenti UNION ALL SELECT COUNT(*) FROM spedizioni")
                   + HelperFile::getStringaDaFile(PreferenzeStaticheCommon::cartellaImmagini + "/stats.xml"_L1);
        };
        const QString prima = getStato();
        s->setFile(file, contenuto);
        QTEST(!s->scarica().isEmpty(), "isErrore");
        QCOMPARE(getStato(), prima);
    }

    void whatIsNotUnderstoodIsNamed()
    {
        const QString testo = M::m(T::SYNC_NON_NUMERO);
        s->setXML(s->CATALOGO, s->elementi("xar", "A", "<pre>12,50</pre><iva>22%</iva><id>x</id>")
                                   + s->elementi("xar", "B", "<pre/><dis> </dis><iva>22.0</iva>")
                                   + s->elementi("xar", "C", "<xli><cod>L</cod><pre>1.000,5</pre></xli>")
                                   + s->elementi("xar", "D", "<dis>many</dis><hid>S</hid><off>yes</off><sco/>"));
        s->setXML(s->CLIENTI, s->elementi("xs", "C1", "<dav>2026-01-31</dav>") + s->elementi("xs", "C2", "<iva/>"));
        s->setXML(u"sconti.xml"_s, "<xsc><art>A</art><scs>10</scs><daf>2026-01-31</daf></xsc>"
                                   "<xsc><art>B</art><scs>10</scs><daf>20260131</daf></xsc>");
        // An article that comes as before is named again.
        for (int volte = 0; volte < 2; ++volte) {
            const auto apriAltro = [](const QString &) { // the user's own work doesn't count
                HelperXML::getNumber(HelperXML::analizza("<r><n>x</n></r>")->document_element(), "n");
            };
            QCOMPARE(s->scarica(apriAltro), u""_s);
            QCOMPARE(s->diario->righe.filter(testo),
                     (QStringList{testo + R"( (7): A pre "12,50", A iva "22%", C pre "1.000,5")"_L1,
                                  testo + R"( (2): C1 dav "2026-01-31", C2 iva "")"_L1,
                                  testo + R"( (2): A daf "2026-01-31", B daf "20260131")"_L1}));
        }
    }

    void whatMayBeMeantSoIsReadOnce()
    {
        s->setXML(s->CATALOGO, s->elementi("xar", "A B", "<hid>N</hid><sco/>"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->leggi("SELECT COUNT(*) FROM impronte"), u"2"_s);
    }

    void aFileCutAtAnyByteChangesNothing()
    {
        scaricaPiccolo();
        const QString prima = getTutto();
        // Without a length, only the parser can tell.
        const QByteArray intero = "<?xml version=\"1.0\"?><r><xar><cod>C</cod></xar></r>";
        for (int byte = 1; byte < intero.size(); ++byte) {
            s->setRisposta(s->CARTELLA + s->CATALOGO, {.corpo = intero, .tagliaDopo = byte, .isSenzaMisura = true});
            QVERIFY2(!s->scarica().isEmpty(), intero.left(byte).constData());
            QCOMPARE(getTutto(), prima);
        }
    }

    void aFullDiskLeavesTheOldCatalogue()
    {
        scaricaPiccolo();
        const QString prima = getTutto();
        s->setXML(s->CATALOGO, s->elementi("xar", moltiCodici(1500)));
        QString errore;
        {
            const DiscoPieno disco(rlim_t(QFileInfo(ResolverGenerico::getInstance().getFileDatabase()).size()));
            errore = s->scarica();
        }
        QVERIFY(!errore.isEmpty() && s->diario->contiene(M::m(T::SYNC_ELABORAZIONE_PRODOTTI)));
        QCOMPARE(getTutto(), prima);
    }

    void aServerThatNeverAnswersIsOneError()
    {
        OrdineProva::imposta(u"URLREQUEST_TIMEOUT=1000"_s);
        s->setGuasto(s->CARTELLA + s->CATALOGO, Guasto::Stallo);
        s->avvia();
        QVERIFY(TrasferimentoInCorso::isAttivo());
        const auto secondo = std::make_shared<DiarioProva>();
        QVERIFY(!HelperSync::inizializza(secondo));
        HelperSync::sincronizza(); // only attaches
        QCOMPARE(secondo->attendi(), QString(M::m(T::LOGIN_TIMEOUT) + " (2032)"_L1));
        QCOMPARE(s->getFileRichiesti(), QStringList(s->CATALOGO));
        QVERIFY(!HelperSync::isSync() && !TrasferimentoInCorso::isAttivo());

        OrdineProva::imposta(u"URLREQUEST_TIMEOUT=0"_s);
        s->setGuasto(s->CARTELLA + s->CATALOGO, Guasto::Nessuno);
        scaricaPiccolo();
        QCOMPARE(secondo->esiti.size(), 1);
    }

    void settingsThatDontComeSayWhy_data()
    {
        QTest::addColumn<QString>("fornitore");
        QTest::newRow("whole files") << u""_s;
        QTest::newRow("what has changed") << u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE"_s;
    }
    void settingsThatDontComeSayWhy()
    {
        QFETCH(QString, fornitore);
        OrdineProva::imposta(fornitore);
        s->scaricaSenzaImpostazioni();
    }

    void aSideFileThatBreaksIsNamed_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<QString>("assente");
        const auto riga = [](const QString &nome, Chiave assente) {
            QTest::newRow(qPrintable(nome)) << nome << M::m(assente);
        };
        riga(u"sconti.xml"_s, T::GESTORESYNC_FILE_SCONTI_NON_DISPONIBILE);
        riga(u"paym.xml"_s, T::SYNC_PAGAMENTI_NESSUNO);
        riga(u"sped.xml"_s, T::SYNC_SPEDIZIONI_NESSUNO);
        riga("prov"_L1 + ScaricoProva::CHIAVE_AGENTE + ".xml"_L1, T::GESTORESYNC_FILE_PROVVIGIONI_NON_DISPONIBILE);
        riga("stats_"_L1 + ScaricoProva::CHIAVE_AGENTE + ".xml"_L1, T::GESTORESYNC_FILE_STATISTICHE_NON_DISPONIBILE);
        riga(ScaricoProva::CLIENTI, T::SYNC_NESSUN_CLIENTE);
    }
    void aSideFileThatBreaksIsNamed()
    {
        QFETCH(QString, nome);
        QFETCH(QString, assente);
        s->setGuasto(s->CARTELLA + nome, Guasto::Taglio);
        QCOMPARE(s->scarica(), u""_s);
        QVERIFY(s->diario->righe.contains(QString(nome + ": "_L1 + M::m(T::LOGIN_TIMEOUT) + " (2032)"_L1)));
        QVERIFY(!s->diario->contiene(assente));

        s->setGuasto(s->CARTELLA + nome, Guasto::Nessuno);
        s->setFile(nome, std::nullopt);
        QCOMPARE(s->scarica(), u""_s);
        QVERIFY(s->diario->contiene(assente) && !s->diario->contiene(nome));
    }

    void arrivesCompressedOrEnciphered()
    {
        const QByteArray grande =
            "<r>" + s->elementi("xar", "A") + QByteArray(20'000'000, ' ') + s->elementi("xar", "Z") + "</r>";
        s->setRisposta(s->CARTELLA + s->CATALOGO,
                       {.corpo = gzip(grande), .intestazioni = {{"Content-Encoding", "gzip"}}});
        QMap<QString, QString> installazione = s->getInstallazione();
        installazione.insert({{u"CIFRATURA_PREFISSO"_s, u"prova"_s}, {u"CIFRATURA_VETTORE"_s, QString(16, u'1')}});
        installa(installazione);
        const QString segreto = u"prova"_s + Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA);
        const QByteArray chiave = QCryptographicHash::hash(segreto.toUtf8(), QCryptographicHash::Sha256);
        const QByteArray clienti = "<r>" + s->elementi("xs", "C\xE9") + "</r>"; // Latin-1, as in a plain file
        s->setXML(s->CLIENTI, "<encryptedData>"
                                  + HelperCrypto::cifraCBC(clienti, chiave, QByteArray(16, '1')).toBase64()
                                  + "</encryptedData>");
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("articoli") + u' ' + s->codici("soggetti"), u"A Z Cé"_s);
    }

    void anOrderSavedDuringTheImportOutlivesAKill()
    {
        if (qEnvironmentVariableIsSet(UCCISO)) {
            const QString file = ResolverGenerico::getInstance().getFileDatabase();
            QFile::link(file, qEnvironmentVariable(UCCISO));
            ordinaDuranteLoScarico([&] {
                if (QFile::exists(file + "-journal"_L1)) // the walk has written on
                    std::raise(SIGKILL);
            });
            return;
        }
        const QTemporaryDir rimasto;
        const QString legame = rimasto.filePath(u"db"_s);
        QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
        ambiente.insert(u"TMPDIR"_s, rimasto.path());
        ambiente.insert(QString::fromLatin1(UCCISO), legame);
        QProcess altro;
        altro.setProcessEnvironment(ambiente);
        altro.start(QCoreApplication::applicationFilePath(),
                    {u"GestoreSyncTest"_s, QString::fromLatin1(QTest::currentTestFunction())});
        QVERIFY(altro.waitForFinished(-1));
        QVERIFY2(altro.exitStatus() == QProcess::CrashExit && altro.exitCode() == SIGKILL, altro.readAll().constData());

        SQLite::Database dopo(QFile::symLinkTarget(legame).toStdString(), SQLite::OPEN_READWRITE);
        QCOMPARE(dopo.execAndGet("SELECT COUNT(*) FROM ordini JOIN righe ON ordine = ordini.id"
                                 " JOIN articoli ON articolo = articoli.id AND NOT nascosto")
                     .getInt(),
                 1);
        QVERIFY(dopo.execAndGet("SELECT COUNT(*) FROM articoli").getInt() < 10'000);
        QCOMPARE(dopo.execAndGet("PRAGMA integrity_check").getString(), "ok");
    }

    void anOrderSavedDuringTheImportKeepsItsArticle()
    {
        ordinaDuranteLoScarico([] {});
        QCOMPARE(s->diario->esiti, QStringList(u""_s)); // the screen that was left still hears the end
        QCOMPARE(contaRighe(u"articoli"_s), 10'001U);
        QVERIFY(AziendaEsempio::articolo(u"A"_s)->isNascosto());
    }

    void whatTheAgentTypesMeanwhileStays()
    {
        scaricaPiccolo();
        s->setXML(s->CLIENTI, "<xs><den>first</den></xs>" + s->elementi("xs", "C1 C2"));
        QCOMPARE(s->scarica([](const QString &riga) {
            if (riga.endsWith("first"_L1)) // the walk knows its customers by now
                ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE soggetti SET email = 'a@b.it'"_s);
        }),
                 u""_s);
        QCOMPARE(s->leggi("SELECT email FROM soggetti"), u"a@b.it a@b.it"_s);
    }

    void remoteSettingsHoldForTheSameRun()
    {
        s->impostazioniRemote = {{u"PrefissoFileRemoto"_s, u"listino"_s}};
        s->setXML(u"listino-agenti.xml"_s, s->elementi("xar", "L"));
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(s->codici("articoli"), u"L"_s);
        QVERIFY(s->diario->contiene(M::m(T::SYNC_NESSUN_CLIENTE)));
    }

    void theFileSuffixIsNeverShown()
    {
        OrdineProva::imposta(u"SuffissoFileAgente=Segreta1 DOWNLOAD_MOSTRA_URL=1"_s);
        const QString errore = s->scarica();
        QCOMPARE(s->getFileRichiesti(), QStringList(u"catalogoSegreta1.xml"_s));
        QVERIFY(!errore.isEmpty() && !errore.contains("Segreta1"_L1) && !s->diario->contiene(u"Segreta1"_s));
    }

    void anAgentThatTheCatalogueDoesNotListIsRefused()
    {
        scaricaPiccolo();
        OrdineProva::imposta(u"AGENTE_CONTROLLA_CODICE=1"_s);
        s->setXML(s->CATALOGO, s->elementi("xag", "other") + s->elementi("xar", "C"));
        QCOMPARE(s->scarica(), M::m(T::AGENTE_NON_AUTORIZZATO));
        QCOMPARE(s->richieste.at(1).percorso, u"/auth2/"_s); // once the service has said where
        QVERIFY(Modalita::isModalitaPubblico());
        QCOMPARE(s->codici("articoli"), u"A B"_s);
    }

    void aLogoutEndsTheRunThatWaitsForItsLogin()
    {
        OrdineProva::imposta(u"AGENTE_CONTROLLA_CODICE=1"_s);
        s->setGuasto(u"/auth2/"_s, ServerProva::Guasto::Stallo);
        s->avvia();
        QTRY_COMPARE(s->richieste.size(), 2);
        CicloScaricoProva::getInstance().getFornitoreLogin()->logout();
        QCOMPARE(s->diario->esiti, QStringList(M::m(T::LOGIN_ERRORE)));
        QVERIFY(!HelperSync::isSync() && !TrasferimentoInCorso::isAttivo());
    }

    void aCustomerGetsHisOwnProfile()
    {
        OrdineProva::imposta(u"Modalita=cliente SYNC_CODICE_CLIENTE=C001 IMMAGINI_DOWNLOAD_CLIENTI=0"_s);
        scaricaPiccolo();
        scaricaPiccolo();
        QCOMPARE(s->leggi("SELECT id || denominazione FROM soggetti"), u"1Boutique Aurora"_s);
    }

    void whatAScriptMakesIsFetchedOnce()
    {
        s->isAPezzi = true;
        s->setPortiere([this, giri = 0](const ServerProva::Richiesta &richiesta) mutable {
            ServerProva::Risposta risposta = s->getRisposta(richiesta);
            if (richiesta.percorso.endsWith(".xml"_L1) && risposta.stato == 200)
                risposta.corpo += "<!-- generated in " + QByteArray(++giri, '1') + " ms -->";
            return risposta;
        });
        QCOMPARE(s->scarica(), u""_s);
        QStringList file = s->getFileRichiesti().filter(u".xml"_s);
        QVERIFY(file.contains(s->CATALOGO) && file.contains(s->CLIENTI));
        QCOMPARE(file.removeDuplicates(), 0);
        QVERIFY(s->leggi("SELECT COUNT(*) FROM soggetti").toInt() > 1);
    }

    void picturesInTurn()
    {
        OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1 ELIMINA_IMMAGINI_VECCHIE=1 DOWNLOAD_MOSTRA_URL=0"_s);
        PreferenzeStatiche::isImmaginiWorker = false; // for this run, as the proposal at the start has it
        const QDir cartella(PreferenzeStaticheCommon::cartellaImmagini);
        HelperFile::scriviByteSuFile(cartella.filePath(u"vecchia.jpg"_s), "x");
        QByteArray articoli;
        for (const QByteArray &nome : "foto/a.jpg assente.jpg guasta.jpg portale.jpg ../fuori.jpg"_ba.split(' '))
            articoli += s->elementi("xar", nome, "<imm>" + nome + "</imm>");
        s->setXML(s->CATALOGO, articoli);
        s->setFile(u"foto/a.jpg"_s, "\xff\xd8");
        s->setGuasto(s->CARTELLA + "guasta.jpg"_L1, Guasto::ErroreServer);
        s->setGuasto(s->CARTELLA + "portale.jpg"_L1, Guasto::PaginaWeb);
        s->setXML(s->CLIENTI, "");
        s->setFile(u"categories.xml"_s, std::nullopt);
        QCOMPARE(s->scarica(), u""_s);
        QCOMPARE(HelperFile::getByteArray(cartella.filePath(u"foto/a.jpg"_s)), "\xff\xd8");
        QCOMPARE(cartella.entryList(QDir::Files), (QStringList{u"logo.jpg"_s, u"stats.xml"_s}));
        QCOMPARE(s->getFileRichiesti().count(u"assente.jpg"_s), 1);
        QCOMPARE(s->getFileRichiesti().count(u"guasta.jpg"_s), 5);
        QVERIFY(s->diario->contiene(Testi::conTotale(T::GESTORESYNC_ERRORE_DOWNLOAD, 404)));
        QVERIFY(!s->diario->contiene(PreferenzeStatiche::urlBase));
        QVERIFY(std::none_of(s->richieste.cbegin(), s->richieste.cend(),
                             [](const auto &richiesta) { return richiesta.percorso.contains("fuori"_L1); }));
    }

    void picturesByTheWorker()
    {
        OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1"_s);
        const QString file = PreferenzeStaticheCommon::cartellaImmagini + "/tazza-avorio.jpg"_L1;
        HelperFile::scriviByteSuFile(file, "old");
        s->setXML(s->CATALOGO, s->elementi("xar", "A", "<imm>tazza-avorio.jpg</imm>"));
        s->setXML(s->CLIENTI, "");
        HelperSync::sovrascriviImmagini = true;
        QCOMPARE(s->scarica(), u""_s);
        QTRY_VERIFY(QFileInfo(file).size() > 1000);
    }

    void anUnchangedArticleIsNotWrittenButItsPicturesAreLookedFor()
    {
        OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1"_s);
        const QDir cartella(PreferenzeStaticheCommon::cartellaImmagini);
        const auto scaricaConImmagini = [&](const QByteArray &aggiuntiva) {
            s->setXML(s->CATALOGO, s->elementi("xar", "A", "<imm>tazza-avorio.jpg</imm>" + aggiuntiva));
            s->setXML(s->CLIENTI, "");
            QCOMPARE(s->scarica(), u""_s);
            QTRY_VERIFY(cartella.exists(u"tazza-avorio.jpg"_s) && cartella.exists(u"polo-blu.jpg"_s));
        };
        const auto getMomento = [&] { return s->leggi("SELECT ts FROM articoli"); };
        scaricaConImmagini("<im2>polo-blu.jpg</im2>");
        scaricaConImmagini(""); // the further picture stays
        const QString prima = getMomento();
        QFile::remove(cartella.filePath(u"tazza-avorio.jpg"_s));
        QFile::remove(cartella.filePath(u"polo-blu.jpg"_s));
        scaricaConImmagini("");
        QCOMPARE(getMomento(), prima);
        scaricaConImmagini("<pre>2</pre>");
        QVERIFY(getMomento() != prima);
    }

    void theDeviceSleepsAgain_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<bool>("isGuasto");
        QTest::addColumn<bool>("isDurante");
        QTest::addColumn<bool>("isAllaFine");
        QTest::newRow("after the pictures") << u""_s << false << true << true;
        QTest::newRow("before the pictures") << u"SCHERMO_ACCESO_SYNC_IMMAGINI=0"_s << false << true << false;
        QTest::newRow("after a failure") << u""_s << true << true << false;
        QTest::newRow("never kept awake") << u"SCHERMO_ACCESO_SYNC=0"_s << false << false << false;
    }
    void theDeviceSleepsAgain()
    {
        QFETCH(QString, impostazioni);
        QFETCH(bool, isGuasto);
        const SchermoProva schermo;
        OrdineProva::imposta("IMMAGINI_DOWNLOAD_AGENTI=1 "_L1 + impostazioni);
        s->setXML(s->CATALOGO, s->elementi("xar", "A", "<imm>tazza-avorio.jpg</imm>"));
        s->setXML(s->CLIENTI, "");
        if (isGuasto)
            s->setGuasto(s->CARTELLA + s->CATALOGO, Guasto::ErroreServer);
        s->avvia();
        QTEST(schermo.isTenuto, "isDurante");
        QCOMPARE(!s->diario->attendi().isEmpty(), isGuasto);
        QTEST(schermo.isTenuto, "isAllaFine");
        HelperSync::disconnect(); // the user does not wait for the pictures
        QTRY_VERIFY_WITH_TIMEOUT(!schermo.isTenuto, 60'000);
    }
};

PROVA(GestoreSyncTest);
#include "GestoreSyncTest.moc"
