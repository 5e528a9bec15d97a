#pragma once

#include <QString>

/// Finds the carrier's page of a shipment.
class GestoreTracking
{
public:
    GestoreTracking() = delete;

    /// By the first configured pattern that the code matches. "" when none does, or it makes no web address.
    static QString getUrl(const QString &codice);
};
