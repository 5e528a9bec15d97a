#include "objects/articoli/Articolo.h"
#include "Prova.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

class ArticoloTest : public QObject
{
    Q_OBJECT

    static constexpr const char *FIGLI[] = {"categorie", "immaginiaggiuntive", "listini", "varianti"};

    static uint esegui(const QString &sql) { return ResolverGenerico::getInstance().eseguiQueryUpdate(sql); }
    static QStringList contaFigli()
    {
        QStringList numeri;
        for (const char *tabella : FIGLI)
            numeri.append(QString::number(contaRighe(QString::fromLatin1(tabella))));
        return numeri;
    }

    template<class T>
    static ListaDi<T> uno()
    {
        return {std::make_shared<T>()};
    }
    /// An article with one child of each kind.
    static std::shared_ptr<Articolo> articolo(const QString &codice)
    {
        auto nuovo = std::make_shared<Articolo>();
        nuovo->setCodice(codice);
        nuovo->setCategorieEsterne(uno<Categoria>());
        nuovo->setImmaginiAggiuntive(uno<ImmagineAggiuntiva>());
        nuovo->setListini(uno<Listino>());
        nuovo->setVarianti(uno<Variante>());
        return nuovo;
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoNuovo();
        PreferenzeStatiche::isVariantiTabella = true;
    }

    void settersKeepTheirRules()
    {
        PreferenzeStatiche::lunghezzaDescrizioneArticolo = 4;
        PreferenzeStatiche::lunghezzaUnitaMisura = 2;
        Articolo a;
        a.setDescrizione(u"Maglia"_s);
        QCOMPARE(a.getDescrizione(), u"Magl"_s);
        a.setUnitadimisura(u"Pezzi"_s);
        QCOMPARE(a.getUnitadimisura(), u"Pe"_s);
        a.setGruppo(QString(3000, u'x'));
        QCOMPARE(a.getGruppo().size(), 3000);
        a.setOrdinamento(2.9);
        QCOMPARE(a.getOrdinamento(), 2U);
        a.setOrdinamento(-1);
        QCOMPARE(a.getOrdinamento(), 4294967295U);
        a.setOrdinamento(qQNaN());
        QCOMPARE(a.getOrdinamento(), 0U);
        a.setScontoMax(30);
        PreferenzeStatiche::isIgnoraScontomax = true;
        QCOMPARE(a.getScontoMax(), 100.0);
    }

    void stepIsAlwaysAboveZero_data()
    {
        QTest::addColumn<uint>("campo");
        QTest::addColumn<double>("valore");
        QTest::addColumn<double>("atteso");
        QTest::newRow("own") << 0U << 6.0 << 6.0;
        QTest::newRow("own, none") << 0U << 0.0 << 1.0;
        QTest::newRow("first field") << 1U << 6.0 << 6.0;
        QTest::newRow("first field, none") << 1U << 0.0 << 1.0;
        QTest::newRow("second field, negative") << 2U << -2.0 << 1.0;
    }
    void stepIsAlwaysAboveZero()
    {
        QFETCH(uint, campo);
        QFETCH(double, valore);
        PreferenzeStatiche::articoliStepNumerico = campo;
        Articolo a;
        a.setStep(campo == 0 ? valore : 99);
        a.setNumerico1(campo == 1 ? valore : 99);
        a.setNumerico2(campo == 2 ? valore : 99);
        QTEST(a.getStep(), "atteso");
        a.salva();
        QCOMPARE(contaRighe(u"articoli"_s, u"step > 0"_s), 1U);
    }

    void describesOrderedQuantities()
    {
        Articolo a;
        a.setUnitadimisura(u"pz"_s);
        QCOMPARE(a.getDescrizioneOrdinati(0), u"0"_s);
        QCOMPARE(a.getDescrizioneOrdinati(2.5), u"2.5 pz"_s);
        a.setStep(6);
        QCOMPARE(a.getDescrizioneOrdinati(12), u"12 pz = 2 CF"_s);
        QCOMPARE(Articolo::getDescrizioneOrdinatiInt(1, 3, u"kg"_s, u"box"_s), u"1 kg = 0.3333333333333333 box"_s);
    }

