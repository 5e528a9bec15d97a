#include "Sorgenti.h"

QString nelleSorgenti(const QString &percorso)
{
    return QStringLiteral(ZELVO_SORGENTI "/") + percorso;
}

QString getSchemaFattura()
{
    return QStringLiteral(ZELVO_SCHEMA_FATTURA);
}
