#include "database/ResolverGenerico.h"

#include "common/HelperDate.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/M.h"
#include "database/AggiornamentoGenerico.h"

#include <QDir>
#include <QFile>
#include <QRandomGenerator>

#include <filesystem>

using namespace Qt::StringLiterals;

namespace {
std::shared_ptr<ResolverGenerico> s_resolver;

/// NULL as the text that callers of value lists look for.
QString getTestoONull(const Riga &riga, int colonna)
{
    return riga.isNullo(colonna) ? u"null"_s : riga.getTesto(colonna);
}

/// A copy cut short leaves what was there.
bool copia(const QString &da, const QString &a)
{
    try {
        ScrittoreFile::copia(da, a);
        return true;
    } catch (const Errore &) {
        return false;
    }
}

/// What a killed run left half written stands in a journal beside the file, and would be undone in whatever file has
/// that name by then.
QString getGiornale(const QString &database)
{
    return database + "-journal"_L1;
}

/// Holds the database that is being replaced, until the new one has opened.
QString getFileInTransito(const QString &vecchio)
{
    return vecchio + u'2';
}

/// In one step, also over a file of that name.
void spostaFile(const QString &da, const QString &a)
{
    std::error_code errore;
    std::filesystem::rename(QFile(da).filesystemFileName(), QFile(a).filesystemFileName(), errore);
    if (errore)
        throw Errore(M::m(M::BACKUP_ERRORE_SPOSTAMENTO_DATABASE), errore.value());
}
} // namespace

ResolverGenerico::ResolverGenerico() = default;
ResolverGenerico::~ResolverGenerico() = default;

ResolverGenerico &ResolverGenerico::getInstance()
{
    if (!s_resolver)
        s_resolver = std::make_shared<ResolverGenerico>();
    return *s_resolver;
}

void ResolverGenerico::setInstance(std::shared_ptr<ResolverGenerico> istanza)
{
    s_resolver = std::move(istanza);
}

void ResolverGenerico::apriSeChiuso()
{
    if (!isInizializzato())
        inizializza();
}

void ResolverGenerico::inizializzaInterno(const QString &password)
{
    if (!password.isEmpty())
        throw Errore(u"I database cifrati non sono supportati"_s);
    chiudiDatabase();
    concludiSostituzione();
    if (!isDataBaseEsistente()) {
        try {
            getBundleIniziale();
        } catch (const std::exception &errore) {
            GestoreEccezioni::gestisciEccezioneNascosta(errore);
        }
    }
    apri();
}

void ResolverGenerico::apri()
{
    try {
        m_connessione = std::make_unique<Connessione>(getFileDatabase());
        m_connessione->esegui(u"PRAGMA page_size = 1024"_s);
        // The pages that a savepoint would restore: on disk they take longer than the saves themselves.
        m_connessione->esegui(u"PRAGMA temp_store = MEMORY"_s);
        m_connessione->setMemoria(Connessione::Memoria::Letture);
        m_transazioni = std::make_unique<Transazioni>(*m_connessione);
        controllaTabelle(*m_connessione);
        dopoAperturaDatabase();
    } catch (...) {
        chiudiDatabase();
        throw;
    }
}

void ResolverGenerico::chiudiDatabase()
{
    m_transazioni.reset();
    m_connessione.reset();
}

void ResolverGenerico::controllaTabelle(Connessione &connessione)
{
    if (connessione.isTabellaEsistente(DefinizioniCommon::TABELLAINFORMAZIONI))
        return;
    Transazioni::Punto punto(getTransazioni());
    connessione.creaTabella(DefinizioniCommon::TABELLAINFORMAZIONI, u"(versione BIGINT)"_s);
    registraVersione(connessione);
    punto.conferma();
}

void ResolverGenerico::registraVersione(Connessione &connessione)
{
    connessione.esegui(u"INSERT INTO informazioni (versione) VALUES (?)"_s,
                       {AggiornamentoGenerico::getInstance()->getUltimaVersione()});
}

void ResolverGenerico::dopoAperturaDatabase()
{
    AggiornamentoGenerico::getInstance()->applicaAggiornamenti();
}

