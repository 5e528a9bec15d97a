#include "control/account/GestoreAccount.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/ArchivioLocale.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/FornitoreLoginDemo.h"
#include "control/account/Modalita.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/GestoreNotifichePush.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/clienti/GestoreAllegati.h"
#include "objects/ResolverCatalogo.h"
#include "objects/clienti/Visita.h"

#include <QDir>
#include <QFile>
#include <QUrl>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
constexpr char16_t SEPARATORE_AZIENDA = u'@';

// What the device's store calls the accounts and the current one
constexpr Chiave POSTO = u"ACCOUNTS";
constexpr Chiave SELEZIONATO = u"SEL";

std::optional<Account> selezionato;
bool isSelezioneLetta = false;
bool isLoginInCorso = false;

OperazioniPianificateCatalogo &ciclo()
{
    return *OperazioniPianificateCatalogo::getInstance();
}

QList<Account> leggiAccount()
{
    QList<Account> lista;
    for (int posto = 0; posto < GestoreAccount::NUMERO_POSTI; ++posto) {
        const QString testo = Preferenze::getPreferenzaGlobale(POSTO + posto);
        if (testo.isEmpty())
            continue;
        lista.append(Account::getFromString(testo));
        lista.last().id = posto;
    }
    return lista;
}

/// Lists an account and makes it that of the next start. Throws when the disk refuses that or its settings: the orders
/// taken in it would be out of sight by then.
void registra(const Account &account)
{
    const auto imposta = [&account](const QString &voce, const QString &scelto) {
        const Preferenze::Gruppo gruppo;
        Preferenze::setPreferenzaGlobale(POSTO + account.id, voce);
        Preferenze::setPreferenzaGlobale(SELEZIONATO, scelto);
    };
    const QString voce = Preferenze::getPreferenzaGlobale(POSTO + account.id);
    const QString scelto = Preferenze::getPreferenzaGlobale(SELEZIONATO);
    try {
        ArchivioLocale::confermaAperti();
        imposta(account.toString(), account.nomeUtente());
        ArchivioLocale::confermaAperti();
    } catch (const Errore &errore) {
        imposta(voce, scelto);
        throw EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE) + u": "_s + errore.messaggio());
    }
}

QString getLogo()
{
    const QString nome = Preferenze::getPreferenzaString(D::LOGO_NOMEFILE);
    const QString file = PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome;
    return !nome.isEmpty() && QFile::exists(file) ? QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded) : u""_s;
}

/// The account of an application that was set up before there were accounts, or none.
std::optional<Account> getPrimoAccount(bool isRipristinato)
{
    const QString utente = Preferenze::getPreferenzaString(D::LOGIN_NOME_UTENTE);
    const QString azienda = Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA);
    Account primo;
    primo.id = 0;
    if (!utente.isEmpty() && !azienda.isEmpty()) {
        primo.setNomeUtente(utente + SEPARATORE_AZIENDA + azienda);
        primo.descrizione = primo.nomeUtente();
        primo.logo = getLogo();
    } else if (isRipristinato || ciclo().isApplicazioneAttiva()) {
        primo.setNomeUtente(MCatalogo::LOGIN_LEGACY);
        primo.descrizione = M::m(MCatalogo::LOGIN_LEGACY);
    } else {
        return {};
    }
    return primo;
}

bool isLegacy(const Account &account)
{
    return account.nomeUtente() == MCatalogo::LOGIN_LEGACY;
}

bool isStessoSuffisso(const Account &account, const QString &suffisso)
{
    return account.suffisso.compare(suffisso, Qt::CaseInsensitive) == 0;
}

/// Different names can give the same suffix, and some disks don't tell capitals from small letters.
QString getSuffissoNuovo(const Account &nuovo, const QList<Account> &altri)
{
    QString suffisso = nuovo.nomeUtente();
    if (const qsizetype azienda = suffisso.indexOf(SEPARATORE_AZIENDA); azienda >= 0)
        suffisso[azienda] = u'_';
    while (std::ranges::any_of(altri, [&](const Account &a) { return isStessoSuffisso(a, suffisso); }))
        suffisso += u'_' + QString::number(nuovo.id);
    return suffisso;
}

