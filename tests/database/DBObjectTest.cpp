#include "DatabaseProva.h"
#include "Prova.h"

using namespace Qt::StringLiterals;

class DBObjectTest : public QObject
{
    Q_OBJECT

    ResolverGenerico &resolver() { return ResolverGenerico::getInstance(); }
    uint righe(const QString &tabella) { return resolver().getNumeroOggetti(tabella); }

    static std::shared_ptr<Scaffale> scaffale(const QString &nome, const QStringList &riquadri = {})
    {
        auto nuovo = std::make_shared<Scaffale>();
        nuovo->m_nome = nome;
        nuovo->m_riquadri.emplace();
        for (const QString &testo : riquadri) {
            nuovo->m_riquadri->append(std::make_shared<Riquadro>());
            nuovo->m_riquadri->last()->m_testo = testo;
        }
        return nuovo;
    }

    /// Every insert of a box with this text fails until the guard goes.
    struct Guasto
    {
        explicit Guasto(const QString &testo)
        {
            ResolverGenerico::getInstance().eseguiQueryUpdate(
                "CREATE TRIGGER guasto BEFORE INSERT ON riquadri WHEN NEW.testo = '"_L1 + testo
                + "' BEGIN SELECT RAISE(ABORT, 'guasto'); END"_L1);
        }
        ~Guasto() { ResolverGenerico::getInstance().eseguiQueryUpdate(u"DROP TRIGGER guasto"_s); }
    };

    /// The file can't grow until the guard goes.
    struct DiscoPieno
    {
        DiscoPieno() { limita(u"1"_s); }
        ~DiscoPieno() { limita(u"1000000"_s); }
        static void limita(const QString &pagine)
        {
            ResolverGenerico::getInstance().getValoriCampoQuery("PRAGMA max_page_count = "_L1 + pagine);
        }
    };
    /// One that does not fit the last page.
    static std::shared_ptr<Scaffale> scaffaleGrande() { return scaffale(u"big"_s, QStringList(200, u"riquadro"_s)); }

private Q_SLOTS:
    void init()
    {
        ResolverGenerico::setInstance(std::make_shared<ResolverProva>());
        resolver().eliminaDatabase();
        resolver().inizializza();
    }

    void storesWhatItReadsBack()
    {
        auto originale = scaffale(u"Àlto e largo"_s, {u"uno"_s, u"due"_s});
        originale->m_peso = 1234567.891;
        originale->m_aperto = true;
        originale->salva();

        const auto letto = resolver().getOggetto<Scaffale>(originale->getId());
        QVERIFY(letto);
        QCOMPARE(letto->m_nome.valore(), u"Àlto "_s);
        QCOMPARE(letto->m_peso, 1234567.891);
        QVERIFY(letto->m_aperto);
        QVERIFY(letto->equals(originale.get()));
        QCOMPARE(righe(u"riquadri"_s), 2U);
    }

    void takesAProposedIdOnlyWhenItIsFreeAndSound_data()
    {
        QTest::addColumn<QString>("proposto");
        QTest::addColumn<bool>("preso");
        QTest::newRow("free") << u"7"_s << true;
        QTest::newRow("taken") << u"1"_s << false;
        QTest::newRow("leading zeros") << u"0012"_s << true;
        QTest::newRow("negative") << u"-7"_s << false;
        QTest::newRow("zero") << u"0"_s << false;
        QTest::newRow("words") << u"7; DROP"_s << false;
    }
    void takesAProposedIdOnlyWhenItIsFreeAndSound()
    {
        QFETCH(QString, proposto);
        auto primo = scaffale(u"a"_s);
        primo->setIdProposto(u"1"_s);
        primo->salva();
        auto nuovo = scaffale(u"b"_s);
        nuovo->setIdProposto(proposto);
        nuovo->salva();
        QTEST(nuovo->getId() == QString::number(proposto.toInt()), "preso");
        QVERIFY(nuovo->getId().toLongLong() > 0);
        QCOMPARE(righe(u"scaffali"_s), 2U);
    }

