#include "Prova.h"

#include "common/dispositivo/Properties.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperZip.h"
#include "common/file/LineReader2.h"
#include "common/preferenze/DefinizioniCommon.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"

#include <QDir>
#include <QTemporaryDir>

#include <quazip/quazip.h>
#include <quazip/quazipfile.h>

#ifdef Q_OS_UNIX
#include <unistd.h>
#endif

using namespace Qt::StringLiterals;
using Comuni = PreferenzeStaticheCommon;

namespace {
class Conclusione : public ProgressListener
{
public:
    void completato() override { ++volte; }
    void errore(const Errore &) override { volte = -1; }
    void percentuale(uint) override { }
    void info(const QString &) override { }
    void popupOk(const QString &) override { }
    void richiedi(const QString &, const Risposta &) override { }
    void setDati(const std::any &) override { }

    int volte = 0;
};

#ifdef Q_OS_UNIX
/// The superuser is refused nothing; for these tests it steps down.
class SenzaPrivilegi
{
public:
    SenzaPrivilegi() : m_utente(geteuid()) { m_riuscito = m_utente != 0 || seteuid(65534) == 0; }
    ~SenzaPrivilegi() { m_riuscito = seteuid(m_utente) == 0; }
    Q_DISABLE_COPY_MOVE(SenzaPrivilegi)

private:
    uid_t m_utente;
    bool m_riuscito;
};
#endif
} // namespace

class HelperFileTest : public QObject
{
    Q_OBJECT

    QTemporaryDir m_prova;
    const std::function<QString()> m_sistema = Properties::testoSistema;

    QString percorso(const QString &nome) const { return m_prova.filePath(nome); }

private Q_SLOTS:
    void cleanup()
    {
        Properties::testoSistema = m_sistema;
        HelperFile::cartellaRimovibile = [] { return QString(); };
        Comuni::isCartellaAndroidEsterna = false;
        Preferenze::setPreferenzaGlobale(DefinizioniCommon::CARTELLA_ANDROID_ESTERNA, u""_s);
    }

