#pragma once

#include "database/ResolverGenerico.h"

/// The database of a company account: its tables and indexes, and the record class of each type code.
class ResolverCatalogo : public ResolverGenerico
{
public:
    ResolverCatalogo();
    static ResolverCatalogo &getInstance();

    QString getNomeCartella() const override;
    // The names of what an account owns, by its suffix
    static QString getNomeDatabaseSuffisso(const QString &suffisso);
    /// The database that the last restore from the backup service replaced.
    static QString getFilePrecedenteSuffisso(const QString &suffisso);
    QString getTabella(int tipo) const override;
    DBObjectPtr getNuovoDBObject(int tipo) const override;
    void registraModifica(const QString &tabella) override;

protected:
    QString getNomeDatabase() const override;
    QStringList getFileVecchi() const override;
    void controllaTabelle(Connessione &connessione) override;
    QString getQueryCompleta(int tipo, const QString &coda) const override;
    QString getOrdinamentoDB(int tipo) const;
    QString getQueryRicerca(int tipo, const QString &extra) const override;
    QString getQueryRicercaDate(int tipo) const override;
};
