// Another database, or other settings, for the current account.
#include "control/manutenzione/ManutenzioneDB.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/preferenze/Segreti.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "objects/ResolverCatalogo.h"
#include "objects/ordini/Ordine.h"

#include <QDate>
#include <QDir>
#include <QJsonDocument>
#include <QJsonObject>
#include <QScopeGuard>

using namespace Qt::StringLiterals;

namespace {
/// However the change ends, a database is open afterwards and nothing in memory is older than it.
void cambiaDatabase(const std::function<void(ResolverCatalogo &)> &cambio)
{
    GestoreAccount::controllaLibero();
    if (OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance())
        ciclo->getFornitoreLogin()->annulla(); // a silent login would bring back the settings that it began with
    MemoriaAccount::chiudi();
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.setIgnoraBundle(true);
    const auto riapri = qScopeGuard([&resolver] {
        tenta([&resolver] { resolver.apriSeChiuso(); });
        tenta([] { PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT); });
    });
    cambio(resolver);
}

/// The counters are settings: a database that comes without them must not have its numbers given again.
void registraNumeri()
{
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.apriSeChiuso();
    PreferenzeStatiche::fornitoreNumerazione.reset(); // the settings may name another by now
    // The highest of each type, year and form. A document can still be dated last year.
    const qint64 inizio = QDate(QDate::currentDate().year() - 1, 1, 1).startOfDay().toMSecsSinceEpoch();
    for (const std::shared_ptr<Ordine> &ordine : resolver.getLista<Ordine>(
             u"SELECT MAX(CAST(numeroordine AS INTEGER)) AS numeroordine, tipodocumento, data FROM ordini "
             "WHERE data >= ? AND stato <> ? GROUP BY tipodocumento, "
             "STRFTIME('%Y', data / 1000, 'unixepoch', 'localtime'), CAST(ordini.numeroordine AS INTEGER) / 100000"_s,
             {inizio, QString(Definizioni::ORDINE_STATO_STORICO)}))
        OperazioniPianificateCatalogo::getFornitoreNumerazione()->registraNumero(*ordine);
}

/// The stock came with the database, and may be older than the last download that the settings know: what was sent
/// since isn't in it. Orders that another device sent don't tell that themselves.
void ricordaInviati(double momentoScorta)
{
    if (momentoScorta == 0) // without articles
        return;
    ResolverCatalogo::getInstance().eseguiQueryUpdate(
        u"UPDATE ordini SET inviato = data WHERE inviato IS NULL AND stato = ? AND data > ?"_s,
        {Definizioni::ORDINE_STATO_INVIATO.toString(), momentoScorta});
}

/// What waits again may have gone since the backup, to the company's FTP server too: FornitoreInvioMailFTP then looks
/// for its file there.
void ricordaFile()
{
    ResolverCatalogo::getInstance().eseguiQueryUpdate(
        u"UPDATE ordini SET filecaricato = IFNULL(NULLIF(tipodocumento, ''), 'OR') || '/' "
        "WHERE stato = ? AND IFNULL(filecaricato, '') = ''"_s,
        {Definizioni::ORDINE_STATO_COMPLETATO.toString()});
}

/// A setting that holds, from before a swap until all is done, the file that is swapped in and what comes with it.
constexpr Chiave RIPRISTINO_IN_CORSO = u"RIPRISTINO_IN_CORSO";
constexpr QStringView RIPRISTINO_FILE = u"file";
constexpr QStringView RIPRISTINO_IMPOSTAZIONI = u"impostazioni";
constexpr QStringView RIPRISTINO_MOMENTO_SCORTA = u"scorta";

void annotaRipristino(const QString &nuovo, const QMap<QString, QString> &impostazioni, qint64 momentoScorta)
{
    QJsonObject voci;
    for (const auto &[chiave, valore] : impostazioni.asKeyValueRange())
        voci.insert(chiave, Segreti::perDisco(chiave, valore));
    QJsonObject ripristino;
    // A phone may move the private folder between two runs.
    ripristino.insert(RIPRISTINO_FILE, QDir(HelperFile::getCartellaInterna()).relativeFilePath(nuovo));
    ripristino.insert(RIPRISTINO_IMPOSTAZIONI, voci);
    ripristino.insert(RIPRISTINO_MOMENTO_SCORTA, momentoScorta);
    const auto preferenze = PreferenzeManager::getInstance();
    preferenze->setProperty(RIPRISTINO_IN_CORSO,
                            QString::fromUtf8(QJsonDocument(ripristino).toJson(QJsonDocument::Compact)));
    preferenze->conferma();
}
} // namespace

void ManutenzioneDB::sostituisciDatabase(const QString &nuovo, const QString &vecchio, qint64 momentoScorta,
                                         const QMap<QString, QString> &impostazioni)
{
    cambiaDatabase([&](ResolverCatalogo &resolver) {
        const auto concludi = qScopeGuard([] { tenta(&concludiRipristino); });
        annotaRipristino(nuovo, impostazioni, momentoScorta);
        resolver.sostituisci(nuovo, vecchio);
    });
}

void ManutenzioneDB::concludiRipristino()
{
    const QJsonObject ripristino =
        QJsonDocument::fromJson(Preferenze::getPreferenzaString(RIPRISTINO_IN_CORSO).toUtf8()).object();
    if (ripristino.isEmpty())
        return;
    const Preferenze::Gruppo insieme;
    bool isSoloDati = false;
    // The file is gone once it has become the database.
    const bool isSostituito =
        !QDir(HelperFile::getCartellaInterna()).exists(ripristino.value(RIPRISTINO_FILE).toString());
    if (isSostituito) {
        QJsonObject voci = ripristino.value(RIPRISTINO_IMPOSTAZIONI).toObject();
        if (!Preferenze::getPreferenzaString(Definizioni::ANTICRASH_ORDINE).isEmpty()) {
            // The order that was open until now exists nowhere else.
            voci.remove(Definizioni::ANTICRASH_ORDINE);
            voci.remove(Definizioni::ANTICRASH_OLD);
        }
        for (auto voce = voci.begin(); voce != voci.end(); ++voce)
            Preferenze::setPreferenzaString(voce.key(), Segreti::daDisco(voce.key(), voce.value().toString()));
        isSoloDati = voci.isEmpty();
        tenta([] { GestoreAccount::getLoginEsistenti(true); });
    }
    tenta(&registraNumeri);
    if (isSostituito)
        tenta(&ricordaFile);
    if (isSoloDati)
        tenta([&ripristino] { ricordaInviati(ripristino.value(RIPRISTINO_MOMENTO_SCORTA).toDouble()); });
    Preferenze::setPreferenzaString(RIPRISTINO_IN_CORSO, {});
    PreferenzeManager::getInstance()->conferma();
}

void ManutenzioneDB::eliminaPreferenze()
{
    const Preferenze::Gruppo insieme;
    // Kept among them, but no settings: what there is of an order that was never saved.
    QMap<QString, QString> copie;
    for (const Chiave chiave : {Definizioni::ANTICRASH_ORDINE, Definizioni::ANTICRASH_OLD})
        copie.insert(chiave, Preferenze::getPreferenzaString(chiave));
    Preferenze::eliminaPreferenze();
    for (const auto &[chiave, copia] : copie.asKeyValueRange())
        Preferenze::setPreferenzaString(chiave, copia);
    tenta(&registraNumeri);
}

bool ManutenzioneDB::eliminaDatabase()
{
    bool isEliminato = false;
    cambiaDatabase([&isEliminato](ResolverCatalogo &resolver) { isEliminato = resolver.eliminaDatabase(); });
    return isEliminato;
}