    void takesNamesApart_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<QString>("estensione");
        QTest::addColumn<QString>("resto");
        QTest::addColumn<QString>("mime");
        const QString altro = u"application/octet-stream"_s;
        const QString pdf = u"application/pdf"_s;
        QTest::newRow("two points") << u"archivio.tar.gz"_s << u"gz"_s << u"archivio.tar"_s << altro;
        QTest::newRow("no point") << u"LEGGIMI"_s << u"LEGGIMI"_s << u"LEGGIMI"_s << altro;
        QTest::newRow("point at the end") << u"nome."_s << u""_s << u"nome"_s << altro;
        QTest::newRow("point at the start") << u".profile"_s << u"profile"_s << u""_s << altro;
        QTest::newRow("pdf in any case") << u"Documento.PDF"_s << u"PDF"_s << u"Documento"_s << pdf;
        QTest::newRow("none") << QString() << u""_s << u""_s << altro;
    }
    void takesNamesApart()
    {
        QFETCH(QString, nome);
        QTEST(HelperFile::getEstensione(nome), "estensione");
        QTEST(HelperFile::getNomeSenzaEstensione(nome), "resto");
        QTEST(HelperFile::getMime(nome), "mime");
    }

    void splitsPathsAtTheLastSeparator_data()
    {
        QTest::addColumn<QString>("intero");
        QTest::addColumn<QString>("cartella");
        QTest::addColumn<QString>("file");
        QTest::newRow("both separators") << u"a/b\\c.txt"_s << u"a/b"_s << u"c.txt"_s;
        QTest::newRow("none") << u"c.txt"_s << u"c.txt"_s << u"c.txt"_s;
        QTest::newRow("at the end") << u"a/b/"_s << u"a/b"_s << u""_s;
    }
    void splitsPathsAtTheLastSeparator()
    {
        QFETCH(QString, intero);
        QTEST(HelperFile::getSoloNomeCartella(intero), "cartella");
        QTEST(HelperFile::getSoloNomeFile(intero), "file");
    }

    void readsTextOfMixedEncodings_data()
    {
        QTest::addColumn<QByteArray>("byte");
        QTest::addColumn<QString>("testo");
        QTest::newRow("UTF-8") << "\xC3\xA8 \xE2\x82\xAC \xF0\x9F\x98\x80"_ba << u"\u00E8 \u20AC \U0001F600"_s;
        QTest::newRow("with a mark") << "\xEF\xBB\xBFsi"_ba << u"si"_s;
        QTest::newRow("Latin-1") << "caff\xE8"_ba << u"caff\u00E8"_s;
        QTest::newRow("both, with a mark") << "\xEF\xBB\xBF\xC3\xA8\xE8!"_ba << u"\u00E8\u00E8!"_s;
        QTest::newRow("a character cut short") << "\xE2\x82"_ba << u"\u00E2\u0082"_s;
        QTest::newRow("too long a form") << "\xC0\xAF"_ba << u"\u00C0\u00AF"_s;
    }
    void readsTextOfMixedEncodings()
    {
        QFETCH(QByteArray, byte);
        QTEST(HelperFile::decodifica(byte), "testo");
    }

    void readsLines()
    {
        HelperFile::scriviByteSuFile(percorso(u"righe"_s), "\xEF\xBB\xBFu\rno\r\ndu\xE8\n\ntr\xC3\xA8");
        LineReader2 lettore(percorso(u"righe"_s));
        QVERIFY(lettore.open(QIODevice::ReadOnly));
        QStringList righe;
        while (lettore.bytesAvailable() > 0)
            righe << lettore.readUTFLine();
        QCOMPARE(righe, (QStringList{u"uno"_s, u"du\u00E8"_s, u""_s, u"tr\u00E8"_s}));
        QCOMPARE(lettore.readUTFLine(), u""_s);
    }

    void replacesFilesWhole()
    {
        const QString file = percorso(u"dati"_s);
        HelperFile::scriviStringaSuFile(file, u"vecchio"_s);
        QFile aperto(file);
        QVERIFY(aperto.open(QIODevice::ReadOnly | QIODevice::Unbuffered));
        HelperFile::scriviStringaSuFile(file, u"pi\u00F9"_s);
        QCOMPARE(aperto.readAll(), "vecchio"_ba);
        QCOMPARE(HelperFile::getByteArray(file), "pi\xC3\xB9"_ba);
        QCOMPARE(HelperFile::getBase64(file), u"cGnDuQ=="_s);

        HelperFile::getFromBase64(u"AP/+\r\nIQ=="_s, file);
        QCOMPARE(HelperFile::getByteArray(file), QByteArray("\0\xFF\xFE!", 4));
        QVERIFY_THROWS_EXCEPTION(Errore, HelperFile::getFromBase64(u"AP?+"_s, file));
        QCOMPARE(HelperFile::getByteArray(file).size(), 4);
        QVERIFY_THROWS_EXCEPTION(Errore, HelperFile::getByteArray(percorso(u"nessuno"_s)));
        QVERIFY_THROWS_EXCEPTION(Errore, HelperFile::scriviByteSuFile(percorso(u"nessuna/x"_s), "x"));
    }

    void keepsNamesFromOutsideBelowTheirFolder_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("a file") << u"foto 1.jpg"_s << u"/dati/foto 1.jpg"_s;
        QTest::newRow("folders") << u"./a//b.c"_s << u"/dati/a/b.c"_s;
        QTest::newRow("a hidden file") << u".nomedia"_s << u"/dati/.nomedia"_s;
        for (const QString &nome : {u""_s, u"."_s, u"./"_s, u".."_s, u"../x"_s, u"a/../../x"_s, u"a\\..\\x"_s,
                                    u".. /x"_s, u"/etc/passwd"_s, u"\\\\server\\x"_s, u"C:\\x"_s, u"c:x"_s, u"a\0b"_s})
            QTest::newRow(qPrintable(u"refused: "_s + nome)) << nome << QString();
    }
    void keepsNamesFromOutsideBelowTheirFolder()
    {
        QFETCH(QString, nome);
        QFETCH(QString, atteso);
        if (atteso.isNull())
            QVERIFY_THROWS_EXCEPTION(EccezioneUtente, HelperFile::getPercorsoSicuro(u"/dati"_s, nome));
        else
            QCOMPARE(HelperFile::getPercorsoSicuro(u"/dati"_s, nome), atteso);
    }

    void makesAccountSuffixesFitForNames()
    {
        QCOMPARE(HelperFile::getSuffissoPerNome(u"a.B-1_+@x.it"_s), u"a.B-1_+@x.it"_s);
        QCOMPARE(HelperFile::getSuffissoPerNome(u"../a b%~\u00E8"_s), u"%2E.%2Fa%20b%25%7E%C3%A8"_s);
        QCOMPARE(HelperFile::getSuffissoPerNome({}), u""_s);
    }

    void deletesWithoutFollowingLinks()
    {
        const QDir casa(HelperFile::getCartellaEsterna());
        QVERIFY(casa.mkpath(u"fuori"_s));
        HelperFile::scriviByteSuFile(casa.filePath(u"fuori/caro"_s), "x");
        const QString conto = HelperFile::getSottocartellaEsterna(u"conto/dentro"_s);
        constexpr auto ALTRUI = QFile::ReadGroup | QFile::ExeGroup | QFile::ReadOther | QFile::ExeOther;
        QVERIFY(!(QFile::permissions(conto) & ALTRUI)); // customers' orders lie there
        QVERIFY(QFile::link(casa.filePath(u"fuori"_s), conto + u"/legame"_s));
        QVERIFY(QFile::link(casa.filePath(u"fuori"_s), casa.filePath(u"legame"_s)));

        HelperFile::eliminaSottocartellaEsterna(u"conto"_s);
        HelperFile::eliminaSottocartellaEsterna(u"legame/"_s);
        HelperFile::eliminaSottocartellaEsterna(u"mai vista"_s);
        QCOMPARE(casa.entryList({u"conto"_s, u"fuori"_s, u"legame"_s}), QStringList(u"fuori"_s));
        QVERIFY(casa.exists(u"fuori/caro"_s));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, HelperFile::eliminaSottocartellaEsterna(u"fuori/caro"_s));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, HelperFile::eliminaSottocartellaEsterna(u""_s));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, HelperFile::eliminaSottocartellaEsterna(u"fuori/.."_s));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, HelperFile::getSottocartellaEsterna(u"fuori/caro"_s));
    }

