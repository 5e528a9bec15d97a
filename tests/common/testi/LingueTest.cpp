#include "Prova.h"
#include "Sorgenti.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;
using Testi = QMap<QString, QString>;

/// The texts as they are shipped.
class LingueTest : public QObject
{
    Q_OBJECT

    Testi m_italiano;

    static Testi leggi(const QString &lingua)
    {
        Testi testi;
        for (const QString &file : {u"m"_s, u"mcatalogo"_s}) {
            const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(HelperFile::getCartellaApp() + u"/lang/"_s
                                                                           + file + u'.' + lingua + u".xml"_s);
            for (const ElementoXML &testo : documento->document_element().children()) {
                const QString chiave = QString::fromUtf8(testo.name());
                if (testi.contains(chiave))
                    qWarning("%s stands twice", testo.name());
                testi.insert(chiave, HelperXML::getTesto(testo));
            }
        }
        return testi;
    }

    /// What a pattern with one group finds in a source file.
    static QStringList trova(const QString &file, const QString &modello)
    {
        const QString testo = HelperFile::getStringaDaFile(nelleSorgenti(u"src/common/"_s) + file);
        QStringList trovati;
        for (const auto &uno : QRegularExpression(modello).globalMatch(testo))
            trovati << uno.captured(1);
        return trovati;
    }

    static QStringList getSegnaposto(const QString &testo)
    {
        QStringList segnaposto;
        for (const auto &uno : QRegularExpression(u"\\[\\w+\\]"_s).globalMatch(testo))
            segnaposto << uno.captured();
        segnaposto.sort();
        return segnaposto;
    }

private Q_SLOTS:
    void initTestCase()
    {
        QTest::failOnWarning(QRegularExpression(u"stands twice"_s));
        m_italiano = leggi(u"it"_s);
    }

    void everyKeyHasItsText()
    {
        const QStringList chiavi = trova(u"preferenze/DefinizioniModelli.h"_s, u"\\[m_(\\w+)\\]"_s);
        QVERIFY(!chiavi.isEmpty());
        for (const QString &chiave : chiavi)
            QVERIFY2(!m_italiano.value(chiave).isEmpty(), qPrintable(chiave));
    }

    void languagesHoldTheSame_data()
    {
        QTest::addColumn<QString>("lingua");
        QTest::newRow("English") << u"en"_s;
        QTest::newRow("Spanish") << u"es"_s;
    }
    void languagesHoldTheSame()
    {
        QTest::failOnWarning(QRegularExpression(u"stands twice"_s));
        QFETCH(QString, lingua);
        const Testi testi = leggi(lingua);
        QCOMPARE(testi.keys(), m_italiano.keys());
        for (auto testo = testi.begin(); testo != testi.end(); ++testo) {
            QVERIFY2(!testo.value().isEmpty(), qPrintable(testo.key()));
            QVERIFY2(getSegnaposto(testo.value()) == getSegnaposto(m_italiano[testo.key()]), qPrintable(testo.key()));
        }
    }

    void specialCategoriesDiffer()
    {
        // They are recognised by the text that is shown.
        for (const QString &lingua : {u"it"_s, u"en"_s, u"es"_s}) {
            const Testi testi = leggi(lingua);
            QStringList didascalie;
            for (const QString &nome :
                 {u"PROMOZIONE"_s, u"NOVITA"_s, u"CANVASS"_s, u"INORDINE"_s, u"RECENTI"_s, u"SCONTI"_s})
                didascalie << testi[u"CATEGORIA_"_s + nome];
            for (int livello = 1; livello <= 8; ++livello)
                didascalie << testi[u"CATEGORIE_TUTTE_"_s + QString::number(livello)];
            QCOMPARE(didascalie.removeDuplicates(), 0);
        }
    }
};

PROVA(LingueTest);
#include "LingueTest.moc"
