#include "control/scarico/Percorso.h"
#include "Prova.h"
#include "common/processi/Esito.h"
#include "objects/CatalogoProva.h"
#include "objects/prezzi/Sconto.h"

#include <QFile>
#include <QThread>
#include <QTimer>

using namespace Qt::StringLiterals;

class PercorsoTest : public QObject
{
    Q_OBJECT

    static std::shared_ptr<Sconto> regola(const QString &articolo)
    {
        const auto nuova = std::make_shared<Sconto>();
        nuova->setArticolo(articolo);
        return nuova;
    }
    static QString salvate()
    {
        return ResolverGenerico::getInstance()
            .getValoriCampoQuery(u"SELECT articolo FROM sconti ORDER BY rowid"_s)
            .join(QString());
    }
    /// The outcome, and what was stored when it was told.
    static QString percorri(Percorso &percorso)
    {
        QString esito;
        QEventLoop attesa;
        const auto fine = [&](const QString &testo) {
            esito = testo + u' ' + salvate();
            attesa.quit();
        };
        percorso.avvia(
            Esito().completato([&] { fine(u"ok"_s); }).errore([&](const Errore &errore) { fine(errore.messaggio()); }));
        attesa.exec();
        return esito.trimmed();
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void keepsWhatWasCommitted_data()
    {
        QTest::addColumn<bool>("isPerFetta");
        QTest::addColumn<QString>("passi"); // a slice each; after "a" the user saves "U"; "!" fails
        QTest::addColumn<QString>("atteso");
        QTest::newRow("to its end") << false << u"abc"_s << u"ok aUbc"_s;
        QTest::newRow("a failure undoes all slices") << false << u"bc!d"_s << u"no"_s;
        QTest::newRow("but only back to the user's save") << false << u"abc!d"_s << u"no aU"_s;
        QTest::newRow("or its own slice") << true << u"bc!d"_s << u"no bc"_s;
    }
    void keepsWhatWasCommitted()
    {
        QFETCH(bool, isPerFetta);
        QFETCH(QString, passi);
        Percorso percorso(isPerFetta ? Percorso::Scrittura::PerFetta : Percorso::Scrittura::Unica);
        for (const QChar passo : std::as_const(passi)) {
            percorso.poi([this, passo] {
                regola(passo)->salva();
                if (passo == u'!')
                    throw Errore(u"no"_s);
                if (passo == u'a')
                    QTimer::singleShot(0, this, [] { regola(u"U"_s)->salva(); });
                QThread::msleep(15); // longer than a slice
            });
        }
        QTEST(percorri(percorso), "atteso");
    }

    void aFailureIsToldAlsoWhenTheFileIsSpoilt()
    {
        QString esito;
        Percorso(Percorso::Scrittura::Unica)
            .poi([] {
                ResolverGenerico &resolver = ResolverGenerico::getInstance();
                resolver.getConnection().creaTabella(u"nuova"_s, u"(id)"_s); // the way back reads the file anew
                QFile file(resolver.getFileDatabase());
                QVERIFY(file.open(QIODevice::ReadWrite) && file.write(QByteArray(file.size(), 'x')) > 0);
                QFile::remove(file.fileName() + "-journal"_L1);
                throw Errore(u"no"_s);
            })
            .avvia(Esito().errore([&esito](const Errore &errore) { esito = errore.messaggio(); }));
        QTRY_COMPARE(esito, u"no"_s);
    }

    void replacesRowsInTheOrderOfTheNewOnes_data()
    {
        QTest::addColumn<QString>("nuove");
        QTest::newRow("one differs") << u"aXcd"_s;
        QTest::newRow("more") << u"abcdef"_s;
        QTest::newRow("fewer") << u"ab"_s;
        QTest::newRow("all others") << u"dcbaX"_s;
        QTest::newRow("none") << u""_s;
    }
    void replacesRowsInTheOrderOfTheNewOnes()
    {
        QFETCH(QString, nuove);
        for (const QChar articolo : u"Uabcd"_s)
            regola(articolo)->salva();
        const auto lista = std::make_shared<ListaDi<DBObject>>();
        for (const QChar articolo : std::as_const(nuove))
            lista->append(regola(articolo));
        QCOMPARE(percorri(Percorso().sostituisci(Sconto::tabella(), u"articolo <> ?"_s, {u"U"_s}, lista)),
                 u"ok U"_s + nuove);
    }
};

PROVA(PercorsoTest);
#include "PercorsoTest.moc"
