#include "control/account/FornitoreLoginAutenticazione.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Autodistruzione.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/account/RigaUtente.h"
#include "objects/ResolverCatalogo.h"
#include "objects/clienti/Soggetto.h"

#include <QCryptographicHash>
#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
// What the type of a user's row says
constexpr Chiave TIPO_DISTRUZIONE = u"D";
constexpr Chiave TIPO_CLIENTE = u"C";
constexpr std::pair<Chiave, Chiave> MODALITA[] = {
    {TIPO_CLIENTE, Modalita::MODALITA_CLIENTE},
    {u"A", Modalita::MODALITA_AGENTE},
    {u"T", Modalita::MODALITA_TITOLARE},
    {u"P", Modalita::MODALITA_PUBBLICO},
};

constexpr QCryptographicHash::Algorithm IMPRONTE[] = {QCryptographicHash::Md5, QCryptographicHash::Sha512};

constexpr Chiave ID_CLIENTE_PREDEFINITO = u"1";

/// A customer who orders for himself needs his own record.
void creaClientePredefinito()
{
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.apriSeChiuso();
    if (resolver.getOggetto<Soggetto>(ID_CLIENTE_PREDEFINITO))
        return;
    const auto cliente = std::make_shared<Soggetto>();
    cliente->setIdProposto(ID_CLIENTE_PREDEFINITO);
    cliente->setDenominazione(M::m(MCatalogo::CLIENTI_DENOMINAZIONE_PREDEFINITA));
    cliente->setSconti(u"0"_s);
    cliente->setIgnoraControlli(true);
    cliente->setSync(true);
    cliente->salva();
}

void scriviCliente(const QString &codice)
{
    RigaUtente::scrivi(D::SYNC_CODICE_CLIENTE, codice);
    const QString prefisso = Preferenze::getPreferenzaString(D::CODICE_CLIENTE_PREFISSO_AGENTE);
    if (!prefisso.isEmpty() && !codice.isEmpty())
        RigaUtente::scrivi(D::CODICE_AGENTE_DANEA, prefisso + codice);
}

void scriviAgente(const QString &codice)
{
    RigaUtente::scrivi(D::CODICE_AGENTE_DANEA, codice);
    if (Preferenze::getPreferenzaBoolean(D::AGENTE_CAMPI_BLOCCATI))
        RigaUtente::scrivi(D::AGENTE_VERIFICATO, u"1"_s);
    else if (Preferenze::getPreferenzaBoolean(D::AGENTE_CODICE_BLOCCATO, true)) // the company may leave it open
        RigaUtente::scrivi(D::AGENTE_CODICE_BLOCCATO, u"1"_s);
}
} // namespace

FornitoreLoginAutenticazione::~FornitoreLoginAutenticazione()
{
    annulla();
}

void FornitoreLoginAutenticazione::login(const QString &utente, const QString &password)
{
    annulla();
    if (!prendi(utente, password, utente.isEmpty()))
        return m_listener->errore(getRifiuto());
    m_utente = m_utente.toLower();
    // A server that the company may have left can refuse him, as if he had typed it, but not dismiss him.
    m_isSilenzioso = m_isSilenzioso && GestoreServer::isAccessoCerto();

    const auto fallisci = [this](const Errore &errore) {
        m_listener->errore(
            EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE) + u": "_s + errore.messaggio(), errore.numero()));
    };
    Esito risposta;
    risposta.errore(fallisci);
    risposta.dati<QString>([this, fallisci](const QString &utenti) {
        if (HelperXML::isPaginaWeb(utenti))
            return fallisci(Errore(M::m(MCatalogo::RISPOSTA_INATTESA)));
        const ProgressListenerPtr listener = m_listener; // who hears of a failure may set the next one
        // The list holds the digests of passwords: it never touches the disk.
        if (tenta(listener, [&] { valuta(HelperXML::getXMLdaStringSincrono(utenti)); }))
            listener->completato();
    });
    m_richiesta = std::make_shared<HelperURL>(risposta);
    m_richiesta->setFunctionStatus([](int) {}); // an error status fails the transfer as well
    m_richiesta->getStringdaParametriPOST(
        GestoreServer::getUrlAutenticazione(), {u"user"_s, u"pass"_s, u"azienda"_s, u"url"_s},
        {m_utente, m_password, GestoreServer::getAziendaCorrente(), PreferenzeStatiche::urlBase});
}

