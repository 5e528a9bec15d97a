#include "backup/GestoreBackupDrive.h"

#include "backup/GestoreDrive.h"
#include "backup/LavoroBackup.h"
#include "common/HelperDate.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "objects/ResolverCatalogo.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
constexpr VoceInstallazione DRIVE_CLIENT_ID{u"DRIVE_CLIENT_ID", u""};
constexpr VoceInstallazione DRIVE_CLIENT_SECRET{u"DRIVE_CLIENT_SECRET", u""};

constexpr auto ESTENSIONE_COPIA = ".sqlite"_L1;

Errore getErroreRipristino(const Errore &errore)
{
    if (errore.messaggio() == M::m(M::BACKUP_ERRORE_SPOSTAMENTO_DATABASE))
        return errore;
    const bool isConservato = ResolverCatalogo::getInstance().isDataBaseEsistente();
    return LavoroBackup::spiega(isConservato ? M::BACKUP_ERRORE_RIPRISTINO_OK : M::BACKUP_ERRORE_RIPRISTINO_NO, errore);
}
} // namespace

std::shared_ptr<GestoreBackupDrive> GestoreBackupDrive::perAccount()
{
    QStringList scopes;
    for (const auto permesso : {"drive"_L1, "drive.file"_L1, "userinfo.email"_L1, "userinfo.profile"_L1})
        scopes.append(QString(GestoreDrive::URL_API) + "/auth/"_L1 + permesso);
    const QString cartella = ResolverCatalogo::getInstance().getNomeCartella();
    const auto gestore = std::make_shared<GestoreBackupDrive>();
    gestore->setCartella(cartella);
    gestore->setPrefisso("Backup "_L1 + cartella);
    gestore->impostaAPI(DRIVE_CLIENT_ID, DRIVE_CLIENT_SECRET, u"http://127.0.0.1/"_s, scopes.join(u' '));
    return gestore;
}

GestoreBackupDrive::GestoreBackupDrive() = default;
GestoreBackupDrive::~GestoreBackupDrive() = default;

void GestoreBackupDrive::impostaAPI(const QString &clientId, const QString &clientSecret, const QString &redirectUri,
                                    const QString &scopes)
{
    m_parametri = {clientId, clientSecret, redirectUri, scopes};
}

void GestoreBackupDrive::inizia(Operazione operazione, const std::function<void(const ProgressListenerPtr &)> &passo)
{
    const ProgressListenerPtr listener = getListener();
    if (m_operazione != OP_NESSUNA)
        return listener->errore(Errore(M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO)));
    if (!m_parametri.isCompleti())
        return listener->errore(Errore(M::m(M::BACKUP_PARAMETRI_NON_IMPOSTATI)));
    if (!m_drive)
        m_drive = std::make_unique<GestoreDrive>();
    m_drive->impostaAPI(m_parametri);

    // A sign-in or a list ends with whoever wanted it; what moves a database goes on.
    const bool isAutonoma = operazione == OP_BACKUP_ATTESA_LISTA || operazione == OP_DOWNLOAD_IN_CORSO;
    const auto concludi = [this, vivo = isAutonoma ? shared_from_this() : nullptr] { m_operazione = OP_NESSUNA; };
    const ProgressListenerPtr fine =
        Esito(weak_from_this()).riferisci(listener, concludi).datiQualsiasi([=](const std::any &dati) {
            concludi();
            listener->setDati(dati);
        });
    m_operazione = operazione;
    tenta(fine, [&] { passo(fine); });
}

GestoreDrive &GestoreBackupDrive::drive(Operazione operazione, const ProgressListenerPtr &listener)
{
    m_operazione = operazione;
    m_drive->setListener(listener);
    return *m_drive;
}

void GestoreBackupDrive::inizializza()
{
    inizia(OP_ACCESSO, [this](const ProgressListenerPtr &fine) { drive(OP_ACCESSO, fine).inizializza(); });
}

void GestoreBackupDrive::eseguiBackup()
{
    inizia(OP_BACKUP_ATTESA_LISTA, [this](const ProgressListenerPtr &listener) {
        const LavoroBackupPtr lavoro = LavoroBackup::inizia();
        const ProgressListenerPtr fine = lavoro->getFine(listener);
        const QString titolo =
            m_prefisso + u' ' + HelperDate::getYMDm(QDateTime::currentMSecsSinceEpoch()) + ESTENSIONE_COPIA;
        lavoro->copiaDatabase(false, Esito().inoltra(fine).dati<QString>([=, this](const QString &copia) {
            trovaCartella(true, fine, [=, this](const QString &cartella) {
                drive(OP_UPLOAD_FILE, fine).uploadFile(copia, titolo, cartella, GestoreDrive::MIMETYPEOCTET);
            });
        }));
    });
}

void GestoreBackupDrive::trovaCartella(bool isCreabile, const ProgressListenerPtr &listener,
                                       const std::function<void(const QString &)> &seguito)
{
    const auto esamina = [=, this](const QList<FileId> &trovate) {
        if (!trovate.isEmpty())
            return seguito(trovate.first().getId());
        if (!isCreabile)
            throw Errore(M::m(M::BACKUP_IMPOSSIBILE_TROVARE_CARTELLA) + u' ' + m_cartella);
        const auto cercaAncora = [=, this] { trovaCartella(false, listener, seguito); };
        drive(OP_CREAZIONE_CARTELLA, Esito().inoltra(listener).completato(cercaAncora)).creaCartella(m_cartella);
    };
    drive(OP_BACKUP_ATTESA_LISTA, Esito().inoltra(listener).dati<QList<FileId>>(esamina)).cercaCartella(m_cartella);
}

void GestoreBackupDrive::getListaFileRestore()
{
    inizia(OP_RESTORE_RICERCA_CARTELLA, [this](const ProgressListenerPtr &fine) {
        const auto cercaCopie = [=, this](const QList<FileId> &cartelle) {
            if (cartelle.isEmpty())
                return fine->setDati(cartelle);
            drive(OP_RESTORE_RICERCA_FILE, fine)
                .cercaFile(GestoreDrive::TIPORICERCACOMPRENDE, ESTENSIONE_COPIA, cartelle.first().getId());
        };
        drive(OP_RESTORE_RICERCA_CARTELLA, Esito().inoltra(fine).dati<QList<FileId>>(cercaCopie))
            .cercaCartella(m_cartella);
    });
}

void GestoreBackupDrive::eseguiRestore(const QString &id)
{
    inizia(OP_DOWNLOAD_IN_CORSO, [this, &id](const ProgressListenerPtr &listener) {
        const LavoroBackupPtr lavoro = LavoroBackup::inizia();
        const ProgressListenerPtr fine = lavoro->getFine(
            Esito()
                .completato([listener] {
                    Preferenze::setPreferenzaBoolean(DefinizioniCommon::DATABASECIFRATO, true);
                    listener->completato();
                })
                .errore([listener](const Errore &errore) { listener->errore(getErroreRipristino(errore)); }));
        const QString nuovo = lavoro->getFile(u"drive.temp"_s);
        const auto scambia = [=] { lavoro->ripristina(nuovo, ResolverCatalogo::getInstance().getFileOld(), fine); };
        drive(OP_DOWNLOAD_IN_CORSO, Esito().inoltra(fine).completato(scambia)).downloadFile(nuovo, id);
    });
}
