#include "backup/FilePreferenze.h"

#include "backup/LavoroBackup.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/RigaUtente.h"
#include "control/ordini/FornitoreNumerazioneYYYYNNNNN.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
constexpr QChar SEP = u'|';
constexpr auto RETURN = "\r\n"_L1;

QList<std::pair<QString, QString>> leggiVoci(const QString &file)
{
    QString testo = HelperFile::getStringaDaFile(file);
    // Only a file written by hand ends its entries with a bare LF; in ours that is part of a value.
    const QLatin1StringView fine = testo.contains(RETURN) ? RETURN : "\n"_L1;
    while (testo.endsWith(fine))
        testo.chop(fine.size());
    QList<std::pair<QString, QString>> voci;
    for (const QString &riga : testo.split(fine)) {
        if (const qsizetype sep = riga.indexOf(SEP); sep >= 0)
            voci.emplace_back(riga.left(sep), riga.mid(sep + 1));
        else if (!voci.isEmpty())
            voci.last().second += fine + riga;
    }
    const auto isBinaria = [](const auto &voce) {
        return std::ranges::any_of(voce.first, [](QChar c) { return c < u'\t' || c == QChar::ReplacementCharacter; });
    };
    if (voci.isEmpty() || testo.trimmed().startsWith(u'<') || std::ranges::any_of(voci, isBinaria))
        throw Errore(M::m(MCatalogo::BACKUP_FILE_NON_VALIDO));
    return voci;
}

/// Documents numbered since the backup may have reached the company: their numbers are not given again.
bool isContatoreSuperato(const QString &chiave, const QString &valore)
{
    return chiave.startsWith(FornitoreNumerazioneYYYYNNNNN::PREFISSO)
           && Preferenze::getPreferenzaUInt(chiave) > valore.toUInt();
}

/// The company may have opened another day of van sales since the backup, and the agent closed one.
bool isGiornataSuperata(const QString &chiave)
{
    return chiave.startsWith(Definizioni::TENTATA_VENDITA_GIORNATA_ATTIVA)
           || (chiave.startsWith(Definizioni::TENTATA_VENDITA_GIORNATA_CHIUSA)
               && !Preferenze::getPreferenzaString(chiave).isEmpty());
}
} // namespace

void FilePreferenze::scrivi(const QString &file)
{
    QString testo;
    for (auto [chiave, valore] : Preferenze::getTuttePreferenze().toStdMap()) {
        static const QRegularExpression aCapo(u"\r+\n"_s);
        if (valore.contains(SEP))
            valore.replace(aCapo, u"\n"_s); // what follows the break would pass for another entry
        testo += chiave + SEP + valore + RETURN;
    }
    HelperFile::scriviStringaSuFile(file, testo);
}

QMap<QString, QString> FilePreferenze::leggi(const QString &file)
{
    try {
        QMap<QString, QString> salvate;
        for (const auto &[chiave, valore] : leggiVoci(file)) {
            if (!chiave.isEmpty() && Preferenze::isDaBackup(chiave))
                salvate.insert(chiave, valore);
        }
        QMap<QString, QString> impostazioni;
        for (const auto &[chiave, valore] : std::as_const(salvate).asKeyValueRange()) {
            if (!isContatoreSuperato(chiave, valore) && !isGiornataSuperata(chiave)
                && !RigaUtente::isIdentita(chiave, salvate))
                impostazioni.insert(chiave, Preferenze::getDaBackup(chiave, valore));
        }
        return impostazioni;
    } catch (const Errore &errore) {
        throw LavoroBackup::spiega(MCatalogo::BACKUP_HTTP_ERRORE_IMPOSTAZIONI, errore);
    }
}
