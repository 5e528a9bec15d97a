/*
 * Plays one case against the test servers. The constructor publishes a small valid catalogue, and
 * the caller then runs one of the methods listed by getGeneri. Such a method logs in, mostly lets
 * the application reach a valid state, and then spoils either the servers' replies through guasta
 * or the data that it hands over itself, before it has the application download, work and send.
 * All draws come from the seed. The destructor waits for running transfers and clears accounts and
 * servers, so that the next case starts from nothing.
 */
#include "Partita.h"

#include "Esempio.h"
#include "IndirizziProva.h"
#include "ServizioEsempio.h"
#include "Vocabolario.h"
#include "backup/DriveProva.h"
#include "backup/GestoreBackupDrive.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/file/FileId.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/GestoreAccount.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/clienti/GestoreAllegati.h"
#include "control/clienti/ImportazioneCliente.h"
#include "control/immagini/ResizeWorker.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/GestoreStorico.h"
#include "control/ordini/GestoreTracking.h"
#include "control/ordini/Ordini.h"
#include "control/ordini/RichiesteDisponibilita.h"
#include "export/formati/FileOrdine.h"
#include "export/formati/FornitoreFileXML.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QBuffer>
#include <QDateTime>
#include <QDir>
#include <QTest>

#include <pugixml.hpp>

#include <sstream>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
const QString CHIAVE_AGENTE = u"c79ec7047f39104c8372382cb20f84c0"_s;
const QString CATALOGO = u"catalogo-agenti.xml"_s;
// The same string is the suffix of the customers' files in incrementale.
const QString CLIENTI = "catalogo"_L1 + CHIAVE_AGENTE + ".xml"_L1;

// Parts of a regular expression that accedi appends to its filter. The dot lets any key through
// and stands three times, so a case without a topic is frequent. The list is split at spaces, so
// none may occur in an entry.
const QStringList TEMI =
    u". . . SCONT SCONT LISTIN VARIANT OMAGG (CONFEZ|STEP|MULTIPL|QUANTITA) PROVVIG CATEGORI CORRELAT "
    "DISPONIB (GRUPPO|PACCHETT) PDF ORDINE_ SPEDIZ CLIENT ARTICOLI_"_s.split(u' ');

/// The customer firm's files.
constexpr std::pair<const char *, const char *> FILE_DI_TESTO[] = {
    {"articoli.csv", "UO001|Polo|PZ|Uomo|Polo||<b>Cotone</b>|30|22|polo-blu.jpg|||||1|900|||||1||800||x|1,5|2|AC009\n"
                     "AC009|Zaino|PZ|Accessori|||Tela|8|22|foto/zaino.jpg|||||2|900|||||2|Nuovi|801|||0|0|UO001\n"
                     "CA001|Cuscino|PZ|Casa|Letto|Lino||0|10||||||4||||||3||802||||\n"},
    {"listini.csv", "UO001|NEGOZI|16,5\nUO001|CATENE|15\nAC009|NEGOZI|40\nCA001|NEGOZI|9,8\n"},
    {"codiciaggiuntivi.csv", "UO001|811|||S|Blu|4\nUO001|812|||M|Blu|0\nAC009|813\n"},
    {"clienti.csv",
     "C001|Aurora|Via Farini 18|40124|Bologna|BO|051|90079190378|10+5|RB60|NEGOZI|8000|300|A01|a@b.example|X\n"
     "C002|Borgo|Via Po 1|10100|Torino|TO|011|90079190379|5|RB30|CATENE|0|0|A01||\n"},
    {"sospesi.csv", "C001||20260105|20260305|1655,4|100|Fattura 409\nC002||20260205|20260405|70|0|Fattura 410\n"},
    {"offerte.csv", "|20200101|20991231||UO001|12|0|C001|||1|100\n|20200101|20991231||AC009|0|15|0|||10|0\n"},
    {"provvigioni-A01.csv",
     "C001||05/01/2026|120||Fattura 409|1|0|1500|1830|A01\nC002||05/02/2026|7||410|0|0|70|85|\n"},
    {"agenti.csv", "mario|#|NEGOZI|A|A01|A02|Mario Venturi\nanna|#||T|A02||Anna\n"},
};

