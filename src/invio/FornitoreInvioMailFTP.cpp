#include "invio/FornitoreInvioMailFTP.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "export/formati/FileOrdine.h"
#include "invio/FornitoreInvioMail2.h"
#include "invio/ftp/FactoryFTP.h"
#include "invio/ftp/client/FTPCommand.h"
#include "invio/ftp/client/FTPReply.h"
#include "objects/ordini/Ordine.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
/// The reply to an upload that never began. The others of its kind say that it broke off, and may have left a part.
bool isFileRifiutato(int codice)
{
    constexpr int PERMANENTE = 500, INTERROTTO = 551, PIENO = 552, ULTIMO = 559;
    return codice >= PERMANENTE && codice <= ULTIMO && codice != INTERROTTO && codice != PIENO;
}
} // namespace

/// An order's direct file, on its way from this device to the server.
struct FornitoreInvioMailFTP::Caricamento
{
    explicit Caricamento(const std::shared_ptr<Ordine> &inViaggio) : ordine(inViaggio)
    {
        QString annotato;
        ResolverGenerico::getInstance().perOgniRiga(u"SELECT filecaricato FROM ordini WHERE id = ?"_s,
                                                    {ordine->getId()},
                                                    [&annotato](const Riga &riga) { annotato = riga.getTesto(0); });
        if (annotato.startsWith(getPrefisso()))
            nome = annotato.sliced(getPrefisso().size());
        // Older databases note nothing: what they have as sent is there under its plain name.
        const bool isSenzaNota =
            annotato.isEmpty() && D::ORDINE_STATO_INVIATO == ordine->getStato() && ordine->getCloud() == 0;
        isNomeScelto = isSenzaNota || !nome.isEmpty();
        isRipristinato = annotato == getPrefisso();
    }
    ~Caricamento() { eliminaFile(); }
    Q_DISABLE_COPY_MOVE(Caricamento)

    /// An order that has become an invoice is another document, with a file of its own.
    QString getPrefisso() const { return ordine->getTipoDocumento() + u'/'; }
    QString getRemoto(const QString &voluto) const
    {
        return Preferenze::getPreferenzaString(D::FTP_PERCORSO_USCITA) + voluto;
    }
    /// No name forgets the one that was noted.
    void annota(const QString &scelto) const
    {
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE ordini SET filecaricato = ? WHERE id = ?"_s,
            {scelto.isEmpty() && !isRipristinato ? QString() : getPrefisso() + scelto, ordine->getId()});
    }
    void eliminaFile()
    {
        if (!file.isEmpty())
            QFile::remove(std::exchange(file, {}));
    }

    const std::shared_ptr<Ordine> ordine;
    QString nome; ///< on the server
    bool isNomeScelto = false; ///< by an earlier try or sending
    bool isRipristinato = false; ///< from a backup, and may have been sent since
    QString file; ///< here, of the same name
};

void FornitoreInvioMailFTP::inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &operazione)
{
    m_mail.reset();
    const ProgressListenerPtr fine = getPasso(operazione).percentuale([](uint) {});
    const auto caricamento = std::make_shared<Caricamento>(ordine);
    const auto prosegui = [this, caricamento, fine, isCaricato = !s_isSaltaFTP] {
        caricamento->eliminaFile();
        inviaMail(caricamento->ordine, isCaricato, fine);
    };
    const auto scritto = [this, caricamento, fine, prosegui] {
        if (s_isSaltaFTP)
            prosegui();
        else
            entra(caricamento, getPasso(fine).completato(prosegui));
    };
    scrivi(caricamento, caricamento->nome, getPasso(fine).completato(scritto));
}

/// Writes the file, under its writer's name when none is given.
void FornitoreInvioMailFTP::scrivi(const std::shared_ptr<Caricamento> &caricamento, const QString &nome,
                                   const ProgressListenerPtr &esito)
{
    const auto diretto = OperazioniPianificateCatalogo::getInstance()->getFornitoreFileDiretto(*caricamento->ordine);
    if (!diretto)
        throw EccezioneUtente(M::m(T::INVIO_FTP_FILE_MANCANTE));
    const auto scritto = [caricamento, esito](const FileOrdine::Scritti &scritti) {
        caricamento->file = scritti.diretto;
        caricamento->nome = HelperFile::getSoloNomeFile(scritti.diretto);
        esito->completato();
    };
    caricamento->eliminaFile();
    FileOrdine::scrivi(caricamento->ordine,
                       {.cartella = GestoreAccount::getCartellaUscita(), .diretto = diretto, .nomeDiretto = nome},
                       getPasso(esito).dati<FileOrdine::Scritti>(scritto));
}

