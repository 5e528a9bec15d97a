#include "control/articoli/TestoSql.h"

#include <QLocale>

QString TestoSql::getChiave() const
{
    QString chiave = testo;
    for (const Valore &valore : valori) {
        chiave += QChar::Null;
        if (const auto *parola = std::get_if<QString>(&valore.contenuto()))
            chiave += *parola;
        else if (const auto *intero = std::get_if<qint64>(&valore.contenuto()))
            chiave += QString::number(*intero);
        else if (const auto *numero = std::get_if<double>(&valore.contenuto()))
            chiave += QString::number(*numero, 'g', QLocale::FloatingPointShortest);
    }
    return chiave;
}