template<class T>
T getDati(const std::any &esito)
{
    // The pointer form of any_cast gives null for an empty result or another type instead of
    // throwing. A failed operation thus yields an empty list or a null image, and the callers
    // simply have nothing to do.
    const T *dati = std::any_cast<T>(&esito);
    return dati ? *dati : T();
}

// Read from the database at each call. Without orders it gives a new, empty one, so the callers
// may dereference the result without a test.
std::shared_ptr<Ordine> getPrimoOrdine()
{
    return ResolverGenerico::getInstance()
        .getLista<Ordine>(u"SELECT * FROM ordini"_s)
        .value(0, std::make_shared<Ordine>());
}
} // namespace

std::span<const Partita::Genere> Partita::getGeneri()
{
    // The main loop takes the entry at seed modulo the number of entries, here 17: seed 20 plays
    // entry 3, the firm's text files. Adding, removing or moving an entry therefore changes what
    // the known seeds play. The array is static because the span returned only points to it.
    static constexpr Genere GENERI[] = {
        {"whole files", &Partita::fileInteri},
        {"side files, statistics and states", &Partita::fileAccessori},
        {"incremental files", &Partita::incrementale},
        {"the firm's text files", &Partita::fileDiTesto},
        {"settings", &Partita::impostazioni},
        {"login", &Partita::accesso},
        {"replies to a sending", &Partita::invio},
        {"history", &Partita::storico},
        {"attachments and a customer's data", &Partita::allegati},
        {"backup", &Partita::backup},
        {"cloud drive", &Partita::drive},
        {"crash copy", &Partita::copia},
        {"templates", &Partita::modelli},
        {"pictures", &Partita::immagini},
        // Where there is most to get wrong, a second time
        {"whole files", &Partita::fileInteri},
        {"settings", &Partita::impostazioni},
        {"templates", &Partita::modelli},
    };
    return GENERI;
}

Partita::Partita(quint32 seme, const Banco &banco)
    : m_seme(seme), m_banco(banco), m_servizio(banco.servizio), m_caso(seme)
{
    // Both files are cut down from the example folder anew, so what an earlier case published
    // under these names is replaced.
    m_servizio.setFile(CATALOGO, getRidotto(CATALOGO, {"UO001", "UO002", "DO001", "AC001", "AC009", "CA001"}));
    m_servizio.setFile(CLIENTI, getRidotto(CLIENTI, {"C001", "C003", "C004"}));
}

