#pragma once

#include "common/file/HelperFile.h"
#include "common/preferenze/Installazione.h"

#include <QMap>

/// Gives the installation these values of its own, and the examples for everything else.
inline void installa(const QMap<QString, QString> &valori)
{
    QString testo;
    for (auto valore = valori.begin(); valore != valori.end(); ++valore)
        testo += valore.key() + u'=' + valore.value() + u'\n';
    const QString file = HelperFile::getCartellaInterna() + QStringLiteral("/installazione.conf");
    HelperFile::scriviStringaSuFile(file, testo);
    Installazione::leggi(file);
}
