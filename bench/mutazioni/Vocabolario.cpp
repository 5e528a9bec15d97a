/*
 * Reads the application's C++ sources as text and gathers words from them with regular
 * expressions. cercaParole matches the files of one folder, unisciParole merges the lists and ends
 * the run if nothing was found, and cercaOvunque does both for the folders below src/. The result
 * is built at the first get() and kept. The patterns follow the way the sources are written, so a
 * new macro or style there needs a change here.
 */
#include "Vocabolario.h"

#include "Sorgenti.h"
#include "common/file/HelperFile.h"

#include <QDir>
#include <QDirIterator>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
/// For each file of a folder of src/, the last group of every match.
QList<QStringList> cercaParole(const QString &cartella, const QStringList &file, const QString &modello)
{
    QList<QStringList> parole;
    const QRegularExpression espressione(modello);
    for (const QFileInfo &sorgente : QDir(nelleSorgenti("src/"_L1 + cartella)).entryInfoList(file, QDir::Files)) {
        // Added before the search, so a file without a match still has its list, an empty one.
        parole.emplaceBack();
        for (const auto &trovata : espressione.globalMatch(HelperFile::getStringaDaFile(sorgente.filePath())))
            parole.last() += trovata.captured(trovata.lastCapturedIndex());
        parole.last().removeDuplicates();
    }
    return parole;
}

QStringList unisciParole(const QList<QStringList> &liste)
{
    QStringList tutte;
    for (const QStringList &lista : liste)
        tutte += lista;
    tutte.removeDuplicates();
    // A pattern that has stopped matching would otherwise leave out its kind of mutation without a
    // word.
    if (tutte.isEmpty())
        qFatal("The sources no longer look as the vocabulary expects");
    return tutte;
}

QStringList cercaOvunque(const QString &modello)
{
    const QDir radice(nelleSorgenti(u"src"_s));
    QList<QStringList> parole;
    // Gives the folders below src/, not src/ itself, so files lying directly in it are not read.
    for (QDirIterator cartelle(radice.path(), QDir::Dirs | QDir::NoDotAndDotDot, QDirIterator::Subdirectories);
         cartelle.hasNext();)
        parole += cercaParole(radice.relativeFilePath(cartelle.next()), {u"*.cpp"_s, u"*.h"_s}, modello);
    QStringList tutte = unisciParole(parole);
    tutte.sort(); // a seed means the same on every file system
    return tutte;
}

Vocabolario leggiVocabolario()
{
    // The last group that took part wins: CHIAVE(ABC) gives ABC, while CHIAVE(ABC, "abc"); gives
    // abc, the quoted text.
    const auto chiavi = [](const QString &cartella, const QStringList &file) {
        return unisciParole(
            cercaParole(cartella, file, uR"re(CHIAVE(?:_[A-Z_]+)?\((\w+)(?:(?:,[^\n]*)?,\s*"([^"]*)"\);)?)re"_s));
    };
    Vocabolario parole;
    parole.chiavi = chiavi(u"common/preferenze"_s, {u"DefinizioniChiavi.h"_s, u"DefinizioniCommon.h"_s});
    parole.codici = chiavi(u"common/preferenze"_s, {u"DefinizioniCodici.h"_s});
    parole.colonne = chiavi(u"export/pdf"_s, {u"ColonnePDF.h"_s});
    // Three to five characters: u"abc" is taken, u"ab" and u"Abc" are not.
    parole.tag = unisciParole(cercaParole(u"control/descrizioni"_s, {u"*.cpp"_s}, uR"re(u"([a-z][a-z0-9]{2,4})")re"_s));
    // Found anywhere in a key, except _CUSTOM, which must end it: X_CUSTOM goes, X_CUSTOM_Y stays.
    // Only chiavi is filtered.
    const QRegularExpression escluse(
        u"URL|SERVER|SMTP|FTP|TIMEOUT|INVIO_HTTP|INVIO_MAIL|FORNITORE_OGGETTI|_CUSTOM$|ANDOR|"
        "ANDRIGHE|RICERCA_ESTENDI|GRUPPO_CAMPO_LABEL"_s,
        QRegularExpression::CaseInsensitiveOption);
    parole.chiavi.removeIf([&](const QString &chiave) { return chiave.contains(escluse); });
    // Here the quote must not follow a u, and one character is enough. The lists stay apart and
    // may be empty, since unisciParole is not used.
    for (const char *cartella : {"articoli", "catalogo", "clienti", "ordini", "prezzi", "rapporti"})
        parole.campi += cercaParole("objects/"_L1 + QLatin1StringView(cartella), {u"*.cpp"_s},
                                    uR"re([^u]"([a-z][a-z0-9]{0,4})")re"_s);
    // A constant followed by " + ", as in X::ABC_ + y, which gives ABC_.
    parole.radici = cercaOvunque(uR"(::([A-Z_]+) \+ )"_s);
    // Two spellings: Boolean(X::ABC and CAMPO(bool, abc, ABC both give ABC. The next pattern does
    // the same for numbers.
    parole.interruttori = cercaOvunque(uR"((?:Boolean\(\w+::|CAMPO\(bool, \w+, )(\w+))"_s);
    parole.numeri = cercaOvunque(uR"((?:(?:UInt|Number|Misura)\(\w+::|CAMPO\((?:u?int|double), \w+, )(\w+))"_s);
    return parole;
}
} // namespace

const Vocabolario &Vocabolario::get()
{
    static const Vocabolario parole = leggiVocabolario();
    return parole;
}
