#include "control/ordini/CondizioniOrdini.h"

#include "objects/ordini/Ordine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

CondizioniOrdini &CondizioniOrdini::e(const QString &condizione, const Valori &valori)
{
    m_sql += (m_sql.isEmpty() ? " WHERE "_L1 : " AND "_L1) + condizione;
    m_valori += valori;
    return *this;
}

CondizioniOrdini &CondizioniOrdini::diTipo(QStringList tipi)
{
    const QString ordine = Definizioni::TIPODOCUMENTO_ORDINE;
    if (tipi.contains(ordine) || tipi.contains(""_L1))
        tipi << ordine << u""_s;
    return e("IFNULL(tipodocumento, '') IN ("_L1 + QStringList(tipi.size(), u"?"_s).join(u',') + u')',
             Valori(tipi.cbegin(), tipi.cend()));
}

CondizioniOrdini &CondizioniOrdini::nellAnnoDi(qint64 data)
{
    const QDate capodanno(QDateTime::fromMSecsSinceEpoch(data).date().year(), 1, 1);
    return e(u"data >= ? AND data < ?"_s,
             {capodanno.startOfDay().toMSecsSinceEpoch(), capodanno.addYears(1).startOfDay().toMSecsSinceEpoch()});
}

CondizioniOrdini &CondizioniOrdini::colNumeroDi(const Ordine &ordine)
{
    return e(u"numeroordine = ? AND id <> ?"_s, {QString::number(ordine.getNumeroOrdine()), ordine.getId()});
}

CondizioniOrdini &CondizioniOrdini::contiene(QLatin1StringView colonna, const QString &testo)
{
    return e("instr("_L1 + colonna + ", ?) > 0"_L1, {testo});
}

ListaDi<Ordine> CondizioniOrdini::getOrdini(int limite) const
{
    return ResolverGenerico::getInstance().getLista<Ordine>("SELECT "_L1 + Ordine::getColonneSenzaFirme()
                                                                + " FROM ordini"_L1 + m_sql
                                                                + " ORDER BY data DESC, rowid LIMIT ?"_L1,
                                                            m_valori + Valori{limite});
}

QString CondizioniOrdini::getValore(QLatin1StringView espressione) const
{
    QString valore = u""_s;
    ResolverGenerico::getInstance().perOgniRiga("SELECT "_L1 + espressione + " FROM ordini"_L1 + m_sql, m_valori,
                                                [&valore](const Riga &riga) { valore = riga.getTesto(0); });
    return valore;
}
