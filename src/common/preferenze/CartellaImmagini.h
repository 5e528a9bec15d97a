#pragma once

#include <QString>

/// The folders that may hold an account's pictures. They exist when they are returned, and galleries pass them by.
class CartellaImmagini
{
public:
    /// The folder that the settings ask for. Throws when it can't be reached.
    static QString getCartella();
    /// In the application's private storage, which is always there.
    static QString getInterna();
    /// Beside what the account produces, or a temporary one where the settings ask for that.
    static QString getDellAccount();

    // Their names, by the suffix of any account
    static QString getNomeInterna(const QString &suffisso);
    static QString getNomeDellAccount(const QString &suffisso);

private:
    static QString getTemporanea(const QString &suffisso);
};
