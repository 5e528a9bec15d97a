// What the service console understands.
#include "views/console/TestCatalogo.h"

#include "backup/GestoreBackupHTTP.h"
#include "common/HelperString.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/preferenze/Segreti.h"
#include "common/processi/OperazioneAsincronaWorkers.h"
#include "common/rete/HelperURL.h"
#include "control/account/GestoreAccount.h"
#include "control/account/GestoreServer.h"
#include "control/articoli/ElencoArticoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/ciclo/GestoreNotificheLocali.h"
#include "control/ciclo/GestoreNotifichePush.h"
#include "control/manutenzione/Collaudo.h"
#include "control/manutenzione/ControlloCoerenza.h"
#include "control/manutenzione/DatiDiProva.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/HelperSconto.h"
#include "geo/Geolocalizzazione.h"
#include "invio/FornitoreInvioMailFTP.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Provincia.h"
#include "objects/ordini/StatoDescriptor.h"
#include "sync/FornitoreOggettiIncrementale.h"
#include "sync/GestoreSync.h"
#include "themes/ZelvoTheme.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/console/DiagnosiConsole.h"
#include "views/mappa/PopupMappaProva.h"
#include "views/popups/PopupSiNo.h"

#include <QDateTime>
#include <QDebug>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// What follows the command's word.
struct Parametri : QStringList
{
    QString getTesto() const { return join(u' '); }
    int getNumero(qsizetype indice, int predefinito) const
    {
        return indice < size() ? at(indice).toInt() : predefinito;
    }
};

struct Comando
{
    Comando(const char *parola, std::function<void(const Parametri &)> funzione)
        : parola(parola), esegui(std::move(funzione))
    { }
    Comando(const char *parola, std::function<void()> funzione)
        : parola(parola), esegui([funzione = std::move(funzione)](const Parametri &) { funzione(); })
    { }

    QLatin1StringView parola;
    std::function<void(const Parametri &)> esegui;
};

constexpr auto mostra = &TestCatalogo::mostra;
constexpr Chiave NASCOSTO = u"***";

/// What was switched on to look into one company's trouble must not keep the next one's orders or pictures away.
struct InterruttoriConsole : MemoriaAccount
{
    InterruttoriConsole() : MemoriaAccount(Durata::account()) { }
    void svuota() override
    {
        GestoreServer::isDebug = false;
        GestoreSync::isSaltaImmagini = false;
        FornitoreInvioMailFTP::setSaltaFTP(false);
    }
} s_interruttoriConsole;

QWindow &getFinestraConsole()
{
    return TestCatalogo::getInstance().getStage();
}

// Settings
std::function<void()> inverti(Chiave chiave)
{
    return [chiave] { Preferenze::setPreferenzaBoolean(chiave, !Preferenze::getPreferenzaBoolean(chiave)); };
}

std::function<void()> imposta(Chiave chiave, bool valore)
{
    return [=] { Preferenze::setPreferenzaBoolean(chiave, valore); };
}

std::function<void()> imposta(bool &campo, bool valore)
{
    return [&campo, valore] { campo = valore; };
}

void mostraPreferenza(const QString &chiave, bool isGlobale)
{
    const QString valore =
        isGlobale ? Preferenze::getPreferenzaGlobale(chiave) : Preferenze::getPreferenzaString(chiave);
    // The copy of a login under way holds the company's file, passwords and all.
    const bool isSegreto = Segreti::isSegreta(chiave) || chiave == D::LOGIN_COPIA;
    mostra(isSegreto && !valore.isEmpty() ? NASCOSTO : valore);
}

void eseguiPreferenza(const QString &testo, bool isGlobale)
{
    if (testo.isEmpty())
        return;
    const qsizetype uguale = testo.indexOf(u'=');
    if (uguale < 1)
        return mostraPreferenza(testo, isGlobale);
    const QString chiave = testo.left(uguale);
    (isGlobale ? Preferenze::setPreferenzaGlobale : Preferenze::setPreferenzaString)(chiave, testo.mid(uguale + 1));
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
    mostra(u"Preferenza %1 impostata"_s.arg(chiave));
}

void tornaAlPrimoAccount()
{
    GestoreAccount::cambiaAccount(Account::getFromString({}));
    ZelvoTheme::getInstance().ricarica();
}

