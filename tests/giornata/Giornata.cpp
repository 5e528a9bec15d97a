/*
 * Plays an agent's working day step by step, through the real screens. prosegui asks getProssima
 * for the step, runs its function, strikes it off the diary and goes back to the home screen,
 * where the next one begins. The diary is written as soon as the application has confirmed
 * something, so it can be held against what the companies received. An Intoppo leaves the step in
 * the list to be tried again; a Difetto reports a state that must not occur.
 */
#include "giornata/Giornata.h"

#include "app/BootstrapCatalogo.h"
#include "common/HelperNumber.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Installazione.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/Ordini.h"
#include "giornata/Aziende.h"
#include "objects/ordini/Ordine.h"
#include "views/PagineProva.h"

#include <QDir>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QScopedValueRollback>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {
const QString CASA = u"homeView"_s;
const QString MODULO_ORDINE = u"ordineView"_s;

QString getAziendaInUso()
{
    // The second of the parts that underscores divide. It is empty when there is no such part,
    // which the check for strangers takes to mean that nobody is logged in.
    return GestoreAccount::getSuffisso().section(u'_', 1, 1);
}
} // namespace

// Sending comes after the order and again after the collection. The order's state can be read only
// once the order has reached the company, as the states are made from what was received.
QList<Diario::Tappa> Giornata::getProgramma()
{
    using enum Passo;
    QList<Diario::Tappa> tappe;
    // The second order is for the restore to take back.
    for (const Passo passo :
         {Accesso, Scarico, Catalogo, Ordine, Invio, Incasso, Invio, StatoOrdine, Backup, Ordine, Ripristino})
        tappe += {passo, Aziende::PRIMA};
    return tappe;
}

const char *Giornata::getNome(Passo passo)
{
    // In the order of the enum, like the table of functions in prosegui. A new step needs its
    // entry at the same place in both; a list that is too short would compile and end in null
    // pointers.
    constexpr const char *NOMI[PASSI] = {"start",      "login",       "download", "catalogue", "order", "sending",
                                         "collection", "order state", "backup",   "restore",   "switch"};
    return NOMI[int(passo)];
}

Giornata::Giornata(Aziende &aziende, Diario &diario) : m_aziende(aziende), m_diario(diario)
{
    // The folder of the program itself, with the first catalogue in it.
    HelperFile::setCartellaApp(QDir::cleanPath(QCoreApplication::applicationDirPath() + "/.."_L1));
    QCoreApplication::setApplicationVersion(u"1.0.0"_s);

    QString testo;
    for (const auto &[nome, valore] : aziende.getServizio().getInstallazione().toStdMap())
        testo += nome + u'=' + valore + u'\n';
    // The folder is deleted when the constructor ends, so the settings have to be read before
    // that.
    const QTemporaryDir cartella;
    HelperFile::scriviStringaSuFile(cartella.filePath(u"installazione.conf"_s), testo);
    Installazione::leggi(cartella.filePath(u"installazione.conf"_s));
}

Giornata::~Giornata() = default;

Diario::Tappa Giornata::getProssima() const
{
    // Must come first: without a window the company in use can't matter, and the step to do is
    // still the start.
    if (!m_dito)
        return {Passo::Avvio, {}};
    const Diario::Tappa tappa = m_diario.daFare.first();
    // A step at another company is preceded by a switch, except a login, which has its own way in.
    // The list must not be empty here.
    if (tappa.passo != Passo::Accesso && tappa.azienda != getAziendaInUso())
        return {Passo::Cambio, tappa.azienda};
    return tappa;
}

void Giornata::prosegui()
{
    using G = Giornata;
    constexpr void (G::*FUNZIONI[PASSI])() = {&G::avvia,     &G::accedi,     &G::scarica,      &G::sfogliaCatalogo,
                                              &G::ordina,    &G::invia,      &G::incassa,      &G::leggiStatoOrdine,
                                              &G::faiBackup, &G::ripristina, &G::cambiaAzienda};
    const Diario::Tappa tappa = getProssima();
    m_azienda = tappa.azienda;
    std::invoke(FUNZIONI[int(tappa.passo)], this);
    // The start and the switch are put in by getProssima and are not in the list. The others are
    // removed after their function has returned, so one that threw comes up again, while trouble
    // on the way home does not repeat it.
    if (tappa.passo != Passo::Avvio && tappa.passo != Passo::Cambio)
        m_diario.daFare.removeFirst();
    tornaACasa();
}

