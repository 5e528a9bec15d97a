/*
 * Checks a named store of texts that lives in memory and is saved as a JSON file in the internal
 * folder. Opening a name again gives back the same object, so each test uses a name of its own,
 * and what is really on disk is read through a copy of the file. Failures that the store does not
 * throw arrive at the gestisciEccezione hook, which init() makes collect their messages.
 */
#include "Prova.h"

#include "CicloTerra.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/ArchivioLocale.h"
#include "common/processi/Esito.h"
#include "common/testi/M.h"

#include <QDir>

using namespace Qt::StringLiterals;

class ArchivioLocaleTest : public QObject
{
    Q_OBJECT

    static QString cartella() { return HelperFile::getCartellaInterna() + u"/preferenze"_s; }
    static QString percorso(const QString &nome) { return cartella() + u'/' + nome + u".json"_s; }
    /// The object as another run would find it now.
    static std::shared_ptr<ArchivioLocale> rilegge(const QString &nome)
    {
        // Each copy needs a new name: apri() would hand out the object already open under an old
        // one, and QFile::copy() does not overwrite.
        static int copie = 0;
        const QString copia = u"copia%1"_s.arg(++copie);
        QFile::copy(percorso(nome), percorso(copia));
        return ArchivioLocale::apri(copia);
    }

    QStringList m_segnalati;

private Q_SLOTS:
    void init()
    {
        m_segnalati.clear();
        CicloTerra::get().gestisciEccezione = [this](const EccezioneNonGestita &e) { m_segnalati.append(e.messaggio); };
    }

    void lasts()
    {
        const auto archivio = ArchivioLocale::apri(u"DUREVOLE"_s);
        QCOMPARE(ArchivioLocale::apri(u"DUREVOLE"_s), archivio);
        // Quotes, line ends and a line break in the key have to be escaped in JSON and come back
        // unchanged.
        archivio->scrivi(u"b|\n", u"è \"testo\"\r\n"_s);
        // A null text counts as a written value: it comes back present and empty, not null.
        archivio->scrivi(u"a", {});
        archivio->scrivi(u"A", u"altro"_s);
        QVERIFY(archivio->salva());

        const auto riletto = rilegge(u"DUREVOLE"_s);
        QCOMPARE(riletto->getChiavi(), (QStringList{u"A"_s, u"a"_s, u"b|\n"_s}));
        QCOMPARE(*riletto->leggi(u"b|\n"), u"è \"testo\"\r\n"_s);
        QVERIFY(riletto->leggi(u"a") && !riletto->leggi(u"a")->isNull());
        // "b" is only the beginning of an existing key and must not be found.
        QVERIFY(!riletto->leggi(u"b"));
#ifdef Q_OS_UNIX
        // 0x0077 covers the rights of group and others: only the owner may have access.
        QCOMPARE(QFileInfo(percorso(u"DUREVOLE"_s)).permissions() & QFileDevice::Permissions(0x0077), 0);
#endif

        // Saving an empty store removes its file.
        archivio->svuota();
        QVERIFY(archivio->salva());
        QVERIFY(!QFile::exists(percorso(u"DUREVOLE"_s)));
    }

    void writesOnceAGroup()
    {
        const auto archivio = ArchivioLocale::apri(u"GRUPPO"_s);
        {
            const ArchivioLocale::Gruppo esterno;
            {
                const ArchivioLocale::Gruppo interno;
                archivio->scrivi(u"a", u"1"_s);
                // Inside a group salva() succeeds without writing. The end of the inner group does
                // not write either; only the end of the outermost one does.
                QVERIFY(archivio->salva());
            }
            QVERIFY(!QFile::exists(percorso(u"GRUPPO"_s)));
        }
        // remove() succeeds only if the file was there, which proves the write. The file then
        // stays missing, so that any further write would show.
        QVERIFY(QFile::remove(percorso(u"GRUPPO"_s)));
        archivio->scrivi(u"a", u"1"_s); // no change: nothing to write
        QVERIFY(archivio->salva());
        QVERIFY(!QFile::exists(percorso(u"GRUPPO"_s)));
    }

    void aRefusedWriteIsRepeated()
    {
        const auto archivio = ArchivioLocale::apri(u"RIFIUTATO"_s);
        archivio->scrivi(u"a", u"vecchio"_s);
        QVERIFY(archivio->salva());

        // With the folder moved away and a plain file under its name, no file can be created in
        // it.
        QVERIFY(QDir().rename(cartella(), cartella() + u"2"_s));
        QFile ostacolo(cartella());
        QVERIFY(ostacolo.open(QIODevice::WriteOnly));
        archivio->scrivi(u"a", u"nuovo"_s);
        QVERIFY(!archivio->salva());
        // The second try must fail too: a refused change stays pending instead of passing for
        // saved.
        QVERIFY(!archivio->salva());
        QCOMPARE(*archivio->leggi(u"a"), u"nuovo"_s);
        QString motivo;
        tenta(Esito().errore([&](const Errore &errore) { motivo = errore.messaggio(); }),
              [&] { archivio->conferma(); });
        QVERIFY2(motivo.startsWith(M::m(M::IMPOSTAZIONI_NON_SALVATE)), qPrintable(motivo)); // the disk is not full

        QVERIFY(ostacolo.remove());
        QVERIFY(QDir().rename(cartella() + u"2"_s, cartella()));
        // Two refused saves and a refused conferma() make one report, and the report must not
        // reveal the value.
        QCOMPARE(m_segnalati.size(), 1);
        QVERIFY(!m_segnalati[0].contains(u"nuovo"));
        QCOMPARE(*rilegge(u"RIFIUTATO"_s)->leggi(u"a"), u"vecchio"_s);
        // This value is already in memory, yet it has to be written, because the disk still holds
        // the old one.
        archivio->scrivi(u"a", u"nuovo"_s);
        QVERIFY(archivio->salva());
        QCOMPARE(*rilegge(u"RIFIUTATO"_s)->leggi(u"a"), u"nuovo"_s);
    }

    void aDamagedFileIsKeptBeside()
    {
        QVERIFY(QDir().mkpath(cartella()));
        QFile file(percorso(u"GUASTO"_s));
        // Seven bytes of JSON, cut off in the middle of a text.
        QVERIFY(file.open(QIODevice::WriteOnly) && file.write("{\"a\":\"1") == 7);
        file.close();
        QVERIFY(ArchivioLocale::apri(u"GUASTO"_s)->getChiavi().isEmpty());
        QVERIFY(QFile::exists(percorso(u"GUASTO"_s) + u".guasto"_s));
        QCOMPARE(m_segnalati.size(), 1);
    }

    void whatCannotBeReadIsNoEmptyObject()
    {
        // A folder under the name of the file exists but cannot be read as a file.
        QVERIFY(QDir().mkpath(percorso(u"CARTELLA"_s)));
        QVERIFY_THROWS_EXCEPTION(Errore, ArchivioLocale::apri(u"CARTELLA"_s));
        // The second call must throw as well: the first failure may not leave an empty object open
        // under this name, since saving it could replace what was unreadable.
        QVERIFY_THROWS_EXCEPTION(Errore, ArchivioLocale::apri(u"CARTELLA"_s));
    }
};

PROVA(ArchivioLocaleTest);
#include "ArchivioLocaleTest.moc"
