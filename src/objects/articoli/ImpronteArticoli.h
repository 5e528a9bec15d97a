#pragma once

#include "common/file/TipiXML.h"

#include <QString>

/// Remembers what each article was made of when a whole download saved it, so that the next one can pass over those
/// that would come out as they are. Whatever changes or deletes an article or one of its child rows makes the database
/// itself forget the digest, whoever did it. Only an added child row does not: who adds one without a save of its
/// article writes the article's row as well.
class ImpronteArticoli
{
public:
    /// Makes the table in a file that has none. It belongs to no version of the schema, for nobody else reads it.
    static void prepara();

    /// Of a download element with all that it holds, the release, and the settings that have a say in how it is read.
    /// Two that differ are taken for the same once in 2^64 times.
    static qint64 getImpronta(const ElementoXML &xml);
    /// After the save, in its transaction.
    static void registra(const QString &idArticolo, qint64 impronta);

    struct Salvato
    {
        QString id; ///< "" for none
        bool isInvariato = false;
    };
    /// The newest article of a code, and whether it was made of just that.
    static Salvato cerca(const QString &codice, qint64 impronta);
};
