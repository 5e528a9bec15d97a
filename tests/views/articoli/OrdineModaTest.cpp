#include "Prova.h"
#include "VetrinaProva.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "views/FinestraProva.h"
#include "views/prodotto/PopupTaglieColori.h"

using namespace Qt::StringLiterals;

/// A fashion company's order, in the window: whatever is typed, tapped or scanned is in it, or was refused with a word.
class OrdineModaTest : public QObject, VetrinaProva
{
    Q_OBJECT

    static constexpr int ARTICOLI = 8;
    const QStringList m_taglie{u"XS"_s, u"S"_s, u"M"_s, u"L"_s, u"XL"_s, u"XXL"_s};
    const QStringList m_colori{u"Blu"_s, u"Nero"_s, u"Rosso"_s, u"Verde"_s};

    std::unique_ptr<FinestraProva> finestra;

    static QString getBarcode(int articolo) { return u"200000006800%1"_s.arg(articolo); }
    void apriNegozio(const QString &impostazioni = {}) const
    {
        prepara(u"TAGLIE_COLORI_POPUP=1;TAGLIE_COLORI_COPIA_INCOLLA=1;"_s + impostazioni);
        NegozioProva::esegui("UPDATE articoli SET nascosto = 1 WHERE codice <> 'S1'");
        for (int articolo = 0; articolo < ARTICOLI; ++articolo) {
            OrdineProva::articolo(u"M%1"_s.arg(articolo), 10, 22, [&](Articolo &nuovo) {
                nuovo.setVariante1(m_taglie.join(u','));
                nuovo.setVariante2(m_colori.join(u','));
                nuovo.setBarcode(getBarcode(articolo));
            });
        }
        Articoli::svuotaCache();
        entra();
    }
    static int getQuantita(int articolo, int taglia, int colore = 0) { return 10 * articolo + 6 * colore + taglia + 1; }
    static QPointer<PopupTaglieColori> getGriglia()
    {
        return qobject_cast<PopupTaglieColori *>(GestorePopup::getInstance().getUltimo());
    }
    const QQuickItem *getPiu(int tessera) const
    {
        QQuickItem *voce = finestra->trova(u"tessera%1"_s.arg(tessera));
        return voce ? PagineProva::cerca(voce, u"piu"_s) : nullptr;
    }
    /// A popup takes no touch before it is seen.
    bool isApparsa() const { return finestra->trova(u"cella0_0"_s) && finestra->trova(u"cella0_0"_s)->isEnabled(); }
    void apriColDito(int tessera, bool isAttesa = true) const
    {
        QMetaObject::invokeMethod(finestra->trova(u"articoli"_s), "setPosizione", Q_ARG(double, tessera));
        QVERIFY(finestra->riposa());
        QTRY_VERIFY(!vista()->property("isInCorso").toBool());
        QTRY_VERIFY(getPiu(tessera) && getPiu(tessera)->isEnabled()); // the tiles have just come
        QVERIFY(finestra->toccaColDito(getPiu(tessera)));
        QTRY_VERIFY(!isAttesa || isApparsa());
    }
    /// As a scanner types: too fast for X11, which takes a digit that comes twice for a key that is held down.
    void leggi(const QString &codice) const
    {
        QChar prima;
        for (const QChar cifra : codice) {
            for (const QEvent::Type tipo : {QEvent::KeyPress, QEvent::KeyRelease}) {
                const bool isRipetuta = tipo == QEvent::KeyPress && cifra == prima;
                QKeyEvent tasto(tipo, cifra.unicode(), {}, cifra, isRipetuta);
                QCoreApplication::sendEvent(finestra->finestra, &tasto);
            }
            prima = cifra;
        }
        finestra->premi(Qt::Key_Return);
    }
    void controlla(bool isColoriUguali) const
    {
        QCOMPARE(Ordini::getRigheAttuali().size(), ARTICOLI * m_taglie.size() * m_colori.size());
        for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali()) {
            const int colore = isColoriUguali ? 0 : int(m_colori.indexOf(riga->getVariante2()));
            QCOMPARE(riga->getQuantita(), getQuantita(riga->getCodiceArticolo().mid(1).toInt(),
                                                      int(m_taglie.indexOf(riga->getVariante1())), colore));
        }
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowExposed(finestra->finestra));
        PagineProva::accelera(10);
    }
    void cleanup() { chiudiPopup(); }
    void cleanupTestCase() { finestra.reset(); }

    void byFinger()
    {
        finestra->finestra->resize(390, 844);
        apriNegozio();
        for (int articolo = 0; articolo < ARTICOLI; ++articolo) {
            apriColDito(articolo);
            for (int taglia = 0; taglia < m_taglie.size(); ++taglia) {
                QVERIFY(finestra->toccaColDito(u"cella0_%1"_s.arg(taglia)));
                if (taglia == 0)
                    QVERIFY(finestra->toccaColDito(u"quantita"_s)); // and its keyboard stays up
                finestra->scrivi(QString::number(getQuantita(articolo, taglia)));
            }
            for (const QString &tasto : {u"colore0"_s, u"copia"_s, u"successiva"_s, u"incolla"_s, u"successiva"_s,
                                         u"incolla"_s, u"successiva"_s, u"incolla"_s, u"ok"_s})
                QVERIFY(finestra->toccaColDito(tasto));
            QTRY_VERIFY(!getGriglia());
        }
        controlla(true);
    }

    void byKeyboard()
    {
        finestra->finestra->resize(1280, 800);
        apriNegozio();
        QVERIFY(finestra->riposa());
        finestra->premi(Qt::Key_Down);
        for (int articolo = 0; articolo < ARTICOLI; ++articolo) {
            finestra->premi(Qt::Key_Plus);
            QTRY_VERIFY(isApparsa());
            for (int colore = 0; colore < m_colori.size(); ++colore) {
                for (int taglia = 0; taglia < m_taglie.size(); ++taglia) {
                    finestra->premi(Qt::Key_Tab);
                    finestra->scrivi(QString::number(getQuantita(articolo, taglia, colore)));
                }
            }
            finestra->premi(Qt::Key_Return);
            QTRY_VERIFY(!getGriglia());
            finestra->premi(Qt::Key_Right);
        }
        controlla(false);
    }

    /// He waits for each tile, and for no popup to come or go.
    void whoTypesAheadOrdersWhatHeMeans()
    {
        apriNegozio();
        QVERIFY(finestra->riposa());
        finestra->premi(Qt::Key_Down);
        for (int articolo = 3; articolo < 6; ++articolo) {
            leggi(u"M%1"_s.arg(articolo));
            QTRY_VERIFY(!GestorePopup::getInstance().getUltimo() && finestra->riposa());
            for (const Qt::Key tasto :
                 {Qt::Key_Down, Qt::Key_Plus, Qt::Key_Down, Qt::Key(Qt::Key_0 + articolo), Qt::Key_Return})
                finestra->premi(tasto);
            QTRY_VERIFY(!getGriglia() || getGriglia()->isChiuso());
        }
        QTRY_VERIFY(!getGriglia());
        for (int articolo = 3; articolo < 6; ++articolo)
            QCOMPARE(Ordini::getQuantitaOrdinata(u"M%1"_s.arg(articolo)), articolo);
    }

    /// From tile to tile, faster than any popup.
    void whoTypesOnWithoutLookingOrdersWhatHeMeans()
    {
        apriNegozio();
        QVERIFY(finestra->riposa());
        finestra->premi(Qt::Key_Down);
        const QList<Qt::Key> quantita[] = {
            {Qt::Key_2}, {Qt::Key_Plus, Qt::Key_Plus, Qt::Key_Plus}, {Qt::Key_9, Qt::Key_Delete, Qt::Key_4}};
        for (const QList<Qt::Key> &tasti : quantita) {
            for (const Qt::Key tasto : QList{Qt::Key_Plus, Qt::Key_Down} + tasti + QList{Qt::Key_Return, Qt::Key_Right})
                finestra->premi(tasto);
        }
        finestra->premi(Qt::Key_Escape);
        QTRY_COMPARE(schermata(), u"ordineView"_s);
        QCOMPARE(Ordini::getRigheAttuali().size(), 3);
        for (int articolo = 0; articolo < 3; ++articolo)
            QCOMPARE(Ordini::getQuantitaOrdinata(u"M%1"_s.arg(articolo)), articolo + 2);
    }

    void byScanner_data()
    {
        QTest::addColumn<QString>("impostazioni");
        for (const char *voce : {"CATALOGO_ASINCRONO=0", "CATALOGO_ASINCRONO=1", "ARTICOLI_VIEW_NUOVA=0"})
            QTest::newRow(voce) << QString::fromLatin1(voce);
    }
    void byScanner()
    {
        QFETCH(QString, impostazioni);
        const ToastProva toast;
        finestra->finestra->resize(390, 844);
        apriNegozio(u"RICERCA_BARCODE_CONTINUO=1;"_s + impostazioni);
        leggi(u"21234567"_s); // the page is still on its way
        for (int articolo = 0; articolo < ARTICOLI; ++articolo)
            leggi(getBarcode(articolo));
        leggi(u"21234567"_s);
        leggi(u"99999999"_s);
        QCOMPARE(ordinati("S1"), 2);
        QCOMPARE(Ordini::getRigheAttuali().size(), 1);
        QStringList detti;
        for (const QString &insieme : toast.detti) {
            detti += insieme.section(u'\n', -1);
            QVERIFY(detti.join(u'\n').endsWith(insieme)); // on a slow machine the first ones have had their time
        }
        QVERIFY(std::ranges::any_of(toast.detti, [](const QString &insieme) { return insieme.contains(u'\n'); }));
        QCOMPARE(detti.size(), ARTICOLI + 1);
        for (int articolo = 0; articolo < ARTICOLI; ++articolo) {
            QVERIFY(detti[articolo].startsWith(u"M%1 "_s.arg(articolo)));
            QVERIFY(detti[articolo].endsWith(M::m(MCatalogo::VARIANTE_SELEZIONA)));
        }
        QVERIFY(detti.last().startsWith(u"99999999"_s));

        leggi(getBarcode(3));
        QVERIFY(finestra->riposa());
        QCOMPARE(codici(), u"M3"_s);
        apriColDito(0, false);
        leggi(getBarcode(4)); // for no cell, and begun before there is one
        QTRY_VERIFY(isApparsa());
        QTRY_COMPARE(toast.detti.last(), M::m(MCatalogo::POPUP_TAGLIE_COLORI_SCEGLI));
        QVERIFY(getGriglia() && !getGriglia()->isChiuso());
        QVERIFY(finestra->toccaColDito(u"cella1_2"_s));
        leggi(getBarcode(4));
        leggi(getBarcode(5));
        QVERIFY(getGriglia() && !getGriglia()->isChiuso());
        QVERIFY(toast.detti.last().startsWith(getBarcode(5)));
        leggi(u"3"_s);
        leggi(u"21234567"_s); // the grid is still on its way out
        leggi(getBarcode(6));
        QTRY_VERIFY(!getGriglia());
        QTRY_VERIFY(toast.detti.last().section(u'\n', -1).startsWith("M6 "_L1));
        leggi(u"21234567"_s);
        QCOMPARE(ordinati("M3"), 3);
        QCOMPARE(ordinati("S1"), 4);
    }

    void aRefusedCompanionTakesNoScan()
    {
        const ToastProva toast;
        apriNegozio(u"RICERCA_BARCODE_CONTINUO=1;ARTICOLI_PACCHETTO=1;VINCOLA_QUANTITA_DISPONIBILE=1"_s);
        NegozioProva::esegui("UPDATE articoli SET gruppo = 'P,1' WHERE codice IN ('S1', 'M0')");
        NegozioProva::esegui(
            "UPDATE articoli SET variante1 = '', variante2 = '', disponibilita = 0 WHERE codice = 'M0'");
        Articoli::svuotaCache();
        leggi(u"21234567"_s);
        leggi(u"21234567"_s);
        QVERIFY(!GestorePopup::getInstance().getUltimo());
        QCOMPARE(ordinati("S1"), 2);
        QVERIFY(toast.detti.value(0).endsWith("M0: "_L1 + M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE)));
    }

    void aScannerFindsTheSearchWhereverTheUserWas()
    {
        apriNegozio(u"ARTICOLI_AGGIUNGI_DIRETTAMENTE=1;ARTICOLI_FOCUS_RICERCA=1"_s);
        leggi(u"21234567"_s);
        vista()->apri(0);
        QVERIFY(finestra->riposa());
        navigatore().goBack();
        leggi(u"21234567"_s);
        QVERIFY(finestra->riposa());
        finestra->premi(Qt::Key_Down); // to the tiles
        leggi(u"21234567"_s);
        QVERIFY(finestra->toccaAppena(u"categoria0"_s));
        finestra->premi(Qt::Key_Escape);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        leggi(u"21234567"_s);
        QVERIFY(finestra->toccaAppena(u"categoria0"_s));
        QTRY_VERIFY(finestra->trova(u"riga0"_s));
        finestra->premi(Qt::Key_Down); // Enter would choose a category
        leggi(u"21234567"_s);
        QCOMPARE(ordinati("S1"), 5);
    }
};

PROVA(OrdineModaTest);
#include "OrdineModaTest.moc"
