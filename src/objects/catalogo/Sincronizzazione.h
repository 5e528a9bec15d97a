#pragma once

#include "objects/Record.h"

/// A data file that the incremental download has processed, so that it is not fetched again.
class Sincronizzazione : public Record<Sincronizzazione>
{
public:
    static constexpr int TIPO = Definizioni::SINCRONIZZAZIONE;
    static const Tabella &tabella();

    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { imposta(m_codice, codice); }

private:
    QString m_codice = QStringLiteral(""); ///< the file's name
};
