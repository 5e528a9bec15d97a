#include "database/DBObject.h"

#include "common/file/HelperXML.h"
#include "database/ErroreDatabase.h"
#include "database/ResolverGenerico.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
// A random id is taken once in many thousand rows; more tries than this mean that something else is wrong.
constexpr int TENTATIVI_ID = 100;
} // namespace

DBObject::DBObject(const DBObject &altro) : std::enable_shared_from_this<DBObject>()
{
    *this = altro;
}

/// Each keeps its place in a transaction, and the child lists that it has yet to save.
DBObject &DBObject::operator=(const DBObject &altro)
{
    m_id = altro.m_id;
    m_idProposto = altro.m_idProposto;
    m_modificato = altro.m_modificato;
    m_apertoGUI = altro.m_apertoGUI;
    m_ts = altro.m_ts;
    m_tsObbligato = altro.m_tsObbligato;
    return *this;
}

DBObject::~DBObject()
{
    if (m_voce >= 0)
        m_transazioni->dimentica(*this, m_voce);
}

bool DBObject::isIdProponibile(QStringView id)
{
    return !id.isEmpty() && id.size() <= 18 && id.front() != u'0'
           && std::ranges::all_of(id, [](QChar cifra) { return cifra >= u'0' && cifra <= u'9'; });
}

void DBObject::setIdProposto(const QString &id)
{
    const auto inizio = std::ranges::find_if(id, [](QChar cifra) { return cifra != u'0'; });
    m_idProposto = inizio == id.begin() ? id : id.sliced(inizio - id.begin());
}

int DBObject::getTipoBean() const
{
    throw Errore(u"getTipoBean non implementato"_s);
}

void DBObject::salva()
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Transazioni &transazioni = resolver.getTransazioni();
    controllaSalvataggio();

    // A lone row within a larger save is one statement, whole or undone by itself. A download has a million of them.
    std::optional<Transazioni::Punto> punto;
    if (!isFoglia() || transazioni.m_profondita == 0)
        punto.emplace(transazioni);
    transazioni.ricorda(*this);
    const Tabella *tabella = getTabellaRecord();
    if (!tabella || getTipoBean() == Definizioni::UNDEFINED)
        throw Errore(u"Impossibile registrare la modifica in quanto il tipo bean non è definito"_s);
    const bool isNuovo = !isSalvato();
    if (isNuovo)
        inserisci(*tabella);
    else if (isModificato())
        aggiorna(*tabella);
    m_tsObbligato = 0;
    if (resolver.isRegistraModifiche() && (isNuovo || isModificato()))
        resolver.registraModifica(tabella->nome());
    salvaSottoliste();
    m_modificato = false;
    if (punto)
        punto->conferma();
}

void DBObject::inserisci(const Tabella &tabella)
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    QString id = isSalvato() ? m_id : isIdProponibile(m_idProposto) ? m_idProposto : getNuovoId();
    Istruzione istruzione = resolver.getConnection().prepara(tabella.getQueryInsert());
    for (int tentativo = 1;; ++tentativo) {
        istruzione.lega(1, id);
        istruzione.lega(2, getNuovoTimestamp());
        tabella.lega(istruzione, 3, *this);
        try {
            istruzione.avanza();
            break;
        } catch (const ErroreDatabase &errore) {
            if (!errore.isIdOccupato() || tentativo == TENTATIVI_ID)
                throw;
        }
        istruzione.ricomincia();
        id = resolver.generaID();
    }
    m_id = id;
}

void DBObject::aggiorna(const Tabella &tabella)
{
    {
        Istruzione istruzione = ResolverGenerico::getInstance().getConnection().prepara(tabella.getQueryUpdate());
        istruzione.lega(1, getNuovoTimestamp());
        const int ultima = tabella.lega(istruzione, 2, *this);
        istruzione.lega(ultima, m_id);
        istruzione.avanza();
        if (istruzione.getRigheCambiate() > 0 || !isReinseribile())
            return;
    }
    inserisci(tabella);
}

void DBObject::elimina()
{
    if (!isSalvato())
        throw Errore("Tentata eliminazione di un oggetto tipo "_L1 + QString::number(getTipoBean()) + " senza ID"_L1);
    if (!isEliminabile())
        throw Errore(u"Oggetto non eliminabile"_s);
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Transazioni::Punto punto(resolver.getTransazioni());
    eliminaSottoliste();
    resolver.getConnection().esegui("DELETE FROM "_L1 + resolver.getTabella(getTipoBean()) + " WHERE id = ?"_L1,
                                    {m_id});
    punto.conferma();
}

void DBObject::getFromRS(const Riga &riga)
{
    m_id = riga.getTesto("id");
    m_ts = riga.getNumero("ts");
    if (const Tabella *tabella = getTabellaRecord())
        tabella->leggi(*this, riga);
    m_modificato = false;
}

void DBObject::getFromXML(const ElementoXML &xml)
{
    if (!isSalvato() && !isIdValido(m_idProposto))
        setIdProposto(HelperXML::getString(xml, "id"));
    m_ts = HelperXML::getNumber(xml, "ts");
    if (const Tabella *tabella = getTabellaRecord())
        tabella->leggi(*this, xml);
    m_modificato = true;
}

bool DBObject::equals(const DBObject *altro) const
{
    if (!altro)
        return false;
    return isSalvato() && altro->isSalvato() ? m_id == altro->m_id : this == altro;
}

QString DBObject::getNuovoId() const
{
    return ResolverGenerico::getInstance().generaID();
}

double DBObject::getNuovoTimestamp() const
{
    return m_tsObbligato != 0 ? m_tsObbligato : double(QDateTime::currentMSecsSinceEpoch());
}
