#include "objects/ResolverCatalogo.h"

#include "common/Ganci.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/testi/MCatalogo.h"
#include "objects/AggiornamentoCatalogo.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/OrdinazioneArticolo.h"
#include "objects/catalogo/ElementoCoerenza.h"
#include "objects/catalogo/Modifica.h"
#include "objects/catalogo/Sincronizzazione.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/DateSospesi.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/SoggettoDescriptor.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/ordini/TipoPagamento.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

namespace {
/// What the resolver knows of a record type.
struct TipoRecord
{
    int tipo;
    DBObjectPtr (*nuovo)();
    const char *ordinamento = ""; ///< of the complete list
    const char *campoRicerca = nullptr; ///< none: the type can't be searched
};

template<class T>
DBObjectPtr nuovo()
{
    return std::make_shared<T>();
}

constexpr const char *PER_NOME = " ORDER BY denominazione COLLATE NOCASE";
constexpr TipoRecord TIPI[] = {
    {Definizioni::SOGGETTO, &nuovo<Soggetto>, PER_NOME, "denominazione"},
    {Definizioni::ORDINE, &nuovo<Ordine>, " ORDER BY data DESC"},
    {Definizioni::RIGAORDINE, &nuovo<RigaOrdine>},
    {Definizioni::STORICO_ARTICOLO, &nuovo<StoricoArticolo>},
    {Definizioni::SOGGETTODESCRIPTOR, &nuovo<SoggettoDescriptor>, PER_NOME, "denominazione"},
    {Definizioni::ARTICOLO, &nuovo<Articolo>, "", "descrizione"},
    {Definizioni::ARTICOLOORDINABILE, &nuovo<ArticoloOrdinabile>},
    {Definizioni::IMAGEDESCRIPTOR, &nuovo<ImageDescriptor>},
    {Definizioni::CATEGORIA, &nuovo<Categoria>},
    {Definizioni::LISTINO, &nuovo<Listino>},
    {Definizioni::IMMAGINEAGGIUNTIVA, &nuovo<ImmagineAggiuntiva>},
    {Definizioni::TIPOPAGAMENTO, &nuovo<TipoPagamento>},
    {Definizioni::SPEDIZIONE, &nuovo<Spedizione>},
    {Definizioni::ORDINAZIONEARTICOLO, &nuovo<OrdinazioneArticolo>},
    {Definizioni::VARIANTE, &nuovo<Variante>},
    {Definizioni::SOSPESO, &nuovo<Sospeso>},
    {Definizioni::VISITA, &nuovo<Visita>},
    {Definizioni::SCONTO, &nuovo<Sconto>},
    {Definizioni::TABELLA_GENERICA, &nuovo<TabellaGenerica>},
    {ElementoCoerenza::TIPO, &nuovo<ElementoCoerenza>},
};

const TipoRecord *trova(int tipo)
{
    const auto *trovato = std::ranges::find(TIPI, tipo, &TipoRecord::tipo);
    return trovato == std::end(TIPI) ? nullptr : trovato;
}

/// A table, or an index on it.
struct Passo
{
    const Tabella &(*tabella)();
    const char *indice = nullptr;
    const char *colonne = nullptr; ///< none: an index of older databases, which goes
    const char *condizione = nullptr; ///< of the rows in the index, none for all
};

constexpr Passo SCHEMA[] = {
    {&Soggetto::tabella},
    {&Articolo::tabella},
    {&Articolo::tabella, "articoli_ordinamenti", "(ordinamento,codice)"},
    {&Articolo::tabella, "articoli_codici", "(codice)"},
    {&Ordine::tabella},
    {&RigaOrdine::tabella},
    {&Categoria::tabella},
    {&Categoria::tabella, "categorie_livelli"},
    {&Sincronizzazione::tabella},
    {&Categoria::tabella, "categorie_articolo", "(articolo)"},
    {&TipoPagamento::tabella},
    {&Spedizione::tabella},
    {&ImmagineAggiuntiva::tabella},
    {&Listino::tabella},
    {&Listino::tabella, "listini_articolo", "(articolo)"},
    {&Variante::tabella},
    {&Sospeso::tabella},
    {&DateSospesi::tabella},
    {&Visita::tabella},
    {&Sconto::tabella},
    {&TabellaGenerica::tabella},
    {&Categoria::tabella, "categorie_dell_articolo", "(articolo,livello,categoria)"}, // a query names it
};

/// They only make queries faster.
constexpr Passo INDICI[] = {
    // All that the catalogue is usually ordered, searched and filtered by, so that it reads no row.
    {&Articolo::tabella, "articoli_elenco",
     "(ordinamento,descrizione,codice,barcode,nascosto,offerta,categoria,disponibilita,id)"},
    {&Articolo::tabella, "articoli_scontomax", "(codice,scontomax)", "scontomax < 100"},
    {&Articolo::tabella, "articoli_immagine", "(immagine)"},
    {&Articolo::tabella, "articoli_correlato", "(correlato)", "correlato <> ''"},
    {&Categoria::tabella, "categorie_valori", "(livello,categoria)"},
    {&Variante::tabella, "varianti_articolo", "(articolo)"},
    {&Variante::tabella, "varianti_barcode", "(barcode)", "barcode <> ''"},
    {&ImmagineAggiuntiva::tabella, "immaginiaggiuntive_articolo", "(articolo)"},
    {&Soggetto::tabella, "soggetti_sedeaggiuntiva", "(sedeaggiuntiva)"},
    {&Soggetto::tabella, "soggetti_codice", "(codice)"},
    {&Soggetto::tabella, "soggetti_senza_codice", "(partitaiva)", Soggetto::SENZA_CODICE},
    // All that the customer list is ordered, searched and filtered by, so that it reads no row.
    {&Soggetto::tabella, "soggetti_elenco",
     "(denominazione COLLATE NOCASE,id,comune,provincia,cap,partitaiva,indirizzo,codice,gruppo,agente,datavisita)",
     Soggetto::IN_ELENCO},
    {&Soggetto::tabella, "soggetti_girovisite", "(datavisita)", "intervallovisita > 0"},
    {&Sospeso::tabella, "sospesi_soggetto", "(soggetto,datascadenza,totale,saldato)"},
    {&Sconto::tabella, "sconti_soggetto", "(soggetto)"},
    {&Sconto::tabella, "sconti_articolo", "(articolo)"},
    // The few rows that are read again for each customer, among the many that aren't.
    {&Sconto::tabella, "sconti_categorie", "(soggetto)", "categoria <> ''"},
    {&RigaOrdine::tabella, "righe_ordine", "(ordine)"},
    {&RigaOrdine::tabella, "righe_articolo", "(articolo)"},
    {&Ordine::tabella, "ordini_cliente", "(cliente,data)"},
    {&Ordine::tabella, "ordini_sede", "(sede)"},
    {&Visita::tabella, "visite_sede", "(sede)"},
    // All that the order list is ordered and filtered by, and that tells which orders the company's stock lacks.
    {&Ordine::tabella, "ordini_filtri", "(data DESC,id,stato,reinvia,inviato,cliente,tipodocumento,azienda,stato3)"},
    {&Ordine::tabella, "ordini_in_attesa", "(stato,reinvia)", "stato = 'C' OR reinvia = 1"},
    // All that many orders at once are read for: in a row much of it lies behind the signatures, which fill many pages.
    {&Ordine::tabella, "ordini_elenco",
     "(data DESC,id,ts,cliente,stato,dataprevista,luogoconsegna,numeroordine,nota,tipopagamento,spedizione,"
     "spesespedizione,spesepagamento,tipodocumento,scontoimporto,scontopercentuale,tsrighe,datafine,inviamailcliente,"
     "sede,reinvia,azienda,agente,cloud,sconti,scontipredefinitirighe,listino,stato2,ignorasconti,"
     "spesespedizionemanuali,sezionale,stato3,cachetotali,campo1,campo2,campo3,campo4)"},
    {&Ordine::tabella, "ordini_numero", "(numeroordine)"},
    {&Visita::tabella, "visite_soggetto", "(soggetto)"},
    {&Visita::tabella, "visite_ordine", "(ordine)"},
};

/// A file that was stamped with a version before it had all its columns gets them here.
void aggiungiColonneMancanti(Connessione &connessione, const Tabella &tabella)
{
    const QStringList presenti = connessione.getColonne(tabella.nome());
    for (const Colonna &colonna : tabella.colonne()) {
        const QString nome = QString::fromLatin1(colonna.nome);
        if (presenti.contains(nome, Qt::CaseInsensitive))
            continue;
        const QString aggiunta = AggiornamentoCatalogo::getAggiunta(tabella.nome(), nome);
        connessione.esegui(!aggiunta.isEmpty() ? aggiunta
                                               : "ALTER TABLE "_L1 + tabella.nome() + " ADD COLUMN "_L1 + nome + u' '
                                                     + QLatin1StringView(colonna.tipo));
        if (connessione.isTabellaEsistente(u"impronte"_s)) // an article that comes as before would keep it empty
            connessione.esegui(u"DELETE FROM impronte"_s);
    }
}

void esegui(Connessione &connessione, const Passo &passo)
{
    const Tabella &tabella = passo.tabella();
    if (!passo.indice)
        return connessione.isTabellaEsistente(tabella.nome())
                   ? aggiungiColonneMancanti(connessione, tabella)
                   : connessione.creaTabella(tabella.nome(), tabella.getQueryTabella());
    const QString indice = QString::fromLatin1(passo.indice);
    if (connessione.isIndiceEsistente(indice) == bool(passo.colonne))
        return;
    const QString condizione = passo.condizione ? " WHERE "_L1 + QLatin1StringView(passo.condizione) : QString();
    connessione.esegui(passo.colonne ? "CREATE INDEX IF NOT EXISTS "_L1 + indice + " ON "_L1 + tabella.nome() + u' '
                                           + QLatin1StringView(passo.colonne) + condizione
                                     : "DROP INDEX "_L1 + indice);
}
} // namespace

