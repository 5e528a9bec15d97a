#include "ImmissioneProva.h"
#include "InstallazioneProva.h"
#include "Prova.h"
#include "ServerProva.h"
#include "Sorgenti.h"

#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/ordini/HelperDisponibilita.h"
#include "objects/articoli/Articolo.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

class DisponibilitaTest : public QObject, private ImmissioneProva
{
    Q_OBJECT

    ProgressListenerPtr ascolta()
    {
        m_esito.clear();
        return Esito(this).completato([this] { m_esito = u"ok"_s; }).errore([this](const Errore &errore) {
            m_esito = errore.messaggio();
        });
    }

    QString m_esito;

private Q_SLOTS:
    void showsALight_data()
    {
        QTest::addColumn<int>("modo");
        QTest::addColumn<double>("scorta");
        QTest::addColumn<QString>("colore");
        QTest::newRow("not managed") << 0 << -1.0 << u"purple"_s;
        QTest::newRow("none") << 1 << 0.0 << u"red"_s;
        QTest::newRow("below the reorder level") << 1 << 3.0 << u"yellow"_s;
        QTest::newRow("at it") << 1 << 5.0 << u"green"_s;
        QTest::newRow("the field is the stock") << 102 << 9.0 << u"red"_s;
        QTest::newRow("on its way") << 201 << 0.0 << u"yellow"_s;
        QTest::newRow("nothing on its way") << 202 << 0.0 << u"red"_s;
    }
    void showsALight()
    {
        QFETCH(int, modo);
        QFETCH(double, scorta);
        apri(u"DISPONIBILITA_PALLINO_VIOLA=1&DISPONIBILITA_PALLINO_CAMPO_SCORTA=%1"_s.arg(modo));
        QTEST(HelperDisponibilita::getColore(*articolo(u"A"_s, u"numerico1 = 5, disponibilita = %1"_s.arg(scorta))),
              "colore");
    }

    void aCompletedOrderMayGrowUpToTheStock()
    {
        apri(u"DISPONIBILITA_STIMATA=1&VINCOLA_QUANTITA_DISPONIBILE=1"_s);
        const auto conScorta = articolo(u"A"_s, u"disponibilita = 10"_s);
        ordina(conScorta, u"6"_s);
        const auto ordine = Ordini::getOrdine();
        ordine->setStato(u"C"_s);
        ordine->salva();
        Ordini::setOrdine(nullptr);
        QCOMPARE(conScorta->getDisponibilita(), 4.0);
        Ordini::setOrdine(ordine);
        ordina(conScorta, u"9"_s);
        ordine->salvaInterno(false); // as before it is printed
        ordina(conScorta, u"12"_s);
        QCOMPARE(righe(), u"A 10 10"_s);
    }

