#pragma once

#include "common/file/TipiXML.h"

#include <QStringList>

#include <map>
#include <memory>

class Ordine;

/// Finds the stored order that a document from the server is a copy of, among those that were there when it was made.
/// Two devices of one user number their orders alike, so the number, type and agent alone don't tell.
class ComparatoreDocumenti
{
public:
    ComparatoreDocumenti();

    /// The one with the document's id too, else the newest with its date too, read anew; none when there is none.
    std::shared_ptr<Ordine> getDocumento(const ElementoXML &xml) const;

private:
    using Numero = std::tuple<QString, qint64, QString>;

    std::map<std::pair<Numero, QString>, QString> m_perId;
    std::map<std::pair<Numero, qint64>, QString> m_perData;
};
