#include "Sorgenti.h"
#include "Prova.h"

#include <QDirIterator>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

/// What the screens' sources must not hold, because no test of theirs would notice it.
class SorgentiTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void holdNone_data()
    {
        QTest::addColumn<QString>("file");
        QTest::addColumn<QString>("vietato");
        QTest::newRow("a colour belongs in the theme")
            << u"*.qml"_s << u"\"(#[0-9a-fA-F]{3,8}|white|black|red|green|blue|gr[ae]y|orange|yellow)\""_s;
        QTest::newRow("a model builds on ModelloElenco, which lets no exception through")
            << u"*.h"_s << u"(?<!ModelloElenco) : public QAbstract\\w+Model"_s;
    }
    void holdNone()
    {
        QFETCH(QString, file);
        QFETCH(QString, vietato);
        QStringList trovati;
        for (QDirIterator voce(nelleSorgenti(u"src/views"_s), {file}, QDir::Files, QDirIterator::Subdirectories);
             voce.hasNext();) {
            QFile sorgente(voce.next());
            QVERIFY(sorgente.open(QFile::ReadOnly));
            for (const auto &trovato : QRegularExpression(vietato).globalMatch(QString::fromUtf8(sorgente.readAll())))
                trovati += voce.fileName() + u": "_s + trovato.captured();
        }
        QVERIFY2(trovati.isEmpty(), qPrintable(trovati.join(u'\n')));
    }
};

PROVA(SorgentiTest);
#include "SorgentiTest.moc"
