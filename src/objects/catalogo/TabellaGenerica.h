#pragma once

#include "objects/Record.h"

/// A row of the company's lookup lists: a code and its description. The type names the list.
class TabellaGenerica : public Record<TabellaGenerica>
{
public:
    static constexpr int TIPO = Definizioni::TABELLA_GENERICA;
    static const Tabella &tabella();
    static constexpr const char *XML_ROOT = "xtab";

    /// The rows of a list in the byte order of their descriptions.
    static ListaDi<TabellaGenerica> getTabelleGeneriche(const QString &tipo);
    static std::shared_ptr<TabellaGenerica> getElementoTabella(const QString &tipo, const QString &codice);
    /// The code itself when the list does not have it.
    static QString getDescrizione(const QString &tipo, const QString &codice);

    const QString &getTipo() const { return m_tipo; }
    void setTipo(const QString &tipo) { m_tipo = tipo; }
    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { m_codice = codice; }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { m_descrizione = descrizione; }
    const QString &toString() const { return m_descrizione; }

private:
    QString m_tipo = QStringLiteral("");
    QString m_codice = QStringLiteral("");
    QString m_descrizione = QStringLiteral("");
};
