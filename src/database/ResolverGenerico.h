#pragma once

#include "common/processi/ProgressListener.h"
#include "database/Connessione.h"
#include "database/DBObject.h"
#include "database/Transazioni.h"

#include <QStringList>

/// The one access to the current account's database: its file, its queries, its transaction. It opens on first use and
/// brings the file to the current schema before anybody reads it.
class ResolverGenerico
{
public:
    ResolverGenerico();
    virtual ~ResolverGenerico();
    Q_DISABLE_COPY_MOVE(ResolverGenerico)
    static ResolverGenerico &getInstance();
    static void setInstance(std::shared_ptr<ResolverGenerico> istanza);

    // The file
    virtual void inizializza(const QString &password = {}) { inizializzaInterno(password); }
    /// Opens the file unless it is open.
    void apriSeChiuso();
    void chiudiDatabase();
    bool isInizializzato() const { return m_connessione != nullptr; }
    virtual QString getNomeCartella() const { throw Errore(QStringLiteral("getNomeCartella non implementato")); }
    QString getCartellaDatabase() const;
    QString getCartellaApplicazione() const;
    QString getFileDatabase() const { return getCartellaDatabase() + u'/' + getNomeDatabase(); }
    QString getFileOld() const { return getFileDatabase() + QLatin1StringView(".old"); }
    bool isDataBaseEsistente() const;
    bool isOldEsistente() const;
    bool creaFileOld();
    bool ripristinaOld();
    /// Opens another file as the database. The one of before becomes a file of getFileVecchi, which may be where the
    /// new one lay. When it throws, all three are as they were. Killed, it leaves the old database or the new one.
    void sostituisci(const QString &nuovo, const QString &vecchio);
    bool eliminaDatabase();
    void compact();
    /// Switches off the copy of the shipped database into a new account.
    void setIgnoraBundle(bool ignora) { m_isIgnoraBundle = ignora; }
    static bool isPasswordValida(const QString &password);
    /// A database beside the application, to read only.
    std::unique_ptr<Connessione> getConnectionEsterna(const QString &nomeFile) const;
    /// The same, with its outcome told to a listener; none when it could not be opened.
    std::unique_ptr<Connessione> apriDatabaseEsterno(const QString &nomeFile,
                                                     const ProgressListenerPtr &listener) const;

    /// Throws while the database is not open.
    Connessione &getConnection();
    Transazioni &getTransazioni();

    // Records
    ListaDi<DBObject> getListaQuerySync(const QString &sql, int tipo, const Valori &valori = {},
                                        Connessione *connessione = nullptr);
    template<class T>
    ListaDi<T> getLista(const QString &sql, const Valori &valori = {})
    {
        ListaDi<T> lista;
        perOgniRiga(sql, valori, [&](const Riga &riga) {
            auto oggetto = std::make_shared<T>();
            oggetto->getFromRS(riga);
            lista.append(std::move(oggetto));
        });
        return lista;
    }
    ListaDi<DBObject> getListaCompletaSync(int tipo, const QString &coda = {});
    ListaDi<DBObject> getListaRicerca(int tipo, const QString &testo, bool contiene, const QString &query = {},
                                      const QString &extra = {});
    ListaDi<DBObject> getListaModificatiDopo(int tipo, qint64 momento);
    ListaDi<DBObject> getListaDate(int tipo, qint64 da, qint64 a);
    DBObjectPtr getOggetto(const QString &id, int tipo);
    template<class T>
    std::shared_ptr<T> getOggetto(const QString &id)
    {
        return std::static_pointer_cast<T>(getOggetto(id, T::TIPO));
    }

    // Values
    void perOgniRiga(const QString &sql, const Valori &valori, const std::function<void(const Riga &)> &funzione);
    /// One text a row, without the empty ones; NULL is "null".
    QStringList getValoriCampoQuery(const QString &sql, const Valori &valori = {});
    /// A row's first column as key, its second as value.
    QHash<QString, double> getNumeri(const QString &sql, const Valori &valori = {});
    /// Adds a row's columns k and v as key and value; NULL is "null".
    void getValoriMappa(const QString &sql, QHash<QString, QString> &mappa, const Valori &valori = {});
    uint getNumeroOggetti(const QString &tabella);
    /// Runs any statement: the column "numero" of its first row, or how many rows it changed.
    uint eseguiQueryUpdate(const QString &sql, const Valori &valori = {});
    virtual QStringList getOrdinamentoPersonalizzato(const QStringList &lista, int /*tipo*/) { return lista; }

    /// Saves a parent's loaded child list; stored children that it does not hold are deleted.
    template<class T>
    void salvaSottolista(const DBObject &genitore, const SottolistaDi<T> &lista)
    {
        if (!lista)
            return;
        QList<DBObject *> figli;
        for (const std::shared_ptr<T> &figlio : *lista)
            figli.append(figlio.get());
        salvaFigli(genitore, figli, T());
    }

    /// A random number from 1 to 4294967294.
    QString generaID() const;

    virtual bool isRegistraModifiche() const { return false; }
    virtual void registraModifica(const QString &tabella);
    virtual QString getTabella(int /*tipo*/) const { return QStringLiteral(""); }
    virtual DBObjectPtr getNuovoDBObject(int tipo) const;

protected:
    void inizializzaInterno(const QString &password);
    virtual QString getNomeDatabase() const { throw Errore(QStringLiteral("getNomeDatabase non implementato")); }
    /// Where replaced databases are kept.
    virtual QStringList getFileVecchi() const { return {getFileOld()}; }
    /// Creates what is missing after an opening.
    virtual void controllaTabelle(Connessione &connessione);
    /// Stamps the file with the newest version.
    static void registraVersione(Connessione &connessione);
    virtual void dopoAperturaDatabase();
    virtual QString getQueryCompleta(int tipo, const QString &coda) const;
    virtual QString getQueryRicerca(int tipo, const QString &extra) const;
    virtual QString getQueryRicercaDate(int tipo) const;

private:
    void salvaFigli(const DBObject &genitore, const QList<DBObject *> &figli, const OggettoFiglio &campione);
    /// Gives a new record the id of a stored row that is the same in all but that.
    bool subentra(DBObject &nuovo, const QString &id, const Riga &riga);
    /// Makes a child whose row is gone new again, under its id: the list says that it is there.
    void riporta(DBObject &figlio, const Tabella &tabella);
    void apri();
    void getBundleIniziale();
    /// Finishes or undoes a replacement that was killed.
    void concludiSostituzione();
    /// Closes the file so that it is whole without its journal. False when it still needs that.
    bool chiudiSenzaGiornale();

    std::unique_ptr<Connessione> m_connessione;
    std::unique_ptr<Transazioni> m_transazioni;
    bool m_isIgnoraBundle = false;
};