// Makes one move per round and then looks again, because each move may bring up something new. The
// order of the cases matters: the question about recovery has a "no" as well, and the general case
// below would decline it.
void Giornata::tornaACasa()
{
    constexpr int MOSSE_MASSIME = 200;
    for (int mosse = 0; mosse < MOSSE_MASSIME; ++mosse) {
        m_dito->attendiRiposo();
        if (Dito::isMessaggio()) {
            // Whatever it says, it is closed here; on the way home no message stops him.
            m_dito->leggiMessaggio();
        } else if (Dito::leggiPopup() == M::m(MCatalogo::ANTICRASH_RECUPERA)) {
            m_dito->tocca(u"si"_s);
        } else if (Dito::isPopup() && m_dito->vede(u"no"_s)) {
            m_dito->tocca(u"no"_s);
        } else if (Dito::isPopup() && (m_dito->vede(u"cella0_0"_s) || m_dito->vede(u"firma1"_s))) {
            m_dito->tocca(u"annulla"_s); // the back key drops neither quantities nor a signature
        } else if (Dito::isPopup()) {
            m_dito->premi(Qt::Key_Escape);
            QTest::qWait(100); // a login under way does not close
        } else if (Dito::getSchermata() == "welcomeView"_L1) {
            m_dito->tocca(u"ok"_s);
        } else if (Dito::getSchermata() == MODULO_ORDINE && !Ordini::getOrdine()->getRigheTutte(false).isEmpty()) {
            // A form with articles is finished and saved rather than left, so that an order
            // recovered after a crash still gets into the diary. An empty form is left with the
            // back key.
            concludiOrdine();
        } else if (Dito::getSchermata() != CASA) {
            const QString lasciata = Dito::getSchermata();
            controllaEstranei();
            m_dito->tocca(u"indietro"_s);
            if (Dito::getSchermata() == lasciata)
                QTest::qWait(100); // nor does a restore let him go
        } else {
            // The home asks its questions once it has been drawn.
            m_dito->attendiComunque(u"home"_s,
                                    [] { return OperazioniPianificateCatalogo::getInstance()->getNavigator(); });
            // A question may have come up during the wait; then another round deals with it.
            if (!Dito::isPopup())
                return controllaEstranei();
        }
    }
    throw Difetto{u"no way home from %1, which shows: %2"_s.arg(Dito::getSchermata(), m_dito->leggiTutto())};
}

void Giornata::avvia()
{
    PagineProva::accelera(50);
    m_applicazione = std::make_unique<BootstrapApp>();
    m_applicazione->complete();
    auto *finestra = qobject_cast<QQuickWindow *>(QGuiApplication::topLevelWindows().value(0));
    if (!finestra)
        throw Difetto{u"no window"_s};
    finestra->resize(390, 844);
    // From here on getProssima no longer answers with the start, even if the wait below throws.
    m_dito = std::make_unique<Dito>(finestra);
    m_dito->primaDelGesto = [this] { primaDelGesto(); };
    m_dito->attendiRiposo();
    m_dito->innocui = {M::m(MCatalogo::SYNC_ATTENDI_IMMAGINI)};
}

void Giornata::accedi()
{
    apri(u"goLogin"_s, u"loginView"_s);
    m_dito->tocca(u"aggiungi"_s);
    m_dito->scrivi(u"nome"_s, Aziende::getLogin(m_azienda));
    m_dito->scrivi(u"password"_s, Aziende::getPassword(m_azienda));
    m_dito->tocca(u"accedi"_s);
    attendiMessaggio(MCatalogo::LOGIN_ACCESSO_EFFETTUATO);
    // Reached only if the expected message came; any other has thrown.
    m_diario.accessi += m_azienda;
}

void Giornata::cambiaAzienda()
{
    apri(u"goLogin"_s, u"loginView"_s);
    const QList<Account> lista = GestoreAccount::getLoginEsistenti();
    // The place in the list is also the row's number on the screen: the second account is "riga1".
    const auto voluto = std::ranges::find(lista, Aziende::getLogin(m_azienda), &Account::nomeUtente);
    if (voluto == lista.end())
        throw Difetto{"the login at "_L1 + m_azienda + " is gone"_L1};
    m_dito->tocca("riga"_L1 + QString::number(voluto - lista.begin()));
    m_dito->attendi(m_azienda, [this] { return getAziendaInUso() == m_azienda; });
}

void Giornata::scarica()
{
    apri(u"goSync"_s, u"syncView"_s);
    m_dito->tocca(u"sincronizza"_s);
    // A touch calls this by itself, but the wait below has none and can be long.
    primaDelGesto();
    m_dito->attendi(u"end of the download"_s, [this] {
        const QQuickItem *anello = m_dito->vede(u"anelloCatalogo"_s);
        // The button alone would not do: it is to be enabled again and the ring to stand at 100.
        return m_dito->vede(u"sincronizza"_s)->isEnabled() && anello->property("percentuale") == 100;
    });
    if (!m_dito->leggiTutto().contains(M::m(MCatalogo::SYNC_SOGGETTI_AGGIUNTI)))
        throw Intoppo{u"no customers"_s}; // only the log tells that their file did not come
    m_diario.scaricate += m_azienda;
}

