#include "control/articoli/ColonneTessera.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/Ordini.h"
#include "database/ResolverGenerico.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
/// The words of a piece of SQL that stand alone or before a dot, in small letters.
QSet<QString> getNomiUsati(const QString &sql)
{
    static const QRegularExpression nome(u"(?<![.\\w])\\w+"_s);
    QSet<QString> nomi;
    for (const QRegularExpressionMatch &trovato : nome.globalMatch(sql))
        nomi.insert(trovato.captured().toLower());
    return nomi;
}

int getPrimoLivelloUnito()
{
    return PreferenzeStatiche::isCategoriaDaArticolo ? 1 : 0;
}
} // namespace

ColonneTessera::ColonneTessera(QStringList scelte) : m_scelte(std::move(scelte))
{
    const QString listino = Ordini::getCodiceListinoCorrente();
    m_isRipiego = PreferenzeStatiche::isListiniMultipliFallback && listino.indexOf(u',') > 0;
    if (m_isRipiego)
        m_listini = listino.split(u',', Qt::SkipEmptyParts);
    else if (!listino.isEmpty())
        m_listini = {listino};
}

QString ColonneTessera::getNomeListino(qsizetype indice) const
{
    return m_isRipiego ? u"t_listini%1"_s.arg(indice) : u"t_listini"_s;
}

QStringList ColonneTessera::getNomiCategorie() const
{
    if (!PreferenzeStatiche::isImagedescriptorCategorie)
        return {};
    QStringList nomi(getPrimoLivelloUnito(), u"categoria"_s);
    for (int indice = getPrimoLivelloUnito(); indice < int(PreferenzeStatiche::categorieAbilitate); ++indice)
        nomi.append(u"categoria%1"_s.arg(indice));
    return nomi;
}

QList<ColonneTessera::Voce> ColonneTessera::getVociPrezzo() const
{
    QString minimo = u"MIN(articoli.prezzo)"_s;
    QString massimo = u"MAX(articoli.prezzo)"_s;
    QString fisso = u"'0'"_s;
    QString campo3 = u"articoli.campo3"_s;
    if (m_isRipiego) {
        QString prezzo = u"0"_s;
        for (qsizetype indice = 0; indice < m_listini.size(); ++indice) {
            const QString listino = getNomeListino(indice);
            prezzo = u"IFNULL(%1.prezzo, %2)"_s.arg(listino, prezzo);
            campo3 = u"IIF(%1.prezzo IS NULL, %2, %1.listino)"_s.arg(listino, campo3);
        }
        minimo = massimo = u"MIN(%1)"_s.arg(prezzo);
    } else if (!m_listini.isEmpty()) {
        minimo = massimo = u"MIN(t_listini.prezzo)"_s;
        fisso = u"MAX(t_listini.fisso)"_s;
    }
    return {
        {u"minimo"_s, minimo}, {u"massimo"_s, massimo}, {u"fisso"_s, fisso}, {u"campo3"_s, u"MIN(%1)"_s.arg(campo3)}};
}

/// The tile itself leaves out those that the settings switch off.
QList<ColonneTessera::Voce> ColonneTessera::getVoci() const
{
    static const QList<Voce> fisse = [] {
        QList<Voce> voci = {{u"numeroarticoli"_s, u"COUNT(DISTINCT articoli.id)"_s},
                            {u"idarticolo"_s, u"MIN(articoli.id)"_s},
                            {u"nota"_s, u"MIN(articoli.nota2)"_s}};
        for (const QString &nome : u"barcode gruppo campo1 campo2 codice aliquotaiva descrizione categoria "
                                   "disponibilita immagine"_s.split(u' '))
            voci.append({nome, u"MIN(articoli.%1)"_s.arg(nome)});
        for (const QString &nome :
             u"ordinamento variante1 variante2 step unitadimisura numerico1 numerico2"_s.split(u' '))
            voci.append({nome, u"MAX(articoli.%1)"_s.arg(nome)});
        return voci;
    }();
    QList<Voce> voci = fisse + getVociPrezzo();
    const QStringList categorie = getNomiCategorie();
    for (qsizetype indice = getPrimoLivelloUnito(); indice < categorie.size(); ++indice)
        voci.append({categorie[indice], u"MIN(c%1.categoria)"_s.arg(indice)});
    return voci;
}

