#include "backup/GestoreBackupHTTP.h"

#include "backup/FilePreferenze.h"
#include "backup/LavoroBackup.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/FileId.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/GestoreServer.h"
#include "objects/ResolverCatalogo.h"

#include <QFile>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace {
constexpr qsizetype LUNGHEZZA_MINIMA_ID = 5;

constexpr auto getFilePreferenze = &GestoreAccount::getFilePreferenzeBackup;

QString getFilePrecedente()
{
    return ResolverCatalogo::getFilePrecedenteSuffisso(GestoreAccount::getSuffisso());
}

void leggiRispostaBackup(const DocumentoXML &risposta, ProgressListener &listener)
{
    const QString errore = HelperXML::getString(risposta->document_element(), "err");
    const QString id = HelperXML::getString(risposta->document_element(), "id");
    if (!errore.isEmpty() || id.isEmpty())
        throw Errore(errore.isEmpty() ? M::m(M::HELPERURL_RISPOSTA_VUOTA) : errore);
    listener.popupOk(M::m(MCatalogo::BACKUP_HTTP_ID_CONFIRMED) + ": "_L1 + id);
    listener.completato();
}

void scambiaDatabase(const LavoroBackupPtr &lavoro, const QString &nuovo, const ProgressListenerPtr &listener,
                     const QMap<QString, QString> &impostazioni = {})
{
    const auto fallito = [listener](const Errore &errore) {
        listener->errore(LavoroBackup::spiega(MCatalogo::BACKUP_HTTP_ERRORE_RIPRISTINO, errore));
    };
    lavoro->ripristina(nuovo, getFilePrecedente(), Esito().inoltra(listener).errore(fallito), impostazioni);
}

/// Before the swap: after an error the user tries again, and a second swap would push his own database out.
QMap<QString, QString> leggiImpostazioniScaricate(const QString &file)
{
    try {
        return FilePreferenze::leggi(file);
    } catch (const Errore &errore) {
        throw Errore(errore.messaggio() + ". "_L1 + M::m(MCatalogo::BACKUP_HTTP_SENZA_IMPOSTAZIONI));
    }
}

void scaricaBackup(const QString &id, const QString &tipo, const QString &file, const ProgressListenerPtr &listener)
{
    const QString url = GestoreServer::getUrlRestore();
    HelperURL(listener).downloadFile(file, url + (url.contains(u'?') ? u'&' : u'?') + "id="_L1
                                               + QLatin1StringView(QUrl::toPercentEncoding(id)) + "&type="_L1 + tipo);
}

void ripristinaDaId(const QString &id, bool isConImpostazioni, const ProgressListenerPtr &listener)
{
    const LavoroBackupPtr lavoro = LavoroBackup::inizia();
    const ProgressListenerPtr fine = lavoro->getFine(listener);
    const QString database = lavoro->getFile(GestoreBackupHTTP::FILE_DATABASE_TEMP);
    const QString preferenze = lavoro->getFile(GestoreBackupHTTP::FILE_PREFERENZE);

    // The dump of an earlier backup would describe a database that is gone.
    if (QFile vecchio(getFilePreferenze()); vecchio.exists() && !vecchio.remove())
        return fine->errore(LavoroBackup::spiega(MCatalogo::BACKUP_HTTP_TEMPORANEI, Errore(vecchio.errorString())));

    const auto scambia = [=] { scambiaDatabase(lavoro, database, fine, leggiImpostazioniScaricate(preferenze)); };
    const auto scaricato = [=] {
        if (isConImpostazioni)
            scaricaBackup(id, u"settings"_s, preferenze, Esito().inoltra(fine).completato(scambia));
        else
            scambiaDatabase(lavoro, database, fine);
    };
    const auto fallito = [fine](const Errore &errore) {
        fine->errore(HelperURL::isAssente(errore) ? Errore(M::m(MCatalogo::BACKUP_HTTP_ID_ERRATO), errore.numero())
                                                  : errore);
    };
    scaricaBackup(id, u"database"_s, database, Esito().inoltra(fine).completato(scaricato).errore(fallito));
}

void chiediId(const ProgressListenerPtr &listener)
{
    listener->richiedi(u'?' + M::m(MCatalogo::BACKUP_HTTP_INSERT_ID), [listener](const std::any &testo) {
        const QString *digitato = std::any_cast<QString>(&testo);
        // The message that told it ends with it, and may have been copied whole.
        const QString id = digitato ? digitato->simplified().section(u' ', -1) : QString();
        if (id.size() < LUNGHEZZA_MINIMA_ID)
            return listener->errore(
                Errore(M::m(digitato ? MCatalogo::BACKUP_HTTP_ID_ERRATO : MCatalogo::BACKUP_HTTP_ID_NULLO)));
        listener->richiedi(M::m(MCatalogo::BACKUP_HTTP_RIPRISTINO_IMPOSTAZIONI),
                           [listener, id](const std::any &risposta) {
                               const bool *si = std::any_cast<bool>(&risposta);
                               if (!si) // the user has thought better of it, and needs no telling
                                   return listener->errore(Errore(QString()));
                               tenta(listener, [&] { ripristinaDaId(id, *si, listener); });
                           });
    });
}
} // namespace

void GestoreBackupHTTP::eseguiBackup()
{
    const ProgressListenerPtr listener = getListener();
    tenta(listener, [&listener] {
        const LavoroBackupPtr lavoro = LavoroBackup::inizia();
        FilePreferenze::scrivi(getFilePreferenze());
        const ProgressListenerPtr fine = lavoro->getFine(listener);
        const auto spedisci = [fine](const QString &copia) {
            Esito risposta;
            risposta.inoltra(fine).dati<DocumentoXML>(
                [fine](const DocumentoXML &xml) { leggiRispostaBackup(xml, *fine); });
            HelperURL(risposta).getXMLdaPostFile(GestoreServer::getUrlBackup(), {getFilePreferenze(), copia},
                                                 {u"app"_s}, {Preferenze::getApplicationId()});
        };
        lavoro->copiaDatabase(Preferenze::getPreferenzaBoolean(Definizioni::BACKUP_HTTP_ZIP),
                              Esito().inoltra(fine).dati<QString>(spedisci));
    });
}

void GestoreBackupHTTP::getListaFileRestore()
{
    QList<FileId> punti{{u"0"_s, M::m(MCatalogo::BACKUP_HTTP_MANUALE)}};
    if (QFile::exists(getFilePrecedente()))
        punti.append({ID_OLD, M::m(MCatalogo::BACKUP_HTTP_RESTORE_OLD)});
    getListener()->setDati(punti);
}

void GestoreBackupHTTP::eseguiRestore(const QString &id)
{
    const ProgressListenerPtr listener = getListener();
    if (id != ID_OLD)
        return chiediId(listener);
    tenta(listener, [&listener] {
        const LavoroBackupPtr lavoro = LavoroBackup::inizia();
        scambiaDatabase(lavoro, getFilePrecedente(), lavoro->getFine(listener));
    });
}

void GestoreBackupHTTP::rimpiazzaImpostazioni()
{
    if (!QFile::exists(getFilePreferenze()))
        return;
    const QMap<QString, QString> impostazioni = FilePreferenze::leggi(getFilePreferenze());
    const Preferenze::Gruppo insieme;
    for (const auto &[chiave, valore] : impostazioni.asKeyValueRange())
        Preferenze::setPreferenzaString(chiave, valore);
}
