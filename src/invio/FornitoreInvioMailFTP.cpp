#include "invio/FornitoreInvioMailFTP.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "export/formati/FileOrdine.h"
#include "invio/FornitoreInvioMail2.h"
#include "invio/ftp/FactoryFTP.h"

#include <QFile>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

QStringList FornitoreInvioMailFTP::getFileTemporanei() const
{
    return m_mail ? m_mail->getFileTemporanei() : QStringList();
}

void FornitoreInvioMailFTP::inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &operazione)
{
    m_mail.reset();
    const ProgressListenerPtr fine = getPasso(operazione).percentuale([](uint) {});
    const auto diretto = OperazioniPianificateCatalogo::getInstance()->getFornitoreFileDiretto(*ordine);
    if (!diretto)
        throw EccezioneUtente(M::m(T::INVIO_FTP_FILE_MANCANTE));

    const auto scritto = [this, ordine, fine](const FileOrdine::Scritti &scritti) {
        const QString file = scritti.diretto;
        const auto prosegui = [this, ordine, fine, file, isCaricato = !s_isSaltaFTP] {
            QFile::remove(file);
            inviaMail(ordine, isCaricato, fine);
        };
        const auto rinuncia = [fine, file](const Errore &errore) {
            QFile::remove(file);
            fine->errore(errore);
        };
        if (s_isSaltaFTP)
            prosegui();
        else
            carica(file, getPasso(fine).completato(prosegui).errore(rinuncia));
    };
    FileOrdine::scrivi(ordine, {.cartella = GestoreAccount::getCartellaUscita(), .diretto = diretto},
                       getPasso(fine).dati<FileOrdine::Scritti>(scritto));
}

/// Logs in, uploads, and hangs up whatever came of it.
void FornitoreInvioMailFTP::carica(const QString &file, const ProgressListenerPtr &esito)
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
    const auto entrato = [=, this] {
        const QString remoto =
            Preferenze::getPreferenzaString(D::FTP_PERCORSO_USCITA) + HelperFile::getSoloNomeFile(file);
        getFTP(getPasso(esito).completato(caricato).errore(fallito))->uploadAsincrono(file, remoto);
    };
    m_ftp = FactoryFTP::getHelperFTP();
    m_ftp->setListener(getPasso(esito).completato(entrato).errore(fallito));
    HelperFTPPtr(m_ftp)->inizializzaAsincrono();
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
        esito.errore([fine](const Errore &errore) {
            fine->info(M::m(T::INVIO_ERRORE_PROSEGUO) + ": "_L1 + errore.messaggio());
            fine->completato();
        });
    }
    m_mail = creaFornitoreMail(esito);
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