ResolverCatalogo::ResolverCatalogo()
{
    AggiornamentoCatalogo::getInstance(); // an opening stamps new files with the newest version
}

ResolverCatalogo &ResolverCatalogo::getInstance()
{
    if (auto *installato = dynamic_cast<ResolverCatalogo *>(&ResolverGenerico::getInstance()))
        return *installato;
    const auto nuovo = std::make_shared<ResolverCatalogo>();
    setInstance(nuovo);
    return *nuovo;
}

QString ResolverCatalogo::getNomeCartella() const
{
    return CartellaImmagini::getNomeDellAccount(Ganci::get().suffissoAccount());
}

QString ResolverCatalogo::getNomeDatabase() const
{
    return getNomeDatabaseSuffisso(Ganci::get().suffissoAccount());
}

QString ResolverCatalogo::getNomeDatabaseSuffisso(const QString &suffisso)
{
    return "zelvocatalog"_L1 + HelperFile::getSuffissoPerNome(suffisso) + ".sqlite"_L1;
}

QString ResolverCatalogo::getFilePrecedenteSuffisso(const QString &suffisso)
{
    return HelperFile::getCartellaInterna() + "/backuphttp"_L1 + HelperFile::getSuffissoPerNome(suffisso) + ".old"_L1;
}

QStringList ResolverCatalogo::getFileVecchi() const
{
    return {getFileOld(), getFilePrecedenteSuffisso(Ganci::get().suffissoAccount())};
}