    void aFailedSaveCanBeRepeated()
    {
        auto nuovo = scaffale(u"a"_s, {u"uno"_s, u"rotto"_s});
        nuovo->setModificato(true);
        nuovo->setTsObbligato(5);
        {
            const Guasto guasto(u"rotto"_s);
            QVERIFY_THROWS_EXCEPTION(Errore, nuovo->salva());
        }
        QCOMPARE(nuovo->getId(), u"0"_s);
        QCOMPARE(nuovo->m_riquadri->first()->getId(), u"0"_s);
        QVERIFY(nuovo->isSegnatoModificato());
        QCOMPARE(righe(u"scaffali"_s), 0U);

        nuovo->salva();
        QCOMPARE(righe(u"scaffali"_s), 1U);
        QCOMPARE(righe(u"riquadri"_s), 2U);
        QCOMPARE(resolver().getOggetto<Scaffale>(nuovo->getId())->getTs(), 5.0);
        QVERIFY(!nuovo->isSegnatoModificato());
    }

    void aRollbackRestoresEveryLivingRecord()
    {
        auto vivo = scaffale(u"a"_s, {u"uno"_s});
        std::optional<Transazioni::Punto> punto(std::in_place, resolver().getTransazioni());
        vivo->salva();
        scaffale(u"b"_s, {u"due"_s})->salva(); // gone before the rollback
        vivo->salva();
        punto.reset();
        QCOMPARE(vivo->getId(), u"0"_s);
        QCOMPARE(righe(u"scaffali"_s), 0U);
        vivo->salva();
        QCOMPARE(righe(u"riquadri"_s), 1U);
    }

    void aLoadedListReplacesTheStoredChildren()
    {
        auto genitore = scaffale(u"a"_s, {u"uno"_s, u"due"_s, u"tre"_s});
        genitore->salva();
        const QString rimasto = genitore->m_riquadri->at(1)->getId();
        genitore->m_riquadri = ListaDi<Riquadro>{genitore->m_riquadri->at(1)};
        genitore->salva();
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT id FROM riquadri"_s), QStringList{rimasto});

        genitore->m_riquadri.reset(); // not loaded
        genitore->salva();
        QCOMPARE(righe(u"riquadri"_s), 1U);

        genitore->elimina();
        QCOMPARE(righe(u"riquadri"_s), 0U);
    }

    void aSaveBringsBackARowThatIsGone()
    {
        auto perso = scaffale(u"a"_s, {u"uno"_s});
        perso->salva();
        const QStringList id{perso->getId(), perso->m_riquadri->first()->getId()};
        resolver().eseguiQueryUpdate(u"DELETE FROM scaffali"_s);
        resolver().eseguiQueryUpdate(u"DELETE FROM riquadri"_s);
        perso->salva();
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT id FROM scaffali UNION ALL SELECT id FROM riquadri"_s), id);
    }

    void aChildMovesToAnotherParent()
    {
        auto da = scaffale(u"a"_s, {u"uno"_s});
        da->salva();
        auto a = scaffale(u"b"_s);
        a->m_riquadri = da->m_riquadri;
        a->salva();
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT scaffale FROM riquadri"_s), QStringList{a->getId()});
    }

    void afterAFullDiskNothingIsWrittenOn()
    {
        auto primo = scaffale(u"a"_s);
        auto grande = scaffaleGrande();
        auto ultimo = scaffale(u"z"_s);
        std::optional<Transazioni::Punto> punto(std::in_place, resolver().getTransazioni());
        primo->salva();
        {
            const DiscoPieno pieno;
            QVERIFY_THROWS_EXCEPTION(Errore, grande->salva());
        }
        QVERIFY_THROWS_EXCEPTION(Errore, ultimo->salva()); // it would be stored without the first
        QVERIFY_THROWS_EXCEPTION(Errore, punto->conferma());
        punto.reset();
        QCOMPARE(righe(u"scaffali"_s), 0U);
        for (const auto &uno : {primo, grande, ultimo}) {
            QVERIFY(!uno->isSalvato());
            uno->salva();
        }
        QCOMPARE(righe(u"scaffali"_s), 3U);
        QCOMPARE(righe(u"riquadri"_s), 200U);
    }

