#include "OrdineProva.h"
#include "Prova.h"
#include "RavikProva.h"
#include "ServerFTPProva.h"
#include "TagliProva.h"
#include "common/HelperDate.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/clienti/Sospeso.h"

using namespace Qt::StringLiterals;

/// The customer firm's files, from its folder to the stored records.
class ScaricoRavikTest : public QObject
{
    Q_OBJECT

    std::optional<ScaricoProva> s;

    static inline const QStringList FILE_DATI{u"articoli.csv"_s, u"listini.csv"_s, u"codiciaggiuntivi.csv"_s,
                                              u"clienti.csv"_s,  u"sospesi.csv"_s, u"offerte.csv"_s};

    static QByteArray riga(const QMap<int, QByteArray> &campi)
    {
        QByteArrayList tutti(campi.lastKey() + 1);
        for (const auto &[campo, valore] : campi.asKeyValueRange())
            tutti[campo] = valore;
        return tutti.join('|') + "\r\n";
    }
    static QByteArray cliente(const QByteArray &codice, const QByteArray &agente, QMap<int, QByteArray> altro = {})
    {
        altro.insert({{0, codice}, {1, codice}, {13, agente}});
        return riga(altro);
    }
    static void imposta(const QString &voci) { OrdineProva::imposta(voci); }
    QString leggi(const char *sql) const { return s->leggi(sql); }

private Q_SLOTS:
    void init()
    {
        CicloRavikProva::getInstance();
        s.emplace();
        imposta(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_RAVIK RAVIK_DOWNLOAD_HTTP=1 CodiceAgenteDanea=7 IMMAGINI_WORKER=0"
                " SCONTI_ABILITATI=1 PROVVIGIONI_ABILITATE=0 LogoNomeFile= IMMAGINE_DEFAULT= LISTINO_DEFAULT=A"
                " FOTO_NUMERO_MAX=1"_s);
        for (const QString &nome : FILE_DATI)
            s->setFile(nome, QByteArray());
    }
    void cleanup() { s.reset(); }

    void articlesTakeTheirPricesAndCodes()
    {
        imposta(u"LISTINI_AUTORIZZATI=b RAVIK_ORDINAMENTO_ALFABETICO=0"_s);
        s->setFile(u"articoli.csv"_s, QByteArray(riga({{0, "A"},
                                                       {1, "Caff\xe8"},
                                                       {2, "KG"},
                                                       {6, "<b>forte</b>"},
                                                       {7, "-1"},
                                                       {8, "10"},
                                                       {14, "6"},
                                                       {20, "3"},
                                                       {22, "800"},
                                                       {25, "1,5"},
                                                       {26, "2"},
                                                       {27, "B"}})
                                                 + "B|Tè\n\n|senza codice\nC|"));
        s->setFile(u"listini.csv"_s, "A|A|9\nA|b|1,5\nA|B|2\nB|b|\nB|b"_ba);
        s->setFile(u"codiciaggiuntivi.csv"_s, "A|801|||S|Blu|4\nA|802\nB\nZ|803"_ba);
        for (int volta = 0; volta < 2; ++volta) {
            QCOMPARE(s->scarica(), QString());
            QCOMPARE(leggi("SELECT printf('%s:%s:%s:%g:%g:%g:%d:%s:%g:%g:%s:%g', descrizione, unitadimisura, nota2,"
                           " disponibilita, aliquotaiva, step, ordinamento, barcode, numerico1, numerico2, correlato,"
                           " prezzo) FROM articoli WHERE codice = 'A'"),
                     u"Caffè:KG:forte:0:10:6:3:800:1.5:2:B:1.5"_s);
            QCOMPARE(leggi("SELECT descrizione FROM articoli ORDER BY codice"), u"Caffè Tè"_s);
            QCOMPARE(leggi("SELECT codice || prezzo FROM listini ORDER BY prezzo"), u"b1.5 B2.0"_s);
            QCOMPARE(leggi("SELECT printf('%s%s%s:%g', barcode, variante1, variante2, disponibilita) FROM varianti"
                           " ORDER BY 1"),
                     u"801SBlu:4 802:0"_s);
        }
        QVERIFY(std::ranges::is_sorted(s->diario->percentuali));
        QCOMPARE(contaRighe(u"sincronizzazioni"_s), 0u);
        QVERIFY(QDir(HelperFile::getCartellaInterna()).entryList({u"*.csv"_s}).isEmpty());

        s->setFile(u"listini.csv"_s, std::nullopt);
        HelperSync::getFornitore()->setOpzioni({u"Listini=0"_s});
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(leggi("SELECT prezzo FROM articoli WHERE codice = 'A'").toDouble(), 1.5);
    }

