#include "database/Tabella.h"

using namespace Qt::StringLiterals;

Tabella::Tabella(const char *nome, std::span<const Colonna> colonne)
    : m_nome(QString::fromLatin1(nome)), m_colonne(colonne)
{
    QStringList nomi{u"id"_s, u"ts"_s};
    QStringList assegnati{u"ts = ?"_s};
    for (const Colonna &colonna : colonne) {
        if (!colonna.lega)
            continue;
        nomi.append(QString::fromLatin1(colonna.nome));
        assegnati.append(nomi.last() + " = ?"_L1);
    }
    const QStringList posti(nomi.size(), u"?"_s);
    m_insert = "INSERT INTO "_L1 + m_nome + " ("_L1 + nomi.join(u", "_s) + ") VALUES ("_L1 + posti.join(u", "_s) + u')';
    m_update = "UPDATE "_L1 + m_nome + " SET "_L1 + assegnati.join(u", "_s) + " WHERE id = ?"_L1;
}

QString Tabella::getQueryTabella() const
{
    QString elenco = u"(id BIGINT PRIMARY KEY, ts BIGINT"_s;
    for (const Colonna &colonna : m_colonne)
        elenco += ", "_L1 + QLatin1StringView(colonna.nome) + u' ' + QLatin1StringView(colonna.tipo);
    return elenco + u')';
}

int Tabella::lega(Istruzione &istruzione, int posizione, const DBObject &oggetto) const
{
    for (const Colonna &colonna : m_colonne) {
        if (colonna.lega)
            colonna.lega(istruzione, posizione++, oggetto);
    }
    return posizione;
}

void Tabella::leggi(DBObject &oggetto, const Riga &riga) const
{
    const std::vector<int> &posizioni = riga.getPosizioni(*this);
    for (size_t i = 0; i < m_colonne.size(); ++i) {
        if (posizioni[i] >= 0 && m_colonne[i].leggi)
            m_colonne[i].leggi(oggetto, riga, posizioni[i]);
    }
}

void Tabella::leggi(DBObject &oggetto, const ElementoXML &xml) const
{
    for (const Colonna &colonna : m_colonne) {
        if (colonna.tag)
            colonna.leggiXML(oggetto, xml, colonna.tag);
    }
}

bool Tabella::isUguale(const DBObject &oggetto, const Riga &riga) const
{
    const std::vector<int> &posizioni = riga.getPosizioni(*this);
    for (size_t i = 0; i < m_colonne.size(); ++i) {
        const Colonna &colonna = m_colonne[i];
        if (colonna.lega && !(posizioni[i] >= 0 && colonna.isUguale && colonna.isUguale(oggetto, riga, posizioni[i])))
            return false;
    }
    return true;
}