// The database
void eseguiSQL(const Parametri &parametri)
{
    constexpr int VALORI_MOSTRATI = 20;
    const QString sql = parametri.getTesto().trimmed();
    if (sql.isEmpty())
        return;
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    try {
        if (sql.section(u' ', 0, 0).toLower() == "select"_L1)
            mostra(resolver.getValoriCampoQuery(sql).mid(0, VALORI_MOSTRATI).join("\r\n"_L1));
        else
            mostra(u"Result: %1"_s.arg(resolver.eseguiQueryUpdate(sql)));
    } catch (const Errore &errore) {
        mostra(errore.messaggio());
    }
}

void riparaCoerenza()
{
    const ControlloCoerenza::Riparazione esito = ControlloCoerenza::ripara();
    mostra(u"Trovati %1 problemi, risolti %2"_s.arg(esito.trovati).arg(esito.risolti));
}

void togliAnno2016()
{
    ResolverCatalogo::getInstance().eseguiQueryUpdate(
        u"UPDATE ordini SET numeroordine = CAST(SUBSTR(numeroordine, 5) AS INTEGER) WHERE numeroordine LIKE '20160%'"_s);
}

void provaCorrelati()
{
    if (const std::shared_ptr<ImageDescriptor> prima = GestoreCategorie::getImageDescriptor()->at(0))
        prima->getCorrelati();
}

void provaScambioCategorie()
{
    for (const auto &primo : ResolverCatalogo::getInstance().getLista<Articolo>(u"SELECT * FROM articoli LIMIT 1"_s))
        GestoreCategorie::scambiaCategorie({u"3=4"_s, u"2=3"_s, u"1=2"_s, u"4=1"_s}, primo->getCategorieEsterne());
}

void seguiArticolo(const Parametri &parametri)
{
    Preferenze::setPreferenzaBoolean(D::DEBUG_ARTICOLO, true);
    FornitoreOggettiIncrementale::setDebug(parametri.value(0));
}

// The device
void invertiSchermoIntero()
{
    QWindow &finestra = getFinestraConsole();
    finestra.setVisibility(finestra.visibility() == QWindow::FullScreen ? QWindow::Windowed : QWindow::FullScreen);
}

void registraPush()
{
    if (!PreferenzeStatiche::tokenPush.isEmpty())
        return mostra(u"Token già presente: %1"_s.arg(NASCOSTO));
    GestoreNotifichePush::getInstance()->inizializza(
        [](const QString &) { mostra(u"Token ricevuto: %1"_s.arg(NASCOSTO)); },
        [](const QString &errore) { mostra("Errore: "_L1 + errore); });
}

void iscriviTopic(const Parametri &parametri)
{
    const QString topic = parametri.value(0);
    GestoreNotifichePush::getInstance()->iscriviTopic(
        topic, [topic] { mostra(u"Iscrizione topic %1 completata"_s.arg(topic)); });
}