    void onlyTheArticlesKnowWhatWasSold()
    {
        const auto scrivi = [this](int secondiFa) { s->setScritto(u"/articoli.csv"_s, "A|a||||||5\n", secondiFa); };
        scrivi(3600);
        QCOMPARE(s->scarica(), QString());
        const auto articolo = ResolverGenerico::getInstance().getOggetto<Articolo>(leggi("SELECT id FROM articoli"));
        const auto venduto = OrdineProva::ordine({OrdineProva::riga(articolo, 4)});
        venduto->salva();
        StatiOrdine::setInviato(*venduto, false);
        const auto getOrdinati = [&] { return HelperDisponibilita::getQuantitaOrdinata(articolo->getId()); };
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(getOrdinati(), 4.0);
        scrivi(0);
        HelperSync::getFornitore()->setOpzioni({u"Articoli=0"_s, u"Listini=0"_s});
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(getOrdinati(), 4.0);
        HelperSync::getFornitore()->setOpzioni({u"Articoli=1"_s, u"Listini=1"_s});
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(getOrdinati(), 0.0);
    }

    void settingsThatDontComeSayWhy() { s->scaricaSenzaImpostazioni(); }

    void whatTheFileDropsGoesOrHides()
    {
        OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"ORDINATO"_s, 1), 1)})->salva();
        OrdineProva::articolo(u"USCITO"_s, 1);
        OrdineProva::articolo(u"MUTO"_s, 1);
        s->setFile(u"articoli.csv"_s, "MUTO|\nDOPPIO|uno\nDOPPIO|due\n"_ba);
        s->setFile(u"clienti.csv"_s, QByteArray(cliente("C", "7", {{2, "uno"}}) + cliente("C", "7", {{2, "due"}})));
        for (int volta = 0; volta < 2; ++volta) {
            QCOMPARE(s->scarica(), QString());
            QCOMPARE(s->codici("articoli"), u"DOPPIO DOPPIO MUTO ORDINATO*"_s);
            QCOMPARE(leggi("SELECT descrizione FROM articoli WHERE codice = 'DOPPIO' ORDER BY rowid"), u"uno due"_s);
            QCOMPARE(leggi("SELECT indirizzo FROM soggetti WHERE codice = 'C' ORDER BY rowid"), u"uno due"_s);
        }
        s->setFile(u"articoli.csv"_s, "ORDINATO|di nuovo"_ba);
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(s->codici("articoli"), u"ORDINATO"_s);
        s->setFile(u"articoli.csv"_s, QByteArray());
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(s->codici("articoli"), u"ORDINATO*"_s);
    }

    void categories_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QByteArray>("livelli");
        QTest::addColumn<QString>("attese");
        QTest::newRow("gaps close") << QString() << "A,,C,D,E"_ba << u"1A 2C 3D 5E"_s;
        QTest::newRow("dropped") << QString() << "MyHOME,home"_ba << u"1home"_s;
        QTest::newRow("inverted") << u"RAVIK_INVERTI_CATEGORIE=1"_s << "A,B,,,E"_ba << u"1E 2B 3A"_s;
        QTest::newRow("swapped") << u"CATEGORIE_INVERTI=1=2;3=6"_s << "A,B,C"_ba << u"1B 2A 6C"_s;
        QTest::newRow("split") << u"RAVIK_SPLIT_CATEGORIE=/"_s << ",A//HOME"_ba << u"2A 2HOME"_s;
        QTest::newRow("none keeps the stored") << QString() << ""_ba << u"1Prima"_s;
        QTest::newRow("all dropped") << QString() << "HOME"_ba << QString();
        QTest::newRow("mandatory") << u"RAVIK_CATEGORIA_OBBLIGATORIA=1"_s << "HOME"_ba << u"eliminato"_s;
        QTest::newRow("mandatory, and stored") << u"RAVIK_CATEGORIA_OBBLIGATORIA=1"_s << ""_ba << u"1Prima"_s;
    }
    void categories()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QByteArray, livelli);
        s->setFile(u"articoli.csv"_s, "A|a||Prima"_ba);
        QCOMPARE(s->scarica(), QString());
        imposta(impostazioni);
        const QByteArrayList l = livelli.split(',');
        s->setFile(u"articoli.csv"_s, riga({{0, "A"},
                                            {1, "a"},
                                            {3, l.value(0)},
                                            {4, l.value(1)},
                                            {5, l.value(2)},
                                            {21, l.value(3)},
                                            {23, l.value(4)}}));
        QCOMPARE(s->scarica(), QString());
        QTEST(contaRighe(u"articoli"_s) ? leggi("SELECT livello || categoria FROM categorie ORDER BY 1")
                                        : u"eliminato"_s,
              "attese");
    }

    void picturesComeOnceAndStayInTheirFolder()
    {
        imposta(
            u"FOTO_NUMERO_MAX=2 RAVIK_ESCLUDI_IMMAGINI=^no LogoNomeFile=assente.png IMMAGINE_DEFAULT=../fuori.png"_s);
        s->setFile(u"foto/a.jpg"_s, "\xff\xd8 45"_ba);
        s->setFile(u"b.jpg"_s, "\xff\xd8 "_ba);
        const auto scarica = [this](const QByteArray &dimensione) {
            s->setFile(u"articoli.csv"_s, QByteArray(riga({{0, "A"},
                                                           {1, "a"},
                                                           {9, "foto/a.jpg"},
                                                           {10, "b.jpg"},
                                                           {11, "c.jpg"},
                                                           {15, dimensione},
                                                           {16, "3"}})
                                                     + riga({{0, "B"}, {1, "b"}, {9, "foto/a.jpg"}, {15, dimensione}})
                                                     + riga({{0, "C"}, {1, "c"}, {9, "..\\c.jpg"}})
                                                     + riga({{0, "D"}, {1, "d"}, {9, "no.jpg"}})));
            const QString errore = s->scarica();
            return errore + s->getFileRichiesti().filter(QRegularExpression(u"g$"_s)).join(u' ');
        };
        QCOMPARE(scarica("5"), u"/assente.png foto/a.jpg b.jpg"_s);
        QVERIFY(s->diario->contiene(u"Errore download logo: "_s));
        QCOMPARE(leggi("SELECT codice || immagine FROM articoli ORDER BY 1"), u"Aa.jpg Ba.jpg C D"_s);
        QCOMPARE(leggi("SELECT immagine FROM immaginiaggiuntive"), u"b.jpg"_s);
        imposta(u"LogoNomeFile=b.jpg"_s);
        QCOMPARE(scarica("5"), QString());
        QCOMPARE(scarica("6"), u"foto/a.jpg"_s);
    }

    void theWorkerFetchesAPictureWhoseSizeHasChanged()
    {
        imposta(u"IMMAGINI_WORKER=1 IMMAGINI_DOWNLOAD_AGENTI=1"_s);
        const QString file = PreferenzeStaticheCommon::cartellaImmagini + "/a.jpg"_L1;
        for (const QString &nome : {u"tazza-avorio.jpg"_s, u"polo-blu.jpg"_s}) {
            const QByteArray foto = s->getFile(nome).value();
            s->setFile(u"foto/a.jpg"_s, foto);
            s->setFile(u"articoli.csv"_s,
                       riga({{0, "A"}, {1, "a"}, {9, "foto/a.jpg"}, {15, QByteArray::number(foto.size())}}));
            QCOMPARE(s->scarica(), QString());
            QTRY_COMPARE_WITH_TIMEOUT(QFileInfo(file).size(), foto.size(), 60'000);
        }
    }

    void customersOfTheUser_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("agent") << QString() << u"C7"_s;
        QTest::newRow("sub-agents") << u"SUBAGENTI=8,"_s << u"C7 C8"_s;
        QTest::newRow("owner") << u"MODALITA=titolare"_s << u"C0 C7 C8"_s;
        QTest::newRow("customer") << u"MODALITA=cliente CodiceAgenteDanea=C8"_s << u"C8=1"_s;
        QTest::newRow("no code") << u"CodiceAgenteDanea="_s << QString();
    }
    void customersOfTheUser()
    {
        QFETCH(QString, impostazioni);
        imposta(QString(impostazioni).replace("MODALITA"_L1, QString(Definizioni::MODALITA)));
        OrdineProva::cliente(u"Vecchio"_s, [](Soggetto &c) { c.setCodice(u"V"_s); });
        s->setFile(u"clienti.csv"_s, QByteArray(cliente("C0", "") + cliente("C7", "7") + cliente("C8", "8") + "V|"));
        QCOMPARE(s->scarica(), QString());
        QTEST(leggi("SELECT codice || IIF(id = 1, '=1', '') FROM soggetti ORDER BY 1"), "attesi");
    }

    void customersKeepWhatTheAgentKnows()
    {
        const auto nuovo = OrdineProva::cliente(u"Nuovo"_s, [](Soggetto &c) {
            c.setPartitaIva(u"123"_s);
            c.setFax(u"9"_s);
        });
        const QByteArray file =
            cliente("N", "7", {{7, "123"}, {8, "5,5"}}) + cliente("M", "7", {{7, "124"}, {8, "5+3"}});
        s->setFile(u"clienti.csv"_s, file);
        s->setFile(u"sospesi.csv"_s, "N||20240131|20240229|100,5|20|Fattura 1\nX|||||1"_ba);
        // He types an address after the walk has listed the customers.
        QCOMPARE(s->scarica([&](const QString &riga) {
            if (riga.startsWith("<clienti>0"_L1)) {
                nuovo->setEmail(u"a@b.example"_s);
                nuovo->setIgnoraControlli(true);
                nuovo->salva();
            }
        }),
                 QString());
        QCOMPARE(leggi("SELECT codice || ':' || email || ':' || fax || ':' || sconti FROM soggetti ORDER BY 1"),
                 u"M:::5+3 N:a@b.example::5.5"_s);
        const ListaDi<Sospeso> sospesi = nuovo->getSospesi();
        QCOMPARE(sospesi.size(), 1);
        QCOMPARE(sospesi.first()->getSaldo(), 80.5);
        QVERIFY(contaRighe(u"datesospesi"_s, u"data > 0"_s) > 0);
        QCOMPARE(sospesi.first()->getDataScadenza(), HelperDate::getFromYMD(u"20240229"));

        OrdineProva::ordine({}, nuovo)->salva();
        for (const bool isRestaNascosto : {false, true}) {
            imposta(u"CLIENTI_NASCONDI_SE_ELIMINA=%1"_s.arg(isRestaNascosto));
            s->setFile(u"clienti.csv"_s, QByteArray());
            QCOMPARE(s->scarica(), QString());
            QCOMPARE(s->codici("soggetti"), u"N*"_s);
            s->setFile(u"clienti.csv"_s, file);
            QCOMPARE(s->scarica(), QString());
            QCOMPARE(s->codici("soggetti"), isRestaNascosto ? u"M N*"_s : u"M N"_s);
        }
    }

    void theShopsOfAChainKeepTheirOrders()
    {
        const QString privato = u"00000000000"_s;
        for (const QString &nome : {u"Roma"_s, u"Milano"_s, u"Parma"_s, u"Neri"_s, u"Lecce"_s}) {
            OrdineProva::cliente(nome, [&](Soggetto &c) {
                c.setPartitaIva(nome == "Neri"_L1 ? privato : nome == "Lecce"_L1 ? u"456"_s : u"123"_s);
                c.setNascosto(nome == "Lecce"_L1); // he has deleted it
                c.setEmail(nome);
            });
        }
        QByteArray file = cliente("BIANCHI", "7", {{7, privato.toLatin1()}});
        for (const char *codice : {"TORINO", "ROMA", "PARMA"}) // which is also the name
            file += cliente(codice, "7", {{7, "123"}});
        file += cliente("LECCE", "7", {{7, "456"}});
        s->setFile(u"clienti.csv"_s, file);
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(leggi("SELECT codice || ':' || email FROM soggetti ORDER BY 1"),
                 u":Lecce :Milano :Neri BIANCHI: LECCE: PARMA:Parma ROMA:Roma TORINO:"_s);

        // Under new codes none of them is the one whom the agent has made.
        s->setFile(u"clienti.csv"_s, riga({{0, "R2"}, {1, "ROMA"}, {7, "123"}, {13, "7"}}));
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(leggi("SELECT codice || ':' || email FROM soggetti ORDER BY 1"), u":Lecce :Milano :Neri R2:"_s);
    }

    void offersAndCommissionsReplaceTheStoredOnes()
    {
        imposta(u"PROVVIGIONI_ABILITATE=1 SUBAGENTI=8,,7,../9"_s);
        s->setFile(u"clienti.csv"_s, cliente("C", "7"));
        s->setFile(u"offerte.csv"_s, "|20240101|20241231||A|9,5|10|0|||2|5\n\n||||B|||C\n||||Z|||ignoto\n"_ba);
        s->setFile(u"provvigioni-7.csv"_s, "C||31/01/2024|10||F1|1|0|100|122\n"_ba);
        s->setFile(u"provvigioni-8.csv"_s, "C||31/01/2024|20||F2|0|1\n"_ba);
        const char *provvigioni = "SELECT printf('%s:%g:%g:%g:%g', agente, totale, saldato, pagato, totaledocumento)"
                                  " FROM sospesi ORDER BY 1";
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(s->getFileRichiesti().filter(u"provvigioni"_s).size(), 2);
        QCOMPARE(leggi(provvigioni), u"7:10:10:0:122 8:20:0:20:0"_s);
        QCOMPARE(leggi("SELECT printf('%s:%g:%s:%g:%g:%d', articolo, prezzo, sconti, minimo, massimo, soggetto > 0)"
                       " FROM sconti WHERE articolo = 'A'"),
                 u"A:9.5:10:2:5:0"_s);
        QCOMPARE(leggi("SELECT articolo || (soggetto > 0) FROM sconti ORDER BY 1"), u"A0 B1"_s);

        s->setFile(u"offerte.csv"_s, QByteArray());
        s->setFile(u"provvigioni-7.csv"_s, "C||31/01/2024|11||F1|0|0|100|122\n"_ba);
        s->setFile(u"provvigioni-8.csv"_s, std::nullopt);
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(leggi(provvigioni), u"7:11:0:0:122 8:20:0:20:0"_s);
        QCOMPARE(contaRighe(u"sconti"_s), 0u);
    }

    void aFailedTransferChangesNothing_data()
    {
        using G = ServerProva::Guasto;
        QTest::addColumn<QString>("file");
        QTest::addColumn<int>("guasto");
        QTest::newRow("cut") << u"articoli.csv"_s << int(G::Taglio);
        QTest::newRow("blanks") << u"articoli.csv"_s << int(G::Vuoto);
        QTest::newRow("no rows of the firm's") << u"articoli.csv"_s << int(G::Spazzatura);
        QTest::newRow("a portal's page") << u"clienti.csv"_s << int(G::PaginaWeb);
        QTest::newRow("the last file") << u"offerte.csv"_s << int(G::ErroreServer);
        QTest::newRow("extra codes by HTTP") << u"codiciaggiuntivi.csv"_s << int(G::ErroreServer);
    }
    void aFailedTransferChangesNothing()
    {
        QFETCH(QString, file);
        QFETCH(int, guasto);
        s->setFile(u"articoli.csv"_s, "A|a"_ba);
        s->setFile(u"clienti.csv"_s, cliente("C", "7"));
        s->setFile(u"offerte.csv"_s, "||||A"_ba);
        QCOMPARE(s->scarica(), QString());
        s->setFile(u"articoli.csv"_s, "B|b\nC|c\n"_ba);
        s->setGuasto(s->CARTELLA + u'/' + file, ServerProva::Guasto(guasto));
        QVERIFY(!s->scarica().isEmpty());
        QCOMPARE(s->diario->esiti.size(), 1);
        QCOMPARE(leggi("SELECT codice FROM articoli UNION ALL SELECT codice FROM soggetti UNION ALL SELECT articolo "
                       "FROM sconti"),
                 u"A C A"_s);
    }

    void aFileCutAnywhereDeletesNothing_data() { TagliProva::aggiungiModi(); }
    void aFileCutAnywhereDeletesNothing()
    {
        QFETCH(ServerProva::Risposta, modo);
        QByteArray articoli;
        for (int i = 100; i < 300; ++i)
            articoli += QByteArray::number(i) + "|a\n";
        s->setFile(u"articoli.csv"_s, articoli);
        QCOMPARE(s->scarica(), QString());
        const QString prima = s->codici("articoli");
        TagliProva tagli(modo);
        s->setGestore(s->CARTELLA + "/articoli.csv"_L1, [&](const auto &richiesta) -> ServerProva::Risposta {
            // This server can't send parts.
            return richiesta.intestazioni.contains("range") ? ServerProva::Risposta{articoli} : tagli.taglia(articoli);
        });
        for (int i = TagliProva::quanti(5); i > 0; --i) {
            QVERIFY(!s->scarica().isEmpty());
            QCOMPARE(s->codici("articoli"), prima);
        }
    }

    /// Else a payment that the company had not booked by then would count as known, and its invoice be open again.
    void figuresByFTPAreAsOldAsTheirFile_data()
    {
        QTest::addColumn<int>("alternativo");
        QTest::addColumn<QStringList>("vizi");
        QTest::addColumn<bool>("isDatato");
        for (const int alternativo : {0, 1}) {
            QTest::addRow("client %d", alternativo) << alternativo << QStringList() << true;
            QTest::addRow("client %d, no dates", alternativo) << alternativo << QStringList{u"refuse=MDTM"_s} << false;
        }
    }
    void figuresByFTPAreAsOldAsTheirFile()
    {
        QFETCH(int, alternativo);
        QFETCH(QStringList, vizi);
        ServerFTPProva ftp(vizi);
        ftp.imposta();
        for (const QString &nome : FILE_DATI)
            ftp.scrivi(nome, {});
        ftp.scrivi(u"clienti.csv"_s, cliente("C", "7"));
        ftp.scrivi(u"sospesi.csv"_s, "C||20240131|20240229|100|0|Fattura 1");
        const QDateTime scritto = QDateTime::currentDateTimeUtc().addDays(-1);
        QFile file(ftp.percorso(u"sospesi.csv"_s));
        QVERIFY(file.open(QIODevice::ReadWrite) && file.setFileTime(scritto, QFileDevice::FileModificationTime));
        imposta(u"RAVIK_DOWNLOAD_HTTP=0 FTP_ALTERNATIVO=%1"_s.arg(alternativo));
        const qint64 prima = QDateTime::currentMSecsSinceEpoch();
        QCOMPARE(s->scarica(), QString());
        const qint64 data = leggi("SELECT data FROM datesospesi").toLongLong();
        QTEST(data / 1000 == scritto.toSecsSinceEpoch(), "isDatato");
        QTEST(data < prima, "isDatato");
    }

    void byFTP()
    {
        ServerFTPProva ftp({u"cut=100"_s});
        ftp.imposta();
        for (const QString &nome : FILE_DATI)
            ftp.scrivi(nome, {});
        QFile::remove(ftp.percorso(u"codiciaggiuntivi.csv"_s));
        ftp.scrivi(u"articoli.csv"_s, "A|a\n");
        ftp.scrivi(u"marchio.png"_s, "png");
        imposta(
            u"RAVIK_DOWNLOAD_HTTP=0 PROVVIGIONI_ABILITATE=1 LogoNomeFile=marchio.png FTP_PASSWORD= SuffissoFileAgente="_s);
        QCOMPARE(s->scarica(), M::m(MCatalogo::LOGIN_NECESSARIO));

        Sospeso provvigione;
        provvigione.salva();
        QMap<QString, QString> installazione = s->getInstallazione();
        installazione.insert(u"CHIAVE_FTP"_s, u"00112233445566778899aabbccddeeff"_s);
        installa(installazione);
        imposta(u"FTP_PASSWORD_CRIPTATA=1 SuffissoFileAgente=segreta"_s);
        QCOMPARE(s->scarica(), QString());
        QCOMPARE(s->codici("articoli"), u"A"_s);
        QCOMPARE(ftp.comandi().filter(u"USER"_s).size(), 8);
        QVERIFY(QFile::exists(PreferenzeStaticheCommon::cartellaImmagini + "/marchio.png"_L1));
        QVERIFY(s->diario->contiene(u"Le provvigioni non sono supportate"_s));
        QVERIFY(!s->diario->contiene(u"segreta"_s));
        QCOMPARE(contaRighe(u"sospesi"_s), 1u);

        ftp.scrivi(u"articoli.csv"_s, "B|b\n"_ba.repeated(100));
        QVERIFY(!s->scarica().isEmpty());
        QCOMPARE(s->codici("articoli"), u"A"_s);
    }
};

PROVA(ScaricoRavikTest);
#include "ScaricoRavikTest.moc"