void Giornata::sfogliaCatalogo()
{
    apri(u"goArticoli"_s, u"articoliView"_s);
    cercaArticolo(u"UO001"_s);
    apri(u"immagine"_s, u"productView"_s);
    // Both companies have this article under the same code, and just the id in its name shows
    // whose catalogue is open.
    if (!m_dito->leggiTutto().contains("Polo Portofino "_L1 + m_azienda))
        throw Difetto{"the article's page shows: "_L1 + m_dito->leggiTutto()};
}

void Giornata::ordina()
{
    apri(u"goOrdini"_s, u"ordiniView"_s);
    m_dito->tocca(u"nuovo"_s);
    scegliCliente(u"ricerca"_s);
    m_dito->attendiSchermata(MODULO_ORDINE);
    // The note goes in before the articles. If the order is broken off and finished later by
    // tornaACasa, it still bears the mark by which it can be found.
    m_dito->scrivi(u"notaOrdine"_s, getNuovaNota());
    apri(u"aggiungiButton"_s, u"articoliView"_s);
    cercaArticolo(u"UO001"_s);
    apri(u"piu cella1_2 quantitaPiu ok"_s, u"articoliView"_s);
    cercaArticolo(u"AC009"_s);
    apri(u"piu ordine"_s, MODULO_ORDINE);
    concludiOrdine();
}

// Also called by tornaACasa for an order that was left halfway, so it must cope with one that is
// signed already.
void Giornata::concludiOrdine()
{
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    if (ordine->getFirma1().isEmpty()) {
        m_dito->tocca(u"btnFirma"_s);
        m_dito->traccia(u"firma1"_s, {{0.1, 0.7}, {0.3, 0.2}, {0.5, 0.8}, {0.7, 0.3}, {0.9, 0.6}});
        apri(u"ok"_s, MODULO_ORDINE);
    }
    // Drops what stands before the first blank: "X 12,50" leaves "12,50".
    const QString totale = m_dito->trova(u"totIvato"_s)->property("valore").toString().section(u' ', 1);
    // Noted down before saving, while the form still shows the total, but added to the diary only
    // after the form has closed. The company is the one in use, because during the start m_azienda
    // is empty.
    const Diario::Documento documento{getAziendaInUso(), ordine->getNota(), HelperNumber::parse(totale),
                                      int(ordine->getRigheTutte(false).size())};
    m_dito->tocca(u"salva"_s);
    if (Dito::isPopup() && !Dito::isMessaggio()) { // an order that is complete already asks nothing
        // An offer to save it as a draft means that the order is not accepted as complete.
        if (Dito::leggiPopup().contains(M::m(MCatalogo::ORDINE_SALVO_COME_BOZZA)))
            throw Difetto{"the order is refused: "_L1 + Dito::leggiPopup()};
        m_dito->tocca(u"si"_s);
    }
    m_dito->attendi(u"end of the form"_s, [] { return Dito::getSchermata() != MODULO_ORDINE; });
    m_diario.documenti += documento;
}

void Giornata::invia()
{
    apri(u"goInvio2"_s, u"invioView2"_s);
    // With nothing to send there is nothing to touch. The documents of this company are then
    // marked as sent all the same, since an earlier attempt may have sent them before it was
    // broken off.
    if (!m_dito->leggiTutto().contains(M::m(MCatalogo::INVIO_NIENTE_ORDINI))) {
        m_dito->tocca(u"invia"_s);
        primaDelGesto();
        m_dito->trova(u"completato"_s);
    }
    for (Diario::Documento &documento : m_diario.documenti)
        documento.isInviato |= documento.azienda == m_azienda;
}

void Giornata::incassa()
{
    apri(u"goClienti"_s, u"clientiView"_s);
    scegliCliente(u"testoRicerca"_s);
    apri(u"estratto"_s, u"estrattiContoView"_s);
    apri(u"sospeso0 incassa"_s, u"incassoView"_s);
    // The number of lines stays 0, which marks it as a collection in the diary. The 100 must match
    // what is typed below.
    const Diario::Documento documento{m_azienda, getNuovaNota(), 100};
    m_dito->scrivi(u"importo"_s, u"100"_s);
    m_dito->scrivi(u"nota"_s, documento.nota);
    apri(u"salva"_s, u"estrattiContoView"_s);
    m_diario.documenti += documento;
}