void FornitoreLoginAutenticazione::annulla()
{
    if (m_richiesta)
        m_richiesta->annulla();
}

/// Returns when the user may work. What the company does to one who may not depends on who asks: a wrong name or
/// password that somebody types harms nobody.
void FornitoreLoginAutenticazione::valuta(const DocumentoXML &utenti)
{
    const auto distruggi = [this] {
        Autodistruzione::esegui(m_utente);
        throw ErroreDistruzione(M::m(MCatalogo::LOGIN_ERRORE), RIFIUTATO);
    };
    const auto rifiuta = [this](Autodistruzione::Motivo motivo) {
        if (m_isSilenzioso && Preferenze::getPreferenzaBoolean(D::LOGIN_ASSENTE_SOFT))
            throw EccezioneUtente(Autodistruzione::avvisa(motivo, m_utente));
        throw getRifiuto();
    };

    const QList<ElementoXML> righe = HelperXML::getListaElementi2(utenti->document_element(), "user");
    for (const ElementoXML &riga : righe) {
        const QString nome = HelperXML::getString(riga, "nome").toLower();
        const bool isUtente = nome == m_utente;
        if (HelperXML::getString(riga, "tipo") == TIPO_DISTRUZIONE && (isUtente || nome.isEmpty()))
            distruggi();
        if (!isUtente)
            continue;
        if (!isPasswordGiusta(riga))
            rifiuta(Autodistruzione::Motivo::Password);
        return accetta(riga);
    }
    if (righe.isEmpty())
        throw getRifiuto();
    if (m_isSilenzioso && Preferenze::getPreferenzaBoolean(D::LOGIN_ASSENTE_AUTODISTRUZIONE))
        distruggi();
    rifiuta(Autodistruzione::Motivo::Utente);
}

bool FornitoreLoginAutenticazione::isPasswordGiusta(const ElementoXML &riga) const
{
    const QString impronta = HelperXML::getString(riga, "pass");
    return std::ranges::any_of(IMPRONTE, [&](QCryptographicHash::Algorithm algoritmo) {
        return impronta == QLatin1StringView(QCryptographicHash::hash(m_password.toUtf8(), algoritmo).toHex());
    });
}

void FornitoreLoginAutenticazione::accetta(const ElementoXML &riga) const
{
    const QString tipo = HelperXML::getString(riga, "tipo");
    if (tipo == TIPO_CLIENTE)
        creaClientePredefinito(); // it may fail: before anything changes

    const Preferenze::Gruppo gruppo;
    for (const auto &[codice, modalita] : MODALITA) {
        if (tipo == codice)
            Modalita::setModalita(modalita);
    }
    if (tipo == TIPO_CLIENTE)
        scriviCliente(HelperXML::getString(riga, "codc"));
    if (const QString agente = HelperXML::getString(riga, "coda"); !agente.isEmpty())
        scriviAgente(agente);
    Preferenze::setPreferenzaString(D::SEZIONALE, HelperXML::getString(riga, "sezi"));
    const QString file = HelperXML::getString(riga, "file");
    Preferenze::setPreferenzaString(D::SUFFISSOFILEAGENTE, file.isEmpty() ? m_password : file);
    Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, m_utente);
    Preferenze::setPreferenzaString(D::LOGIN_PASSWORD, m_password);
    Preferenze::setPreferenzaNumber(D::AUTENTICAZIONE_ULTIMA, double(QDateTime::currentMSecsSinceEpoch()));
    Preferenze::setPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO, 0);
    // The next download reads the stock of this agent.
    if (PreferenzeStatiche::codiceAgente != Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA))
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA);
}