const QList<Comando> &getComandi()
{
    using P = const Parametri &;
    static const QList<Comando> COMANDI{
        {"abb", inverti(D::PDF_ABBIGLIAMENTO)},
        {"account0", &tornaAlPrimoAccount},
        {"aggiuntive", inverti(D::SEDI_ABILITATE)},
        {"anteprime0", &DiagnosiConsole::eliminaAnteprime},
        {"archivio", &DiagnosiConsole::mostraArchivio},
        {"backup", [] { GestoreBackupHTTP().eseguiBackup(); }},
        {"barcode", &DiagnosiConsole::provaBarcode},
        {"bloccaimp", imposta(D::BLOCCA_IMPOSTAZIONI, true)},
        {"bloccalis", imposta(PreferenzeStatiche::isListiniAbilitati, false)},
        {"coerenza", &riparaCoerenza},
        {"collaudo", [] { Collaudo::collaudo(TestCatalogo::getListener()); }},
        {"correlati", &provaCorrelati},
        {"creaarticoli",
         [](P p) { DatiDiProva::creaArticoli(p.getNumero(0, 10), p.getNumero(1, 3), p.getNumero(2, 3)); }},
        {"creaordini", [](P p) { DatiDiProva::creaOrdini(p.getNumero(0, 10), p.getNumero(1, 10)); }},
        {"cry", [](P p) { p.size() == 2 || p.size() == 3 ? void() : mostra(u"Uso: cry <stringa> <chiave>"_s); }},
        {"debug", imposta(GestoreServer::isDebug, true)},
        {"debugarticolo", &seguiArticolo},
        {"decrypt", &DiagnosiConsole::provaCifratura},
        {"display", &DiagnosiConsole::mostraDisplay},
        {"ecc", [] { throw Errore(u"Eccezione non gestita"_s); }},
        {"encrypt", &DiagnosiConsole::provaCifratura},
        {"fix2016", &togliAnno2016},
        {"foto", inverti(D::PDF_IMMAGINI_PRODOTTI)},
        {"full", &invertiSchermoIntero},
        {"geo", [] { Geolocalizzazione::getCoordinateAttuali(TestCatalogo::getListener()); }},
        {"get", [](P p) { mostraPreferenza(p.getTesto(), false); }},
        {"immagine", [](P p) { ManutenzioneDB::scaricaImmaginiArticolo(p.value(0), TestCatalogo::getListener()); }},
        {"info", [] { mostra(Properties::getInstance()->getPiattaforma()); }},
        {"mappa", &PopupMappaProva::apri},
        {"mappaweb",
         [] { StackScreenNavigatorCatalogo::getInstance().getActiveView()->dispatchEvent(u"goMappaWeb"_s); }},
        {"memoria", &DiagnosiConsole::mostraArchivio},
        {"nativewindow", [] { mostra(QDebug::toString(&getFinestraConsole())); }},
        {"nativewindow2", [] { getFinestraConsole().setHeight(900); }},
        {"notificalocale",
         [] { GestoreNotificheLocali::creaNotifica(u"Prova"_s, {}, QDateTime::currentMSecsSinceEpoch() + 2000); }},
        {"os", [] { mostra(Properties::testoSistema()); }},
        {"pattern", &DiagnosiConsole::eliminaPattern},
        {"pdf", &DiagnosiConsole::provaPDF},
        {"pref", [](P p) { eseguiPreferenza(p.getTesto(), false); }},
        {"preffile", &GestoreBackupHTTP::rimpiazzaImpostazioni},
        {"prefg", [](P p) { eseguiPreferenza(p.getTesto(), true); }},
        {"print", &DiagnosiConsole::provaStampa},
        {"printurl", [] { FunzioniNative::inviaRichiesta(u"velmora://print/BASE64APP"_s); }},
        {"province", [] { Provincia::getLista(); }},
        {"push", &registraPush},
        {"runtime",
         [] {
             mostra(u"%1/%2"_s.arg(QLatin1StringView(qVersion()), QString::fromLatin1(qVersion()).section(u'.', 2)));
         }},
        {"saltaftp", [] { FornitoreInvioMailFTP::setSaltaFTP(true); }},
        {"saltaimmagini", imposta(GestoreSync::isSaltaImmagini, true)},
        {"sbloccaimp", imposta(D::BLOCCA_IMPOSTAZIONI, false)},
        {"sbloccalis", imposta(PreferenzeStatiche::isListiniAbilitati, true)},
        {"scambia", &provaScambioCategorie},
        {"sconti", &HelperSconto::test},
        {"screen", [] { TestCatalogo::getInstance().abilitaScreenshotDaTastiera(); }},
        {"screeninfo",
         [] { mostra(u"w %1, h %2"_s.arg(getFinestraConsole().width()).arg(getFinestraConsole().height())); }},
        {"sino", [] { PopupSiNo::apriPopupSiNo(u"Ciao"_s, [](bool) {}); }},
        {"sql", &eseguiSQL},
        {"stat", imposta(D::STATISTICHE_ATTIVE, true)},
        {"stati", [] { Ordini::getStatiPossibili(); }},
        {"temi", imposta(D::TEMI_ABILITA, true)},
        {"testexcel2007", imposta(D::EXCEL_2007, true)},
        {"testzip", &DiagnosiConsole::provaZip},
        {"timeout", [] { mostra(QString::number(HelperURL::getAttesa())); }},
        {"topic", &iscriviTopic},
        {"url", [](P p) { FunzioniNative::inviaRichiesta(p.getTesto()); }},
        {"urlencode2", [] { mostra(HelperString::urlEncode2(u"Caffè & più\nperché"_s)); }},
        {"work", [] { OperazioneAsincronaWorkers().esegui(); }},
    };
    return COMANDI;
}
} // namespace

void TestCatalogo::setDati(const QString &testo)
{
    Parametri parametri{testo.split(u' ')};
    const QString parola = parametri.takeFirst();
    for (const Comando &comando : getComandi()) {
        if (comando.parola == parola)
            comando.esegui(parametri);
    }
}
