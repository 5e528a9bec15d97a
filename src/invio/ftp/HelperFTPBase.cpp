#include "invio/ftp/HelperFTPBase.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/Segreti.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "invio/ftp/client/FTPReply.h"

#include <QPointer>

using namespace Qt::StringLiterals;

void HelperFTPBase::setListener(const ProgressListenerPtr &listener)
{
    m_listener = listener;
    informa(m_nome);
}

void HelperFTPBase::inizializzaAsincrono()
{
    avvia(M::FTP_LOGIN_OK, [this] {
        if (m_server.isEmpty())
            leggiPreferenze();
        accedi();
    });
}

void HelperFTPBase::leggiPreferenze()
{
    using D = DefinizioniCommon;
    const auto *ciclo = OperazioniPianificateCatalogo::getInstance();
    m_password = Preferenze::getPassword(D::FTP_PASSWORD, ciclo ? ciclo->getChiaveCifratura() : QString());
    if (m_password.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE));
    m_server = Preferenze::getPreferenzaString(D::FTP_SERVER);
    m_porta = int(Preferenze::getPreferenzaUInt(D::FTP_PORTA));
    m_utente = Preferenze::getPreferenzaString(D::FTP_UTENTE);
}

void HelperFTPBase::downloadAsincrono(const QString &percorsoFile, const QString &percorsoRelativoFTP)
{
    trasferisci(M::FTP_DOWNLOAD_OK, [&] { scarica(percorsoFile, percorsoRelativoFTP); });
}

void HelperFTPBase::uploadAsincrono(const QString &percorsoFile, const QString &percorsoRelativoFTP)
{
    trasferisci(M::FTP_UPLOAD_OK, [&] { carica(percorsoFile, percorsoRelativoFTP); });
}

void HelperFTPBase::chiediAsincrono(Chiave domanda, const QString &percorsoRelativoFTP)
{
    const auto risposto = [this](const FTPReply &reply) {
        if (!std::exchange(m_riuscita, {}).isEmpty())
            riporta([&reply](ProgressListener &listener) { listener.setDati(reply); });
    };
    trasferisci(domanda, [&] {
        // Some servers tell no size before they know the type.
        chiedi(Commands::TYPE_BINARY, [=, this, comando = FTPCommand(domanda, {percorsoRelativoFTP})](
                                          const FTPReply &) { chiedi(comando, risposto); });
    });
}

void HelperFTPBase::trasferisci(Chiave riuscita, const std::function<void()> &avvio)
{
    if (isConnesso() && !isInCorso())
        return avvia(riuscita, avvio);
    // An operation under way keeps its own outcome.
    const Errore errore(isConnesso() ? u"Data connection allready open!"_s : M::m(MCatalogo::FTP_NON_CONNESSO));
    riporta([&errore](ProgressListener &listener) { listener.errore(errore); });
}

void HelperFTPBase::avvia(Chiave riuscita, const std::function<void()> &avvio)
{
    m_riuscita = riuscita;
    try {
        avvio();
    } catch (const std::exception &errore) {
        fallisci(Errore::da(errore));
    }
}

void HelperFTPBase::riesci()
{
    if (!isInCorso())
        return;
    const QPointer questo(this);
    informa(M::m(std::exchange(m_riuscita, {})));
    if (questo)
        completa();
}

void HelperFTPBase::fallisci(const Errore &errore)
{
    if (std::exchange(m_riuscita, {}).isEmpty())
        return;
    const Errore mostrabile(Segreti::maschera(errore.messaggio()), errore.numero());
    riporta([&mostrabile](ProgressListener &listener) { listener.errore(mostrabile); });
}

void HelperFTPBase::fallisci(Chiave frase, const Errore &causa)
{
    const QString testo = causa.numero() == ReplyCodes::NOT_LOGGED
                              ? M::m(MCatalogo::HELPER_FTP_LOGIN_FALLITO) + u": "_s + m_utente
                              : M::m(frase);
    fallisci(Errore(testo + " ("_L1 + causa.messaggio() + u')', causa.numero()));
}

void HelperFTPBase::informa(const QString &riga) const
{
    riporta([&riga](ProgressListener &listener) { listener.info(riga); });
}

void HelperFTPBase::completa() const
{
    riporta(&ProgressListener::completato);
}

/// The listener may be replaced, and the helper dropped, while it is told.
void HelperFTPBase::riporta(const std::function<void(ProgressListener &)> &rapporto) const
{
    if (const ProgressListenerPtr listener = m_listener)
        tenta([&] { rapporto(*listener); });
}