    void whatAUserSavesDuringADownloadStays()
    {
        auto scaricato = scaffale(u"down"_s);
        auto cliente = scaffale(u"user"_s);
        auto ultimo = scaffale(u"last"_s);
        {
            Transazioni::Cammino cammino(resolver().getTransazioni());
            {
                const Transazioni::Fetta fetta(cammino);
                scaricato->salva();
            }
            cliente->salva();
            {
                const Transazioni::Fetta fetta(cammino);
                ultimo->salva();
            }
        } // the download fails here
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT nome FROM scaffali ORDER BY nome"_s),
                 (QStringList{u"down"_s, u"user"_s}));
        QCOMPARE(ultimo->getId(), u"0"_s);
    }

    void keepsTheChildrenThatAListBringsAgain_data()
    {
        QTest::addColumn<QStringList>("prima");
        QTest::addColumn<QStringList>("dopo");
        QTest::addColumn<int>("tenuti");
        QTest::newRow("the same") << QStringList{u"a"_s, u"b"_s, u"c"_s} << QStringList{u"a"_s, u"b"_s, u"c"_s} << 3;
        QTest::newRow("one more") << QStringList{u"a"_s, u"b"_s} << QStringList{u"a"_s, u"b"_s, u"c"_s} << 2;
        QTest::newRow("first gone") << QStringList{u"a"_s, u"b"_s, u"c"_s} << QStringList{u"b"_s, u"c"_s} << 2;
        QTest::newRow("turned around") << QStringList{u"a"_s, u"b"_s} << QStringList{u"b"_s, u"a"_s} << 1;
        QTest::newRow("twins") << QStringList{u"a"_s, u"a"_s} << QStringList{u"a"_s} << 1;
        QTest::newRow("none") << QStringList{u"a"_s} << QStringList() << 0;
    }
    void keepsTheChildrenThatAListBringsAgain()
    {
        QFETCH(QStringList, prima);
        QFETCH(QStringList, dopo);
        const auto leggi = [&](const QString &colonna) {
            return resolver().getValoriCampoQuery("SELECT "_L1 + colonna + " FROM riquadri ORDER BY rowid"_L1);
        };
        auto genitore = scaffale(u"a"_s, prima);
        genitore->salva();
        const QStringList idPrima = leggi(u"id"_s);

        genitore->m_riquadri = scaffale(u"b"_s, dopo)->m_riquadri;
        std::optional<Transazioni::Punto> punto(std::in_place, resolver().getTransazioni());
        genitore->salva();
        punto.reset();
        QCOMPARE(leggi(u"id"_s), idPrima);
        for (const auto &riquadro : *genitore->m_riquadri)
            QVERIFY(!riquadro->isSalvato());

        genitore->salva();
        QCOMPARE(leggi(u"testo"_s), dopo);
        QStringList idDopo;
        for (const auto &riquadro : *genitore->m_riquadri)
            idDopo.append(riquadro->getId());
        QCOMPARE(leggi(u"id"_s), idDopo);
        QTEST(int(std::count_if(idDopo.begin(), idDopo.end(), [&](const QString &id) { return idPrima.contains(id); })),
              "tenuti");
    }

    void aNewChildTakesTheIdOfTheRowThatItReplaces()
    {
        auto genitore = scaffale(u"a"_s, {u"uno"_s});
        genitore->m_riquadri->first()->setIdProposto(u"7"_s);
        genitore->salva();
        genitore->m_riquadri = scaffale(u"b"_s, {u"due"_s})->m_riquadri;
        genitore->m_riquadri->first()->setIdProposto(u"7"_s);
        genitore->salva();
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT id || testo FROM riquadri"_s), QStringList{u"7due"_s});
    }

    void undoesTheSlicesOfAWalkTogether()
    {
        {
            Transazioni::Cammino cammino(resolver().getTransazioni());
            for (const QString &nome : {u"a"_s, u"b"_s, u"c"_s}) {
                const Transazioni::Fetta fetta(cammino);
                scaffale(nome)->salva();
            }
        } // the download fails here
        QCOMPARE(righe(u"scaffali"_s), 0U);
    }

    void aWalkThatLostAPartSaysSo_data()
    {
        QTest::addColumn<bool>("isIndiviso");
        QTest::newRow("on a full disk") << false;
        QTest::newRow("undivided, in any save that fails") << true;
    }
    void aWalkThatLostAPartSaysSo()
    {
        QFETCH(bool, isIndiviso);
        std::optional<Guasto> guasto;
        if (isIndiviso)
            guasto.emplace(u"riquadro"_s);
        Transazioni::Cammino cammino(resolver().getTransazioni(), isIndiviso);
        {
            const Transazioni::Fetta fetta(cammino);
            scaffale(u"down"_s)->salva();
            std::optional<DiscoPieno> pieno;
            if (!isIndiviso)
                pieno.emplace();
            QVERIFY_THROWS_EXCEPTION(Errore, scaffaleGrande()->salva());
        }
        scaffale(u"user"_s)->salva();
        QVERIFY_THROWS_EXCEPTION(Errore, Transazioni::Fetta{cammino});
        QVERIFY_THROWS_EXCEPTION(Errore, cammino.conferma());
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT nome FROM scaffali"_s), QStringList{u"user"_s});
    }

    void aWalkThatRunsWithinASaveUndoesNothingOfIt()
    {
        const Guasto guasto(u"rotto"_s);
        Transazioni::Punto punto(resolver().getTransazioni());
        scaffale(u"user"_s)->salva();
        {
            Transazioni::Cammino cammino(resolver().getTransazioni(), true);
            const Transazioni::Fetta fetta(cammino);
            QVERIFY_THROWS_EXCEPTION(Errore, scaffale(u"down"_s, {u"rotto"_s})->salva());
        }
        punto.conferma();
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT nome FROM scaffali"_s), QStringList{u"user"_s});
    }

    void closingTheFileUndoesWhatAWalkHas()
    {
        Transazioni::Cammino cammino(resolver().getTransazioni());
        {
            const Transazioni::Fetta fetta(cammino);
            scaffale(u"down"_s)->salva();
        }
        resolver().inizializza();
        QCOMPARE(righe(u"scaffali"_s), 0U);
        QVERIFY_THROWS_EXCEPTION(Errore, Transazioni::Fetta{cammino}); // it belonged to the other file
    }

    void aTransactionFromOutsideEndsTheWalksOwn()
    {
        Transazioni::Cammino cammino(resolver().getTransazioni());
        {
            const Transazioni::Fetta fetta(cammino);
            scaffale(u"down"_s)->salva();
        }
        std::optional<Transazioni::Punto> punto(std::in_place, resolver().getTransazioni());
        scaffale(u"user"_s)->salva();
        punto.reset();
        cammino.annulla();
        QCOMPARE(righe(u"scaffali"_s), 1U);
    }

    void whatWaitsForTheCommitRunsOnlyAfterIt()
    {
        int eseguite = 0;
        std::optional<Transazioni::Punto> punto(std::in_place, resolver().getTransazioni());
        resolver().getTransazioni().dopoConferma([&] { ++eseguite; });
        scaffale(u"a"_s)->salva();
        QCOMPARE(eseguite, 0);
        punto->conferma();
        QCOMPARE(eseguite, 1);

        punto.emplace(resolver().getTransazioni());
        resolver().getTransazioni().dopoConferma([&] { ++eseguite; });
        punto.reset();
        QCOMPARE(eseguite, 1);
    }

    void whatASaveUsedUpComesBackWithARollback()
    {
        QStringList resi;
        const auto rendi = [&](const QString &nome) {
            resolver().getTransazioni().seAnnullata([&resi, nome] { resi.append(nome); });
        };
        std::optional<Transazioni::Punto> punto(std::in_place, resolver().getTransazioni());
        rendi(u"prima"_s);
        {
            const Transazioni::Punto punto(resolver().getTransazioni());
            rendi(u"seconda"_s);
            rendi(u"terza"_s);
        }
        QCOMPARE(resi, (QStringList{u"terza"_s, u"seconda"_s}));
        punto->conferma();
        rendi(u"senza transazione"_s);
        punto.emplace(resolver().getTransazioni());
        punto.reset();
        QCOMPARE(resi.size(), 2);
    }

    void aWriteWaitsForAnyNumberOfOthers()
    {
        Connessione connessione(resolver().getFileDatabase());
        int altre = 0;
        connessione.setPrimaDiScrivere([&] {
            while (altre < 1000)
                connessione.esegui("SELECT "_L1 + QString::number(++altre));
        });
        QCOMPARE(connessione.esegui(u"INSERT INTO scaffali (id) VALUES (1)"_s), 1);
        QCOMPARE(altre, 1000);
    }

    void readsWhileItWrites()
    {
        for (int i = 0; i < 5; ++i)
            scaffale(QString::number(i))->salva();
        const QString query = u"SELECT * FROM scaffali ORDER BY nome"_s;
        int letti = 0;
        resolver().perOgniRiga(query, {}, [&](const Riga &) {
            letti += int(resolver().getLista<Scaffale>(query).size()); // the same statement, within itself
        });
        QCOMPARE(letti, 25);
    }
};

PROVA(DBObjectTest);
#include "DBObjectTest.moc"
