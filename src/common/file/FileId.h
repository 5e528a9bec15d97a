#pragma once

#include <QString>

/// One backup that can be restored, as the restore lists show it.
class FileId
{
public:
    FileId() = default;
    FileId(QString id, QString descrizione) : m_id(std::move(id)), m_descrizione(std::move(descrizione)) { }

    const QString &getId() const { return m_id; }
    void setId(const QString &id) { m_id = id; }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { m_descrizione = descrizione; }
    const QString &toString() const { return m_descrizione; }

private:
    QString m_id = QStringLiteral("");
    QString m_descrizione = QStringLiteral("");
};
