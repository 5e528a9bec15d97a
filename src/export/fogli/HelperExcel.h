#pragma once

#include <QDate>
#include <QString>
#include <QStringList>

#include <memory>
#include <variant>
#include <vector>

/// A spreadsheet of one sheet, filled cell by cell and saved as .xls. Rows and columns count from 0.
class HelperExcel
{
public:
    virtual ~HelperExcel() = default;

    /// The writer of the form that the account wants.
    static std::unique_ptr<HelperExcel> getNewInstance();
    /// Writes rows of texts in that form and answers the file.
    static QString scriviFoglio(const QList<QStringList> &righe, const QString &percorsoSenzaEstensione);

    /// Makes the sheet at least this large.
    virtual void setDimensione(int righe, int colonne) { allarga(righe, colonne); }
    /// The euro sign becomes "EUR".
    void setValore(int riga, int colonna, const QString &testo);
    void setValore(int riga, int colonna, double numero) { setCella(riga, colonna, numero); }
    /// As the text 05/03/2024; an invalid day is an empty cell.
    void setValore(int riga, int colonna, QDate giorno);

    virtual QString getEstensione() const { return QStringLiteral("xls"); }
    virtual void salvaSuFile(const QString &file) const;
    void salvaSuPercorso(const QString &percorso) const;

protected:
    using Cella = std::variant<std::monostate, QString, double>;
    const std::vector<std::vector<Cella>> &getCelle() const { return m_celle; }
    int getColonne() const { return m_colonne; }

private:
    void allarga(int righe, int colonne);
    void setCella(int riga, int colonna, Cella valore);

    std::vector<std::vector<Cella>> m_celle; ///< a row ends with its last cell that was set
    int m_colonne = 0;
};