QString ResolverCatalogo::getTabella(int tipo) const
{
    return Definizioni::getTabella(tipo);
}

DBObjectPtr ResolverCatalogo::getNuovoDBObject(int tipo) const
{
    const TipoRecord *record = trova(tipo);
    return record ? record->nuovo() : ResolverGenerico::getNuovoDBObject(tipo);
}

void ResolverCatalogo::registraModifica(const QString &tabella)
{
    Modifica modifica;
    modifica.setTabella(tabella);
    modifica.salva();
}

void ResolverCatalogo::controllaTabelle(Connessione &connessione)
{
    Transazioni::Punto punto(getTransazioni());
    ResolverGenerico::controllaTabelle(connessione);
    for (const Passo &passo : SCHEMA)
        esegui(connessione, passo);
    // With all its columns a file without a version counts as current.
    if (getNumeroOggetti(DefinizioniCommon::TABELLAINFORMAZIONI) == 0)
        registraVersione(connessione);
    punto.conferma();
    // A full disk may have no room for those of a new version. The data is there without them.
    tenta([&] {
        Transazioni::Punto indici(getTransazioni());
        for (const Passo &passo : INDICI)
            esegui(connessione, passo);
        indici.conferma();
    });
    connessione.dimenticaIstruzioni();
}

QString ResolverCatalogo::getOrdinamentoDB(int tipo) const
{
    const TipoRecord *record = trova(tipo);
    return record ? QString::fromLatin1(record->ordinamento) : u""_s;
}

QString ResolverCatalogo::getQueryCompleta(int tipo, const QString &coda) const
{
    if (tipo == Definizioni::ARTICOLOORDINABILE)
        throw Errore(u"Occorre usare il metodo getArticoliOrdinabili di ArticoloOrdinabile"_s);
    if (tipo == Definizioni::IMAGEDESCRIPTOR)
        throw Errore(u"Questo metodo legacy non è più supportato"_s);
    return ResolverGenerico::getQueryCompleta(tipo, coda.isEmpty() ? getOrdinamentoDB(tipo) : coda);
}

QString ResolverCatalogo::getQueryRicerca(int tipo, const QString &) const
{
    const TipoRecord *record = trova(tipo);
    if (!record || !record->campoRicerca)
        return getQueryRicercaDate(tipo);
    const QLatin1StringView campo(record->campoRicerca);
    return "SELECT * FROM "_L1 + getTabella(tipo) + " WHERE "_L1 + campo + " LIKE @ricerca ORDER BY "_L1 + campo
           + " COLLATE NOCASE"_L1;
}

QString ResolverCatalogo::getQueryRicercaDate(int tipo) const
{
    throw Errore(M::m(MCatalogo::RESOLVER_RICERCA_NON_SUPPORTATA) + u' ' + QString::number(tipo));
}
