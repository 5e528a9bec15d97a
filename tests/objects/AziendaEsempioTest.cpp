/*
 * Loads the sample company into an empty catalogue, then checks the row counts, two sampled
 * records and that the pictures named in the tables exist on disk.
 */
#include "AziendaEsempio.h"
#include "Prova.h"
#include "objects/CatalogoProva.h"

using namespace Qt::StringLiterals;

class AziendaEsempioTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void arrivesWholeWithEveryPicture()
    {
        apriCatalogoNuovo();
        // Zero here proves that the 141 articles below come from carica().
        QCOMPARE(contaRighe(u"articoli"_s), 0U);
        AziendaEsempio::carica();
        QCOMPARE(contaRighe(u"articoli"_s), 141U);
        QCOMPARE(contaRighe(u"soggetti"_s, QString::fromLatin1(Soggetto::IN_ELENCO)), 30U);
        QCOMPARE(AziendaEsempio::articolo(u"UO001"_s)->getVarianti().size(), 12);
        QCOMPARE(AziendaEsempio::cliente(u"C001"_s)->getSospesi().size(), 3);
        // UNION drops repeated names, so a picture shared by an article and its variants is looked
        // up once.
        const QDir cartella(PreferenzeStaticheCommon::cartellaImmagini);
        for (const QString &nome : ResolverCatalogo::getInstance().getValoriCampoQuery(
                 u"SELECT immagine FROM articoli UNION SELECT immagine FROM varianti"_s))
            QVERIFY2(cartella.exists(nome), qPrintable(nome));
    }
};

PROVA(AziendaEsempioTest);
#include "AziendaEsempioTest.moc"