/// The files and folders of an account, its database first.
QStringList getBeni(const QString &suffisso)
{
    const QString interna = HelperFile::getCartellaInterna() + u'/';
    const QString database = interna + ResolverCatalogo::getNomeDatabaseSuffisso(suffisso);
    const QString nome = HelperFile::getSuffissoPerNome(suffisso);
    const QString precedente = ResolverCatalogo::getFilePrecedenteSuffisso(suffisso);
    QStringList beni{database,
                     database + u"-journal"_s,
                     database + u".old"_s,
                     database + u".old2"_s,
                     precedente,
                     precedente + u'2',
                     interna + GestoreAccount::getNomeCartellaBackup(suffisso),
                     HelperFile::getCartellaEsterna() + u'/' + CartellaImmagini::getNomeDellAccount(suffisso),
                     FornitoreLoginDemo::getFile(suffisso),
                     interna + GestoreAccount::getNomeCartellaModelli(suffisso),
                     interna + GestoreAccount::getNomeCartellaUscita(suffisso),
                     interna + CartellaImmagini::getNomeInterna(suffisso)};
    // The photos of what its customers paid
    for (const QString &foto : QDir(interna).entryList(QDir::Files)) {
        if (foto.startsWith(nome + u"_incasso_"_s))
            beni.append(interna + foto);
    }
    return beni + GestoreAllegati::getCopie(suffisso);
}

/// The pictures and documents of an account's visits bear the id of its company: they stay while another account has
/// the same.
QStringList getAllegatiVisite(const Account &account)
{
    const auto getAzienda = [](const Account &uno) {
        return PreferenzeManager::leggi(uno.suffisso, D::CIFRATURA_ID_AZIENDA);
    };
    const QString azienda = getAzienda(account);
    for (const Account &altro : leggiAccount()) {
        if (altro.id != account.id && getAzienda(altro).compare(azienda, Qt::CaseInsensitive) == 0)
            return {};
    }
    return Visita::getAllegatiInterni(azienda);
}

/// Makes an account current with everything that belongs to it. None: the device as it is before any login.
void attiva(const std::optional<Account> &account)
{
    // Nothing of the company of before may reach the next one: no answer under way and no row.
    ciclo().getFornitoreLogin()->annulla();
    MemoriaAccount::chiudi();
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.chiudiDatabase();
    QFile::remove(GestoreAccount::getFilePreferenzeBackup());

    const QString lingua = M::getLingua();
    selezionato = account;
    isSelezioneLetta = true;
    PreferenzeManager::getInstance(GestoreAccount::getSuffisso());
    resolver.setIgnoraBundle(true);
    resolver.inizializza(); // whoever hears of the new settings may read it
    Preferenze::setPreferenzaVuota(D::LINGUA, lingua); // nobody finds himself in another one after a login
    Preferenze::cambiaAccount(GestoreAccount::getSuffisso());
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
}

/// The same for good, or not at all.
void seleziona(const std::optional<Account> &account)
{
    const std::optional<Account> precedente = selezionato;
    try {
        attiva(account);
    } catch (const std::exception &) {
        tenta([&precedente] { attiva(precedente); });
        throw;
    }
    Preferenze::setPreferenzaGlobale(SELEZIONATO, account ? account->nomeUtente() : u""_s);
}
} // namespace

/// A login under way, with what it takes to undo it.
struct GestoreAccount::Accesso
{
    Account account;
    bool isNuovo = false;
    bool isCorrente = false; ///< logs in again: its open order stays
    std::optional<Account> precedente;
    QStringList beniAltrui; ///< lay there before
    bool isPreferenzeAltrui = false;
};

QList<Account> GestoreAccount::getLoginEsistenti(bool isRipristinato)
{
    const QString suffisso = getSuffisso();
    QList<Account> lista = leggiAccount();
    if (lista.isEmpty() && suffisso.isEmpty()) {
        if (const std::optional<Account> primo = getPrimoAccount(isRipristinato)) {
            Preferenze::setPreferenzaGlobale(POSTO + primo->id, primo->toString());
            selezionato = primo;
            lista.append(*primo);
        }
    }
    for (Account &account : lista)
        account.selezionato = account.suffisso == getSuffisso(); // the first one is current until another is chosen
    return lista;
}

