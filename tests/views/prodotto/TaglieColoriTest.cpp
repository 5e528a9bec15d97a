#include "ProdottoProva.h"
#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/articoli/Variante.h"
#include "views/FinestraProva.h"
#include "views/prodotto/PopupTaglieColori.h"

using namespace Qt::StringLiterals;

class TaglieColoriTest : public QObject, ProdottoProva
{
    Q_OBJECT

    /// Units as in "A/S B/M": colour and size.
    static ListaDi<ArticoloOrdinabile> unita(const QString &elenco)
    {
        ListaDi<ArticoloOrdinabile> varianti;
        for (const QString &voce : elenco.split(u' ', Qt::SkipEmptyParts)) {
            varianti.append(std::make_shared<ArticoloOrdinabile>());
            varianti.last()->setVarianti({voce.section(u'/', 1, 1), voce.section(u'/', 0, 0)});
            varianti.last()->isSparita = voce.endsWith("/gone"_L1);
        }
        return varianti;
    }
    static PopupTaglieColori *griglia(const QString &colonne = u"step = 1"_s)
    {
        return PopupTaglieColori::apri(articolo(u"A"_s, u"variante1 = 'S,M', variante2 = 'Blu,Rosso', "_s + colonne));
    }
    /// The cells as in "1* 0|0 0"; a star marks the selected ones.
    static QString celle(PopupTaglieColori *popup)
    {
        QStringList righe;
        for (int riga = 0; riga < popup->getRighe()->rowCount(); ++riga) {
            QStringList testi;
            for (const QVariant &cella : popup->getRighe()->index(riga, 0).data(GrigliaTaglieColori::CELLE).toList())
                testi.append(cella.toMap()[u"testo"_s].toString()
                             + (cella.toMap()[u"isScelta"_s].toBool() ? u"*"_s : u""_s));
            righe.append(testi.join(u' '));
        }
        return righe.join(u'|');
    }

    static void premi(PopupTaglieColori *popup, const QString &tasti)
    {
        static const QHash<QChar, int> nomi{{u't', Qt::Key_Tab},  {u'T', Qt::Key_Backtab}, {u'e', Qt::Key_Return},
                                            {u'^', Qt::Key_Up},   {u'v', Qt::Key_Down},    {u'<', Qt::Key_Left},
                                            {u'>', Qt::Key_Right}};
        for (const QChar tasto : tasti) {
            const auto nome = nomi.constFind(tasto);
            nome == nomi.cend() ? popup->premi(tasto.unicode(), tasto) : popup->premi(*nome, u""_s);
        }
    }

private Q_SLOTS:
    void cleanup() { leggiPopup(); }

