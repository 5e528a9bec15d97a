#include "control/articoli/Precedenza.h"

#include "database/ResolverGenerico.h"

#include <algorithm>
#include <limits>

using namespace Qt::StringLiterals;

namespace {
/// Fewer are searched one by one.
constexpr size_t ARTICOLI_PER_PASSATA = 12'000;
} // namespace

Precedenza Precedenza::prezzo(const QString &listino, bool isDecrescente)
{
    Precedenza prezzo;
    prezzo.m_righe.testo =
        "SELECT articolo, prezzo FROM listini WHERE prezzo IS NOT NULL AND quantita = 0 AND codice = "_L1
        + prezzo.m_righe.lega(listino);
    prezzo.m_isDecrescente = isDecrescente;
    return prezzo;
}

Precedenza Precedenza::categoria(int livello)
{
    Precedenza categoria;
    // The plus keeps the pass on the index that holds the articles too.
    categoria.m_righe = {u"SELECT articolo, categoria FROM categorie WHERE categoria IS NOT NULL AND +livello = ?1"_s,
                         {livello}};
    // It leaps through the index from one value to the next.
    categoria.m_testi = {u"SELECT nome FROM (WITH RECURSIVE valori(nome) AS (SELECT '' UNION ALL "
                         "SELECT (SELECT MIN(categoria) FROM categorie WHERE livello = ?1 AND categoria > nome) "
                         "FROM valori WHERE nome IS NOT NULL) SELECT nome FROM valori WHERE nome IS NOT NULL) "
                         "ORDER BY nome"_s,
                         {livello}};
    return categoria;
}

QString Precedenza::getChiave() const
{
    return m_righe.getChiave() + (m_isDecrescente ? u'-' : u'+');
}

ElencoArticoli::Tessere Precedenza::leggiElenco(const TestoSql &sql, const QList<Precedenza> &precedenze)
{
    std::vector<Trovato> trovati;
    ResolverGenerico::getInstance().perOgniRiga(sql.testo, sql.valori, [&trovati](const Riga &riga) {
        const bool isPosto = riga.getNumeroColonne() > 1;
        trovati.push_back({riga.getIntero(0), isPosto ? riga.getIntero(1) : qint64(trovati.size())});
    });
    std::for_each(precedenze.crbegin(), precedenze.crend(),
                  [&trovati](const Precedenza &precedenza) { precedenza.ordina(trovati); });
    ElencoArticoli::Tessere tessere;
    for (const Trovato &trovato : trovati)
        tessere.aggiungi({&trovato.articolo, 1});
    return tessere;
}

void Precedenza::ordina(std::vector<Trovato> &trovati) const
{
    const QHash<qint64, double> valori = leggiValori(trovati);
    for (Trovato &trovato : trovati)
        trovato.valore = valori.value(trovato.articolo, std::numeric_limits<double>::lowest());
    std::ranges::sort(trovati, [this](const Trovato &uno, const Trovato &altro) {
        if (uno.valore != altro.valore)
            return m_isDecrescente ? uno.valore > altro.valore : uno.valore < altro.valore;
        return uno.posto < altro.posto;
    });
    for (size_t posto = 0; posto < trovati.size(); ++posto)
        trovati[posto].posto = qint64(posto);
}

QHash<qint64, double> Precedenza::leggiValori(const std::vector<Trovato> &trovati) const
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    QHash<QString, double> testi;
    if (!m_testi.testo.isEmpty()) {
        resolver.perOgniRiga(m_testi.testo, m_testi.valori,
                             [&testi](const Riga &riga) { testi.insert(riga.getTesto(0), double(testi.size())); });
    }
    TestoSql righe = m_righe;
    if (trovati.size() < ARTICOLI_PER_PASSATA) {
        QStringList articoli;
        for (const Trovato &trovato : trovati)
            articoli.append(QString::number(trovato.articolo));
        righe.testo += " AND articolo IN (SELECT value FROM json_each("_L1
                       + righe.lega(QString(u'[' + articoli.join(u',') + u']')) + "))"_L1;
    }
    QHash<qint64, double> valori;
    valori.reserve(qsizetype(trovati.size()));
    resolver.perOgniRiga(righe.testo, righe.valori, [&](const Riga &riga) {
        const double valore = testi.isEmpty() ? riga.getNumero(1) : testi.value(riga.getTesto(1));
        const qsizetype noti = valori.size();
        double &minimo = valori[riga.getIntero(0)];
        if (valori.size() > noti || valore < minimo)
            minimo = valore;
    });
    return valori;
}