void ResolverGenerico::getBundleIniziale()
{
    if (m_isIgnoraBundle || Preferenze::getPreferenzaBoolean(Definizioni::BUNDLECOPIATO))
        return;
    const QDir bundle(getCartellaApplicazione() + "/bundle"_L1);
    if (!bundle.exists())
        return;
    Preferenze::setPreferenzaBoolean(Definizioni::BUNDLECOPIATO, true);
    if (bundle.exists(getNomeDatabase())) {
        QFile::remove(getGiornale(getFileDatabase()));
        copia(bundle.filePath(getNomeDatabase()), getFileDatabase());
    }
    const QString &immagini = PreferenzeStaticheCommon::cartellaImmagini;
    if (immagini.isEmpty())
        return;
    for (const QString &nome : bundle.entryList(QDir::Files)) {
        const bool isAccessorio = nome.contains("jpg"_L1, Qt::CaseInsensitive)
                                  || HelperFile::getEstensione(nome).compare("xml"_L1, Qt::CaseInsensitive) == 0;
        const QString destinazione = immagini + u'/' + nome;
        if (isAccessorio && !QFile::exists(destinazione))
            copia(bundle.filePath(nome), destinazione);
    }
}

QString ResolverGenerico::getCartellaDatabase() const
{
    return HelperFile::getCartellaInterna();
}

QString ResolverGenerico::getCartellaApplicazione() const
{
    return HelperFile::getCartellaApp();
}

bool ResolverGenerico::isDataBaseEsistente() const
{
    return QFile::exists(getFileDatabase());
}

bool ResolverGenerico::isOldEsistente() const
{
    return QFile::exists(getFileOld());
}

bool ResolverGenerico::chiudiSenzaGiornale()
{
    chiudiDatabase();
    if (!isDataBaseEsistente() || !QFile::exists(getGiornale(getFileDatabase())))
        return true;
    // Who gets the right to write has undone what was half written, and nobody else is at it.
    return tenta([this] { Connessione(getFileDatabase()).esegui(u"BEGIN IMMEDIATE"_s); });
}

bool ResolverGenerico::creaFileOld()
{
    return chiudiSenzaGiornale() && copia(getFileDatabase(), getFileOld());
}

bool ResolverGenerico::ripristinaOld()
{
    if (!isOldEsistente())
        return false;
    const bool isIntero = chiudiSenzaGiornale();
    try {
        ScrittoreFile nuovo(getFileDatabase());
        nuovo.scriviFile(getFileOld());
        nuovo.consolida();
        // A journal that is still needed goes only with its file, and never meets the new one.
        const QString giornale = getGiornale(getFileDatabase());
        if ((!isIntero && !eliminaDatabase()) || (QFile::exists(giornale) && !QFile::remove(giornale)))
            return false;
        nuovo.conferma();
        return true;
    } catch (const Errore &) {
        return false;
    }
}

void ResolverGenerico::sostituisci(const QString &nuovo, const QString &vecchio)
{
    const QString database = getFileDatabase();
    const QString transito = getFileInTransito(vecchio);
    concludiSostituzione();
    chiudiSenzaGiornale();
    if (isDataBaseEsistente())
        spostaFile(database, transito);
    QFile::remove(getGiornale(database)); // of a file too damaged to take it back; it must never meet the new one
    try {
        spostaFile(nuovo, database);
        apri();
    } catch (const std::exception &) {
        if (isDataBaseEsistente())
            spostaFile(database, nuovo);
        concludiSostituzione();
        throw;
    }
    tenta([this] { concludiSostituzione(); });
}

void ResolverGenerico::concludiSostituzione()
{
    for (const QString &vecchio : getFileVecchi()) {
        if (const QString transito = getFileInTransito(vecchio); QFile::exists(transito))
            spostaFile(transito, isDataBaseEsistente() ? vecchio : getFileDatabase());
    }
}

bool ResolverGenerico::eliminaDatabase()
{
    chiudiDatabase();
    const bool isEliminato = QFile::remove(getFileDatabase());
    if (isEliminato)
        QFile::remove(getGiornale(getFileDatabase()));
    return isEliminato;
}

void ResolverGenerico::compact()
{
    if (m_connessione)
        m_connessione->esegui(u"VACUUM"_s);
}

bool ResolverGenerico::isPasswordValida(const QString &password)
{
    const auto contiene = [&](QChar da, QChar a) {
        return std::ranges::any_of(password, [=](QChar c) { return c >= da && c <= a; });
    };
    return password.size() >= 8 && contiene(u'a', u'z') && contiene(u'A', u'Z') && contiene(u'0', u'9');
}

