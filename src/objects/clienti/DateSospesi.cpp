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
    ResolverGenerico::getInstance().getConnection().esegui(
        u"INSERT OR REPLACE INTO datesospesi (id, ts, data) VALUES (?, ?, ?)"_s,
        {idCliente, QDateTime::currentMSecsSinceEpoch(), data});
}

void DateSospesi::elimina(const QString &idCliente)
{
    ResolverGenerico::getInstance().getConnection().esegui(u"DELETE FROM datesospesi WHERE id = ?"_s, {idCliente});
}
