// Backups: each is a folder, named by its id, among what was received.
#include "ServizioEsempio.h"

#include <QBuffer>
#include <QDir>
#include <QRandomGenerator>
#include <QUrlQuery>

#include <quazip/quazip.h>
#include <quazip/quazipfile.h>

using namespace Qt::StringLiterals;

namespace {
QByteArray estraiDatabase(QByteArray archivio)
{
    QBuffer byte(&archivio);
    QuaZip zip(&byte);
    QuaZipFile voce(&zip);
    if (!zip.open(QuaZip::mdUnzip) || !zip.setCurrentFile(u"file.sqlite"_s) || !voce.open(QIODevice::ReadOnly))
        return {};
    const QByteArray database = voce.readAll();
    voce.close(); // checks its sum
    return voce.getZipError() == UNZ_OK ? database : QByteArray();
}

bool conserva(const QString &percorso, const QByteArray &contenuto)
{
    QFile file(percorso);
    return !contenuto.isEmpty() && file.open(QIODevice::WriteOnly) && file.write(contenuto) == contenuto.size()
           && file.flush();
}
} // namespace

void ServizioEsempio::serviBackup()
{
    setGestore(u"/backup/backup.php"_s, [this](const Richiesta &richiesta) -> Risposta {
        const QMap<QString, QString> campi = richiesta.campi();
        QByteArray database = QByteArray::fromBase64(campi.value(u"file1"_s).toLatin1());
        if (campi.value(u"nomefile1"_s) == "backup.zip"_L1)
            database = estraiDatabase(database);
        const QByteArray id = QByteArray::number(QRandomGenerator::system()->generate64() | 1ULL << 63, 36);
        const QDir cartella(getCartellaRicevuti() + "/backup/"_L1 + QLatin1StringView(id));
        if (!cartella.mkpath(u"."_s) || !conserva(cartella.filePath(u"database"_s), database)
            || !conserva(cartella.filePath(u"settings"_s), QByteArray::fromBase64(campi.value(u"file0"_s).toLatin1())))
            return {.corpo = "<backup><err>Backup non ricevuto</err></backup>"};
        return {.corpo = "<backup><id>" + id + "</id></backup>"};
    });

    setGestore(u"/backup/restore.php"_s, [this](const Richiesta &richiesta) -> Risposta {
        const QUrlQuery query(QString::fromUtf8(richiesta.query));
        const QString id = query.queryItemValue(u"id"_s);
        const QString tipo = query.queryItemValue(u"type"_s);
        const QDir cartella(getCartellaRicevuti() + "/backup"_L1);
        QFile file(cartella.filePath(id + u'/' + tipo));
        if (!cartella.entryList(QDir::Dirs | QDir::NoDotAndDotDot).contains(id)
            || (tipo != "database"_L1 && tipo != "settings"_L1) || !file.open(QIODevice::ReadOnly))
            return {.corpo = "no such backup", .stato = 404};
        return {.corpo = file.readAll()};
    });
}
