#pragma once

#include "database/Valore.h"

#include <QJsonArray>
#include <QJsonDocument>

/// A statement in the making. Its values are numbered, so its pieces can be written in any order.
struct TestoSql
{
    QString testo;
    Valori valori;

    /// Takes a value and answers what stands for it.
    QString lega(const Valore &valore)
    {
        valori.append(valore);
        return u'?' + QString::number(valori.size());
    }
    /// The right side of an IN, for any number of texts or ids.
    QString legaLista(const QStringList &lista)
    {
        return QStringLiteral("(SELECT value FROM json_each(%1))").arg(lega(getElenco(lista)));
    }
    /// What `json_each` makes these texts or ids of.
    static QString getElenco(const QStringList &lista)
    {
        return QString::fromUtf8(QJsonDocument(QJsonArray::fromStringList(lista)).toJson(QJsonDocument::Compact));
    }
    /// A piece that the company's settings hold. A comment in it ends with it.
    static QString frammento(const QString &sql) { return u' ' + sql + u'\n'; }

    /// Equal for equal statements with equal values.
    QString getChiave() const;
};