QStringList GestoreAccount::getAziendeAttive()
{
    QStringList aziende;
    for (const Account &account : getLoginEsistenti()) {
        const QString azienda = account.nomeUtente().section(SEPARATORE_AZIENDA, 1);
        if (!azienda.isEmpty() && !aziende.contains(azienda, Qt::CaseInsensitive))
            aziende.append(azienda);
    }
    return aziende;
}

QString GestoreAccount::getDescrizioneAccount()
{
    const QString utente = Preferenze::getPreferenzaString(D::LOGIN_NOME_UTENTE);
    const QString azienda = Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA);
    return utente.isEmpty() || azienda.isEmpty() ? azienda : utente + SEPARATORE_AZIENDA + azienda;
}

QString GestoreAccount::getNomeCartellaModelli(const QString &suffisso)
{
    return u"modelli"_s + HelperFile::getSuffissoPerNome(suffisso);
}

QString GestoreAccount::getNomeCartellaUscita(const QString &suffisso)
{
    return u"in_uscita"_s + HelperFile::getSuffissoPerNome(suffisso);
}

QString GestoreAccount::getCartellaUscita()
{
    return HelperFile::getSottocartellaInterna(getNomeCartellaUscita(getSuffisso()));
}

QString GestoreAccount::getNomeCartellaBackup(const QString &suffisso)
{
    return u"copie"_s + HelperFile::getSuffissoPerNome(suffisso);
}

QString GestoreAccount::getFilePreferenzeBackup()
{
    return HelperFile::getCartellaInterna() + "/backup_pref.txt"_L1;
}

QString GestoreAccount::getSuffisso()
{
    // The settings of the account wait for this answer: only the device's store may be read here.
    if (!std::exchange(isSelezioneLetta, true)) {
        const QString nome = Preferenze::getPreferenzaGlobale(SELEZIONATO);
        for (const Account &account : leggiAccount()) {
            if (!nome.isEmpty() && account.nomeUtente() == nome)
                selezionato = account;
        }
    }
    return selezionato ? selezionato->suffisso : u""_s;
}

bool GestoreAccount::isAccountLegacy()
{
    const QList<Account> lista = getLoginEsistenti();
    return !lista.isEmpty() && isLegacy(lista.first());
}

void GestoreAccount::controllaLibero()
{
    if (isLoginInCorso || TrasferimentoInCorso::isAttivo())
        throw EccezioneUtente(M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO));
}

void GestoreAccount::cambiaAccount(const Account &account)
{
    controllaLibero();
    seleziona(account);
    tenta([] { Modalita::riautentica(ciclo().getNavigator()); });
}

void GestoreAccount::nuovoAccount(const QString &nomeUtente, const QString &password,
                                  const ProgressListenerPtr &listener)
{
    Accesso accesso;
    try {
        controllaLibero();
        accesso = preparaAccesso(nomeUtente);
    } catch (const std::exception &errore) {
        return listener->errore(Errore::da(errore));
    }

    isLoginInCorso = true;
    const auto fallisci = [accesso, listener](const Errore &errore) {
        annulla(accesso);
        listener->errore(errore);
    };
    try {
        if (accesso.isCorrente)
            selezionato = accesso.account;
        else
            attiva(accesso.account);
    } catch (const std::exception &errore) {
        return fallisci(Errore::da(errore));
    }
    Esito esito;
    esito.inoltra(listener).errore(fallisci).completato([accesso, listener] {
        completa(accesso);
        tenta([&listener] { listener->completato(); }); // nothing undoes the account from here on
    });
    const auto fornitore = ciclo().getFornitoreLogin();
    fornitore->annulla(); // a silent login gives way, and nobody needs to know
    fornitore->setListener(esito);
    fornitore->login(nomeUtente, password);
}