std::unique_ptr<Connessione> ResolverGenerico::getConnectionEsterna(const QString &nomeFile) const
{
    const QString file = getCartellaApplicazione() + u'/' + nomeFile;
    if (!QFile::exists(file))
        throw Errore(u"Database esterno non esistente"_s);
    return std::make_unique<Connessione>(file, Connessione::Modo::SolaLettura);
}

std::unique_ptr<Connessione> ResolverGenerico::apriDatabaseEsterno(const QString &nomeFile,
                                                                   const ProgressListenerPtr &listener) const
{
    const QString file = getCartellaApplicazione() + u'/' + nomeFile;
    if (!QFile::exists(file))
        throw Errore(u"Database esterno non trovato"_s);
    try {
        auto connessione = std::make_unique<Connessione>(file, Connessione::Modo::SolaLettura);
        listener->completato();
        return connessione;
    } catch (const Errore &errore) {
        listener->errore(errore);
        return nullptr;
    }
}

Connessione &ResolverGenerico::getConnection()
{
    if (!m_connessione)
        throw Errore(u"Resolver non è stato inizializzato"_s);
    return *m_connessione;
}

Transazioni &ResolverGenerico::getTransazioni()
{
    getConnection();
    return *m_transazioni;
}

ListaDi<DBObject> ResolverGenerico::getListaQuerySync(const QString &sql, int tipo, const Valori &valori,
                                                      Connessione *connessione)
{
    Istruzione istruzione = (connessione ? *connessione : getConnection()).prepara(sql);
    istruzione.lega(valori);
    ListaDi<DBObject> lista;
    while (istruzione.avanza()) {
        DBObjectPtr oggetto = getNuovoDBObject(tipo);
        oggetto->getFromRS(istruzione.riga());
        lista.append(std::move(oggetto));
    }
    return lista;
}

ListaDi<DBObject> ResolverGenerico::getListaCompletaSync(int tipo, const QString &coda)
{
    return getListaQuerySync(getQueryCompleta(tipo, coda), tipo);
}

ListaDi<DBObject> ResolverGenerico::getListaRicerca(int tipo, const QString &testo, bool contiene, const QString &query,
                                                    const QString &extra)
{
    const QString ricerca = (contiene ? u"%"_s : QString()) + testo + u'%';
    return getListaQuerySync(query.isEmpty() ? getQueryRicerca(tipo, extra) : query, tipo, {ricerca});
}

ListaDi<DBObject> ResolverGenerico::getListaModificatiDopo(int tipo, qint64 momento)
{
    return getListaQuerySync("SELECT * FROM "_L1 + getTabella(tipo) + " WHERE ts > ?"_L1, tipo, {momento});
}

ListaDi<DBObject> ResolverGenerico::getListaDate(int tipo, qint64 da, qint64 a)
{
    return getListaQuerySync(getQueryRicercaDate(tipo), tipo,
                             {HelperDate::getDataMinOrario(da), HelperDate::getDataMaxOrario(a)});
}

DBObjectPtr ResolverGenerico::getOggetto(const QString &id, int tipo)
{
    if (!DBObject::isIdValido(id))
        return nullptr;
    const ListaDi<DBObject> trovati =
        getListaQuerySync("SELECT * FROM "_L1 + getTabella(tipo) + " WHERE id = ?"_L1, tipo, {id});
    return trovati.isEmpty() ? nullptr : trovati.first();
}

void ResolverGenerico::perOgniRiga(const QString &sql, const Valori &valori,
                                   const std::function<void(const Riga &)> &funzione)
{
    Istruzione istruzione = getConnection().prepara(sql);
    istruzione.lega(valori);
    while (istruzione.avanza())
        funzione(istruzione.riga());
}

QStringList ResolverGenerico::getValoriCampoQuery(const QString &sql, const Valori &valori)
{
    QStringList testi;
    perOgniRiga(sql, valori, [&](const Riga &riga) {
        const QString testo = getTestoONull(riga, 0);
        if (!testo.isEmpty())
            testi.append(testo);
    });
    return testi;
}

QHash<QString, double> ResolverGenerico::getNumeri(const QString &sql, const Valori &valori)
{
    QHash<QString, double> numeri;
    perOgniRiga(sql, valori, [&](const Riga &riga) { numeri.insert(riga.getTesto(0), riga.getNumero(1)); });
    return numeri;
}

