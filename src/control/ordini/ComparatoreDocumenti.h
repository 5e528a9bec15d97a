#pragma once

#include "common/file/TipiXML.h"

#include <QStringList>

#include <map>
#include <memory>

class Ordine;

/// Finds the order that a document from the server is a copy of: a stored one, or one that another copy has just made.
/// Two devices of one user number their orders alike, so the number, type and agent alone don't tell.
class ComparatoreDocumenti
{
public:
    ComparatoreDocumenti();

    /// The document is that stored order now, and so is the next copy that has its id or its date.
    void aggiungi(const ElementoXML &xml, const QString &idOrdine);
    /// The one with the document's id too, else the newest with its date too, read anew; none when there is none.
    std::shared_ptr<Ordine> getDocumento(const ElementoXML &xml) const;

private:
    using Numero = std::tuple<QString, qint64, QString>;

    static Numero getNumero(const ElementoXML &xml);

    std::map<std::pair<Numero, QString>, QString> m_perId;
    std::map<std::pair<Numero, qint64>, QString> m_perData;
};