#ifdef Q_OS_UNIX
    void fallsBackToThePrivateFolderWhenRefused()
    {
        const QString interna = HelperFile::getCartellaInterna();
        QCOMPARE(HelperFile::getCartellaEsternaFallback(u"conto"_s, u""_s), QDir::homePath() + u"/conto"_s);
        QCOMPARE(HelperFile::getCartellaEsternaFallback({}, u"invio"_s, true), interna + u"/invio"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, HelperFile::getCartellaEsternaFallback(u""_s, u""_s));

        const QString casa = QDir::homePath();
        qputenv("HOME", percorso(u"chiusa"_s).toUtf8());
        QVERIFY(QDir().mkdir(QDir::homePath()));
        QVERIFY(QFile::setPermissions(QDir::homePath(), QFile::ReadOwner | QFile::ExeOwner));
        QVERIFY(QFile::setPermissions(m_prova.path(), QFile::Permissions(0x7755)));
        QString scelta;
        {
            const SenzaPrivilegi utente;
            scelta = HelperFile::getCartellaEsternaFallback(u"conto"_s, u""_s);
        }
        qputenv("HOME", casa.toUtf8());
        QCOMPARE(scelta, interna);
    }

    void leavesAMemoryCardThatRefuses()
    {
        Properties::testoSistema = [] { return u"Linux 5.10"_s; };
        const QString scheda = percorso(u"scheda"_s);
        HelperFile::cartellaRimovibile = [scheda] { return scheda; };
        const auto chiave = DefinizioniCommon::CARTELLA_ANDROID_ESTERNA;
        Preferenze::setPreferenzaGlobale(chiave, u"1"_s);

        // A card that is away for a moment loses only this call.
        Comuni::isCartellaAndroidEsterna = true;
        QCOMPARE(HelperFile::getCartellaEsterna(), HelperFile::getCartellaInterna());
        QCOMPARE(Preferenze::getPreferenzaGlobale(chiave), u"1"_s);

        QVERIFY(QDir().mkpath(scheda + u"/thumbs"_s));
        QCOMPARE(HelperFile::getCartellaEsterna(false, true), scheda);
        QCOMPARE(QDir(scheda).entryList(QDir::AllEntries | QDir::NoDotAndDotDot), QStringList(u"thumbs"_s));

        QVERIFY(QFile::setPermissions(scheda, QFile::WriteOwner));
        {
            const SenzaPrivilegi utente;
            HelperFile::getCartellaEsterna();
        }
        QCOMPARE(Preferenze::getPreferenzaGlobale(chiave), u"0"_s);
        QVERIFY(QFile::setPermissions(scheda, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner));
    }
