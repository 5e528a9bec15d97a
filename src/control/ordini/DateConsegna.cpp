#include "control/ordini/DateConsegna.h"

#include "common/HelperDate.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

QList<qint64> DateConsegna::calcola(const QString &criteri, qint64 adesso,
                                    const std::function<QStringList()> &getCategorie)
{
    QList<qint64> date;
    QHash<QString, QList<qint64>> perCategoria;
    for (const QJsonValue &valore : QJsonDocument::fromJson(criteri.toUtf8()).array()) {
        const QJsonObject criterio = valore.toObject();
        const auto getGiorno = [&criterio](QLatin1StringView nome) {
            return HelperDate::getFromDMYm(criterio[nome].toString());
        };
        const qint64 data = getGiorno("data"_L1);
        const bool isScaduto =
            criterio.contains("limite"_L1) && adesso > HelperDate::getDataMaxOrario(getGiorno("limite"_L1));
        if (data == 0 || isScaduto)
            continue;
        if (!criterio.contains("categorie"_L1))
            date += data;
        for (const QString &categoria : criterio["categorie"_L1].toString().split(u',', Qt::SkipEmptyParts))
            perCategoria[categoria] += data;
    }
    if (perCategoria.isEmpty())
        return date;

    std::optional<QList<qint64>> comuni;
    for (const QString &categoria : getCategorie()) {
        const auto sue = perCategoria.constFind(categoria);
        if (sue == perCategoria.cend())
            continue;
        if (comuni)
            comuni->removeIf([&sue](qint64 data) { return !sue->contains(data); });
        else
            comuni = *sue;
    }
    return date + comuni.value_or(QList<qint64>());
}
