#include "control/clienti/Allegato.h"

#include <QJsonObject>

using namespace Qt::StringLiterals;

void Allegato::getFromObject(const QJsonObject &oggetto)
{
    const auto copia = [&oggetto](QLatin1StringView chiave, QString &campo) {
        if (const QString testo = oggetto.value(chiave).toString(); !testo.isEmpty())
            campo = testo;
    };
    copia("nom"_L1, nome);
    copia("des"_L1, descrizione);
    copia("hash"_L1, hash);
}