#endif

    void decidesOnceWhereAndroidDataLives_data()
    {
        QTest::addColumn<int>("voci");
        QTest::addColumn<QString>("prima");
        QTest::addColumn<QString>("dopo");
        QTest::newRow("no account there") << 0 << u""_s << u"0"_s;
        QTest::newRow("an empty account") << 3 << u""_s << u"0"_s;
        QTest::newRow("an account in use") << 4 << u""_s << u"1"_s;
        QTest::newRow("decided before") << 4 << u"0"_s << u"0"_s;
    }
    void decidesOnceWhereAndroidDataLives()
    {
        QFETCH(int, voci);
        QFETCH(QString, prima);
        const QTemporaryDir scheda;
        for (int i = 0; i < voci; ++i)
            QVERIFY(QDir(scheda.path()).mkpath(u"Conto/.%1"_s.arg(i)));
        Properties::testoSistema = [] { return u"Linux 5.10"_s; };
        HelperFile::cartellaRimovibile = [&scheda] { return scheda.path(); };
        Preferenze::setPreferenzaGlobale(DefinizioniCommon::CARTELLA_ANDROID_ESTERNA, prima);
        const auto ascoltatore = std::make_shared<Conclusione>();
        HelperFile::isTrasferimentoAndroid(ascoltatore, u"Conto"_s);
        QCOMPARE(ascoltatore->volte, 1);
        QTEST(Preferenze::getPreferenzaGlobale(DefinizioniCommon::CARTELLA_ANDROID_ESTERNA), "dopo");
    }

    void buildsArchives()
    {
        HelperZip zip;
        QVERIFY_THROWS_EXCEPTION(Errore, zip.salvaFile(percorso(u"a.zip"_s)));
        HelperFile::scriviByteSuFile(percorso(u"uno"_s), QByteArray(100'000, 'x'));
        HelperFile::scriviByteSuFile(percorso(u"due"_s), "");
        zip.inizializza();
        zip.aggiungiFile(percorso(u"uno"_s), u"xl/worksheets/sheet1.xml"_s);
        zip.salvaFile(percorso(u"a.zip"_s));
        zip.aggiungiFile(percorso(u"due"_s), u"_rels/citt\u00E0"_s);
        zip.salvaPercorso(percorso(u"a.zip"_s));

        QuaZip archivio(percorso(u"a.zip"_s));
        QVERIFY(archivio.open(QuaZip::mdUnzip));
        QCOMPARE(archivio.getFileNameList(), (QStringList{u"xl/worksheets/sheet1.xml"_s, u"_rels/citt\u00E0"_s}));
        QVERIFY(archivio.goToFirstFile());
        QuaZipFile voce(&archivio);
        QVERIFY(voce.open(QIODevice::ReadOnly));
        QCOMPARE(voce.readAll(), QByteArray(100'000, 'x'));
    }
};

PROVA(HelperFileTest);
#include "HelperFileTest.moc"
