#pragma once

#include "control/articoli/ColonneTessera.h"
#include "control/articoli/GestoreCategorieInterface.h"
#include "control/articoli/Precedenza.h"

class Ordine;
class Soggetto;

/// The statements behind a list of the catalogue, by the request, the settings and the open order: one finds the
/// articles in their order, the other reads the tiles in sight.
class QueryArticoli
{
public:
    explicit QueryArticoli(const RichiestaArticoli &richiesta);

    ElencoArticoli::Tessere leggiElenco() const;
    ElencoArticoli::Lettura getLettura() const { return m_colonne.getLettura(); }
    /// Equal for requests that give the same tiles.
    QString getChiave() const;

    /// The articles outside a list whose field for the extended search holds a word of the text.
    static TestoSql getRicercaEstesa(const ElencoArticoli &elenco, const QString &testo);

private:
    enum class Speciale { Nessuna, Promozione, Sconti, Novita, Canvass, Recenti, InOrdine };

    void leggiSelezione();
    void filtraCategorie();
    void filtraSpeciale();
    void filtraRichiesta();
    void filtraImpostazioni();
    void filtraPrezzoZero();
    void filtraInsegna();
    QString getRecenti();
    QString getScontati();
    QString getScontiCliente();
    QString getRicerca();
    QString scegliOrdinamento();
    bool isCategoriaScelta() const;

    RichiestaArticoli m_richiesta;
    std::shared_ptr<Ordine> m_ordine;
    std::shared_ptr<Soggetto> m_cliente;
    QString m_azienda; ///< or the first level, where that is kept with the article
    QStringList m_scelte; ///< on the levels of the categories
    Speciale m_speciale = Speciale::Nessuna;
    ColonneTessera m_colonne;
    QStringList m_condizioni;
    QList<Precedenza> m_precedenze;
    TestoSql m_sql;
};
