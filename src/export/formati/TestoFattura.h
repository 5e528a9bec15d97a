#pragma once

#include <QString>

/// The texts of an electronic invoice, in the characters and lengths that its schema takes. One that it doesn't know
/// would make the whole file invalid.
class TestoFattura
{
public:
    /// As a person would write it with the letters of Western Europe.
    static QString latino(const QString &testo, qsizetype lunghezza);
    /// The same for the fields that know no accent at all.
    static QString semplice(const QString &testo, qsizetype lunghezza);
    /// A note in pieces as long as a field, broken between words; one empty piece for an empty note.
    static QStringList aPezzi(const QString &testo);
};