GestoreAccount::Accesso GestoreAccount::preparaAccesso(const QString &nomeUtente)
{
    if (nomeUtente.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::LOGIN_INSERISCI_NOME_UTENTE));
    const QList<Account> esistenti = getLoginEsistenti();
    Accesso accesso;
    accesso.precedente = selezionato;
    const auto trovato = std::find_if(esistenti.rbegin(), esistenti.rend(), [&](const Account &account) {
        return account.nomeUtente().compare(nomeUtente, Qt::CaseInsensitive) == 0
               || (esistenti.size() == 1 && isLegacy(account));
    });
    if (trovato != esistenti.rend()) {
        accesso.account = *trovato;
        if (isLegacy(*trovato)) {
            accesso.account.setNomeUtente(nomeUtente);
            accesso.account.descrizione = nomeUtente;
        }
        accesso.isCorrente = isStessoSuffisso(*trovato, getSuffisso());
        return accesso;
    }

    Account &nuovo = accesso.account;
    accesso.isNuovo = true;
    nuovo.id = 0;
    for (const Account &account : esistenti) // in the order of their slots
        nuovo.id += account.id == nuovo.id;
    if (nuovo.id == NUMERO_POSTI)
        throw EccezioneUtente(u"Non c'è spazio per ulteriori account"_s);
    nuovo.setNomeUtente(nomeUtente);
    nuovo.descrizione = nomeUtente;
    nuovo.suffisso = getSuffissoNuovo(nuovo, esistenti);
    accesso.beniAltrui = getBeni(nuovo.suffisso);
    accesso.beniAltrui.removeIf([](const QString &percorso) { return !QFile::exists(percorso); });
    accesso.isPreferenzeAltrui = PreferenzeManager::isPresente(nuovo.suffisso);
    return accesso;
}

void GestoreAccount::completa(const Accesso &accesso)
{
    registra(accesso.account);
    isLoginInCorso = false;
    ciclo().getFornitoreLogin()->setListener({});
    tenta([&accesso] { GestoreNotifichePush::loginEffettuato(accesso.account.nomeUtente()); });
}

void GestoreAccount::annulla(const Accesso &accesso)
{
    isLoginInCorso = false;
    ciclo().getFornitoreLogin()->setListener({});
    if (accesso.isNuovo) {
        ResolverCatalogo::getInstance().chiudiDatabase();
        for (const QString &percorso : getBeni(accesso.account.suffisso)) {
            if (!accesso.beniAltrui.contains(percorso))
                tenta([&percorso] { HelperFile::eliminaCartella(percorso); });
        }
        if (!accesso.isPreferenzeAltrui)
            PreferenzeManager::elimina(accesso.account.suffisso);
    }
    if (accesso.isCorrente)
        selezionato = accesso.precedente;
    else
        tenta([&accesso] { attiva(accesso.precedente); });
}

void GestoreAccount::eliminaAccount(const Account &account)
{
    controllaLibero();
    const bool isCorrente = isStessoSuffisso(account, getSuffisso());
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    if (isCorrente) {
        ciclo().getFornitoreLogin()->annulla();
        MemoriaAccount::chiudi();
        resolver.chiudiDatabase();
    }
    QStringList beni = getBeni(account.suffisso) + getAllegatiVisite(account);
    try {
        HelperFile::eliminaCartella(beni.takeFirst());
    } catch (const std::exception &) {
        if (isCorrente)
            tenta([&resolver] { resolver.inizializza(); });
        throw;
    }
    for (const QString &percorso : std::as_const(beni))
        tenta([&percorso] { HelperFile::eliminaCartella(percorso); });
    PreferenzeManager::elimina(account.suffisso);
    Preferenze::setPreferenzaGlobale(POSTO + account.id, {});
    tenta([&account] { GestoreNotifichePush::loginEliminato(account.nomeUtente()); });

    if (isCorrente)
        selezionato.reset(); // nothing may fall back to it
    const QList<Account> rimasti = leggiAccount();
    if (rimasti.isEmpty())
        seleziona({});
    else if (isCorrente || !isStessoSuffisso(rimasti.first(), getSuffisso()))
        cambiaAccount(rimasti.first());
}