/// The joins that the rest of a statement names. Each shows few columns, so that those of the articles need no prefix.
QString ColonneTessera::getUnioni(TestoSql &sql, const QString &resto) const
{
    const QSet<QString> usati = getNomiUsati(resto);
    QString unioni;
    const auto unisci = [&unioni](const QString &righe, const QString &nome) {
        unioni += u" LEFT JOIN (%1) AS %2 ON %2.articolo = articoli.id"_s.arg(righe, nome);
    };
    for (int indice = 0; indice < int(PreferenzeStatiche::categorieAbilitate); ++indice) {
        const QString nome = u"c%1"_s.arg(indice);
        if (!usati.contains(nome))
            continue;
        // The plus keeps the search on the article's own few rows.
        QString righe = u"SELECT articolo, categoria, livello FROM categorie WHERE +livello = %1"_s.arg(indice + 1);
        if (const QString scelta = m_scelte.value(indice); !scelta.isEmpty())
            righe += " AND categoria = "_L1 + sql.lega(scelta);
        unisci(righe, nome);
    }
    for (qsizetype indice = 0; indice < m_listini.size(); ++indice) {
        const QString nome = getNomeListino(indice);
        if (usati.contains(nome) || (!m_isRipiego && usati.contains(u"fisso"_s))) {
            unisci("SELECT articolo, prezzo, fisso, codice AS listino FROM listini WHERE quantita = 0 AND codice = "_L1
                       + sql.lega(m_listini[indice]),
                   nome);
        }
    }
    return unioni;
}

ElencoArticoli::Lettura ColonneTessera::getLettura() const
{
    TestoSql sql;
    const QString tessere = sql.lega(nullptr);
    QString colonne = u"tessera.key AS posto"_s;
    for (const Voce &voce : getVoci())
        colonne += ", "_L1 + voce.espressione + " AS "_L1 + voce.nome;
    if (PreferenzeStatiche::isListiniQuantita && isListinoUnico() && !PreferenzeStatiche::isRaggruppaImmagini) {
        colonne +=
            u", IFNULL((SELECT group_concat(quantita || '=' || prezzo, ';') FROM listini WHERE articolo = "
            "articoli.id AND codice = %1 AND soggetto = 0 AND quantita > 0 AND ABS(prezzo) < 9e999), '') AS scaglioni"_s
                .arg(sql.lega(m_listini.first()));
    }
    const QString unioni = getUnioni(sql, colonne);
    return {"SELECT "_L1 + colonne + " FROM json_each("_L1 + tessere
                + ") AS tessera CROSS JOIN json_each(tessera.value) AS membro"
                  " CROSS JOIN articoli ON articoli.id = membro.value"_L1
                + unioni + " GROUP BY tessera.key"_L1,
            sql.valori};
}

void ColonneTessera::scriviElenco(TestoSql &sql, const QStringList &condizioni, const QString &coda,
                                  bool isPerImmagine) const
{
    const QSet<QString> usati = getNomiUsati(coda);
    QString colonne;
    for (const Voce &voce : getVoci()) {
        if (usati.contains(voce.nome))
            colonne += ", "_L1 + voce.espressione + " AS "_L1 + voce.nome;
    }
    const QString filtro = condizioni.isEmpty() ? QString() : " WHERE ("_L1 + condizioni.join(") AND ("_L1) + u')';
    const QString unioni = getUnioni(sql, colonne + filtro + coda);

    QString articoli = coda.isEmpty() ? u"articoli.id, articoli.rowid"_s : u"articoli.id"_s;
    QString gruppi;
    if (isPerImmagine) {
        // With a single MIN among the columns, the plain ones of a sort order are those of the tile's first article.
        articoli = u"group_concat(DISTINCT articoli.id), MIN(articoli.id)"_s;
        gruppi = u" GROUP BY IIF(articoli.immagine <> '', articoli.immagine, articoli.id)"_s;
    } else if (!colonne.isEmpty() || !unioni.isEmpty()) {
        // Ids are scattered: in the order in which the rows are stored, the pass takes half the time.
        gruppi = u" GROUP BY articoli.rowid"_s;
    }
    sql.testo = "SELECT "_L1 + articoli + colonne + " FROM articoli"_L1 + unioni + filtro + gruppi + coda;
}

ElencoArticoli::Tessere ColonneTessera::leggiElenco(const TestoSql &sql)
{
    Istruzione elenco = ResolverGenerico::getInstance().getConnection().prepara(sql.testo);
    elenco.lega(sql.valori);
    const bool isGruppi = qstrnicmp(elenco.riga().getNome(0), "group_concat", 12) == 0;
    ElencoArticoli::Tessere tessere;
    std::vector<qint64> articoli;
    while (elenco.avanza()) {
        articoli.clear();
        if (isGruppi) {
            for (const QString &id : elenco.riga().getTesto(0).split(u','))
                articoli.push_back(id.toLongLong());
        } else {
            articoli.push_back(elenco.riga().getIntero(0));
        }
        tessere.aggiungi(articoli);
    }
    return tessere;
}
