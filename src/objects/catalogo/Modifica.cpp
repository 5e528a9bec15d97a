#include "objects/catalogo/Modifica.h"

#include "database/ResolverGenerico.h"

using namespace Qt::StringLiterals;

QString Modifica::getQueryTabella()
{
    return u"(tabella VARCHAR(50) PRIMARY KEY, ts BIGINT)"_s;
}

void Modifica::salva()
{
    const double momento = getTs() != 0 ? getTs() : getNuovoTimestamp();
    const int cambiate = ResolverGenerico::getInstance().getConnection().esegui(
        u"INSERT INTO modifiche (tabella, ts) VALUES (?, ?) ON CONFLICT (tabella) DO UPDATE SET ts = excluded.ts"_s,
        {m_tabella, momento});
    if (cambiate == 0)
        throw Errore(u"Impossibile registrare la modifica della tabella "_s + m_tabella);
}

void Modifica::getFromRS(const Riga &riga)
{
    m_tabella = riga.getTesto("tabella");
    setTs(riga.getNumero("ts"));
}