Partita::~Partita()
{
    Ordini::setOrdine(nullptr);
    // The accounts may go only when no transfer works on them any more. After three minutes the
    // run is aborted, which also reports a transfer that hangs.
    if (!QTest::qWaitFor([] { return !TrasferimentoInCorso::isAttivo(); }, 180'000))
        qFatal("A transfer never ends");
    // The pattern matches only an empty path, so the servers answer unspoilt again.
    guasta(u"^$"_s);
    for (const Account &account : GestoreAccount::getLoginEsistenti())
        GestoreAccount::eliminaAccount(account);
    // The servers outlive the case, so what it set or left in them would otherwise show up in the
    // next one.
    m_servizio.impostazioniRemote.clear();
    m_servizio.statiOrdini.clear();
    m_servizio.richieste.clear();
    m_banco.drive.richieste.clear();
    m_banco.drive.file.clear();
    m_banco.browser.aperti.clear();
    HelperFile::eliminaCartella(m_servizio.getCartellaRicevuti());
}

/// A few records: then most mutations meet one that is used.
QByteArray Partita::getRidotto(const QString &nome, const QList<QByteArray> &codici) const
{
    pugi::xml_document xml;
    xml.load_file(qPrintable(Esempio::getCartella() + u'/' + nome));
    // The node set is complete before the loop starts, so records can be removed while it is
    // walked. Only xar and xs right below the root are thinned out, the rest of the file stays.
    for (const pugi::xpath_node &record : xml.select_nodes("/*/xar | /*/xs")) {
        if (!codici.contains(record.node().child_value("cod")))
            xml.document_element().remove_child(record.node());
    }
    std::ostringstream testo;
    xml.print(testo, "", pugi::format_raw);
    return QByteArray::fromStdString(testo.str());
}

void Partita::guasta(const QString &percorsi, int unaSu)
{
    for (ServerProva *server : std::initializer_list<ServerProva *>{&m_servizio, &m_banco.drive}) {
        // Each server gets a handler of its own, which takes the place of the one before: a later
        // call ends the damage of an earlier one. The lambda is mutable because its counters of
        // requests per path live on between the requests.
        server->setPortiere([=, seme = m_seme, scelti = QRegularExpression(percorsi),
                             volte = QHash<QString, uint>()](const ServerProva::Richiesta &richiesta) mutable {
            ServerProva::Risposta risposta = server->getRisposta(richiesta);
            // Each reply has chances of its own, whatever the order of the requests.
            Mutatore caso(seme * 1000 + qChecksum(richiesta.percorso.toUtf8()) + ++volte[richiesta.percorso]);
            // Error replies are left alone. The draw comes last and only for matching paths.
            if (risposta.stato == 200 && richiesta.percorso.contains(scelti) && caso.unaSu(unaSu))
                risposta.corpo = caso.muta(risposta.corpo);
            return risposta;
        });
    }
}

void Partita::accedi(QMap<QString, QString> voci, const QString &utente)
{
    // Assigned and not added to, so the settings of an earlier login in the same case are gone.
    m_servizio.impostazioniLogin = {{u"IMMAGINI_DOWNLOAD_AGENTI"_s, u"0"_s},
                                    {u"DIMENSIONE_PREFISSATA"_s, u"1"_s},
                                    {u"LOGIN_TIMEOUT"_s, u"100000"_s}};
    for (int temi = m_caso.sotto(6); temi > 0; --temi) { // other features, several of one topic
        // The lookahead rejects a key with one of the four words anywhere in it, so that the
        // random features leave the login and the sync alone.
        const QString filtro = "^(?!.*(LOGIN|AGENTE|SYNC|CIFRA)).*"_L1 + m_caso.uno(TEMI);
        // Only the keys are used here, their random values are dropped. A switch is always turned
        // on, another setting once in three.
        for (const QString &chiave : m_caso.getImpostazioni(20, filtro).keys())
            if (Vocabolario::get().interruttori.contains(chiave) || m_caso.unaSu(3))
                m_servizio.impostazioniLogin.insert(chiave, u"1"_s);
    }
    // Inserted last, so what a case asks for wins over the defaults and the random features.
    m_servizio.impostazioniLogin.insert(voci);
    Uso::attendi([&](const ProgressListenerPtr &esito) {
        GestoreAccount::nuovoAccount(utente.isEmpty() ? ServizioEsempio::LOGIN : utente, ServizioEsempio::PASSWORD,
                                     esito);
    });
}

// Leaves a logged-in account with a downloaded catalogue and an order of its own, but no current
// order. Most cases call it before guasta, so that the damage meets data that was good.
// getPrimoOrdine then finds that order.
void Partita::prepara(const QMap<QString, QString> &voci)
{
    accedi(voci);
    Uso::scarica();
    Uso::salva(m_uso.ordina());
    Ordini::setOrdine(nullptr);
}

void Partita::fileInteri()
{
    // Half of the cases update good data with spoilt files, the others have them as their first
    // download. Of these one in four logs in as another user, as an empty name stands for the
    // usual one.
    m_caso.unaSu(2) ? prepara() : accedi({}, m_caso.unaSu(4) ? u"aurora@tessaluna"_s : QString());
    guasta(u"/(catalogo|cliente)[^/]*xml$"_s);
    Uso::scarica();
    m_uso.lavora();
    Uso::invia();
}

void Partita::fileAccessori()
{
    prepara({{D::ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE, u"1"_s}, {D::ORDINI_ELIMINAZIONE_REMOTA, u"1"_s}});
    // The order goes out before the states are published, since these speak of an order that was
    // sent.
    Uso::invia();
    m_servizio.impostazioniRemote = {{u"NomeDitta"_s, u"Tessaluna"_s}, {u"CATEGORIE_ABILITATE"_s, u"2"_s}};
    // The state carries the number and the date of the order just saved, so that it can be matched
    // to it and the spoilt fields get used.
    m_servizio.statiOrdini = u"<xor><num>%1</num><ser>A01</ser><tip>OR</tip><dat>%2</dat><st2>E</st2><tra>1Z9</tra>"
                             "<stt>Partito</stt></xor>"_s.arg(getPrimoOrdine()->getNumeroOrdine())
                                 .arg(getPrimoOrdine()->getData())
                                 .toUtf8();
    guasta(u"/(prov|stats_|sconti|paym|sped|categories)[^/]*xml$|/catalogo/|/size/"_s);
    Uso::scarica();
    // The address is built from what the state has left in the order, which may be spoilt or
    // missing.
    Uso::prova([] { GestoreTracking::getUrl(getPrimoOrdine()->getStato3(D::ORDINE_STATO3_TRACKING)); });
    m_uso.lavora();
}

void Partita::incrementale()
{
    // The fields are the record type, the suffix of the file names, a valid file to start from and
    // the changes to add to it.
    const std::tuple<QString, QString, QByteArray, QByteArray> tipi[] = {
        {u"xar"_s, u"-agenti"_s, *m_servizio.getFile(CATALOGO), "<xel><c>UO002</c><t>xar</t></xel>"},
        {u"xs"_s, CHIAVE_AGENTE, *m_servizio.getFile(CLIENTI), "<xel><c>C003</c><t>xs</t></xel>"},
        {u"xst"_s, u"-agenti"_s, "<r></r>",
         "<xst><art>UO001</art><qta>5</qta></xst><xst><art>AC009</art><qta>1</qta></xst>"}};
    const auto pubblica = [&](bool isAggiornamento) {
        // The copy is deliberate: the XML is changed below, and the second publication must start
        // again from the clean text.
        for (auto [tipo, suffisso, xml, modifiche] : tipi) {
            const QString inizio = u"catalog_%1_%2_"_s.arg(tipo, suffisso);
            // replace is used because arg would read %11 as placeholder eleven, the number
            // following directly on the %1.
            const QString indice =
                isAggiornamento ? u"%11000.xml\n%11001.xml"_s.replace("%1"_L1, inizio) : inizio + "1000.xml"_L1;
            // Inserted before the last closing tag, so it lands within the root: <r></r> becomes
            // <r><type>xst</type><last>1</last> and so on up to </r>.
            xml.insert(xml.lastIndexOf("</"),
                       QByteArray("<type>" + tipo.toLatin1() + "</type><last>1</last>" + modifiche));
            m_servizio.setFile(inizio + "index.txt"_L1, indice.toUtf8());
            // The three files have the same content in both publications. Only the index differs:
            // at first it names 1000, then 1000 and 1001.
            for (const QString &numero : {u"0"_s, u"1000"_s, u"1001"_s})
                m_servizio.setFile(inizio + numero + ".xml"_L1, xml);
        }
    };
    // The first publication must precede the login, so that prepara can download a valid state.
    // The second one is what the spoilt download finds.
    pubblica(false);
    const QMap<QString, QString> voci{{D::FORNITORE_OGGETTI, D::FORNITORE_OGGETTI_INCREMENTALE}};
    m_caso.unaSu(2) ? prepara(voci) : accedi(voci);
    pubblica(true);
    guasta(m_caso.unaSu(4) ? u"/catalog_"_s : u"/catalog_.*xml"_s);
    Uso::scarica();
    m_uso.lavora();
}

void Partita::fileDiTesto()
{
    // The agents' file holds the MD5 of the password in hexadecimal where the table has a #.
    // Without this the valid lines would not fit the password that accedi uses.
    const QByteArray impronta = QCryptographicHash::hash(ServizioEsempio::PASSWORD.toUtf8(), QCryptographicHash::Md5);
    for (const auto &[nome, righe] : FILE_DI_TESTO)
        m_servizio.setFile(QLatin1StringView(nome), QByteArray(righe).replace('#', impronta.toHex()));
    QMap<QString, QString> voci{{D::FORNITORE_OGGETTI, D::FORNITORE_OGGETTI_RAVIK}, {u"RAVIK_DOWNLOAD_HTTP"_s, u"1"_s}};
    // In one case of three the login goes through the text file as well, and then the damage must
    // be set before the account is made.
    if (m_caso.unaSu(3)) {
        voci.insert(D::FORNITORE_LOGIN_MULTI2, D::FORNITORE_LOGIN_RAVIK);
        guasta(u"agenti.csv"_s);
    }
    m_caso.unaSu(2) ? prepara(voci) : accedi(voci);
    // From here on it covers all the text files, after a login that has met at most a spoilt
    // agents.csv.
    guasta(u"csv$"_s);
    Uso::scarica();
    m_uso.lavora();
}

void Partita::impostazioni()
{
    // Either the settings change under an account that already has data, or up to 99 strange ones
    // are there from the login on.
    if (m_caso.unaSu(2))
        prepara();
    else
        accedi(m_caso.getImpostazioni(m_caso.sotto(100)));
    m_servizio.impostazioniRemote = m_caso.getImpostazioni(20 + m_caso.sotto(300));
    // The names of the numeric settings are joined into one alternation, so up to 79 more draws
    // fall on them. On a key drawn twice this second batch wins.
    m_servizio.impostazioniRemote.insert(
        m_caso.getImpostazioni(m_caso.sotto(80), Vocabolario::get().numeri.join(u'|')));
    Uso::scarica();
    m_uso.lavora();
    Uso::invia();
}

void Partita::accesso()
{
    if (m_caso.unaSu(2))
        prepara();
    // Set after prepara, so half of the cases already have a good account when the login goes
    // wrong. Every second matching reply is spoilt, as a login makes few requests.
    guasta(u"auth|/server/|wellknown"_s, 2);
    accedi({}, m_caso.uno(QStringList{ServizioEsempio::LOGIN, u"titolare@tessaluna"_s, u"aurora@tessaluna"_s}));
    Uso::scarica();
    m_uso.lavora();
}

void Partita::invio()
{
    const QString giacenze = u"/giacenze"_s;
    // The address goes into the settings before the login, and the reply behind it is set only
    // afterwards, before the first order asks for it.
    prepara({{D::DISPONIBILITA_TEMPO_REALE_URL, m_servizio.url(giacenze)}, {u"INCASSI_ABILITATI"_s, u"1"_s}});
    m_servizio.setRisposta(giacenze, {"UO001\t5\r\nAC009\t7\r\n"});
    m_servizio.setRisposta(u"/catalogo/disponibilita/"_s,
                           {R"({"ok":0,"miss":[{"a":"UO001","r":5,"q":"2","o":[1,"2"]}]})"});
    guasta(u"send|disponibilita|giacenze"_s);
    // The damage depends on how often a path was asked for, so four rounds bring four different
    // chances for the same replies.
    for (int i = 0; i < 4; ++i) {
        Uso::salva(m_uso.ordina());
        Uso::attendi(&RichiesteDisponibilita::aggiornaDisponibilita);
        Uso::attendi(&RichiesteDisponibilita::controllaDisponibilita);
        // The order just checked is let go, so that the receipt and the sending work from the
        // database.
        Ordini::setOrdine(nullptr);
        Visita incasso;
        // The receipt is tied to the customer of a saved order. Without one the empty order's id
        // is used.
        incasso.setIdSoggetto(getPrimoOrdine()->getIdCliente());
        incasso.setDataEffettiva(QDateTime::currentMSecsSinceEpoch());
        incasso.setAcconto(50);
        Uso::prova([&] { incasso.salva(); });
        Uso::invia();
    }
}

void Partita::storico()
{
    prepara();
    const QString percorso = u"/sendhttp/store_get.php"_s;
    QByteArray voci;
    Uso::prova([&] {
        pugi::xml_document xml;
        std::ostringstream testo;
        getPrimoOrdine()->toXMLCompleto(xml).print(testo, "", pugi::format_raw);
        for (int i = 1; i <= 5; ++i) {
            // Each document is spoilt before it is encrypted. Damage to the encrypted text would
            // mostly end at the decryption and never reach the code that reads the order.
            const QString documento = QString::fromUtf8(m_caso.muta(QByteArray::fromStdString(testo.str())));
            voci += "<xor><id>" + QByteArray::number(i) + "</id><dat>20260305</dat><num>7/A01/OR</num><cor>"
                    + FornitoreInvioHTTP2::getStringaCifrata(documento).toLatin1() + "</cor></xor>";
        }
    });
    m_servizio.setRisposta(percorso, {"<documenti>" + voci + "</documenti>"});
    GestoreStorico gestore;
    gestore.inizializza(Esito());
    // The first round gives only the spoilt documents in a correct envelope, the second spoils the
    // envelope too.
    for (const bool isGuasto : {false, true}) {
        guasta(isGuasto ? percorso : u"^$"_s);
        Uso::attendi([&](const auto &esito) { gestore.getListaDocumenti(esito); });
        Uso::attendi([&](const auto &esito) { gestore.getDocumenti(u"1"_s, esito, m_caso.unaSu(2)); });
    }
    m_uso.sfoglia();
    // What the history has brought into the database is printed and copied like an order of one's
    // own, for three orders at most.
    for (const auto &ordine : ResolverGenerico::getInstance().getLista<Ordine>(u"SELECT * FROM ordini LIMIT 3"_s)) {
        m_uso.stampa(ordine);
        Uso::prova([&] { Uso::salva(Ordini::getDuplicaOrdine(*ordine)); });
    }
}

void Partita::allegati()
{
    accedi({{D::CLIENTI_IMPORTA_WEB_URL, m_servizio.url(u"/impresa"_s)}});
    m_servizio.setRisposta(u"/impresa"_s, {R"({"city":"Bologna","fullName":"Aurora","street":"Farini","streetNumber":18,
        "zipCode":40124,"contacts":[{"emailaddress":"a@b.example","phonenumber":"1","typology":{"description":"PHONE"}}]})"});
    guasta(u"allegati|impresa"_s, 2);
    for (int i = 0; i < 10; ++i) {
        // A new object in each round, so that what a spoilt import wrote into it is not carried
        // over. It must live until attendi returns, since the requests get its bare pointer.
        const auto cliente = std::make_shared<Soggetto>();
        cliente->setCodice(u"C001"_s);
        Uso::attendi([&](const auto &esito) { GestoreAllegati::getGruppiAsincrono(cliente.get(), esito); });
        const std::any lista = Uso::attendi([&](const auto &esito) {
            GestoreAllegati::getAllegatiClienteAsincrono(cliente.get(), u"Contratti"_s, esito);
        });
        // A failed request leaves an empty list here, and nothing is downloaded.
        for (const auto &allegato : getDati<GestoreAllegati::Lista>(lista))
            Uso::attendi([&](const auto &esito) { GestoreAllegati::downloadAllegato(allegato, esito); });
        Uso::attendi([&](const auto &esito) { ImportazioneCliente::importaWeb(u"1"_s, cliente, esito); });
        // Saving shows whether the database takes what the import has filled in.
        Uso::prova([&] { cliente->salva(); });
    }
}

void Partita::backup()
{
    prepara();
    const auto gestore = std::make_shared<GestoreBackupHTTP>();
    guasta(u"/backup/"_s);
    // The comma keeps the order within one lambda: the listener has to be in place before the
    // operation starts.
    Uso::attendi([&](const auto &esito) { gestore->setListener(esito), gestore->eseguiBackup(); });
    // The copy is known by the folder that the server has received. If none arrived the name is
    // empty, and the restores are tried all the same.
    const QString id =
        QDir(m_servizio.getCartellaRicevuti() + "/backup"_L1).entryList(QDir::Dirs | QDir::NoDotAndDotDot).value(0);
    for (int i = 0; i < 3; ++i) {
        // The first restore has all its replies spoilt, the second one in two, the third one in
        // three, so the later ones get further.
        guasta(u"/backup/"_s, 1 + i);
        Uso::attendi([&](const auto &esito) { gestore->setListener(esito), gestore->eseguiRestore(u"0"_s); },
                     {id, true});
        m_uso.sfoglia();
    }
    m_uso.lavora();
}

void Partita::drive()
{
    accedi();
    // Emptied, so that what an earlier case stored there doesn't take part in this login.
    ArchivioLocale::apri(u"DRIVE"_s)->svuota();
    const auto gestore = GestoreBackupDrive::perAccount();
    // During the consent only the token replies are spoilt, otherwise few cases would get as far
    // as a backup.
    guasta(u"/token"_s, 4);
    const std::any entrato = Uso::attendi([&](const ProgressListenerPtr &esito) {
        gestore->setListener(esito);
        gestore->inizializza();
        // The test browser only records the address that it was to open, and the test drive gives
        // the consent for it. The list was cleared by the case before, so its first entry belongs
        // to this one.
        if (QTest::qWaitFor([this] { return !m_banco.browser.aperti.isEmpty(); }, 60'000))
            m_banco.drive.acconsenti(m_banco.browser.aperti.first());
    });
    // Without a successful login there is no result, and the loop is skipped.
    for (int i = 0; i < 5 && entrato.has_value(); ++i) {
        Uso::attendi([&](const auto &esito) { gestore->setListener(esito), gestore->eseguiBackup(); });
        // Set after the backup, so the first one still runs under the token pattern and each later
        // one under the damage of the round before. The chance falls from one in three to one in
        // seven.
        guasta(u"/drive/|/upload/drive|/contenuto/"_s, 3 + i);
        const std::any punti =
            Uso::attendi([&](const auto &esito) { gestore->setListener(esito), gestore->getListaFileRestore(); });
        // At most one restore point is taken, and none if the list is empty.
        for (const FileId &punto : getDati<QList<FileId>>(punti).mid(0, 1))
            Uso::attendi([&](const auto &esito) { gestore->setListener(esito), gestore->eseguiRestore(punto.getId()); },
                         {true});
    }
}

void Partita::copia()
{
    prepara();
    QByteArray valida;
    // The copy is made either from a saved order or from one still being worked on.
    Uso::prova([&] { valida = (m_caso.unaSu(2) ? getPrimoOrdine() : m_uso.ordina())->getTestoCopia().toUtf8(); });
    for (int i = 0; i < 4; ++i) {
        // Otherwise the order of the round before would still be the current one when the copy is
        // looked for.
        Ordini::setOrdine(nullptr);
        Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE, QString::fromUtf8(m_caso.muta(valida)));
        // A copy that was refused leaves nothing to save, and the next one is tried. An accepted
        // one has become the current order.
        if (!AntiCRASH::getOrdineTemporaneo())
            continue;
        Uso::salva(Ordini::getOrdine());
        m_uso.stampa(Ordini::getOrdine());
    }
    Ordini::setOrdine(nullptr);
    m_uso.sfoglia();
    Uso::invia();
}

void Partita::modelli()
{
    QMap<QString, QString> voci = m_caso.getImpostazioni(60, u"^DESCRIZIONE"_s);
    voci.insert(m_caso.getImpostazioni(m_caso.sotto(50), u"PDF|^Logo|EXCEL|_XML"_s));
    // One draw at most, since a single such key can already bring up to 11 columns.
    voci.insert(m_caso.getImpostazioni(m_caso.sotto(2), u"COLONNE$"_s));
    // Inserted last, so that the random settings can't turn away the template file or the line
    // that are to be tried.
    voci.insert({{D::FORNITORE_XML_PATTERN, u"modello.xml"_s},
                 {D::URL_PATTERN_XML, m_servizio.url(m_servizio.getCartella())},
                 {D::EXCEL_RIGA, m_caso.getModello() + u'|' + m_caso.getModello()}});
    QByteArray modello;
    // Each section has its name in a comment and two lines of templates, the second starting with
    // a known tag. xor and xri come twice.
    for (const QByteArray &sezione : "xor xs xsnew xsa xri xvi ximp xors xvis xor xri"_ba.split(' '))
        modello +=
            "\n<!-- " + sezione + " -->\n" + m_caso.getModello().toUtf8() + "\n[numr]" + m_caso.getModello().toUtf8();
    // The text begins with a line break and not with <, so muta spoils its lines or bytes and
    // leaves the tree routine out.
    m_servizio.setFile(u"modello.xml"_s, m_caso.muta(modello));
    prepara(voci);
    m_uso.lavora();
    // The file is written once directly, since the work before may not have come to this format.
    Uso::attendi([](const ProgressListenerPtr &esito) {
        FileOrdine::scrivi(getPrimoOrdine(),
                           {.cartella = QDir::homePath(), .fornitori = {std::make_shared<FornitoreFileXML>()}}, esito);
    });
    Uso::invia();
}

void Partita::immagini()
{
    // Shrunk once, so that the many figures made from it stay quick to encode.
    const QImage foto = QImage::fromData(*m_servizio.getFile(u"polo-blu.jpg"_s)).scaled(96, 96);
    const auto getFigura = [&] {
        QBuffer byte;
        // One figure in four is a single pixel or a strip 9,000 pixels long, for divisions by a
        // side and for scaling.
        const QSize misura = m_caso.unaSu(4) ? m_caso.uno(QList<QSize>{{1, 1}, {1, 9000}, {9000, 1}}) : foto.size();
        foto.scaled(misura)
            .convertToFormat(m_caso.uno(QList{QImage::Format_RGB32, QImage::Format_ARGB32, QImage::Format_Mono}))
            .save(&byte, m_caso.uno(QList{"jpg", "jpg", "png", "png", "bmp"}));
        // One in four stays valid, so that the odd sizes and formats also get past the decoder.
        return m_caso.unaSu(4) ? byte.data() : m_caso.muta(byte.data());
    };
    for (int i = 0; i < 10; ++i) {
        // The name ends in jpg whatever the format is, so name and content often disagree.
        const QString file = QDir::homePath() + "/figura.jpg"_L1;
        const QString anteprima = QDir::homePath() + "/anteprima.jpg"_L1;
        HelperFile::scriviByteSuFile(file, getFigura());
        const QImage letta =
            getDati<QImage>(Uso::attendi([&](const auto &esito) { HelperImmagini::loadBitmapData(file, esito); }));
        // Only what could be decoded is turned, scaled and encoded again.
        if (!letta.isNull())
            Uso::prova([&] {
                HelperImmagini::getByteJpeg(
                    HelperImmagini::ridimensionaBitmapData(HelperImmagini::rotateBitmapData(letta, 90), 100));
            });
        ResizeWorker lavoratore;
        Uso::attendi([&](const ProgressListenerPtr &esito) {
            // Connected before the job is added, or a quick reply could be missed. The connection
            // ends with the first reply and lets go of the listener that it holds.
            QObject::connect(
                &lavoratore, &ResizeWorker::risposta, &lavoratore, [esito] { esito->completato(); },
                Qt::SingleShotConnection);
            lavoratore.aggiungiImmagine({file, anteprima, true});
        });
    }

    // The company's own, from its folder to the documents
    m_servizio.setFile(u"condizioni.png"_s, getFigura());
    // Set before prepara, unlike in most cases, because the pictures come with the download made
    // there.
    guasta(u"jpg$"_s);
    // Here the pictures are downloaded, which accedi otherwise turns off, and the worker setting
    // is drawn as 0 or 1.
    prepara({{u"IMMAGINI_DOWNLOAD_AGENTI"_s, u"1"_s},
             {D::IMMAGINI_WORKER, QString::number(m_caso.sotto(2))},
             {D::PDF_IMMAGINI_PRODOTTI, u"1"_s},
             {D::ORDINE_SECONDA_FIRMA, u"1"_s}});
    const std::shared_ptr<Ordine> ordine = m_uso.ordina();
    // The signatures are pictures too, spoilt before they become Base64, so that the text stays
    // readable and the decoder gets the damage.
    ordine->setFirma1(QString::fromLatin1(getFigura().toBase64()));
    ordine->setFirma2(QString::fromLatin1(getFigura().toBase64()));
    Uso::salva(ordine);
    m_uso.stampa(ordine);
    m_uso.sfoglia();
}