    void aSaveWithoutNewListsLeavesTheChildren()
    {
        const auto a = articolo(u"A"_s);
        a->salva();
        QVERIFY(!a->getRawImmaginiAggiuntive());
        QCOMPARE(a->getRawVarianti()->size(), 1);
        esegui(u"DELETE FROM varianti"_s);
        a->salva();
        QCOMPARE(contaFigli(), (QStringList{u"1"_s, u"1"_s, u"1"_s, u"0"_s}));

        PreferenzeStatiche::isVariantiTabella = false;
        a->setVarianti(uno<Variante>());
        a->salva();
        QCOMPARE(contaRighe(u"varianti"_s), 0U);
        PreferenzeStatiche::isBarcodeMultipli = true; // the list still waits
        a->salva();
        QCOMPARE(contaRighe(u"varianti"_s), 1U);
    }

    void aSaveThatWasUndoneCanBeRepeatedWhole()
    {
        const auto a = articolo(u"A"_s);
        esegui(u"CREATE TRIGGER guasto BEFORE INSERT ON varianti BEGIN SELECT RAISE(ABORT, 'guasto'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, a->salva());
        QCOMPARE(contaRighe(u"articoli"_s), 0U);
        esegui(u"DROP TRIGGER guasto"_s);

        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        std::optional<Transazioni::Punto> punto(std::in_place, resolver.getTransazioni());
        a->salva();
        a->setImmaginiAggiuntive(ListaDi<ImmagineAggiuntiva>()); // what was set after the save stays as it was set
        punto.reset();
        a->salva();
        QCOMPARE(contaRighe(u"articoli"_s), 1U);
        QCOMPARE(contaFigli(), (QStringList{u"1"_s, u"0"_s, u"1"_s, u"1"_s}));
    }

    void childrenLeaveWithTheirArticle()
    {
        const auto nascosto = articolo(u"A"_s);
        nascosto->setTsObbligato(5);
        nascosto->salva();
        nascosto->nascondi();
        QCOMPARE(contaFigli(), (QStringList{u"0"_s, u"0"_s, u"0"_s, u"0"_s}));
        QCOMPARE(contaRighe(u"articoli"_s, u"nascosto = 1 AND ts = 5"_s), 1U);

        const auto eliminato = articolo(u"B"_s);
        eliminato->salva();
        articolo(u"C"_s)->salva();
        eliminato->elimina();
        QCOMPARE(contaFigli(), (QStringList{u"1"_s, u"1"_s, u"1"_s, u"1"_s}));
        QCOMPARE(contaRighe(u"articoli"_s), 2U);
    }

    void isFoundByCodePictureOrId()
    {
        for (const QString &codice : {u"L'A"_s, u"l'a"_s}) {
            const auto a = articolo(codice);
            a->setImmagine(u"foto.jpg"_s);
            a->salva();
        }
        esegui(u"UPDATE articoli SET nascosto = NULL"_s);
        const auto trovato = Articolo::getArticoloCodice(u"l'a"_s);
        QCOMPARE(trovato->getCodice(), u"l'a"_s);
        QVERIFY(trovato->isNascosto());
        QVERIFY(!Articolo::getArticoloCodice(QString()));
        QCOMPARE(Articolo::getCodiceDaId(trovato->getId()), u"l'a"_s);
        QCOMPARE(Articolo::getCodiceDaId(u"1"_s), u""_s);

        const auto conta = [&] {
            return Articolo::getArticoliImmagine(trovato->getId(), u"L'A"_s, u"foto.jpg"_s).size();
        };
        QCOMPARE(conta(), 1);
        PreferenzeStatiche::isRaggruppaImmagini = true;
        QCOMPARE(conta(), 2);
        QCOMPARE(ImmagineAggiuntiva::getImmaginiAggiuntive(u"l'a"_s, u""_s).size(), 1);
        QCOMPARE(ImmagineAggiuntiva::getImmaginiAggiuntive(u"l'a"_s, u"altra"_s).size(), 0);
    }

    void countsWhatTheOpenOrderHolds()
    {
        const auto a = articolo(u"A"_s);
        QCOMPARE(a->getOrdinati(), 0.0);
        ListaDi<RigaOrdine> righe;
        for (const auto &[codice, quantita, omaggio] : {std::tuple(u"A"_s, 3, 0), {u"A"_s, 2, 1}, {u"B"_s, 9, 9}}) {
            righe.append(std::make_shared<RigaOrdine>());
            righe.last()->setCodiceArticolo(codice);
            righe.last()->setQuantita(quantita);
            righe.last()->setQuantitaOmaggio(omaggio);
        }
        const auto ordine = std::make_shared<Ordine>();
        ordine->setRighe(righe);
        Ordini::setOrdine(ordine);
        QCOMPARE(a->getOrdinati(), 6.0);
    }
};

PROVA(ArticoloTest);
#include "ArticoloTest.moc"
