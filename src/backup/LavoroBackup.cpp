#include "backup/LavoroBackup.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperZip.h"
#include "common/processi/Esito.h"
#include "common/processi/Sfondo.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/GestoreServer.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "database/ErroreDatabase.h"
#include "objects/ResolverCatalogo.h"

#include <QDir>
#include <QThread>

#include <filesystem>

using namespace Qt::StringLiterals;

namespace {
constexpr int TENTATIVI_DI_COPIA = 20;

/// On any thread. Whoever saves meanwhile goes first, and the copy begins again.
void copiaFileDatabase(const QString &database, const QString &copia, qint32 marchio)
{
    for (int tentativo = 1; !Connessione::copia(database, copia); ++tentativo) {
        if (tentativo == TENTATIVI_DI_COPIA)
            throw Errore(u"database is locked"_s);
        QThread::msleep(200);
    }
    Connessione(copia).esegui(u"PRAGMA application_id = %1"_s.arg(marchio));
}

/// What is to be known of a copy before it becomes the database.
struct CopiaLetta
{
    qint32 marchio = 0; ///< of its company
    qint64 momentoScorta = 0; ///< when its stock was last written
};

/// On any thread. Nothing for a file that is no whole database of ours.
std::optional<CopiaLetta> leggiCopia(const QString &file)
{
    try {
        Connessione connessione(file, Connessione::Modo::SolaLettura);
        Istruzione controllo = connessione.prepara(u"PRAGMA quick_check(1)"_s);
        Istruzione marchio = connessione.prepara(u"PRAGMA application_id"_s);
        Istruzione momento = connessione.prepara(u"SELECT MAX(ts) FROM articoli"_s);
        if (controllo.avanza() && controllo.riga().getTesto(0) == "ok"_L1
            && connessione.isTabellaEsistente(DefinizioniCommon::TABELLAINFORMAZIONI) && marchio.avanza()
            && momento.avanza())
            return CopiaLetta{qint32(marchio.riga().getIntero(0)), momento.riga().getIntero(0)};
    } catch (const std::exception &) {
        // no database at all
    }
    return {};
}
} // namespace

LavoroBackupPtr LavoroBackup::inizia()
{
    GestoreAccount::controllaLibero();
    return LavoroBackupPtr(new LavoroBackup);
}

LavoroBackup::LavoroBackup() : m_inCorso(std::in_place)
{
    const QString nome = GestoreAccount::getNomeCartellaBackup(GestoreAccount::getSuffisso());
    // What a killed run has left
    if (QDir residui(HelperFile::getCartellaInterna() + u'/' + nome); !residui.removeRecursively())
        throw Errore(M::m(MCatalogo::BACKUP_HTTP_TEMPORANEI));
    m_cartella = HelperFile::getSottocartellaInterna(nome);
}

LavoroBackup::~LavoroBackup()
{
    if (!m_cartella.isEmpty())
        QDir(m_cartella).removeRecursively();
}

/// A disk takes its time to let go of a large file.
void LavoroBackup::concludi(const std::function<void()> &seguito)
{
    m_inCorso.emplace(); // the next work would use the same folder
    Sfondo::esegui(
        [cartella = std::exchange(m_cartella, {})] { return cartella.isEmpty() || QDir(cartella).removeRecursively(); },
        [questo = shared_from_this(), seguito](bool) {
            questo->m_inCorso.reset();
            seguito();
        });
}

ProgressListenerPtr LavoroBackup::getFine(const ProgressListenerPtr &listener)
{
    const LavoroBackupPtr questo = shared_from_this();
    return Esito()
        .inoltra(listener)
        .completato([questo, listener] { questo->concludi([listener] { listener->completato(); }); })
        .errore([questo, listener](const Errore &errore) { questo->concludi([=] { listener->errore(errore); }); });
}

void LavoroBackup::copiaDatabase(bool isZip, const ProgressListenerPtr &listener)
{
    const QString database = ResolverCatalogo::getInstance().getFileDatabase();
    if (!QFile::exists(database))
        return listener->errore(Errore(M::m(MCatalogo::BACKUP_DATABASE_ASSENTE)));
    const QString copia = getFile(HelperFile::getSoloNomeFile(database));
    const QString risultato = isZip ? getFile(u"backup.zip"_s) : copia;
    Sfondo::esegui(
        [=, marchio = GestoreServer::getMarchio(GestoreServer::getAziendaCorrente())]() -> std::optional<Errore> {
            try {
                copiaFileDatabase(database, copia, marchio);
                if (isZip)
                    HelperZip::comprimiFile(copia, u"file.sqlite"_s, risultato);
                return {};
            } catch (const std::exception &errore) {
                return Errore::da(errore);
            }
        },
        [=](const std::optional<Errore> &errore) {
            if (!errore)
                listener->setDati(risultato);
            else if (ErroreDatabase::isDanneggiato(errore->numero())) // the other thread had no words for it
                listener->errore(Errore(M::m(M::DATABASE_DANNEGGIATO), errore->numero()));
            else
                listener->errore(*errore);
        });
}

void LavoroBackup::ripristina(const QString &nuovo, const QString &vecchio, const ProgressListenerPtr &listener,
                              const QMap<QString, QString> &impostazioni)
{
    if (!QFile::exists(nuovo))
        return listener->errore(Errore(M::m(M::BACKUP_FILE_RIPRISTINATO_NON_TROVATO)));
    // With a second name in the folder, the file that the swap overwrites is freed with that, and not by the swap. The
    // two may also change places: while the database is open, Windows would not let go of its second name.
    std::error_code ignorato;
    if (nuovo != vecchio)
        std::filesystem::create_hard_link(QFile(vecchio).filesystemFileName(),
                                          QFile(getFile(u"superato"_s)).filesystemFileName(), ignorato);
    const auto sostituisci = [=, questo = shared_from_this()](qint64 momentoScorta) {
        questo->m_inCorso.reset(); // any that is held now is somebody else's
        if (tenta(listener, [&] { ManutenzioneDB::sostituisciDatabase(nuovo, vecchio, momentoScorta, impostazioni); }))
            listener->completato();
    };
    Sfondo::esegui([nuovo] { return leggiCopia(nuovo); },
                   [=](const std::optional<CopiaLetta> &copia) {
                       if (!copia)
                           return listener->errore(Errore(M::m(MCatalogo::BACKUP_FILE_NON_VALIDO)));
                       const qint32 azienda = GestoreServer::getMarchio(GestoreServer::getAziendaCorrente());
                       if (copia->marchio == 0 || azienda == 0 || copia->marchio == azienda)
                           return sostituisci(copia->momentoScorta);
                       listener->richiedi(M::m(MCatalogo::BACKUP_ALTRA_AZIENDA), [=](const std::any &risposta) {
                           if (const bool *si = std::any_cast<bool>(&risposta); si && *si)
                               sostituisci(copia->momentoScorta);
                           else
                               listener->errore(Errore(QString())); // he knows
                       });
                   });
}

Errore LavoroBackup::spiega(QStringView chiave, const Errore &errore)
{
    if (errore.messaggio().isEmpty())
        return errore;
    return Errore(M::m(chiave) + ": "_L1 + errore.messaggio(), errore.numero());
}