    void buildsItsRows_data()
    {
        QTest::addColumn<bool>("isNormalizza");
        QTest::addColumn<QString>("varianti");
        QTest::addColumn<QString>(
            "atteso"); // the headers, then the rows; a placeholder is "-", a size that is told "(M)"
        QTest::newRow("none") << true << u""_s << u""_s;
        QTest::newRow("under other headers") << false << u"A/S A/M A/L B/M B/L"_s << u"SML|SML|(M)(L)"_s;
        QTest::newRow("gone but for one colour") << false << u"A/S/gone A/M A/L B/M B/L"_s << u"SML|SML|-ML"_s;
        QTest::newRow("gone, in an order of its own") << false << u"A/M/gone A/L A/S B/L B/S"_s << u"MLS|MLS|-LS"_s;
        QTest::newRow("gone, beside measures of their own") << false << u"A/1 A/2 B/3/gone B/4"_s << u"12|12|(3)(4)"_s;
        QTest::newRow("gone, in packs") << false << u"A/S/gone A/S/gone A/M A/M B/M B/M"_s << u"SSMM|SSMM|--MM"_s;
        QTest::newRow("past the headers") << false << u"A/S B/S B/M"_s << u"S|S|S(M)"_s;
        QTest::newRow("aligned") << true << u"A/M B/S B/M B/L"_s << u"SML|-M-|SML"_s;
        QTest::newRow("out of order") << true << u"A/L A/S A/M"_s << u"SMLSM|--LSM"_s;
        QTest::newRow("a colour in two runs") << true << u"A/S A/M B/S A/L"_s << u"SMLSML|SM---L|S--"_s;
        QTest::newRow("no colour") << true << u"/M A/S A/L"_s << u"SM|-M|S-(L)"_s;
    }
    void buildsItsRows()
    {
        QFETCH(bool, isNormalizza);
        QFETCH(QString, varianti);
        QFETCH(QString, atteso);
        apri(u"TAGLIE_COLORI_NORMALIZZA=%1"_s.arg(int(isNormalizza)));
        const GrigliaTaglieColori modello(unita(varianti));
        QString letto = modello.getIntestazioni().join(QString());
        for (int riga = 0; riga < modello.rowCount(); ++riga) {
            letto += u'|';
            const QVariantList voci = modello.index(riga).data(GrigliaTaglieColori::CELLE).toList();
            QVERIFY(voci.size() <= modello.getIntestazioni().size());
            for (const QVariant &voce : voci) {
                const QVariantMap cella = voce.toMap();
                const QString taglia = cella[u"taglia"_s].toString();
                letto += !cella[u"isVera"_s].toBool()          ? u"-"_s
                         : cella[u"isFuoriColonna"_s].toBool() ? u"(%1)"_s.arg(taglia)
                                                               : taglia;
            }
        }
        QCOMPARE(letto, atteso);
    }

