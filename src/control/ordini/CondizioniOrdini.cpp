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

QStringList CondizioniOrdini::getId() const
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        "SELECT id FROM ordini"_L1 + m_sql + " ORDER BY data DESC, rowid"_L1, m_valori);
}

ListaDi<Ordine> CondizioniOrdini::getOrdini() const
{
    // Orders of the same moment are put in the order of their rows here: SQLite would copy every column to sort them.
    std::vector<std::tuple<qint64, qint64, std::shared_ptr<Ordine>>> letti;
    ResolverGenerico::getInstance().perOgniRiga(getSelect() + " ORDER BY data DESC"_L1, m_valori,
                                                [&letti](const Riga &riga) {
                                                    auto ordine = std::make_shared<Ordine>();
                                                    ordine->getFromRS(riga);
                                                    const qint64 data = ordine->getData();
                                                    letti.emplace_back(-data, riga.getIntero(0), std::move(ordine));
                                                });
    std::ranges::sort(letti);
    ListaDi<Ordine> ordini;
    ordini.reserve(qsizetype(letti.size()));
    for (auto &[data, posizione, ordine] : letti)
        ordini += std::move(ordine);
    return ordini;
}

std::shared_ptr<Ordine> CondizioniOrdini::getUltimo() const
{
    return ResolverGenerico::getInstance()
        .getLista<Ordine>(getSelect() + " ORDER BY data DESC, rowid DESC LIMIT 1"_L1, m_valori)
        .value(0);
}

QString CondizioniOrdini::getSelect() const
{
    return "SELECT rowid, "_L1 + Ordine::getColonneSenzaFirme() + " FROM ordini"_L1 + m_sql;
}

QString CondizioniOrdini::getValore(QLatin1StringView espressione) const
{
    QString valore = u""_s;
    ResolverGenerico::getInstance().perOgniRiga("SELECT "_L1 + espressione + " FROM ordini"_L1 + m_sql, m_valori,
                                                [&valore](const Riga &riga) { valore = riga.getTesto(0); });
    return valore;
}