    void whatWasSoldCanBeTakenAgain_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("orders take nothing off the stock") << u""_s;
        QTest::newRow("orders count") << u"&DISPONIBILITA_STIMATA=1"_s;
    }
    void whatWasSoldCanBeTakenAgain()
    {
        QFETCH(QString, impostazioni);
        apri(u"VINCOLA_QUANTITA_DISPONIBILE=1&VARIANTI_TABELLA=1"_s + impostazioni);
        for (const QString &codice : {u"A"_s, u"B"_s})
            articolo(codice, u"disponibilita = 10"_s);
        inserisci<Variante>(u"articolo = (SELECT id FROM articoli WHERE codice = 'B'), disponibilita = 10, "
                            "variante1 = 'S'"_s);
        for (const QString &codice : {u"A"_s, u"B"_s})
            ordina(tessera(codice), u"8"_s);
        const auto ordine = Ordini::getOrdine();
        ordine->setStato(u"C"_s);
        ordine->salva();
        for (const char *tabella : {"articoli", "varianti"}) // the next Update
            esegui(u"UPDATE %1 SET disponibilita = 3"_s.arg(QLatin1StringView(tabella)));
        Ordini::setOrdine(OrdineProva::riletto(*ordine));
        for (const QString &codice : {u"A"_s, u"B"_s}) {
            ordina(tessera(codice), u"7"_s);
            ordina(tessera(codice), u"8"_s);
            ordina(tessera(codice), u"9"_s);
        }
        QCOMPARE(righe(), u"A 8 10, B/S 8 10"_s);
    }

    /// Automatic saving must not pass for the sale of goods that had gone before.
    void whatSavesItselfHasSoldNothing()
    {
        apri(u"DISPONIBILITA_STIMATA=1&VINCOLA_QUANTITA_DISPONIBILE=1"_s);
        ordina(articolo(u"A"_s, u"disponibilita = 10"_s), u"10"_s);
        articolo(u"B"_s);
        esegui(u"UPDATE articoli SET disponibilita = 0 WHERE codice = 'A'"_s);
        Preferenze::setPreferenzaBoolean(Definizioni::AUTOSALVAORDINI, true);
        const auto ordine = Ordini::getOrdine();
        ordine->setStato(u"C"_s); // as new orders are where the company wants it
        ordina(tessera(u"B"_s), u"1"_s);
        QCOMPARE(ordine->getStato(), u"C"_s);
        QCOMPARE(OrdineProva::riletto(*ordine)->getStato(), u"B"_s);
        QVERIFY(!ordine->isOrdineSalvabile().isEmpty());

        ordina(tessera(u"A"_s), u"0"_s);
        QCOMPARE(OrdineProva::riletto(*ordine)->getStato(), u"C"_s);
        QCOMPARE(ordine->isOrdineSalvabile(), u""_s);
    }

    /// Only packs may be filled up beyond the stock.
    void nobodyFillsUpWhatIsSoldByWeight()
    {
        apri(u"DecimaliQuantita=2&RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1&VINCOLA_QUANTITA_DISPONIBILE=1"
             "&DISPONIBILITA_STIMATA=1&VINCOLA_CONTROLLA_DISPONIBILITA=0"_s);
        const auto formaggio = articolo(u"A"_s, u"disponibilita = 4, immagine = 'x.jpg'"_s);
        ordina(formaggio, u"4"_s);
        esegui(u"UPDATE articoli SET disponibilita = 3.5"_s);
        QVERIFY(!Ordini::getOrdine()->isOrdineSalvabile().isEmpty());

        Preferenze::setPreferenzaBoolean(Definizioni::VINCOLA_CONTROLLA_DISPONIBILITA, true);
        articolo(u"B"_s, u"disponibilita = 12, immagine = 'x.jpg', step = 6"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(formaggio);
        AggiuntaOrdine::modificataQuantita(0, u"3,45"_s, {});
        AggiuntaOrdine::modificataQuantita(1, u"7"_s, {});
        QVERIFY(!AggiuntaOrdine::isQuantitaMinimaEsatta());
        QCOMPARE(AggiuntaOrdine::isQuantitaMinimaArrotondabile(), u""_s);
    }

    void whatIsEnteredIsSoldWhileItIsThere_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("articoli"); // the first is ordered
        QTest::addColumn<QString>("varianti"); // of the first
        QTest::addColumn<QStringList>("quantita");
        QTest::addColumn<bool>("isArrotonda");
        QTest::addColumn<QString>("righe");
        const auto caso = [](const char *nome, const char *impostazioni, const char *articoli, const char *varianti,
                             const QStringList &quantita, bool isArrotonda, const char *righe) {
            QTest::newRow(nome) << QString::fromUtf8(impostazioni) << QString::fromUtf8(articoli)
                                << QString::fromUtf8(varianti) << quantita << isArrotonda << QString::fromUtf8(righe);
        };
        caso("all that there is", "", "disponibilita = 10", "", {u"8/2"_s}, false, "A 8+2 10");
        const char *oltre = "VINCOLA_CONTROLLA_DISPONIBILITA=0";
        caso("packs filled up beyond it", oltre, "disponibilita = 10, step = 6", "", {u"7"_s}, true, "A 12 10");
        caso("of several variants", oltre, "disponibilita = 10, step = 6, variante1 = 'S,M,L'", "",
             {u"3"_s, u"3"_s, u"3"_s}, true, "A/L 6 10, A/M 6 10, A/S 6 10");
        caso("packs as rows", "ARTICOLI_STEP_MULTIPLI=1", "disponibilita = 24, steps = 'CF=6;CT=24'", "", {u"4"_s},
             false, "A 24 10");
        caso("components", "VARIANTI_GRUPPO=1",
             "disponibilita = 0, gruppo = 'B=2|C=1'; disponibilita = 4; disponibilita = -1", "", {u"4"_s, u"9"_s},
             false, "B 4 10, C 9 10");
        caso("sizes with and without a stock", "VARIANTI_TABELLA=1", "disponibilita = 5", "S 5,M -1", {u"5"_s, u"5"_s},
             false, "A/M 5 10, A/S 5 10");
        caso("articles of one picture", "RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1",
             "disponibilita = 3, immagine = 'x.jpg'; disponibilita = 3, immagine = 'x.jpg'", "", {u"3"_s, u"3"_s},
             false, "A 3 10, B 3 10");
    }
    void whatIsEnteredIsSoldWhileItIsThere()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, articoli);
        QFETCH(QString, varianti);
        QFETCH(QStringList, quantita);
        QFETCH(bool, isArrotonda);
        apri(u"DISPONIBILITA_STIMATA=1&VINCOLA_QUANTITA_DISPONIBILE=1&OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&"_s
             + impostazioni);
        const QStringList colonne = articoli.split(u"; "_s);
        for (qsizetype i = colonne.size() - 1; i >= 0; --i)
            articolo(QString(QChar(u'A' + char16_t(i))), colonne[i]);
        for (const QString &variante : varianti.split(u',', Qt::SkipEmptyParts)) {
            inserisci<Variante>(
                u"articolo = (SELECT id FROM articoli WHERE codice = 'A'), variante1 = '%1', disponibilita = %2"_s.arg(
                    variante.section(u' ', 0, 0), variante.section(u' ', 1)));
        }
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        // The rows are sorted as they are shown, the larger sizes first.
        for (qsizetype i = 0; i < quantita.size(); ++i)
            AggiuntaOrdine::modificataQuantita(i, quantita[i].section(u'/', 0, 0), quantita[i].section(u'/', 1));
        AggiuntaOrdine::inserisciRighe({}, isArrotonda);
        QTEST(righe(), "righe");

        const auto ordine = Ordini::getOrdine();
        ordine->getNumeroOrdine();
        QCOMPARE(ordine->isOrdineSalvabile(), u""_s);
        esegui(u"UPDATE articoli SET disponibilita = 0"_s);
        esegui(u"UPDATE varianti SET disponibilita = 0"_s);
        QVERIFY(!ordine->isOrdineSalvabile().isEmpty());
    }

    /// The settings of a task in the handbook.
    static QString getCompito(const QString &titolo)
    {
        static const QRegularExpression voce(u"<set><k>(.+?)</k><v>(.*?)</v>"_s);
        const QString manuale = HelperFile::getStringaDaFile(nelleSorgenti(u"docs/settings.md"_s));
        QUrlQuery impostazioni;
        for (const QRegularExpressionMatch &trovata :
             voce.globalMatch(manuale.section("\n#### "_L1 + titolo + u'\n', 1, 1).section("\n#"_L1, 0, 0)))
            impostazioni.addQueryItem(trovata.captured(1), trovata.captured(2));
        return impostazioni.toString();
    }

    void returnedGoodsAreNotSold_data()
    {
        QTest::addColumn<QString>("compito");
        QTest::newRow("stock") << u"Only what is in stock"_s;
        QTest::newRow("van") << u"Each agent sells what is in his van"_s;
    }
    void returnedGoodsAreNotSold()
    {
        QFETCH(QString, compito);
        Ganci::get().tipoDocumentoCorrente = &Ordini::getTipoDocumentoCorrente;
        apri(getCompito(compito) + u"&TIPI_DOCUMENTO_ABILITA=1"_s);
        const auto cliente = Ordini::getCliente();
        articolo(u"A"_s, u"disponibilita = 10"_s);
        articolo(u"B"_s, u"disponibilita = 0"_s);
        const auto completa = [&](const QString &tipo, const QString &quantita) {
            Ordini::nuovoOrdine(nullptr, tipo);
            Ordini::setCliente(*cliente);
            ordina(tessera(u"A"_s), quantita);
            const auto documento = Ordini::getOrdine();
            documento->getNumeroOrdine();
            documento->setStato(documento->isOrdineSalvabile().isEmpty() ? u"C"_s : u"B"_s);
            documento->salva();
            return documento->getStato() + u' ' + righe();
        };
        const auto getCatalogo = [] { return GestoreCategorie::getImageDescriptor()->size(); };
        for (const QString &reso : {u"NC"_s, u"DR"_s})
            QCOMPARE(completa(reso, u"12"_s), u"C A 12 10"_s);
        QCOMPARE(getCatalogo(), 2);
        QCOMPARE(completa(u"PR"_s, u"6"_s), u"C A 6 10"_s);
        QCOMPARE(completa(u"OR"_s, u"6"_s), u"C A 4 10"_s);
        QCOMPARE(getCatalogo(), compito.startsWith("Only"_L1) ? 1 : 2);
    }

    void whatIsGoneCanBeTakenOutOfTheOrder_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("aggiornamento");
        QTest::addColumn<QString>("righe"); // that are left
        const QString senzaS = u"DELETE FROM varianti WHERE variante1 = 'S'"_s;
        const QString nascosto =
            u"UPDATE articoli SET nascosto = 1, disponibilita = 0, prezzo = 0 WHERE codice = '%1'"_s;
        const QString tabella = u"VARIANTI_TABELLA=1"_s, conCodici = tabella + u"&VARIANTI_FORZA_CODICE=1"_s;
        QTest::newRow("a size") << tabella << senzaS << u"A/M 2 10, B 2 10"_s;
        QTest::newRow("of the article's own list")
            << QString() << u"UPDATE articoli SET variante1 = 'M' WHERE codice = 'A'"_s << u"A/M 2 10, B 2 10"_s;
        QTest::newRow("an article") << tabella << nascosto.arg(u"B"_s) << u"A/M 2 10, A/S 2 10"_s;
        QTest::newRow("where hidden ones aren't shown")
            << u"ARTICOLI_MOSTRA_NASCOSTI_MODIFICA=0"_s << nascosto.arg(u"B"_s) << u"A/M 2 10, A/S 2 10"_s;
        QTest::newRow("with its sizes") << tabella << nascosto.arg(u"A"_s) + u"; DELETE FROM varianti"_s << u"B 2 10"_s;
        QTest::newRow("whose codes have changed")
            << conCodici << nascosto.arg(u"A"_s) + u"; UPDATE varianti SET disponibilita = 0, barcode = 'X'"_s
            << u"B 2 10"_s;
        QTest::newRow("sold out") << tabella << u"UPDATE articoli SET disponibilita = 0 WHERE codice = 'B'"_s
                                  << u"A/M 2 10, A/S 2 10"_s;
    }
    void whatIsGoneCanBeTakenOutOfTheOrder()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, aggiornamento);
        apri(getCompito(u"Only what is in stock"_s) + u"&ARTICOLI_NASCONDI_PREZZO_ZERO=1&"_s + impostazioni);
        articolo(u"A"_s, u"disponibilita = 10, variante1 = 'S, M'"_s);
        articolo(u"B"_s, u"disponibilita = 10"_s);
        for (const QString &taglia : {u"S"_s, u"M"_s})
            inserisci<Variante>(u"articolo = (SELECT id FROM articoli WHERE codice = 'A'), disponibilita = 5, "
                                "variante1 = '%1', barcode = '%1'"_s.arg(taglia));
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(0, 2);
        AggiuntaOrdine::inserisciRighe({}, false);
        ordina(tessera(u"B"_s), u"2"_s);
        const auto ordine = Ordini::getOrdine();
        ordine->getNumeroOrdine();
        QCOMPARE(righe(), u"A/M 2 10, A/S 2 10, B 2 10"_s);
        QCOMPARE(ordine->isOrdineSalvabile(), u""_s);

        for (const QString &sql : aggiornamento.split(u"; "_s))
            esegui(sql);
        Articoli::svuotaCache();
        QVERIFY(!ordine->isOrdineSalvabile().isEmpty());
        const auto inOrdine = GestoreCategorie::getImageDescriptor({M::m(MCatalogo::CATEGORIA_INORDINE)})->getPrime();
        for (const std::shared_ptr<ImageDescriptor> &ordinato : inOrdine) {
            AggiuntaOrdine::setImageDescriptorCorrente(ordinato);
            const ListaDi<ArticoloOrdinabile> unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti();
            for (qsizetype i = 0; i < unita.size(); ++i) {
                if (ordinato->getDisponibilita() == 0 || unita[i]->getDisponibilita() == 0)
                    AggiuntaOrdine::modificataQuantita(i, u"0"_s, {});
            }
            AggiuntaOrdine::inserisciRighe({}, false);
        }
        QTEST(righe(), "righe");
        QCOMPARE(ordine->isOrdineSalvabile(), u""_s);
    }

    void aSizeThatIsGoneIsKeptOrLessened_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("any stock") << QString();
        QTest::newRow("packs as rows") << u"ARTICOLI_STEP_MULTIPLI=1"_s;
        QTest::newRow("a limit") << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s;
    }
    /// Who doesn't see it orders another one in addition.
    void aSizeThatIsGoneIsKeptOrLessened()
    {
        QFETCH(QString, impostazioni);
        apri(impostazioni);
        articolo(u"A"_s, u"disponibilita = 50, steps = 'PZ=1;CF=2', variante1 = 'S,M'"_s);
        const auto digita = [](const QString &pezzi) { // as S, in each of its packs
            AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s), Definizioni::ORIGINE_ORDINA_ARTICOLO);
            for (qsizetype i = 0; const auto &unita : AggiuntaOrdine::getArticoliOrdinabiliCorrenti()) {
                if (unita->getVariante1() == "S"_L1)
                    AggiuntaOrdine::modificataQuantita(i, pezzi, {});
                ++i;
            }
            AggiuntaOrdine::inserisciRighe({}, false);
            return righe();
        };
        const QString prima = digita(u"4"_s);
        esegui(u"UPDATE articoli SET variante1 = 'M', prezzo = 12"_s);
        Articoli::svuotaCache();
        QCOMPARE(digita(u"9"_s), prima);
        const auto mostrata = tessera(u"A"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(mostrata);
        QCOMPARE(AggiuntaOrdine::getPrezzoScontatoCorrente(), 12.0); // of what can be ordered
        QVERIFY(!mostrata->isPrezziMultipli()); // which would change the rules for the others
        QCOMPARE(digita(u"1"_s), impostazioni.startsWith("ARTICOLI"_L1) ? u"A/S 3 10"_s : u"A/S 1 10"_s);
        QCOMPARE(digita(u"0"_s), u""_s);
    }

    void aSizeThatIsGoneNeitherFillsItsPacksNorHidesTheOthers()
    {
        apri(u"TAGLIE_COLORI_POPUP=1&VINCOLA_QUANTITA_DISPONIBILE=1&VINCOLA_CONTROLLA_DISPONIBILITA=1"_s);
        articolo(u"A"_s, u"step = 6, disponibilita = 15, variante1 = 'S,M'"_s);
        ordina(tessera(u"A"_s), u"4"_s);
        esegui(u"UPDATE articoli SET variante1 = 'M'"_s);
        Articoli::svuotaCache();
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s), Definizioni::ORIGINE_ORDINA_ARTICOLO);
        AggiuntaOrdine::modificataQuantita(1, u"6"_s, {});
        QVERIFY(AggiuntaOrdine::isQuantitaMinimaEsatta());
        AggiuntaOrdine::modificataQuantita(1, u"11"_s, {}); // and no twelfth
        QCOMPARE(AggiuntaOrdine::isQuantitaMinimaArrotondabile(), Definizioni::ARROTONDABILE_NO_ECCEDE_DISPONIBILITA);
        AggiuntaOrdine::modificataQuantita(1, u"5"_s, {});
        AggiuntaOrdine::modificatoSconto(u"20"_s, false);
        AggiuntaOrdine::inserisciRighe({}, true);
        QCOMPARE(righe(), u"A/M 6 10 M20, A/S 4 10 M20"_s);
    }

    /// The only size that is left takes what is added on the tile. Its total counts those that are gone, too.
    void aTileTakesOffNoMoreThanItsOnlySizeHas()
    {
        apri(u"VARIANTI_TABELLA=1"_s);
        articolo(u"A"_s);
        for (const QString &taglia : {u"S"_s, u"M"_s})
            inserisci<Variante>(u"articolo = (SELECT id FROM articoli), variante1 = '%1'"_s.arg(taglia));
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(0, 3);
        AggiuntaOrdine::inserisciRighe({}, false);
        esegui(u"DELETE FROM varianti WHERE variante1 = 'S'"_s);
        Articoli::svuotaCache();
        const auto porta = [](double totale) {
            const auto tessera = ImmissioneProva::tessera(u"A"_s);
            return AggiuntaOrdine::aggiungiID(tessera, totale - tessera->getNumeroOrdinati(), true);
        };
        QCOMPARE(porta(7), u""_s);
        QCOMPARE(righe(), u"A/M 4 10, A/S 3 10"_s);
        QCOMPARE(porta(1), AggiuntaOrdine::SCELTA_UNITA.toString());
        QCOMPARE(righe(), u"A/M 4 10, A/S 3 10"_s);
        QCOMPARE(porta(3), u""_s);
        QCOMPARE(righe(), u"A/S 3 10"_s);
    }

    void aHiddenArticleThatIsShownKeepsItsOtherSizes()
    {
        apri(u"ARTICOLI_MOSTRA_NASCOSTI_SEMPRE=1"_s);
        ordina(articolo(u"A"_s, u"variante1 = 'S,M'"_s), u"3"_s);
        esegui(u"UPDATE articoli SET variante1 = 'M', nascosto = 1"_s);
        Articoli::svuotaCache();
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        QCOMPARE(AggiuntaOrdine::getArticoliOrdinabiliCorrenti().size(), 2); // S, which the order holds, and M
    }

    void aWithdrawnArticleIsNotOrderedWithoutItsSizes_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("righe");
        QTest::newRow("its screen has them") << QString() << u"A/M 2 10, A/Omaggio 1 10 Q100"_s;
        QTest::newRow("with codes of their own it hasn't")
            << u"&VARIANTI_FORZA_CODICE=1"_s << u"A/M 3 10, A/Omaggio 2 10 Q100"_s;
    }
    void aWithdrawnArticleIsNotOrderedWithoutItsSizes()
    {
        QFETCH(QString, impostazioni);
        apri(u"VARIANTI_TABELLA=1&OMAGGI_ABILITATI=1"_s + impostazioni);
        articolo(u"A"_s);
        inserisci<Variante>(u"articolo = (SELECT id FROM articoli), variante1 = 'M', barcode = 'X'"_s);
        ordina(tessera(u"A"_s), u"3"_s);
        AggiuntaOrdine::aggiungiOmaggio();
        AggiuntaOrdine::inserisciRighe({}, false);
        esegui(u"DELETE FROM varianti"_s);
        esegui(u"UPDATE articoli SET nascosto = 1"_s);
        Articoli::svuotaCache();
        QCOMPARE(AggiuntaOrdine::aggiungiID(tessera(u"A"_s), 1), AggiuntaOrdine::SCELTA_UNITA.toString());
        QCOMPARE(AggiuntaOrdine::getPrezzoScontatoCorrente(), 10.0); // as the screen tells it then
        AggiuntaOrdine::modificataQuantita(0, u"2"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        QTEST(righe(), "righe");
    }

    /// As if the article had never had another one.
    void theOnlySizeLeftTakesATypedPriceAndAPriceForAQuantity()
    {
        apri(u"VARIANTI_TABELLA=1"_s);
        articolo(u"A"_s);
        for (const QString &taglia : {u"S"_s, u"M"_s})
            inserisci<Variante>(u"articolo = (SELECT id FROM articoli), prezzo = 12, variante1 = '%1'"_s.arg(taglia));
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(0, 3);
        AggiuntaOrdine::inserisciRighe({}, false);
        esegui(u"DELETE FROM varianti WHERE variante1 = 'S'"_s);
        Articoli::svuotaCache();
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        QVERIFY(AggiuntaOrdine::isPrezzoManualePossibile());
        const auto scelta = std::make_shared<Listino>();
        scelta->setCodice(Listino::CODICE_SCONTO_QUANTITA);
        scelta->setPrezzo(8);
        scelta->setQuantita(10);
        AggiuntaOrdine::setPrezzoListinoCorrente(scelta);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/M 10 8 Q0, A/S 3 12"_s);
    }

    void aSizeIsTheSameWithABlankBeforeIt_data()
    {
        QTest::addColumn<QString>("taglia"); // of the order's line
        QTest::newRow("in a copy") << u"M"_s;
        QTest::newRow("in an older draft") << u" M"_s;
    }
    void aSizeIsTheSameWithABlankBeforeIt()
    {
        QFETCH(QString, taglia);
        apri();
        articolo(u"A"_s, u"variante1 = 'S, M'"_s);
        ordina(tessera(u"A"_s), u"2"_s);
        Ordini::getOrdine()->salva();
        esegui(u"UPDATE righe SET variante1 = ?"_s, {taglia});
        Ordini::setOrdine(OrdineProva::riletto(*Ordini::getOrdine()));
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        for (qsizetype i = 0; const auto &unita : AggiuntaOrdine::getArticoliOrdinabiliCorrenti())
            AggiuntaOrdine::modificataQuantita(i++, unita->getVariante1().contains(u'M') ? u"3"_s : u"0"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/M 3 10"_s);
    }

    void aSoldSizeThatIsGoneCountsOnceForAPriceBreak()
    {
        apri(u"VINCOLA_QUANTITA_DISPONIBILE=1&ListiniPrezzoPerQuantita=1&VARIANTI_TABELLA=1&ListiniAbilitati=1"_s,
             [](Soggetto &cliente) { cliente.setListino(u"L"_s); });
        articolo(u"A"_s, u"disponibilita = 100"_s);
        for (const QString &colonne : {u"prezzo = 9"_s, u"prezzo = 8, quantita = 10"_s})
            inserisci<Listino>(u"codice = 'L', articolo = (SELECT id FROM articoli), "_s + colonne);
        for (const QString &taglia : {u"S"_s, u"M"_s})
            inserisci<Variante>(
                u"articolo = (SELECT id FROM articoli), disponibilita = -1, variante1 = '%1'"_s.arg(taglia));
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(0, 4);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/M 4 9, A/S 4 9"_s);
        esegui(u"DELETE FROM varianti WHERE variante1 = 'S'"_s);
        Ordini::setCliente(*OrdineProva::cliente(u"Bianchi"_s, [](Soggetto &cliente) { cliente.setListino(u"L"_s); }));
        QCOMPARE(righe(), u"A/M 4 9, A/S 4 9"_s);
    }

    void aSoldSizeThatIsGoneKeepsItsPlaceAndPrice()
    {
        apri(u"VINCOLA_QUANTITA_DISPONIBILE=1&VARIANTI_TABELLA=1&OMAGGI_ABILITATI=1"_s);
        articolo(u"A"_s, u"disponibilita = 10"_s);
        for (const QString &taglia : {u"'S'"_s, u"'M', prezzo = 15"_s, u"'L'"_s})
            inserisci<Variante>(u"articolo = (SELECT id FROM articoli), disponibilita = 5, variante1 = "_s + taglia);
        const auto getTaglie = [] {
            AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
            QStringList taglie;
            for (const auto &unita : AggiuntaOrdine::getArticoliOrdinabiliCorrenti())
                taglie += unita->getVariante1();
            return taglie;
        };
        getTaglie();
        AggiuntaOrdine::aggiungiAO(0, 2);
        AggiuntaOrdine::aggiungiOmaggio();
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/L 2 10, A/M 2 15, A/Omaggio 1 10 Q100, A/S 2 10"_s);
        const QStringList taglie = getTaglie();
        QCOMPARE(taglie.last(), u"Omaggio"_s);
        Ordini::getOrdine()->setStato(u"C"_s);
        Ordini::getOrdine()->salva();
        esegui(u"DELETE FROM varianti WHERE variante1 = 'M'"_s);
        QCOMPARE(getTaglie(), taglie); // the grid of sizes and colours relies on their order
        AggiuntaOrdine::modificataQuantita(taglie.indexOf(u"L"_s), u"3"_s, {});
        AggiuntaOrdine::modificatoSconto(u"5"_s, false);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/L 3 10 M5, A/M 2 15 M5, A/Omaggio 1 10 Q100, A/S 2 10 M5"_s);
        AggiuntaOrdine::modificataQuantita(taglie.indexOf(u"M"_s), u"1"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/L 3 10 M5, A/M 1 15 M5, A/Omaggio 1 10 Q100, A/S 2 10 M5"_s);
        QCOMPARE(Ordini::getOrdine()->isOrdineSalvabile(), u""_s);
    }

    void findsTheLinesBeyondTheStock()
    {
        apri();
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, u"disponibilita = 5, variante1 = 'S,M'"_s));
        AggiuntaOrdine::aggiungiAO(0, 3);
        AggiuntaOrdine::inserisciRighe({}, false);
        ordina(articolo(u"B"_s, u"disponibilita = 5"_s), u"5"_s);
        ordina(articolo(u"C"_s, u"disponibilita = -1"_s), u"5"_s);
        QCOMPARE(HelperDisponibilita::getRigheIndisponibili(Ordini::getOrdine().get()),
                 Ordini::getRigheAttuali().first(2));
        esegui(u"UPDATE articoli SET nascosto = 1 WHERE codice = 'C'"_s); // no longer in the catalogue
        const auto quante = [] { return HelperDisponibilita::getRigheIndisponibili(Ordini::getOrdine().get()).size(); };
        QCOMPARE(quante(), 3);
        PreferenzeStatiche::isPacchetto = true; // there it may be sold with another
        QCOMPARE(quante(), 2);
        PreferenzeStatiche::isPacchetto = false;
        Ordini::getOrdine()->setStato(u"C"_s);
        Ordini::getOrdine()->salva();
        QCOMPARE(quante(), 2);
    }

    void aSavedOrderCountsForItsVariants()
    {
        apri();
        ordina(articolo(u"A"_s, u"variante1 = 'S,M'"_s), u"4"_s);
        const auto unita = AggiuntaOrdine::getArticoloOrdinabile(0);
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinataVarianti(*unita), 0.0);
        Ordini::getOrdine()->setStato(u"C"_s);
        Ordini::getOrdine()->salva();
        QCOMPARE(HelperDisponibilita::getQuantitaOrdinataVarianti(*unita), 4.0);
    }

    void asksTheCompany()
    {
        ServerProva server;
        server.setRisposta(u"/scorte"_s, {.corpo = "A\t7,5\r\nB\t3\r\nC\r\nC\t1\t2\r\n"});
        apri(u"DISPONIBILITA_TEMPO_REALE_AGGIORNA_DB=1&DISPONIBILITA_TEMPO_REALE_URL="_s + server.url(u"/scorte"_s));
        const auto a = articolo(u"A"_s), b = articolo(u"B"_s), c = articolo(u"C"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(a);
        HelperDisponibilita::aggiornaDisponibilita(ascolta());
        QTRY_COMPARE(m_esito, u"ok"_s);
        QCOMPARE(server.richieste.last().campi().value(u"q"_s), u"A"_s);
        QCOMPARE(a->getDisponibilita(), 7.5);
        QCOMPARE(HelperDisponibilita::getQuantitaDisponibile(b->getIdArticolo()), 3.0);
        QCOMPARE(HelperDisponibilita::getQuantitaDisponibile(c->getIdArticolo()), -1.0);

        HelperDisponibilita::aggiornaDisponibilita(ascolta());
        apri(u"DISPONIBILITA_TEMPO_REALE_AGGIORNA_DB=1"_s); // another company has a B too
        const QString altrove = articolo(u"B"_s)->getIdArticolo();
        QTRY_VERIFY(!m_esito.isEmpty());
        QCOMPARE(HelperDisponibilita::getQuantitaDisponibile(altrove), -1.0);
    }

    void asksTheService_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QString>("esito");
        QTest::newRow("all there") << R"({"ok":1})"_ba << u"ok"_s;
        QTest::newRow("missing") << R"({"miss":[{"a":"B"},{"a":"A","r":"2","q":5,"o":["11",12]}]})"_ba << u"MANCA"_s;
        QTest::newRow("nothing named") << R"({"miss":[]})"_ba << u"Lista articoli senza disponibilita vuota"_s;
        QTest::newRow("something else") << R"({"ok":0})"_ba << u"Risposta disponibilita non supportata"_s;
        QTest::newRow("null") << "null"_ba << u"Risultato disponibilita non JSON"_s;
    }
    void asksTheService()
    {
        QFETCH(QByteArray, risposta);
        QFETCH(QString, esito);
        ServerProva server;
        installa({{u"SERVER_PRODOTTO"_s, server.url({})}});
        apri();
        const QString percorso = QUrl(GestoreServer::getUrlDisponibilita()).path();
        server.setRisposta(percorso, {.corpo = risposta});
        HelperDisponibilita::controllaDisponibilita(ascolta());
        QCOMPARE(m_esito, u"ok"_s); // no order, no request

        const auto a = OrdineProva::articolo(u"A"_s, 10);
        for (const int numero : {11, 12, 13}) {
            const auto ordine = OrdineProva::ordine({OrdineProva::riga(a, 0.1), OrdineProva::riga(a, 0.1, {}, 0.1)});
            ordine->setNumeroOrdine(numero);
            ordine->setStato(numero == 13 ? u"B"_s : u"C"_s);
            ordine->salva();
        }
        HelperDisponibilita::controllaDisponibilita(ascolta());
        QTRY_VERIFY(!m_esito.isEmpty());
        QCOMPARE(m_esito,
                 esito.replace("MANCA"_L1, u"%1: A %2 2/5 (%3 11, 12)"_s.arg(M::m(MCatalogo::DISPONIBILITA_MANCANTE),
                                                                             M::m(MCatalogo::EMAILORDINE_QUANTITA),
                                                                             M::m(MCatalogo::ORDINE_TITLE_DOCUMENTI))));
        const auto richiesta = std::ranges::find(server.richieste, percorso, &ServerProva::Richiesta::percorso);
        QCOMPARE(richiesta->campi().value(u"articoli"_s), uR"([{"a":"A","o":["11","12"],"q":0.6}])"_s);
    }
};

PROVA(DisponibilitaTest);
#include "DisponibilitaTest.moc"
