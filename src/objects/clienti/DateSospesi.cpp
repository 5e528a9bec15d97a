#include "objects/clienti/DateSospesi.h"

#include "database/ResolverGenerico.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

/// Its id is the customer's.
const Tabella &DateSospesi::tabella()
{
    static constexpr Colonna colonne[] = {colonnaIntatta("data", "BIGINT")};
    static const Tabella tabella{"datesospesi", colonne};
    return tabella;
}

qint64 DateSospesi::getData(const QString &idCliente)
{
    qint64 data = 0;
    ResolverGenerico::getInstance().perOgniRiga(u"SELECT data FROM datesospesi WHERE id = ?"_s, {idCliente},
                                                [&data](const Riga &riga) { data = riga.getIntero(0); });
    return data;
}

void DateSospesi::setData(const QString &idCliente, qint64 data)
{
    Connessione &connessione = ResolverGenerico::getInstance().getConnection();
    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    connessione.esegui(u"INSERT OR REPLACE INTO datesospesi (id, ts, data) VALUES (?, ?, ?)"_s,
                       {idCliente, adesso, data});
    // What was sent while the clock was ahead was sent before now. Else it would count until that moment has passed.
    connessione.esegui(u"UPDATE visite SET inviata = ?1 WHERE soggetto = ?2 AND stato IN ('I', 'F')"
                       " AND IFNULL(NULLIF(inviata, 0), ts) > ?1"_s,
                       {adesso, idCliente});
}

void DateSospesi::elimina(const QString &idCliente)
{
    ResolverGenerico::getInstance().getConnection().esegui(u"DELETE FROM datesospesi WHERE id = ?"_s, {idCliente});
}
