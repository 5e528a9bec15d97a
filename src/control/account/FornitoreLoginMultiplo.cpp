#include "control/account/FornitoreLoginMultiplo.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Autodistruzione.h"
#include "control/account/CopiaAccesso.h"
#include "control/account/FornitoreLoginDemo.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/account/RigaUtente.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/ElencoOrdini.h"
#include "objects/ResolverCatalogo.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
constexpr char16_t SEPARATORE = u'@';
constexpr int SCADENZA_PREDEFINITA = 10000;

int getScadenza()
{
    const double scadenza = Preferenze::getPreferenzaNumber(D::LOGIN_TIMEOUT);
    return scadenza >= 1 ? int(std::min<double>(scadenza, std::numeric_limits<int>::max())) : SCADENZA_PREDEFINITA;
}

/// A configured login that needs no company.
bool isRevisore(const QString &utente, const QString &password)
{
    const QString nome = Installazione::REVISORE_UTENTE;
    const QString segreta = Installazione::REVISORE_PASSWORD;
    return !nome.isEmpty() && !segreta.isEmpty() && utente == nome && password == segreta;
}

/// The passwords that the text may mean. A company's own one may stand in front of the user's.
QStringList getPassword(const QString &testo)
{
    const QString seconda = testo.section(SEPARATORE, 1, 1);
    return seconda.isEmpty() ? QStringList{testo} : QStringList{seconda, testo};
}

/// The id that a company has once its settings have come: the one that they name, else the code that was typed.
QString getIdAzienda(const QString &digitata)
{
    const QString sua = FornitoreLoginDemo::getImpostazione(D::CIFRATURA_ID_AZIENDA);
    return sua.isEmpty() ? digitata : sua;
}

/// The mark of the company that something waits for here, or 0. A backup that was restored before the first login says
/// itself whose it is.
qint32 getMarchioInAttesa()
{
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.apriSeChiuso();
    if (ElencoOrdini::getOggettiDaInviare().isEmpty())
        return 0;
    const qint32 marchio = GestoreServer::getMarchio(GestoreServer::getAziendaCorrente());
    const QString suo = u"SELECT application_id AS numero FROM pragma_application_id"_s;
    return marchio != 0 ? marchio : qint32(resolver.eseguiQueryUpdate(suo));
}

/// Whose settings these are.
QString getTitolare()
{
    return Preferenze::getPreferenzaString(D::LOGIN_NOME_UTENTE) + SEPARATORE + GestoreServer::getAziendaCorrente();
}
} // namespace

struct FornitoreLoginMultiplo::Accesso
{
    ProgressListenerPtr listener;
    QString utente;
    QString azienda; ///< the code that was typed, then the id that holds
    QStringList password; ///< still to be tried
    QString precedente; ///< whose settings they were
    qint32 marchioInAttesa = 0; ///< of the company that something waits for

    /// Such a login proves nobody.
    bool isSoloAzienda() const { return utente.isEmpty() && !azienda.isEmpty(); }
};

FornitoreLoginMultiplo::FornitoreLoginMultiplo() : m_azienda(std::make_shared<FornitoreLoginDemo>())
{
    setListener({});
    m_scadenza.setSingleShot(true);
    m_scadenza.callOnTimeout([this] { fallisci(EccezioneUtente(M::m(MCatalogo::LOGIN_TIMEOUT))); });
    // Whoever quits in the middle finds his own settings at the next start.
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, &m_scadenza, [this] { annulla(); });
}

FornitoreLoginMultiplo::~FornitoreLoginMultiplo() = default;

void FornitoreLoginMultiplo::setListener(const ProgressListenerPtr &listener)
{
    m_listener = listener ? listener : std::make_shared<ProgressListenerVuoto>();
}

void FornitoreLoginMultiplo::login(const QString &utente, const QString &password)
{
    if (m_accesso)
        rifiuta();
    if (isRevisore(utente, password)) {
        Preferenze::setPreferenzaBoolean(D::APPLE, true);
        return m_listener->completato();
    }

    m_accesso = std::make_unique<Accesso>();
    m_accesso->listener = m_listener;
    m_accesso->utente = utente.contains(SEPARATORE) ? utente.section(SEPARATORE, 0, 0) : u""_s;
    m_accesso->azienda = utente.contains(SEPARATORE) ? utente.section(SEPARATORE, 1, 1) : utente;
    m_accesso->password = getPassword(password);
    const bool isSilenzioso = utente.isEmpty() && password.isEmpty();
    const bool isUtenteSenzaPassword = !m_accesso->utente.isEmpty() && password.isEmpty();
    const bool isPasswordSola = !isSilenzioso && m_accesso->utente.isEmpty() && m_accesso->azienda.isEmpty();
    // Asked now, too: another company's settings may require nobody.
    const bool isUtenteMancante = m_accesso->isSoloAzienda() && Preferenze::getPreferenzaBoolean(D::LOGIN_NECESSARIO);
    m_accesso->precedente = getTitolare();
    if (isUtenteSenzaPassword || isPasswordSola || isUtenteMancante)
        return rifiuta();
    try {
        if (!isSilenzioso) { // which changes no settings of the company
            CopiaAccesso::crea();
            // What a damaged database holds can't leave, and to restore a backup may take a login.
            tenta([this] { m_accesso->marchioInAttesa = getMarchioInAttesa(); });
        }
    } catch (const std::exception &errore) {
        return fallisci(Errore::da(errore)); // what can't be put back must not change
    }

    m_scadenza.ricomincia(getScadenza());

    m_azienda->setListener(ascolta(&FornitoreLoginMultiplo::dopoAzienda, &FornitoreLoginMultiplo::fallisci));
    m_azienda->login(m_accesso->azienda, {});
}

