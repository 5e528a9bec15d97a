#include "objects/clienti/Provincia.h"

#include "common/file/HelperFile.h"

using namespace Qt::StringLiterals;

QList<Provincia> Provincia::getLista()
{
    QList<Provincia> lista;
    try {
        const QString testo = HelperFile::getStringaDaFile(HelperFile::getFileAssets(u"province.csv"_s));
        for (const QString &riga : testo.split(u"\r\n"_s)) {
            const QStringList parti = riga.split(u',');
            if (parti.size() == 2 && !parti[0].isEmpty() && !parti[1].isEmpty())
                lista.append({parti[1], parti[0]});
        }
    } catch (const std::exception &) {
        // Without the file there are no provinces to offer; they can still be typed.
    }
    return lista;
}
