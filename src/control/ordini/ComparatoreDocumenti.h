#pragma once

#include <QStringList>

#include <map>
#include <memory>

class Ordine;

/// Finds the stored order that a document from the server is a copy of, among those that were there when it was made.
class ComparatoreDocumenti
{
public:
    ComparatoreDocumenti();

    /// The newest with that type, number and agent, read anew; none when there is none.
    std::shared_ptr<Ordine> getDocumento(const QString &tipo, qint64 numero, const QString &agente) const;

private:
    std::map<std::tuple<QString, qint64, QString>, QString> m_id;
};