/// Logs in, uploads, and hangs up whatever came of it.
void FornitoreInvioMailFTP::entra(const std::shared_ptr<Caricamento> &caricamento, const ProgressListenerPtr &esito)
{
    const auto fallito = [this, esito](const Errore &errore) {
        m_ftp.reset();
        esito->errore(errore);
    };
    const auto chiuso = [this, esito] {
        m_ftp.reset();
        esito->completato();
    };
    // The file is there: a server that takes its leave badly changes nothing.
    const auto caricato = [=, this] { getFTP(getPasso(esito).comunque(chiuso))->terminaAsincrono(); };
    const ProgressListenerPtr fine = getPasso(esito).completato(caricato).errore(fallito);
    const auto entrato = [=, this] {
        if (caricamento->isNomeScelto)
            carica(caricamento, fine);
        else
            cercaNome(caricamento, caricamento->nome, 1, fine);
    };
    m_ftp = FactoryFTP::getHelperFTP();
    m_ftp->setListener(getPasso(fine).completato(entrato));
    HelperFTPPtr(m_ftp)->inizializzaAsincrono();
}

/// Asks for one name after the other, the plain one first. A server that claims to have them all, or doesn't say, gets
/// the plain one.
void FornitoreInvioMailFTP::cercaNome(const std::shared_ptr<Caricamento> &caricamento, const QString &semplice,
                                      int numero, const ProgressListenerPtr &esito)
{
    constexpr int NOMI_MASSIMI = 100;
    const auto risposto = [=, this](const FTPReply &reply) {
        const std::optional<qint64> misura = reply.getMisura();
        // A restored order's own file is as long as it is now. Any other is another device's.
        const bool isSuo = caricamento->isRipristinato && misura == QFileInfo(caricamento->file).size();
        if (!misura || isSuo)
            return carica(caricamento, esito);
        const bool isUltimo = numero == NOMI_MASSIMI;
        const auto scritto = [=, this] {
            if (isUltimo)
                carica(caricamento, esito);
            else
                cercaNome(caricamento, semplice, numero + 1, esito);
        };
        // Again, for some files hold their name.
        scrivi(caricamento, FileOrdine::getNomeNumerato(semplice, isUltimo ? 1 : numero + 1),
               getPasso(esito).completato(scritto));
    };
    getFTP(getPasso(esito).dati<FTPReply>(risposto))
        ->chiediAsincrono(Commands::SIZE, caricamento->getRemoto(caricamento->nome));
}

void FornitoreInvioMailFTP::carica(const std::shared_ptr<Caricamento> &caricamento, const ProgressListenerPtr &esito)
{
    const auto fallito = [caricamento, esito](const Errore &errore) {
        // Until the server takes the file, another device may take its name.
        if (!caricamento->isNomeScelto && isFileRifiutato(errore.numero()))
            caricamento->annota({});
        esito->errore(errore);
    };
    caricamento->annota(caricamento->nome);
    getFTP(getPasso(esito).errore(fallito))
        ->uploadAsincrono(caricamento->file, caricamento->getRemoto(caricamento->nome));
}

HelperFTPPtr FornitoreInvioMailFTP::getFTP(const ProgressListenerPtr &esito) const
{
    m_ftp->cambiaListener(esito);
    return m_ftp;
}

void FornitoreInvioMailFTP::inviaMail(const std::shared_ptr<Ordine> &ordine, bool isCaricato,
                                      const ProgressListenerPtr &fine)
{
    Esito esito = getPasso(fine);
    if (isCaricato && Preferenze::getPreferenzaBoolean(D::INVIO_IGNORA_ERRORE_MAIL)) {
        // The company's software has the order, and would get it again.
        annunciaArrivato();
        esito.errore([fine](const Errore &errore) {
            fine->info(M::m(T::INVIO_ERRORE_PROSEGUO) + ": "_L1 + errore.messaggio());
            fine->completato();
        });
    }
    m_mail = creaFornitoreMail(esito);
    m_mail->setFunctionArrivato([this] { annunciaArrivato(); });
    m_mail->invia(ordine);
}

void FornitoreInvioMailFTP::inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                                             const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda)
{
    esegui([&](const ProgressListenerPtr &fine) {
        creaFornitoreMail(fine)->inviaFileSingolo(file, oggetto, testo, destinatario, inviaAzienda);
    });
}

std::shared_ptr<FornitoreInvio> FornitoreInvioMailFTP::creaFornitoreMail(const ProgressListenerPtr &listener) const
{
    const auto fornitore = std::make_shared<FornitoreInvioMail2>();
    fornitore->setVerbose(m_isVerbose);
    fornitore->setListener(listener);
    return fornitore;
}
