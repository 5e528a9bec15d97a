#include "control/manutenzione/ManutenzioneDB.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ServerProva.h"
#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/CatalogoProva.h"

using namespace Qt::StringLiterals;

class ManutenzioneDBTest : public QObject
{
    Q_OBJECT

    static QString leggi(const QString &colonna, const QString &tabella)
    {
        return ResolverGenerico::getInstance()
            .getValoriCampoQuery(u"SELECT %1 || IIF(nascosto, '*', '') FROM %2 ORDER BY 1"_s.arg(colonna, tabella))
            .join(u' ');
    }
    static QString articoli() { return leggi(u"codice"_s, u"articoli"_s); }
    static void esegui(const QString &sql) { ResolverGenerico::getInstance().eseguiQueryUpdate(sql); }
    static void conImmagine(const QString &codice, const QString &immagine)
    {
        OrdineProva::articolo(codice, 1, 22, [&](Articolo &articolo) { articolo.setImmagine(immagine); });
    }
    /// A three times, one of them ordered, and B.
    static void riempi()
    {
        OrdineProva::articolo(u"A"_s, 1);
        OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 1), 1)})->salva();
        OrdineProva::articolo(u"A"_s, 1);
        OrdineProva::articolo(u"B"_s, 1);
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void duplicatesThatOrdersNameAreSparedOrMadeOne()
    {
        riempi();
        ManutenzioneDB::eliminaDuplicati();
        QCOMPARE(articoli(), u"A B"_s);
        OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 1), 1)})->salva();
        ManutenzioneDB::eliminaDuplicati();
        QCOMPARE(articoli(), u"A A B"_s);
        OrdineProva::articolo(u"A"_s, 1);
        OrdineProva::articolo(u"B"_s, 1);
        ManutenzioneDB::eliminaDuplicati(true);
        QCOMPARE(articoli(), u"A"_s);
        QCOMPARE(contaRighe(u"righe"_s, u"articolo IN (SELECT id FROM articoli)"_s), 2U);
    }

    void articlesWithoutACodeAreNoCopies()
    {
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u""_s, 1), 1),
                                                 OrdineProva::riga(OrdineProva::articolo(u""_s, 2), 1)});
        ordine->salva();
        OrdineProva::articolo(u""_s, 3);
        ManutenzioneDB::eliminaDuplicati(true);
        QCOMPARE(contaRighe(u"articoli"_s), 3U);
        QCOMPARE(ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT DISTINCT articolo FROM righe"_s).size(),
                 2);
    }

    void aFailedDeletionIsReportedAndUndone()
    {
        riempi();
        esegui(
            u"CREATE TRIGGER no BEFORE DELETE ON articoli WHEN old.codice = 'B' BEGIN SELECT RAISE(FAIL, 'no'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, ManutenzioneDB::eliminaArticoliNonOrdinati());
        QCOMPARE(articoli(), u"A A A B"_s);

        QString esito;
        ManutenzioneDB::eliminaArticoliNonOrdinatiAsincrono([&] { esito = u"done"_s; },
                                                            [&](const Errore &) { esito = u"failed"_s; });
        QTRY_COMPARE(esito, u"failed"_s);
        esegui(u"DROP TRIGGER no"_s);
    }

    void anOrderMadeAfterTheStartStillCounts()
    {
        riempi();
        int fini = 0;
        ManutenzioneDB::eliminaArticoliTuttiAsincrono([&] { ++fini; });
        OrdineProva::ordine({OrdineProva::riga(Articolo::getArticoloCodice(u"B"_s), 1)})->salva();
        QTRY_COMPARE(fini, 1);
        QCOMPARE(articoli(), u"A* B*"_s);
    }

    void customersAndBranchesThatOrdersNameAreHidden()
    {
        const auto sede = [](const QString &nome, const Soggetto &cliente) {
            return OrdineProva::cliente(nome, [&](Soggetto &nuova) { nuova.setGenitore(cliente); });
        };
        const auto cliente = OrdineProva::cliente(u"A"_s);
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"X"_s, 1), 1)}, cliente);
        ordine->setIdSede(sede(u"A1"_s, *cliente)->getId());
        ordine->salva();
        sede(u"A2"_s, *cliente);
        sede(u"B1"_s, *OrdineProva::cliente(u"B"_s, [](Soggetto &altro) { altro.setCoordinate(u"x"_s); }));
        QCOMPARE(ManutenzioneDB::ripristinaGeolocation(), 1U);
        ManutenzioneDB::eliminaSoggettiSincrono();
        QCOMPARE(leggi(u"denominazione"_s, u"soggetti"_s), u"A* A1*"_s);
    }

    void theSweepSparesEveryPictureInUse()
    {
        OrdineProva::imposta(u"LogoNomeFile=logo.png IMMAGINE_DEFAULT=niente.jpg"_s);
        PreferenzeStatiche::isAnteprime = true;
        const QDir cartella(PreferenzeStaticheCommon::cartellaImmagini);
        cartella.mkpath(u"thumbs"_s);
        conImmagine(u"A"_s, u"foto/a.jpg"_s);
        conImmagine(u"B"_s, u"img.jpg"_s);
        const QStringList usate =
            u"a.jpg altro.gif bannerCustom.jpg categories.xml condizioni.png logo.png niente.jpg uomo.jpg"_s.split(
                u' ');
        for (const QString &nome : usate + u"IMG.JPG vecchia.png thumbs/vecchia.png"_s.split(u' '))
            HelperFile::scriviByteSuFile(cartella.filePath(nome), "<");
        const auto spazza = [] {
            QString diario;
            QEventLoop attesa;
            ManutenzioneDB::eliminaImmaginiNonUtilizzate(Esito()
                                                             .info([&](const QString &riga) { diario += riga; })
                                                             .completato([&] { attesa.exit(0); })
                                                             .errore([&](const Errore &) { attesa.exit(1); }));
            return attesa.exec() == 0 ? diario : u"errore"_s;
        };
        QCOMPARE(spazza(), u"errore"_s);

        HelperFile::scriviByteSuFile(cartella.filePath(u"categories.xml"_s), "<r><xcg><imm>uomo.jpg</imm></xcg></r>");
        QCOMPARE(spazza(), M::m(MCatalogo::SYNC_ELIMINAZIONE_IMMAGINI) + " (2)"_L1);
        QCOMPARE(cartella.entryList(QDir::Files), usate);
        QVERIFY(!cartella.exists(u"thumbs/vecchia.png"_s));
        QCOMPARE(spazza(), u""_s);
    }

    void anArticlesPictureIsReplacedOnlyByAWholeOne()
    {
        ServerProva server;
        PreferenzeStatiche::urlBase = server.url(u"/"_s);
        conImmagine(u"A"_s, u"sua.jpg"_s);
        const QString file = PreferenzeStaticheCommon::cartellaImmagini + "/sua.jpg"_L1;
        HelperFile::scriviByteSuFile(file, "old");
        const QByteArray nuova = "\xff\xd8 newer";
        using Risposta = ServerProva::Risposta;
        for (const auto &[risposta, attesa] :
             {std::pair(Risposta{.corpo = nuova, .tagliaDopo = 4}, "old"_ba),
              std::pair(Risposta{"no picture"}, "old"_ba), std::pair(Risposta{nuova}, nuova)}) {
            server.setRisposta(u"/sua.jpg"_s, risposta);
            bool isFinito = false;
            ManutenzioneDB::scaricaImmaginiArticolo(u"A"_s, Esito().completato([&] { isFinito = true; }));
            QTRY_VERIFY(isFinito);
            QCOMPARE(HelperFile::getByteArray(file), attesa);
        }
    }
};

PROVA(ManutenzioneDBTest);
#include "ManutenzioneDBTest.moc"
