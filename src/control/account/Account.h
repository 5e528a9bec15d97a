#pragma once

#include <QString>

/// A login of this device: its suffix tells its settings, its database and its folders from the others'. The account
/// store keeps it as one line of text.
class Account
{
public:
    static constexpr char16_t SEPARATORE = u';';

    /// Fields that the text does not have stay null.
    static Account getFromString(const QString &testo, QChar separatore = SEPARATORE);
    QString toString(QChar separatore = SEPARATORE) const;

    QString suffisso = QStringLiteral("");
    QString descrizione; ///< shown in the list of logins
    QString logo; ///< the address of a picture file, "" for none
    int id = -1; ///< its place in the store, -1 while it has none
    bool selezionato = false; ///< the one in use

    const QString &nomeUtente() const { return m_nomeUtente; }
    /// Throws for a name that the stored line could not hold.
    void setNomeUtente(const QString &nome);

private:
    QString m_nomeUtente;
};