    void followsTheUser_data()
    {
        QTest::addColumn<QString>("impostazioni");
        // 01: a cell, r0: a row, c0: a column, =5: typed into the field, k5t: keys (t and T: Tab, e: Enter, ^v<>:
        // arrows)
        QTest::addColumn<QString>("gesti");
        QTest::addColumn<QString>("atteso");
        QTest::addColumn<QString>("campo");
        const QString somma = u"TAGLIE_COLORI_POPUP_DESELEZIONA=0"_s;
        const QString aggiunge = u"TAGLIE_COLORI_AGGIUNGI_AUTOMATICAMENTE=1"_s;
        const QString vincola = u"VINCOLA_QUANTITA_DISPONIBILE=1"_s;
        QTest::newRow("a step is a pack") << u""_s << u"00 + + 01 - +"_s << u"4 2*|0 0"_s << u"2"_s;
        QTest::newRow("a second tap leaves it chosen") << u""_s << u"00 00 + >"_s << u"2 0*|0 0"_s << u"0"_s;
        QTest::newRow("two of each, but three of M") << u""_s << u"r0 =2 01 =3 +"_s << u"2 5*|0 0"_s << u"5"_s;
        QTest::newRow("and after a size's head") << u""_s << u"c1 =2 11 =3 00"_s << u"0* 2|0 3"_s << u"0"_s;
        QTest::newRow("typed for the cell that is left")
            << u""_s << u"00 =5 01 =1 - r0"_s << u"5* 0*|0 0"_s << u"0 - 5"_s;
        QTest::newRow("a range is no quantity") << u""_s << u"00 + r0 =-3 c1"_s << u"2 0*|0 0*"_s << u"0"_s;
        QTest::newRow("taps add up") << somma << u"00 c1 01 +"_s << u"2* 0|0 2*"_s << u"2"_s;
        QTest::newRow("digits after a step, and Tab from cell to cell")
            << u""_s << u"00 + k5t7t8T"_s << u"5 7*|8 0"_s << u"7"_s;
        QTest::newRow("Tab goes on behind a row") << u""_s << u"r0 k2t3"_s << u"2 2|0* 0"_s << u"3"_s;
        QTest::newRow("digits for nothing, and their Enter") << u""_s << u"k12e =4 k>1"_s << u"0* 0|0 0"_s << u"1"_s;
        QTest::newRow("a scanned code") << u""_s << u"00 k7+2000000068008e5+UO-12e"_s << u"7* 0|0 0"_s << u"7"_s;
        QTest::newRow("arrows go by row, then by column") << somma << u"10 00 > 00"_s << u"0* 0|0 0"_s << u"0"_s;
        QTest::newRow("a tap orders") << aggiunge << u"01 01 >"_s << u"0 4|2* 0"_s << u"2"_s;
        QTest::newRow("keys only move") << aggiunge << u"00 k>vt"_s << u"2 0|0 0*"_s << u"0"_s;
        QTest::newRow("cells end") << u""_s << u"11 > + 00 <"_s << u"0* 0|0 2"_s << u"0"_s;
        QTest::newRow("rows wrap") << u""_s << u"00 =1 01 =3 r0 copia < incolla >"_s << u"1* 3*|1 3"_s << u"1 - 3"_s;
        QTest::newRow("plus stops at the stock") << vincola << u"00 + + + + + +"_s << u"8* 0|0 0"_s << u"8"_s;
        QTest::newRow("and so does typing") << vincola << u"00 =50 01"_s << u"9 0*|0 0"_s << u"0"_s;
    }
    void followsTheUser()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, gesti);
        QFETCH(QString, atteso);
        QFETCH(QString, campo);
        apri(impostazioni);
        PopupTaglieColori *popup = griglia(u"step = 2, disponibilita = 9"_s);
        for (const QString &gesto : gesti.split(u' ')) {
            if (gesto == u"+" || gesto == u"-")
                popup->incrementaSelezione(gesto == u"+" ? 1 : -1);
            else if (gesto == u">" || gesto == u"<")
                popup->sposta(gesto == u">" ? 1 : -1);
            else if (gesto[0] == u'=')
                popup->digita(gesto.mid(1));
            else if (gesto[0] == u'k')
                premi(popup, gesto.mid(1));
            else if (gesto.size() > 2)
                QVERIFY(QMetaObject::invokeMethod(popup, qPrintable(gesto)));
            else if (gesto[0] == u'r')
                popup->selezionaRiga(gesto[1].digitValue());
            else if (gesto[0] == u'c')
                popup->selezionaColonna(gesto[1].digitValue());
            else
                popup->toccaCella(gesto[0].digitValue(), gesto[1].digitValue());
        }
        QCOMPARE(celle(popup), atteso);
        QCOMPARE(popup->getQuantita(), campo);
        QVERIFY(!popup->isChiuso());
        QCOMPARE(righe(), u""_s);
    }

    void theHeadOfASizeChoosesNoOther()
    {
        apri(u"VARIANTI_TABELLA=1"_s);
        articolo(u"A"_s);
        for (const QString &valori :
             {u"'S', variante2 = 'Blu'"_s, u"'M', variante2 = 'Blu'"_s, u"'L', variante2 = 'Blu'"_s,
              u"'M', variante2 = 'Rosso'"_s, u"'L', variante2 = 'Rosso'"_s})
            inserisci<Variante>(u"articolo = (SELECT id FROM articoli), variante1 = "_s + valori);
        PopupTaglieColori *popup = PopupTaglieColori::apri(tessera(u"A"_s));
        popup->selezionaColonna(1);
        popup->digita(u"5"_s);
        popup->ok();
        QCOMPARE(righe(), u"A/M 5 10, A/M 5 10"_s);
    }

    void theCellsOfPacksAddUp_data()
    {
        QTest::addColumn<QString>("gesti"); // a cell or the row r0, and its quantity or a press
        QTest::addColumn<QString>("atteso");
        QTest::addColumn<QString>("attese");
        QTest::newRow("each its own") << u"00=3 01=2"_s << u"3 2 0 0"_s << u"A/S 15 10"_s;
        QTest::newRow("in one go") << u"01=2 r0=3"_s << u"3 0 3 0"_s << u"A/M 3 10, A/S 3 10"_s;
        QTest::newRow("one pack less") << u"01+ 01+ r0-"_s << u"0 1 0 0"_s << u"A/S 6 10"_s;
    }
    void theCellsOfPacksAddUp()
    {
        QFETCH(QString, gesti);
        apri(u"ARTICOLI_STEP_MULTIPLI=1"_s);
        PopupTaglieColori *popup =
            PopupTaglieColori::apri(articolo(u"A"_s, u"variante1 = 'S,M', steps = 'BT=1;CT=6'"_s));
        QCOMPARE(popup->getIntestazioni(), (QStringList{u"S\nBT"_s, u"S\n×6 CT"_s, u"M\nBT"_s, u"M\n×6 CT"_s}));
        for (const QString &gesto : gesti.split(u' ')) {
            if (gesto[0] == u'r')
                popup->selezionaRiga(0);
            else
                popup->toccaCella(0, gesto[1].digitValue());
            if (gesto[2] == u'=')
                popup->digita(gesto.mid(3));
            else
                popup->incrementaSelezione(gesto[2] == u'+' ? 1 : -1);
        }
        popup->applicaDigitato();
        QTEST(celle(popup).remove(u'*'), "atteso");
        popup->ok();
        QTEST(righe(), "attese");
    }

    void refusesWhatIsNoWholePack_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<int>("colonna"); // in which a second quantity makes it one
        QTest::addColumn<QString>("quantita");
        QTest::addColumn<QString>("attese");
        QTest::newRow("of a size") << u""_s << 0 << u"24"_s << u"A/S 24 10"_s;
        QTest::newRow("of all sizes") << u"&QUANTITA_PER_CONFEZIONI_VARIANTI=1"_s << 1 << u"5"_s
                                      << u"A/M 5 10, A/S 7 10"_s;
    }
    void refusesWhatIsNoWholePack()
    {
        QFETCH(QString, impostazioni);
        QFETCH(int, colonna);
        QFETCH(QString, quantita);
        apri(u"ORDINA_CONFEZIONI_VINCOLA=1"_s + impostazioni);
        PopupTaglieColori *popup = griglia(u"step = 12"_s);
        popup->toccaCella(0, 0);
        popup->digita(u"7"_s);
        popup->ok();
        Popup *messaggio = GestorePopup::getInstance().getUltimo();
        QVERIFY(messaggio != popup);
        delete messaggio;
        QCOMPARE(righe(), u""_s);
        popup->toccaCella(0, colonna);
        popup->digita(quantita);
        popup->ok();
        QTEST(righe(), "attese");
    }

    void packsOfOneNameAreToldApart()
    {
        apri(u"ARTICOLI_STEP_MULTIPLI=1"_s);
        PopupTaglieColori *popup = griglia(u"steps = '6;24', unitadimisura = 'PZ'"_s);
        QCOMPARE(popup->getIntestazioni().first(2), (QStringList{u"S\n×6 CF"_s, u"S\n×24 CF"_s}));
        popup->toccaCella(0, 1);
        QVERIFY(popup->getDescrizione().endsWith("(24 PZ = 1 CF)"_L1));
        popup->selezionaRiga(0);
        QVERIFY(!popup->getDescrizione().contains(u'='));
    }

    void aKeyboardFillsTheChosenCells()
    {
        apri();
        const FinestraProva finestra;
        SchermataProva::sostituisci("views::articoli::CatalogoView");
        navigatore().avvia(u"articoliView"_s);
        const QPointer popup = griglia();
        QVERIFY(finestra.toccaAppena(u"cella0_0"_s));
        finestra.scrivi(u"14"_s);
        QCOMPARE(finestra.trova(u"quantita"_s)->property("text"), u"14"_s);
        for (const Qt::Key tasto : {Qt::Key_Down, Qt::Key_Down, Qt::Key_Plus})
            finestra.premi(tasto);
        finestra.trova(u"ok"_s)->forceActiveFocus(Qt::TabFocusReason);
        finestra.premi(Qt::Key_Right); // also from a button
        QCOMPARE(celle(popup), u"14 0|1 0*"_s);
        for (const Qt::Key tasto : {Qt::Key_3, Qt::Key_9, Qt::Key_Backspace, Qt::Key_Return})
            finestra.premi(tasto);
        QCOMPARE(righe(), u"A/M 3 10, A/S 1 10, A/S 14 10"_s);
        QTRY_VERIFY(!popup);
    }

    void whoTypesBeforeItIsThereFillsTheCellsThatHeMeans()
    {
        apri();
        const FinestraProva finestra;
        SchermataProva::sostituisci("views::articoli::CatalogoView");
        navigatore().avvia(u"articoliView"_s);
        QVERIFY(QTest::qWaitForWindowActive(finestra.finestra) && finestra.riposa());
        PagineProva::ferma();
        PopupTaglieColori *popup = griglia();
        for (const Qt::Key tasto : {Qt::Key_Down, Qt::Key_5, Qt::Key_Right, Qt::Key_3})
            finestra.premi(tasto);
        PagineProva::accelera(1);
        QTRY_COMPARE(finestra.getFuoco(), u"griglia"_s);
        QTRY_COMPARE(finestra.trova(u"quantita"_s)->property("text"), u"3"_s);
        finestra.premi(Qt::Key_Left);
        QCOMPARE(celle(popup), u"5* 3|0 0"_s);
    }

    void digitsCountWhereverTheFocusIs()
    {
        apri();
        const FinestraProva finestra;
        const ToastProva toast;
        SchermataProva::sostituisci("views::articoli::CatalogoView");
        navigatore().avvia(u"articoliView"_s);
        const QPointer popup = griglia();
        QVERIFY(finestra.toccaAppena(u"quantita"_s));
        finestra.scrivi(u"3"_s);
        finestra.premi(Qt::Key_Return);
        QCOMPARE(toast.detti, QStringList{M::m(MCatalogo::POPUP_TAGLIE_COLORI_SCEGLI)});
        QCOMPARE(finestra.trova(u"quantita"_s)->property("text"), u""_s);

        for (const QString &tasto : {u"cella0_0"_s, u"quantitaPiu"_s, u"quantitaPiu"_s, u"quantitaMeno"_s})
            QVERIFY(finestra.toccaColDito(tasto));
        QCOMPARE(celle(popup), u"1* 0|0 0"_s);
        finestra.scrivi(u"12"_s);
        for (const Qt::Key tasto : {Qt::Key_Tab, Qt::Key_3, Qt::Key_Tab, Qt::Key_Tab, Qt::Key_4, Qt::Key_Tab})
            finestra.premi(tasto);
        QCOMPARE(finestra.getFuoco(), u"precedente"_s); // the grid has ended
        QCOMPARE(celle(popup), u"12 3|0 4*"_s);
        finestra.premi(Qt::Key_Backtab);
        finestra.premi(Qt::Key_Backtab);
        finestra.scrivi(u"5"_s);
        finestra.premi(Qt::Key_Return);
        QCOMPARE(righe(), u"A/M 3 10, A/M 4 10, A/S 12 10, A/S 5 10"_s);
        QTRY_VERIFY(!popup);
    }

    void tabLeadsFromCellToCellInTheFieldToo()
    {
        apri();
        const FinestraProva finestra;
        SchermataProva::sostituisci("views::articoli::CatalogoView");
        navigatore().avvia(u"articoliView"_s);
        const QPointer popup = griglia();
        QVERIFY(finestra.toccaAppena(u"cella0_0"_s));
        QVERIFY(finestra.tocca(u"quantita"_s));
        for (const Qt::Key tasto : {Qt::Key_1, Qt::Key_2, Qt::Key_Tab, Qt::Key_3, Qt::Key_Return, Qt::Key_Tab,
                                    Qt::Key_4, Qt::Key_Tab, Qt::Key_5, Qt::Key_Tab})
            finestra.premi(tasto);
        QCOMPARE(finestra.getFuoco(), u"precedente"_s); // the grid has ended
        QCOMPARE(celle(popup), u"12 3|4 5*"_s);
    }

    void aColourShowsWhateverLargeLettersAndTheKeyboardLeave()
    {
        apri();
        const FinestraProva finestra;
        SchermataProva::sostituisci("views::articoli::CatalogoView");
        navigatore().avvia(u"articoliView"_s);
        griglia();
        QVERIFY(finestra.toccaAppena(u"cella0_0"_s));
        for (const QSize misura : {QSize(288, 312), QSize(512, 288), QSize(427, 240)}) {
            finestra.finestra->resize(misura);
            QTRY_COMPARE(finestra.trova(u"pagine"_s)->height(), misura.height());
            finestra.finestra->grabWindow();
            const QQuickItem *cella = finestra.trova(u"cella0_0"_s);
            QVERIFY(cella->mapToScene({0, cella->height()}).y() <= finestra.trova(u"selezione"_s)->mapToScene({}).y());
        }
    }

    void aChosenColourLeavesTheCellsUnderTheFinger()
    {
        apri(u"TAGLIE_COLORI_COPIA_INCOLLA=1"_s);
        const FinestraProva finestra;
        SchermataProva::sostituisci("views::articoli::CatalogoView");
        navigatore().avvia(u"articoliView"_s);
        griglia();
        // On their side, with larger letters, and upright above the keyboard
        for (const QSize misura : {QSize(640, 360), QSize(568, 320), QSize(427, 240), QSize(390, 470)}) {
            finestra.finestra->resize(misura);
            QTRY_COMPARE(finestra.trova(u"pagine"_s)->height(), misura.height());
            QVERIFY(finestra.toccaAppena(u"cella0_0"_s) && finestra.riposa());
            const QPointF posto = finestra.trova(u"cella0_0"_s)->mapToScene({});
            const QPointF fine = finestra.trova(u"selezione"_s)->mapToScene({});
            QVERIFY(finestra.toccaAppena(u"colore0"_s) && finestra.riposa());
            QCOMPARE(finestra.trova(u"cella0_0"_s)->mapToScene({}), posto);
            QCOMPARE(finestra.trova(u"selezione"_s)->mapToScene({}), fine);
        }
    }

    void sizesThatAColourLacksArePassedOver()
    {
        apri(u"VARIANTI_TABELLA=1&TAGLIE_COLORI_POPUP=1&TAGLIE_COLORI_NORMALIZZA=1"_s);
        const auto tile = articolo(u"A"_s);
        for (const QString &voce : {u"A/S"_s, u"A/M"_s, u"A/L"_s, u"B/L"_s, u"C/S"_s, u"C/L"_s})
            inserisci<Variante>(u"articolo = %1, variante1 = '%2', variante2 = '%3'"_s.arg(
                tile->getIdArticolo(), voce.section(u'/', 1), voce.section(u'/', 0, 0)));
        PopupTaglieColori *popup = PopupTaglieColori::apri(tessera(u"A"_s));
        popup->toccaCella(0, 0);
        premi(popup, u"v"_s);
        QCOMPARE(celle(popup), u"0 0 0|  0|0*  0"_s);
        popup->sposta(-1);
        QCOMPARE(celle(popup), u"0 0 0|  0*|0  0"_s);
        popup->sposta(-1);
        QCOMPARE(celle(popup), u"0 0 0*|  0|0  0"_s);

        const ToastProva toast;
        popup->toccaCella(1, 0);
        premi(popup, u"5e"_s);
        QCOMPARE(toast.detti, QStringList{M::m(MCatalogo::POPUP_TAGLIE_COLORI_SCEGLI)});
        popup->selezionaRiga(2);
        popup->digita(u"2"_s);
        popup->applicaDigitato();
        QCOMPARE(popup->getQuantita(), u"2"_s);
        popup->ok();
        QCOMPARE(righe(), u"A/L 2 10, A/S 2 10"_s);
    }

    void freePiecesStandBesideThePaidOnes_data()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("added") << u"[qtyo]"_s << u"5+1* 0|0+1 0"_s;
        QTest::newRow("where the quantity stands") << u"[qtyo]/[var1]"_s << u"5+1/S* 0/M|0+1/S 0/M"_s;
        QTest::newRow("the template's own") << u"[qtyo]&[omag]"_s << u"5&1* 0&0|0&1 0&0"_s;
    }
    void freePiecesStandBesideThePaidOnes()
    {
        QFETCH(QString, modello);
        apri(u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1"_s);
        PreferenzeStatiche::descrizioneOrdinatoTaglieColori = modello;
        PopupTaglieColori *popup = griglia();
        AggiuntaOrdine::modificataQuantita(0, u"5"_s, u"1"_s);
        AggiuntaOrdine::modificataQuantita(2, u"0"_s, u"1"_s);
        popup->toccaCella(0, 0);
        QTEST(celle(popup), "atteso");
        QCOMPARE(popup->getQuantita(), u"5"_s);
        popup->digita(popup->getQuantita());
        popup->ok();
        QVERIFY(righe().contains(u"A/S 5+1 10"_s));
    }

    void linesKeepTheirNotesAndGifts()
    {
        apri(u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&OMAGGI_TIPO_OBBLIGATORIO=1"_s);
        PopupTaglieColori *popup = griglia();
        popup->selezionaRiga(0);
        popup->digita(u"1"_s);
        popup->ok();
        const ListaDi<RigaOrdine> prime = Ordini::getRigheAttuali();
        QCOMPARE(prime.size(), 2);
        for (const auto &riga : prime) {
            riga->setNota(u"per "_s + riga->getVariante1());
            riga->setQuantitaOmaggio(1);
            riga->setTipoOmaggio(riga->getVariante1().toLower());
        }

        popup = PopupTaglieColori::apri(tessera(u"A"_s));
        popup->selezionaColonna(1);
        popup->incrementaSelezione(1);
        popup->tastoIndietro();
        QVERIFY(!popup->isChiuso());
        popup->ok();
        QStringList lette;
        for (const auto &riga : Ordini::getRigheAttuali())
            lette.append(u"%1 %2 %3 %4"_s.arg(riga->getVariante2(), riga->getVariante1(), riga->getNota(),
                                              riga->getTipoOmaggio()));
        lette.sort();
        QCOMPARE(lette, (QStringList{u"Blu M per M m"_s, u"Blu S per S s"_s, u"Rosso M per S "_s}));
        QCOMPARE(righe(), u"A/M 1 10, A/M 2+1 10, A/S 1+1 10"_s);
    }

    void whatTheArticleWarnsOfLiesOverTheGrid()
    {
        apri(u"ARTICOLI_AVVISO_CAMPO=1"_s);
        PopupTaglieColori *popup = griglia(u"campo1 = 'Name to embroider?'"_s);
        QCOMPARE(PopupTaglieColori::apri(tessera(u"A"_s)), popup); // a second tap
        const QStringList detti = leggiPopup();
        QCOMPARE(detti.size(), 2);
        QVERIFY2(detti.first().contains("Name to embroider?"_L1), qPrintable(detti.first()));
        PopupTaglieColori::apri(tessera(u"A"_s));
        QCOMPARE(leggiPopup().size(), 1); // once is enough
    }

    void aNoteGoesAlongToTheRightSize()
    {
        apri(u""_s);
        PopupTaglieColori *popup = griglia();
        popup->toccaCella(0, 0);
        popup->digita(u"2"_s);
        popup->ok();
        Ordini::getRigheAttuali().first()->setNota(u"Rossi"_s);
        for (const int taglia : {1, 0}) {
            popup = PopupTaglieColori::apri(tessera(u"A"_s));
            popup->toccaCella(0, 1 - taglia);
            popup->digita(u"0"_s);
            popup->toccaCella(0, taglia);
            popup->digita(u"2"_s);
            popup->ok();
            QCOMPARE(righe(), taglia == 0 ? u"A/S 2 10"_s : u"A/M 2 10"_s);
            QCOMPARE(Ordini::getRigheAttuali().first()->getNota(), u"Rossi"_s);
        }
    }
};

PROVA(TaglieColoriTest);
#include "TaglieColoriTest.moc"
