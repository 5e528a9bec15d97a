#include "Prova.h"
#include "control/account/Modalita.h"
#include "objects/articoli/TesseraProva.h"

#include "common/file/HelperFile.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/ElencoArticoli.h"
#include "control/prezzi/GestoreSconti.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/clienti/Soggetto.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

class ImageDescriptorTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<Articolo> m_articolo;

    static QStringList getDescrizioni(const ListaDi<Listino> &listini)
    {
        QStringList testi;
        for (const auto &listino : listini)
            testi << listino->getDescrizione();
        return testi;
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoSenzaOrdine();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        m_articolo = salvaArticolo(u"A"_s, 5);
    }

    void readsWhatTheSettingsAskFor()
    {
        m_articolo->setBarcode(u"800"_s);
        m_articolo->setCampo3(u"L1"_s);
        m_articolo->setGruppo(u"G"_s);
        m_articolo->setVariante1(u"S"_s);
        m_articolo->setCategoria(u"Scarpe"_s);
        m_articolo->salva();
        const QString categorie = u"'Uomo' AS categoria0, 'Sport' AS categoria1, "_s;
        auto tessera = getTessera(u"A"_s, categorie);
        QCOMPARE(tessera->getIdArticolo(), m_articolo->getId());
        QCOMPARE(tessera->getId(), u"0"_s);
        QCOMPARE(tessera->getBarcode(), u"800"_s);
        QCOMPARE(tessera->getCampo3() + tessera->getGruppo() + tessera->getCategoriaNumero(1), u""_s);
        QVERIFY(tessera->isVarianti());

        PreferenzeStatiche::isBarcodeImageDescriptor = false;
        PreferenzeStatiche::isCampiLiberi = true;
        PreferenzeStatiche::isGruppoImageDescriptor = true;
        PreferenzeStatiche::isImagedescriptorCategorie = true;
        PreferenzeStatiche::categorieAbilitate = 2;
        PreferenzeStatiche::isRaggruppaImmagini = true;
        tessera = getTessera(u"A"_s, categorie);
        QCOMPARE(tessera->getBarcode(), u""_s);
        QCOMPARE(tessera->getCampoNumero(3) + tessera->getCampoNumero(4) + tessera->getGruppo(), u"L1G"_s);
        QCOMPARE(tessera->getCategoriaNumero(2), u"Sport"_s);
        QCOMPARE(tessera->getCategoriaNumero(3) + tessera->getCategoriaNumero(0), u""_s);
        QVERIFY(!tessera->isVarianti() && !tessera->isOrdinabileDirettamente());

        PreferenzeStatiche::isCategoriaDaArticolo = true;
        tessera = getTessera(u"A"_s, categorie);
        QCOMPARE(tessera->getCategoriaNumero(1), u"Scarpe"_s);
        QCOMPARE(tessera->getCategoriaNumero(2), u""_s);
    }

    void showsPrices_data()
    {
        QTest::addColumn<QString>("prezzi");
        QTest::addColumn<double>("ordinato");
        QTest::addColumn<QList<double>>("attesi");
        QTest::addColumn<bool>("isZero");
        QTest::addColumn<bool>("isMultipli");
        QTest::newRow("none") << u"0 AS minimo, 0 AS massimo, "_s << 0.0 << QList<double>{0, 0} << true << false;
        QTest::newRow("several") << u"5 AS minimo, 8 AS massimo, "_s << 0.0 << QList<double>{5, 8} << false << true;
        QTest::newRow("ordered") << u"5 AS minimo, 8 AS massimo, "_s << 4.5 << QList<double>{4.5, 4.5} << false
                                 << false;
    }
    void showsPrices()
    {
        QFETCH(QString, prezzi);
        QFETCH(double, ordinato);
        QFETCH(bool, isZero);
        QFETCH(bool, isMultipli);
        PreferenzeStatiche::isMostraPrezzoOrdinato = true;
        const auto riga = getRiga(*m_articolo, 1);
        riga->setPrezzo(ordinato);
        apriOrdine({riga});
        const auto tessera = getTessera(u"A"_s, prezzi);
        QTEST((QList<double>{tessera->getPrezzoMin(), tessera->getPrezzoMax()}), "attesi");
        QCOMPARE(tessera->isPrezzoZero(), isZero);
        QCOMPARE(tessera->isPrezziMultipli(), isMultipli);
    }

    void givesTheStep_data()
    {
        QTest::addColumn<uint>("campo");
        QTest::addColumn<double>("step");
        QTest::addColumn<double>("atteso");
        QTest::newRow("stored") << 0U << 4.0 << 4.0;
        QTest::newRow("zero") << 0U << 0.0 << 1.0;
        QTest::newRow("negative") << 0U << -3.0 << 1.0;
        QTest::newRow("first field") << 1U << 4.0 << 6.0;
        QTest::newRow("second field") << 2U << 4.0 << 1.0;
    }
    void givesTheStep()
    {
        QFETCH(uint, campo);
        QFETCH(double, step);
        PreferenzeStatiche::articoliStepNumerico = campo;
        ImageDescriptor tessera;
        tessera.setStep(step);
        tessera.setNumerico1(6);
        tessera.setNumerico2(0);
        QTEST(tessera.getStep(), "atteso");
    }

    void hidesPricesInNotesFromThePublic()
    {
        ImageDescriptor tessera;
        tessera.setNota(u"Solo 5 €"_s);
        QCOMPARE(tessera.getNota(), u"Solo 5 €"_s);
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        QCOMPARE(tessera.getNota() + tessera.getDettagliArticolo(), u""_s);
        tessera.setNota(u"Cotone"_s);
        QCOMPARE(tessera.getNota(), u"Cotone"_s);
        PreferenzeStatiche::valuta = u""_s;
        QCOMPARE(tessera.getNota(), u"Cotone"_s);
    }

    void loadsItsCategoriesWhenAsked()
    {
        ListaDi<Categoria> categorie;
        for (const auto &[livello, testo] : {std::pair(3, u"Tempo libero"_s), std::pair(3, u"Sport"_s),
                                             std::pair(0, u"x"_s), std::pair(1, u"Uomo"_s)}) {
            categorie.append(std::make_shared<Categoria>());
            categorie.last()->setLivello(livello);
            categorie.last()->setCategoria(testo);
        }
        m_articolo->setCategorieEsterne(categorie);
        m_articolo->salva();
        const auto tessera = getTessera(u"A"_s);
        tessera->caricaCategorie();
        QCOMPARE(tessera->getCategoriaNumero(1) + u',' + tessera->getCategoriaNumero(2) + u','
                     + tessera->getCategoriaNumero(3),
                 u"Uomo,,Sport"_s);
        QCOMPARE(Categoria::getCategoriaArticoloLivello(m_articolo.get(), 3)->getCategoria(), u"Tempo libero"_s);
    }

    void tellsVariantsOfTwoLevels_data()
    {
        QTest::addColumn<QStringList>("varianti");
        QTest::addColumn<bool>("isTabella");
        QTest::addColumn<bool>("isIgnora");
        QTest::addColumn<bool>("attesa");
        const QStringList due{u"S,Blu"_s, u"M,Blu"_s};
        QTest::newRow("two") << due << true << false << true;
        QTest::newRow("one lacks its colour") << (due + QStringList(u"L"_s)) << true << false << false;
        QTest::newRow("a third value") << (due + QStringList(u"L,Blu,x"_s)) << true << false << false;
        QTest::newRow("a third value that doesn't count") << (due + QStringList(u"L,Blu,x"_s)) << true << true << true;
        QTest::newRow("no variants") << QStringList() << true << false << false;
        QTest::newRow("two lists") << QStringList(u"S,Blu"_s) << false << false << true;
        QTest::newRow("three lists") << QStringList(u"S,Blu,x"_s) << false << false << false;
        QTest::newRow("one list") << QStringList(u"S"_s) << false << false << false;
    }
    void tellsVariantsOfTwoLevels()
    {
        QFETCH(QStringList, varianti);
        QFETCH(bool, isTabella);
        QFETCH(bool, isIgnora);
        PreferenzeStatiche::isVariantiTabella = isTabella;
        Preferenze::setPreferenzaBoolean(Definizioni::TAGLIE_COLORI_IGNORA3456, isIgnora);
        const auto imposta = [](auto &oggetto, const QString &valori) {
            const QStringList parti = valori.split(u',');
            oggetto.setVariante1(parti.value(0));
            oggetto.setVariante2(parti.value(1));
            oggetto.setVariante3(parti.value(2));
        };
        ListaDi<Variante> lista;
        for (const QString &valori : varianti) {
            lista.append(std::make_shared<Variante>());
            imposta(*lista.last(), valori);
        }
        m_articolo->setVarianti(lista);
        if (!isTabella)
            imposta(*m_articolo, varianti.first());
        m_articolo->salva();
        QTEST(getTessera(u"A"_s)->isVariantiDueLivelli(), "attesa");
    }

    void countsWhatIsOrdered()
    {
        const auto altro = salvaArticolo(u"B"_s);
        for (const auto &articolo : {m_articolo, altro}) {
            articolo->setImmagine(u"foto.jpg"_s);
            articolo->salva();
        }
        apriOrdine({getRiga(*m_articolo, 20), getRiga(*altro, 30)});
        const auto tessera = getTessera(u"A"_s);
        QCOMPARE(tessera->getNumeroOrdinati(), 20.0);
        PreferenzeStatiche::isCalcolaOrdinatiPerID = true;
        Ordini::getOrdine()->aggiornaCacheArticoli();
        QCOMPARE(tessera->getNumeroOrdinati(), 20.0);
        PreferenzeStatiche::isRaggruppaImmagini = true;
        QCOMPARE(tessera->getNumeroOrdinati(), 50.0);
        tessera->setUnitadimisura(u"PZ"_s);
        tessera->setStep(5);
        QCOMPARE(tessera->getOrdinatiStringa(), u"50 PZ = 10 CF"_s);
    }

    void countsArticlesWithoutACodeApart()
    {
        const auto senza = salvaArticolo(u""_s, 4);
        apriOrdine({getRiga(*senza, 3), getRiga(*m_articolo, 20)});
        const auto tessera = getTessera(u""_s);
        QCOMPARE(tessera->getNumeroOrdinati(), 3.0);
        salvaArticolo(u""_s);
        QCOMPARE(tessera->getArticoli().size(), 1);
    }

    void offersPrices()
    {
        m_articolo->setUnitadimisura(u"PZ"_s);
        ListaDi<Listino> listini;
        for (const auto &[codice, quantita] : {std::pair(u"_CU"_s, 0), {u"_CU"_s, 6}, {u"L1"_s, 0}, {u"L2"_s, 12}}) {
            listini.append(std::make_shared<Listino>());
            listini.last()->setCodice(codice);
            listini.last()->setQuantita(quantita);
        }
        m_articolo->setListini(listini);
        m_articolo->salva();
        PreferenzeStatiche::isListiniMostraScontiQuantita = true;
        Sconto percentuale, netto;
        percentuale.setMinimo(10);
        percentuale.setMassimo(20);
        percentuale.setSconti(u"10"_s);
        netto.setMinimo(21);
        netto.setPrezzo(3.5);
        for (Sconto *regola : {&percentuale, &netto}) {
            regola->setArticolo(u"A"_s);
            regola->salva();
        }

        const auto tessera = getTessera(u"A"_s, u"5 AS minimo, 8 AS massimo, "_s);
        const QString listino = M::m(MCatalogo::LISTINO) + " L1"_L1;
        ListaDi<Listino> scelte = tessera->getListiniCompleti();
        QCOMPARE(getDescrizioni(scelte).mid(0, 4),
                 (QStringList{M::m(MCatalogo::IMAGE_DESCRIPTOR_PREZZO_MINIMO),
                              M::m(MCatalogo::IMAGE_DESCRIPTOR_PREZZO_MASSIMO), listino, u"12 PZ"_s}));
        QCOMPARE(scelte[3]->getCodice(), u""_s);
        QCOMPARE(scelte.size(), 6);
        QCOMPARE(scelte[4]->getCodice(), u"_Q"_s);
        QCOMPARE(scelte[4]->getPrezzo(), 4.5);
        QCOMPARE(scelte[4]->getQuantita(), 10.0);
        QCOMPARE(scelte[4]->getDescrizione(), M::m(MCatalogo::LISTINO_SCONTO_QUANTITA)
                                                  .replace("[da]"_L1, "10"_L1)
                                                  .replace("[a]"_L1, "20"_L1)
                                                  .replace("[prezzo]"_L1, "0"_L1));
        QCOMPARE(scelte[5]->getPrezzo(), 3.5);
        QVERIFY(scelte[5]->getDescrizione().contains(u'…') && !scelte[5]->getDescrizione().contains(u'0'));

        // What it cost is for the owner's eyes.
        Modalita::setModalita(Modalita::MODALITA_TITOLARE);
        QVERIFY(getDescrizioni(tessera->getListiniCompleti()).contains(M::m(MCatalogo::LISTINO_COSTO)));

        // A tile of two articles has no prices of one of them.
        salvaArticolo(u"A"_s);
        QCOMPARE(getDescrizioni(getTessera(u"A"_s)->getListiniCompleti()),
                 QStringList(M::m(MCatalogo::IMAGE_DESCRIPTOR_PREZZO_STANDARD)));
    }

    void whatIsOrderedChangesNoOffer()
    {
        PreferenzeStatiche::isListiniMostraScontiQuantita = PreferenzeStatiche::isMostraPrezzoOrdinato = true;
        Sconto percentuale;
        percentuale.setMinimo(10);
        percentuale.setSconti(u"10"_s);
        percentuale.setArticolo(u"A"_s);
        percentuale.salva();
        const auto riga = getRiga(*m_articolo, 10);
        riga->setPrezzo(90);
        apriOrdine({riga});
        const auto tessera = getTessera(u"A"_s, u"100 AS minimo, 100 AS massimo, "_s);
        QCOMPARE(tessera->getPrezzoMax(), 90.0);
        QCOMPARE(GestoreSconti::getPrezzoScontato(*tessera), 100.0);
        const ListaDi<Listino> scelte = tessera->getListiniCompleti();
        QCOMPARE(scelte.first()->getPrezzo(), 100.0);
        QCOMPARE(scelte.last()->getPrezzo(), 90.0);
        riga->setPrezzo(80); // a tile stays on the screen while its article is ordered
        QCOMPARE(tessera->getPrezzoMax(), 80.0);
        const auto omaggio = getRiga(*m_articolo, 1);
        omaggio->setVariante1(M::m(MCatalogo::OMAGGIO_VARIANTE));
        omaggio->setSconti(u"Q100"_s);
        Ordini::getOrdine()->aggiungiRiga(omaggio);
        QCOMPARE(tessera->getPrezzoMax(), 80.0);
        Ordini::getOrdine()->rimuoviRighe({riga, omaggio});
        QCOMPARE(tessera->getPrezzoMax(), 100.0);
    }

    void offersTheLastPriceOfTheCustomer()
    {
        const auto cliente = std::make_shared<Soggetto>();
        cliente->salva();
        Ordine ordine;
        ordine.setCliente(cliente.get());
        ordine.salva();
        const auto riga = getRiga(*m_articolo, 1);
        riga->setOrdine(&ordine);
        riga->setPrezzo(4);
        riga->setSconti(u"M50"_s);
        riga->salva();
        apriOrdine();
        Ordini::setCliente(*cliente);
        QCOMPARE(getTessera(u"A"_s)->getListiniCompleti().size(), 1);
        Preferenze::setPreferenzaBoolean(Definizioni::LISTINI_MOSTRA_ULTIMO_PREZZO, true);
        const auto scelte = getTessera(u"A"_s)->getListiniCompleti();
        QCOMPARE(getDescrizioni(scelte).last(), M::m(MCatalogo::PREZZO_ULTIMO_PRATICATO));
        QCOMPARE(scelte.last()->getPrezzo(), 2.0);
        QCOMPARE(scelte.last()->getCodice(), u""_s);
    }

    void showsEachPictureOnce()
    {
        PreferenzeStatiche::isImmaginiRemote = false;
        const auto arrivata = [](const QString &nome) {
            const QString file = PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome;
            HelperFile::scriviByteSuFile(file, "figura");
            return QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded);
        };
        const QString foto = arrivata(u"foto.jpg"_s);
        const QString lato = arrivata(u"lato.jpg"_s);
        const QString taglia = arrivata(u"s.jpg"_s);
        const auto aggiuntiva = [](const QString &nome) {
            const auto immagine = std::make_shared<ImmagineAggiuntiva>();
            immagine->setImmagine(nome);
            return immagine;
        };
        PreferenzeStatiche::isVariantiTabella = true;
        const auto variante = std::make_shared<Variante>();
        variante->setVariante1(u"S"_s);
        variante->setImmagine(u"s.jpg"_s);
        m_articolo->setImmagine(u"foto.jpg"_s);
        m_articolo->setImmaginiAggiuntive(ListaDi<ImmagineAggiuntiva>{
            aggiuntiva(u"lato.jpg"_s), aggiuntiva(u"foto.jpg"_s), aggiuntiva(u"manca.jpg"_s)});
        m_articolo->setVarianti(ListaDi<Variante>{variante});
        m_articolo->salva();
        const auto tessera = getTessera(u"A"_s);
        QCOMPARE(tessera->getURLImmaginiAggiuntive(), (QStringList{foto, lato, taglia}));
        PreferenzeStatiche::isImmaginiAggiuntivePrincipale = false;
        Preferenze::setPreferenzaBoolean(Definizioni::IMMAGINI_AGGIUNTIVE_VARIANTI, false);
        QCOMPARE(tessera->getURLImmaginiAggiuntive(), (QStringList{lato, foto}));
    }

    void standsForNoArticle()
    {
        ImageDescriptor tessera;
        QVERIFY(!tessera.isSeparatore());
        tessera.setSeparatore();
        QVERIFY(tessera.isSeparatore());
        QCOMPARE(tessera.getIdArticolo(), u""_s);
        QVERIFY(tessera.getCorrelati()->isEmpty());
        QVERIFY(!tessera.isOrdinabileDirettamente());
    }
};

PROVA(ImageDescriptorTest);
#include "ImageDescriptorTest.moc"
