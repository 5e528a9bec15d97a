#include "Prova.h"
#include "VetrinaProva.h"
#include "views/articoli/renderers/ImageDescriptorMeasures.h"

using namespace Qt::StringLiterals;

class MisureTesseraTest : public QObject, VetrinaProva
{
    Q_OBJECT

private Q_SLOTS:
    void noPartCoversAnother_data()
    {
        QTest::addColumn<QString>("layout");
        for (const char *layout : {"", "Immagine1", "Immagine3", "Scheda", "Riga", "Testo"})
            QTest::addRow("layout '%s'", layout) << QString::fromLatin1(layout);
    }
    void noPartCoversAnother()
    {
        QFETCH(QString, layout);
        prepara(u"Item renderer articoli="_s + layout);
        for (const QSize pagina :
             {QSize(288, 512), QSize(308, 549), QSize(360, 640), QSize(500, 800), QSize(844, 390), QSize(1280, 800)}) {
            for (const int testo : {8, 11, 22}) {
                const MisureTessera m = MisureTessera::calcola({pagina, pagina.height() - 102, testo, true});
                const QByteArray caso = u"%1 wide, text %2"_s.arg(pagina.width()).arg(testo).toLatin1();
                QVERIFY2(m.colonne * m.cella.width() <= pagina.width(), caso.constData());
                QVERIFY2(m.prezzo.isValid() && m.ordinati.isValid() && m.meno.isValid(), caso.constData());
                QVERIFY2(layout != "Riga"_L1 || m.prezzo.width() >= 3 * m.caratterePrezzo, caso.constData());
                QList<QRectF> parti{m.immagine,
                                    m.codice,
                                    m.descrizione,
                                    m.dettagli,
                                    m.prezzo,
                                    m.ordinati,
                                    m.piu.adjusted(4, 4, -4, -4),
                                    m.meno.adjusted(4, 4, -4, -4)};
                parti.removeAll(QRectF());
                while (!parti.isEmpty()) {
                    const QRectF parte = parti.takeLast();
                    QVERIFY2(m.carta.contains(parte), caso.constData());
                    QVERIFY2(std::ranges::none_of(parti, [&](const QRectF &altra) { return altra.intersects(parte); }),
                             caso.constData());
                }
            }
        }
    }

    void thePublicSeesNoPrice()
    {
        prepara();
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        const SpazioTessere spazio{{390, 844}, 742, 11, false};
        for (const auto calcola : {&MisureTessera::calcola, &ImageDescriptorMeasures::calcola}) {
            QCOMPARE(calcola(spazio).colonne, 2);
            QVERIFY(calcola(spazio).prezzo.isEmpty() && calcola(spazio).piu.isEmpty());
        }
    }

    void aSheetFollowsTheSwitchOfItsDetails()
    {
        prepara(u"Item renderer articoli=Scheda"_s);
        for (const bool isAcceso : {false, true}) {
            Preferenze::setPreferenzaBoolean(Definizioni::DETTAGLI_SCHEDA, isAcceso); // its form reloads nothing
            QCOMPARE(!MisureTessera::calcola({{390, 844}, 742, 11, false}).dettagli.isEmpty(), isAcceso);
        }
    }

    void theOlderListKeepsItsGeometry_data()
    {
        QTest::addColumn<QString>("layout");
        QTest::addColumn<QSizeF>("cella");
        QTest::addColumn<QList<QRectF>>("parti");
        using R = QList<QRectF>;
        QTest::newRow("sheet")
            << u"Scheda"_s << QSizeF(768, 384)
            << R{{12, 12, 360, 360}, {384, 57, 372, 78}, {384, 270, 192, 45}, {384, 315, 192, 45}, {576, 270, 90, 90}};
        QTest::newRow("picture")
            << u"Immagine"_s << QSizeF(379, 568)
            << R{{12, 12, 355, 355}, {12, 367, 355, 63}, {12, 430, 355, 63}, {12, 493, 203.4, 63}, {179, 462, 94, 94}};
        QTest::newRow("row")
            << u"Riga"_s << QSizeF(768, 192)
            << R{{6, 6, 180, 180}, {192, 12, 564, 90}, {192, 102, 168, 90}, {378, 102, 168, 90}, {576, 96, 90, 90}};
        QTest::newRow("any other is text")
            << u"Immagine3"_s << QSizeF(768, 109)
            << R{{}, {6, 12, 533, 97}, {551, 12, 206, 54}, {551, 66, 206, 54}, {654, 49, 54, 54}};
    }
    void theOlderListKeepsItsGeometry()
    {
        QFETCH(QString, layout);
        Preferenze::setPreferenzaString(Definizioni::ITEM_RENDERER_ARTICOLI, layout);
        const MisureTessera m = ImageDescriptorMeasures::checkSizes(768);
        QTEST(m.cella, "cella");
        QTEST(QList({m.immagine, m.descrizione, m.prezzo, m.ordinati, m.meno}), "parti");
    }
};

PROVA(MisureTesseraTest);
#include "MisureTesseraTest.moc"
