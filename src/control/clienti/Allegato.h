#pragma once

#include <QString>

class QJsonObject;

/// A document that the company's server keeps for a customer or for an article.
class Allegato
{
public:
    /// Takes what the server tells of it: "nom", "des" and "hash". What is missing or no text changes nothing.
    void getFromObject(const QJsonObject &oggetto);

    QString nome; ///< file name on the server
    QString descrizione;
    QString gruppo;
    QString cliente; ///< code
    QString articolo; ///< code
    QString hash; ///< goes back with the request for the file
};