/// Hears a stage: its outcome leads on, everything else goes to who asked for the login.
ProgressListenerPtr FornitoreLoginMultiplo::ascolta(void (FornitoreLoginMultiplo::*completato)(),
                                                    void (FornitoreLoginMultiplo::*errore)(const Errore &))
{
    return Esito(&m_scadenza)
        .inoltra(m_accesso->listener)
        .completato([this, completato] { (this->*completato)(); })
        .errore([this, errore](const Errore &e) {
            if (m_accesso) // else it comes from who heard that the login was over
                (this->*errore)(e);
        });
}

void FornitoreLoginMultiplo::dopoAzienda()
{
    if (!m_accesso->azienda.isEmpty()) {
        const QStringList nomi{m_accesso->azienda, getIdAzienda(m_accesso->azienda)};
        m_accesso->azienda = nomi.last();
        const qint32 marchio = m_accesso->marchioInAttesa;
        const auto isSua = [marchio](const QString &nome) { return GestoreServer::getMarchio(nome) == marchio; };
        // What waits would leave for the new company.
        if (marchio != 0 && std::ranges::none_of(nomi, isSua)) {
            CopiaAccesso::ripristina(); // the language, too: he must understand what holds him
            return fallisci(EccezioneUtente(M::m(MCatalogo::AVVISO_ORDINI_INVIARE)));
        }
    }
    if (m_accesso->isSoloAzienda()) {
        const bool isUtenteMancante = Preferenze::getPreferenzaBoolean(D::FORNITORE_LOGIN_OBBLIGATORIO2)
                                      || Preferenze::getPreferenzaBoolean(D::LOGIN_NECESSARIO);
        return isUtenteMancante ? rifiuta() : riesci();
    }
    // The company's settings say who proves its users.
    m_utente = OperazioniPianificateCatalogo::getInstance()->creaFornitoreLoginUtente();
    if (!m_utente)
        return rifiuta();
    const QString azienda = m_accesso->azienda.isEmpty() ? GestoreServer::getAziendaCorrente() : m_accesso->azienda;
    const QString titolare = m_accesso->utente + SEPARATORE + azienda;
    if (!m_accesso->utente.isEmpty() && titolare.compare(m_accesso->precedente, Qt::CaseInsensitive) != 0)
        RigaUtente::dimentica();
    provaUtente();
}

void FornitoreLoginMultiplo::provaUtente()
{
    m_utente->setListener(ascolta(&FornitoreLoginMultiplo::riesci, &FornitoreLoginMultiplo::erroreUtente));
    m_utente->login(m_accesso->utente, m_accesso->password.takeFirst());
}

void FornitoreLoginMultiplo::erroreUtente(const Errore &errore)
{
    const bool isDistrutto = dynamic_cast<const ErroreDistruzione *>(&errore);
    if (!isDistrutto && !m_accesso->password.isEmpty())
        return provaUtente();
    fallisci(errore);
}

void FornitoreLoginMultiplo::riesci()
{
    const std::unique_ptr<Accesso> accesso = chiudi();
    Preferenze::setPreferenzaBoolean(D::FORNITORE_LOGIN_MULTI_ESEGUITO, true);
    if (!accesso->azienda.isEmpty() && !accesso->utente.isEmpty()) {
        Preferenze::setPreferenzaString(D::CIFRATURA_ID_AZIENDA, accesso->azienda);
        GestoreServer::aggiornaServer(accesso->azienda);
    }
    CopiaAccesso::scarta();
    accesso->listener->completato();
}

void FornitoreLoginMultiplo::rifiuta()
{
    fallisci(EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE), RIFIUTATO));
}

void FornitoreLoginMultiplo::fallisci(const Errore &errore)
{
    const std::unique_ptr<Accesso> accesso = chiudi();
    CopiaAccesso::ripristina();
    if (dynamic_cast<const ErroreDistruzione *>(&errore))
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO); // the settings are back, the catalogue is not
    accesso->listener->errore(errore);
}

/// Ends the login under way. What its requests would still answer is dropped.
std::unique_ptr<FornitoreLoginMultiplo::Accesso> FornitoreLoginMultiplo::chiudi()
{
    m_scadenza.stop();
    m_azienda->annulla();
    if (m_utente)
        m_utente->annulla();
    return std::move(m_accesso);
}

void FornitoreLoginMultiplo::annulla()
{
    if (!m_accesso)
        return;
    chiudi();
    CopiaAccesso::ripristina();
}

void FornitoreLoginMultiplo::logout()
{
    if (m_accesso)
        rifiuta(); // a download may be waiting for it
    const Preferenze::Gruppo gruppo;
    Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, u""_s);
    Preferenze::setPreferenzaString(D::LOGIN_PASSWORD, u""_s);
}

bool FornitoreLoginMultiplo::isLoginMemorizzato()
{
    const auto utente = OperazioniPianificateCatalogo::getInstance()->creaFornitoreLoginUtente();
    return utente && utente->isLoginMemorizzato();
}

void FornitoreLoginMultiplo::getPreferenzeLogin()
{
    if (!m_accesso)
        CopiaAccesso::ripristina(); // what a login left that died half-way
    m_azienda->getPreferenzeLogin();
}
