#include "objects/AggiornamentoCatalogo.h"

#include "common/preferenze/Preferenze.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
/// How old the open items are, in SQL. It was a setting for all customers at once, which a device that has only
/// restored them does not have.
QString getSospesiScaricati()
{
    const double data = Preferenze::getPreferenzaNumber(
        Definizioni::SOSPESI_SCARICATI, Preferenze::getPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA));
    return std::isfinite(data) && data > 0 ? QString::number(qint64(data))
                                           : u"(SELECT IFNULL(MAX(ts), 0) FROM sospesi)"_s;
}

struct Aggiornamento
{
    int versione;
    const char *tabella; ///< gets a column, or none for any other statement
    const char *istruzione;

    QString getColonna() const { return QString::fromLatin1(istruzione).section(u' ', 0, 0); }
    QString getIstruzione() const
    {
        return tabella
                   ? "ALTER TABLE "_L1 + QLatin1StringView(tabella) + " ADD COLUMN "_L1 + QLatin1StringView(istruzione)
                   : QString::fromLatin1(istruzione).replace("[SOSPESI_SCARICATI]"_L1, getSospesiScaricati());
    }
};

// Files of every age are about, so nothing here ever changes: what comes new gets a new version at the end.
constexpr Aggiornamento AGGIORNAMENTI[] = {
    {130721, "articoli", "variante2 VARCHAR(2000) DEFAULT ''"},
    {130721, "articoli", "scontomax FLOAT DEFAULT 100"},
    {130721, "articoli", "barcode VARCHAR(50) DEFAULT ''"},
    {131004, "articoli", "step FLOAT DEFAULT 1"},
    {131004, "articoli", "unitadimisura VARCHAR(5) DEFAULT 'pz'"},
    {131004, "articoli", "aliquotaiva FLOAT DEFAULT 22"},
    {131013, "articoli", "disponibilita FLOAT DEFAULT -1"},
    {131103, "righe", "aliquotaiva FLOAT DEFAULT 22"},
    {140311, "ordini", "nota VARCHAR(255) DEFAULT ''"},
    {140326, "soggetti", "cap VARCHAR(5) DEFAULT ''"},
    {140326, "soggetti", "provincia VARCHAR(50) DEFAULT ''"},
    {140413, "soggetti", "chiusura VARCHAR(50) DEFAULT ''"},
    {140429, "soggetti", "listino VARCHAR(50) DEFAULT ''"},
    {140429, "soggetti", "fidomax FLOAT DEFAULT 0"},
    {140429, "soggetti", "scoperto FLOAT DEFAULT 0"},
    {140429, "soggetti", "agente VARCHAR(50) DEFAULT ''"},
    {140429, "soggetti", "tipo VARCHAR(50) DEFAULT ''"},
    {140507, "articoli", "url VARCHAR(2000) DEFAULT ''"},
    {140507, "articoli", "offerta SMALLINT DEFAULT 0"},
    {140507, "articoli", "nota2 VARCHAR(2000) DEFAULT ''"},
    {140507, nullptr, "UPDATE articoli SET nota2 = nota WHERE nota <> ''"},
    {140507, nullptr, "UPDATE articoli SET nota = ''"},
    {140510, "articoli", "peso FLOAT DEFAULT 0"},
    {140513, "ordini", "tipopagamento VARCHAR(50) DEFAULT ''"},
    {140513, "ordini", "spedizione VARCHAR(50) DEFAULT ''"},
    {140513, "articoli", "numerico1 FLOAT DEFAULT 0"},
    {140513, "articoli", "numerico2 FLOAT DEFAULT 0"},
    {140718, "ordini", "spesepagamento FLOAT DEFAULT 0"},
    {140718, "ordini", "spesespedizione FLOAT DEFAULT 0"},
    {141205, "soggetti", "nazione VARCHAR(255) DEFAULT ''"},
    {141205, "soggetti", "note VARCHAR(2000) DEFAULT ''"},
    {141205, "ordini", "tipodocumento VARCHAR(5) DEFAULT ''"},
    {150202, "righe", "codice VARCHAR(50) DEFAULT ''"},
    {150203, "soggetti", "codice VARCHAR(50) DEFAULT ''"},
    {150203, "soggetti", "campo1 VARCHAR(255) DEFAULT ''"},
    {150203, "soggetti", "campo2 VARCHAR(255) DEFAULT ''"},
    {150203, "soggetti", "campo3 VARCHAR(255) DEFAULT ''"},
    {150228, "soggetti", "coordinate VARCHAR(255) DEFAULT ''"},
    {150228, "articoli", "campo1 VARCHAR(255) DEFAULT ''"},
    {150228, "articoli", "campo2 VARCHAR(255) DEFAULT ''"},
    {150228, "articoli", "campo3 VARCHAR(255) DEFAULT ''"},
    {150809, "ordini", "scontoimporto FLOAT DEFAULT 0"},
    {150809, "ordini", "scontopercentuale FLOAT DEFAULT 0"},
    {151112, "categorie", "immagine VARCHAR(255) DEFAULT ''"},
    {151130, "ordini", "tsrighe BIGINT DEFAULT 0"},
    {160118, "ordini", "datafine BIGINT DEFAULT 0"},
    {160118, "soggetti", "sedeaggiuntiva BIGINT DEFAULT 0"},
    {160118, "articoli", "nascosto SMALLINT DEFAULT 0"},
    {160523, "righe", "listino VARCHAR(50) DEFAULT ''"},
    {160702, "articoli", "gruppo VARCHAR(50) DEFAULT ''"},
    {160702, "articoli", "correlato VARCHAR(50) DEFAULT ''"},
    {160702, "soggetti", "gruppo VARCHAR(50) DEFAULT ''"},
    {160702, "varianti", "disponibilita FLOAT DEFAULT 0"},
    {160815, "ordini", "inviamailcliente SMALLINT DEFAULT 1"},
    {160815, "ordini", "sede BIGINT DEFAULT 0"},
    {160815, nullptr, "UPDATE ordini SET inviamailcliente = 1"},
    {160908, "ordini", "reinvia SMALLINT DEFAULT 0"},
    {160908, nullptr, "UPDATE ordini SET reinvia = 0"},
    {161110, "sospesi", "agente VARCHAR(50) DEFAULT ''"},
    {161111, "sospesi", "soggettop VARCHAR(50) DEFAULT ''"},
    {161112, "sconti", "datainizio BIGINT DEFAULT 0"},
    {161112, "sconti", "datafine BIGINT DEFAULT 0"},
    {161112, "sconti", "minimo FLOAT DEFAULT 0"},
    {161112, "sconti", "massimo FLOAT DEFAULT 0"},
    {161112, "sconti", "prezzo FLOAT DEFAULT 0"},
    {161214, "sospesi", "imponibile FLOAT DEFAULT 0"},
    {161214, "sospesi", "totaledocumento FLOAT DEFAULT 0"},
    {161215, "sospesi", "pagato FLOAT DEFAULT 0"},
    {170120, "varianti", "prezzo FLOAT DEFAULT 0"},
    {170428, "varianti", "variante3 VARCHAR(255) DEFAULT ''"},
    {170428, "varianti", "variante4 VARCHAR(255) DEFAULT ''"},
    {170428, "righe", "variante3 VARCHAR(255) DEFAULT ''"},
    {170428, "righe", "variante4 VARCHAR(255) DEFAULT ''"},
    {170428, "articoli", "variante3 VARCHAR(2000) DEFAULT ''"},
    {170428, "articoli", "variante4 VARCHAR(2000) DEFAULT ''"},
    {170428, "tipipagamenti", "sconto FLOAT DEFAULT 0"},
    {170429, "ordini", "azienda VARCHAR(50) DEFAULT ''"},
    {170701, "righe", "sconto2 FLOAT DEFAULT 0"},
    {171026, "varianti", "variante5 VARCHAR(255) DEFAULT ''"},
    {171026, "varianti", "variante6 VARCHAR(255) DEFAULT ''"},
    {171026, "righe", "variante5 VARCHAR(255) DEFAULT ''"},
    {171026, "righe", "variante6 VARCHAR(255) DEFAULT ''"},
    {171026, "articoli", "variante5 VARCHAR(2000) DEFAULT ''"},
    {171026, "articoli", "variante6 VARCHAR(2000) DEFAULT ''"},
    {171106, "soggetti", "datavisita BIGINT DEFAULT 0"},
    {171106, "soggetti", "intervallovisita SMALLINT DEFAULT 0"},
    {171127, "righe", "sconti VARCHAR(50) DEFAULT ''"},
    {171127, "soggetti", "sconti VARCHAR(50) DEFAULT ''"},
    {171127, "sconti", "sconti VARCHAR(50) DEFAULT ''"},
    {171201, nullptr, "UPDATE ordini SET stato = 'B' WHERE stato IN ('Bozza', 'Draft')"},
    {171201, nullptr, "UPDATE ordini SET stato = 'C' WHERE stato IN ('Completato', 'Completed')"},
    {171201, nullptr, "UPDATE ordini SET stato = 'I' WHERE stato IN ('Inviato', 'Sent')"},
    {171202, "ordini", "agente VARCHAR(50) DEFAULT ''"},
    {171203, "soggetti", "nascosto SMALLINT DEFAULT 0"},
    {180301, "articoli", "steps VARCHAR(50) DEFAULT ''"},
    {180302, "ordini", "cloud SMALLINT DEFAULT 0"},
    {180302, nullptr, "UPDATE ordini SET cloud = 0 WHERE cloud IS NULL"},
    {180303, "ordini", "sconti VARCHAR(50) DEFAULT ''"},
    {180303, nullptr, "UPDATE ordini SET sconti = '' WHERE sconti IS NULL"},
    {180501, "sconti", "sconti VARCHAR(50) DEFAULT ''"},
    {180601, "righe", "unitadimisura VARCHAR(5) DEFAULT ''"},
    {180601, "righe", "step FLOAT DEFAULT 0"},
    {181001, "ordini", "scontipredefinitirighe VARCHAR(50) DEFAULT ''"},
    {181001, "soggetti", "codicefattura VARCHAR(50)"},
    {181101, "tipipagamenti", "sconti VARCHAR(50)"},
    {181102, "soggetti", "aliquota FLOAT DEFAULT -1"},
    {181103, nullptr,
     "DELETE FROM varianti WHERE NOT EXISTS (SELECT 1 FROM articoli WHERE id = varianti.articolo AND codice IS NOT "
     "NULL)"},
    {190101, "listini", "fisso SMALLINT DEFAULT 0"},
    {190301, "ordini", "listino VARCHAR(50) DEFAULT ''"},
    {190302, "varianti", "listini VARCHAR(50) DEFAULT ''"},
    {190401, "soggetti", "statistiche VARCHAR(10000) DEFAULT ''"},
    {191101, "sconti", "fisso SMALLINT DEFAULT 0"},
    {191102, "righe", "quantitaomaggio FLOAT DEFAULT 0"},
    {191102, "righe", "ivaomaggio FLOAT DEFAULT 0"},
    {191102, "sconti", "tipo VARCHAR(2) DEFAULT ''"},
    {191201, "soggetti", "bloccato SMALLINT DEFAULT 0"},
    {191202, "ordini", "firma1 VARCHAR(20000) DEFAULT ''"},
    {191202, "ordini", "firma2 VARCHAR(20000) DEFAULT ''"},
    {191202, "ordini", "stato2 SMALLINT DEFAULT 0"},
    {191203, "sconti", "note VARCHAR(10000) DEFAULT ''"},
    {200201, "sconti", "gruppo VARCHAR(50) DEFAULT ''"},
    {200301, "spedizioni", "listini VARCHAR(2000) DEFAULT ''"},
    {200302, "ordini", "ignorasconti SMALLINT DEFAULT 0"},
    {200501, "righe", "tipoomaggio VARCHAR(20) DEFAULT ''"},
    {200601, "varianti", "numerico1 FLOAT DEFAULT 0"},
    {200601, "varianti", "numerico2 FLOAT DEFAULT 0"},
    {200801, "ordini", "spesespedizionemanuali SMALLINT DEFAULT 0"},
    {200901, "ordini", "sezionale VARCHAR(20)"},
    {200902, "visite", "sede BIGINT"},
    {200902, "visite", "campi VARCHAR(2000)"},
    {200903, "visite", "stato VARCHAR(1)"},
    {200904, "visite", "note VARCHAR(200)"},
    {200905, "sospesi", "codice VARCHAR(50)"},
    {201101, "ordini", "stato3 VARCHAR(2000)"},
    {210101, "visite", "giornata VARCHAR(50)"},
    {210501, "ordini", "cachetotali VARCHAR(2000)"},
    {210501, "ordini", "campo1 VARCHAR(200)"},
    {210501, "ordini", "campo2 VARCHAR(200)"},
    {210501, "ordini", "campo3 VARCHAR(200)"},
    {210501, "ordini", "campo4 VARCHAR(200)"},
    {210601, "righe", "campo1 VARCHAR(200)"},
    {210601, "righe", "campo2 VARCHAR(200)"},
    {210701, "tipipagamenti", "bloccato SMALLINT DEFAULT 0"},
    {210901, "varianti", "step FLOAT DEFAULT 0"},
    {211001, "articoli", "codiceiva VARCHAR(20) DEFAULT ''"},
    {211001, "righe", "codiceiva VARCHAR(20) DEFAULT ''"},
    {211001, "righe", "codiceivaomaggio VARCHAR(20) DEFAULT ''"},
    {261227, "righe", "accordo VARCHAR(500) DEFAULT ''"},
    // A file from a backup may be older than the setting, but no older than its customers.
    {261227, nullptr,
     "INSERT OR IGNORE INTO datesospesi (id, ts, data) "
     "SELECT id, ts, MIN([SOSPESI_SCARICATI], (SELECT IFNULL(MAX(ts), 0) FROM soggetti)) FROM soggetti"},
    {261228, "ordini", "inviato BIGINT"},
};
} // namespace

std::shared_ptr<AggiornamentoCatalogo> AggiornamentoCatalogo::getInstance()
{
    auto istanza = std::dynamic_pointer_cast<AggiornamentoCatalogo>(AggiornamentoGenerico::getInstance());
    if (!istanza) {
        istanza = std::make_shared<AggiornamentoCatalogo>();
        setInstance(istanza);
    }
    return istanza;
}

int AggiornamentoCatalogo::getUltimaVersione() const
{
    return std::end(AGGIORNAMENTI)[-1].versione;
}

QMap<int, QStringList> AggiornamentoCatalogo::getAggiornamenti() const
{
    QMap<int, QStringList> versioni;
    for (const Aggiornamento &aggiornamento : AGGIORNAMENTI)
        versioni[aggiornamento.versione].append(aggiornamento.getIstruzione());
    return versioni;
}

QString AggiornamentoCatalogo::getAggiunta(const QString &tabella, const QString &colonna)
{
    for (const Aggiornamento &aggiornamento : AGGIORNAMENTI) {
        if (aggiornamento.tabella && tabella == QLatin1StringView(aggiornamento.tabella)
            && colonna == aggiornamento.getColonna())
            return aggiornamento.getIstruzione();
    }
    return {};
}
