#pragma once

#include <QDesktopServices>
#include <QUrl>

/// Stands in for the system's applications, and notes the addresses that they would have opened.
class IndirizziProva : public QObject
{
    Q_OBJECT

public:
    IndirizziProva()
    {
        for (const QString &schema : m_schemi)
            QDesktopServices::setUrlHandler(schema, this, "apri");
    }
    ~IndirizziProva() override
    {
        for (const QString &schema : m_schemi)
            QDesktopServices::unsetUrlHandler(schema);
    }

    QStringList aperti;

public Q_SLOTS:
    void apri(const QUrl &indirizzo) { aperti += indirizzo.toString(QUrl::FullyEncoded); }

private:
    /// Also those that must never reach an application.
    const QStringList m_schemi =
        QStringLiteral("tel sms mailto http https whatsapp file data javascript c velmora").split(u' ');
};