void ResolverGenerico::getValoriMappa(const QString &sql, QHash<QString, QString> &mappa, const Valori &valori)
{
    perOgniRiga(sql, valori, [&](const Riga &riga) {
        mappa.insert(getTestoONull(riga, riga.getIndice("k")), getTestoONull(riga, riga.getIndice("v")));
    });
}

uint ResolverGenerico::getNumeroOggetti(const QString &tabella)
{
    return eseguiQueryUpdate("SELECT COUNT(*) AS numero FROM "_L1 + tabella);
}

uint ResolverGenerico::eseguiQueryUpdate(const QString &sql, const Valori &valori)
{
    Istruzione istruzione = getConnection().prepara(sql);
    istruzione.lega(valori);
    if (!istruzione.avanza())
        return istruzione.isRighe() ? 0 : uint(istruzione.getRigheCambiate());
    return uint(istruzione.riga().getIntero("numero"));
}

void ResolverGenerico::salvaFigli(const DBObject &genitore, const QList<DBObject *> &figli,
                                  const OggettoFiglio &campione)
{
    const auto &record = dynamic_cast<const DBObject &>(campione);
    const Tabella &tabella = *record.getTabellaRecord();
    QHash<QString, DBObject *> attesi;
    for (DBObject *figlio : figli) {
        dynamic_cast<OggettoFiglio &>(*figlio).setGenitore(genitore);
        if (figlio->isSalvato())
            attesi.insert(figlio->getId(), figlio);
    }

    // A download brings most rows again as they are. Those at the head of the list stay; what follows the first change
    // is written anew, which keeps the order.
    qsizetype invariati = 0;
    QStringList superflui;
    perOgniRiga("SELECT * FROM "_L1 + tabella.nome() + " WHERE "_L1 + QLatin1StringView(campione.getCampoGenitore())
                    + " = ? ORDER BY rowid"_L1,
                {genitore.getId()}, [&](const Riga &riga) {
                    const QString id = riga.getTesto("id");
                    if (attesi.remove(id))
                        return;
                    if (record.isFoglia() && invariati < figli.size() && subentra(*figli[invariati], id, riga))
                        ++invariati;
                    else
                        superflui.append(id);
                });
    for (const QString &id : std::as_const(superflui)) {
        if (record.isFoglia())
            getConnection().esegui("DELETE FROM "_L1 + tabella.nome() + " WHERE id = ?"_L1, {id});
        else if (const DBObjectPtr figlio = getOggetto(id, record.getTipoBean()))
            figlio->elimina();
    }
    for (DBObject *perso : std::as_const(attesi))
        riporta(*perso, tabella);
    for (DBObject *figlio : figli.mid(invariati))
        figlio->salva();
}

void ResolverGenerico::riporta(DBObject &figlio, const Tabella &tabella)
{
    const QString id = figlio.getId();
    if (eseguiQueryUpdate("SELECT COUNT(*) AS numero FROM "_L1 + tabella.nome() + " WHERE id = ?"_L1, {id}) > 0)
        return; // it comes from another parent
    m_transazioni->ricorda(figlio);
    figlio.setIdProposto(id);
    figlio.setId(u"0"_s);
}

bool ResolverGenerico::subentra(DBObject &nuovo, const QString &id, const Riga &riga)
{
    const bool isAltroId = DBObject::isIdProponibile(nuovo.getIdProposto()) && nuovo.getIdProposto() != id;
    if (nuovo.isSalvato() || isAltroId || !nuovo.getTabellaRecord()->isUguale(nuovo, riga))
        return false;
    m_transazioni->ricorda(nuovo);
    nuovo.setId(id);
    nuovo.setModificato(false);
    return true;
}

QString ResolverGenerico::generaID() const
{
    return QString::number(QRandomGenerator::global()->bounded(1U, 4294967295U));
}

void ResolverGenerico::registraModifica(const QString &)
{ }

DBObjectPtr ResolverGenerico::getNuovoDBObject(int) const
{
    throw Errore(u"getNuovoDBObject non implementato in Resolver"_s);
}

QString ResolverGenerico::getQueryCompleta(int tipo, const QString &coda) const
{
    return "SELECT * FROM "_L1 + getTabella(tipo) + coda;
}

QString ResolverGenerico::getQueryRicerca(int, const QString &) const
{
    throw Errore(u"getQueryRicerca non implementato in Resolver"_s);
}

QString ResolverGenerico::getQueryRicercaDate(int) const
{
    throw Errore(u"getQueryRicercaDate non implementato in Resolver"_s);
}