void Giornata::leggiStatoOrdine()
{
    // The states come with a download, so one is made first. It enters the company in the diary
    // once more.
    scarica();
    apri(u"indietro"_s, CASA);
    apri(u"goOrdini"_s, u"ordiniView"_s);
    m_dito->trova(u"riga0"_s);
    if (!m_dito->leggiTutto().contains(M::m(MCatalogo::ORDINE_STATO_PARZIALMENTE_EVASO)))
        throw Intoppo{u"no state of the order"_s}; // a download goes on without the states
}

void Giornata::faiBackup()
{
    apri(u"goImpostazioni backupHTTP"_s, u"impostazioniBackupView"_s);
    m_dito->tocca(u"btnInizializza btnBackup"_s);
    primaDelGesto();
    const QString fine = M::m(M::BACKUP_OPERAZIONE_COMPLETATA);
    // The id and the end of the work are reported in separate messages, in either order. If the
    // end comes first, the next one must bring the id.
    QString messaggio = m_dito->leggiMessaggio();
    if (messaggio == fine)
        messaggio = m_dito->leggiMessaggio();
    if (!messaggio.startsWith(M::m(MCatalogo::BACKUP_HTTP_ID_CONFIRMED)))
        throw Intoppo{messaggio};
    // The end comes over the id, or after it when the working files take long to go, or just under the finger.
    const QScopedValueRollback innocui(m_dito->innocui, m_dito->innocui + QStringList{fine});
    m_dito->trova(u"btnBackup"_s);
    // The id is the last word of the message.
    m_diario.backup = messaggio.section(u' ', -1);
    // Assigned, not added: the diary keeps the id of one backup, so documents of another company
    // lose their mark here.
    for (Diario::Documento &documento : m_diario.documenti)
        documento.isNelBackup = documento.azienda == m_azienda;
}

void Giornata::ripristina()
{
    apri(u"goImpostazioni backupHTTP"_s, u"impostazioniBackupView"_s);
    m_dito->tocca(u"btnInizializza btnRipristino punto0 si"_s);
    m_dito->trova(u"ok"_s);
    m_dito->scriviSopra(m_diario.backup);
    m_dito->tocca(u"ok"_s);
    // Set before the touch that starts it. If the process ends or a message comes in between, the
    // diary shows that the restore may have taken effect without being confirmed.
    m_diario.ripristino = Diario::Ripristino::Chiesto;
    m_dito->tocca(u"si"_s); // the settings too
    attendiMessaggio(M::BACKUP_OPERAZIONE_COMPLETATA);
    m_diario.ripristino = Diario::Ripristino::Fatto;
}

void Giornata::apri(const QString &tasti, const QString &schermata)
{
    m_dito->tocca(tasti);
    m_dito->attendiSchermata(schermata);
    controllaEstranei();
}

void Giornata::cercaArticolo(const QString &codice)
{
    m_dito->scrivi(u"testoRicerca"_s, codice);
    m_dito->premi(Qt::Key_Return);
    m_dito->attendi(codice, [&] {
        const QQuickItem *primo = m_dito->vede(u"codice"_s);
        // The list may still show the results of the search before. It is settled when the first
        // tile bears the code and there is no second one.
        return primo && primo->property("text").toString().contains(codice) && !m_dito->vede(u"tessera1"_s);
    });
}

void Giornata::scegliCliente(const QString &ricerca)
{
    m_dito->scrivi(ricerca, u"Aurora"_s);
    // Once there is no second row, the first is the customer looked for; touched earlier, it might
    // be another.
    m_dito->attendi(u"single customer"_s, [this] { return !m_dito->vede(u"riga1"_s); });
    m_dito->tocca(u"riga0"_s);
}

void Giornata::attendiMessaggio(QStringView chiave)
{
    primaDelGesto();
    // Any message other than the expected one ends the step, even one that counts as harmless
    // elsewhere, since leggiMessaggio does not look at that list.
    if (const QString messaggio = m_dito->leggiMessaggio(); messaggio != M::m(chiave))
        throw Intoppo{messaggio};
}

void Giornata::controllaEstranei() const
{
    // The login screen lists the accounts of both companies, so the other's name is in order
    // there.
    if (getAziendaInUso().isEmpty() || Dito::getSchermata() == "loginView"_L1)
        return;
    if (const QString testi = m_dito->leggiTutto();
        testi.contains(Aziende::getAltra(getAziendaInUso()), Qt::CaseInsensitive))
        throw Difetto{u"at %1, %2 shows: %3"_s.arg(getAziendaInUso(), Dito::getSchermata(), testi)};
}

QString Giornata::getNuovaNota()
{
    // The counter is in the diary and goes up before use: a step that is tried again gets a new
    // note, such as "ferrovalle 3" after "ferrovalle 2", and no two documents share one.
    return m_azienda + u' ' + QString::number(++m_diario.note);
}
