#pragma once

#include <QByteArrayList>
#include <QStringList>

#include <memory>

class QFile;
class SoggettoEmail;

/// A message as it goes on the wire: the envelope, headers in plain ASCII, and the parts. Nothing that it is given can
/// add a header or a recipient.
struct MessaggioEmail
{
    struct Allegato
    {
        std::shared_ptr<QFile> file; ///< open, so that what goes is what had this name when the message was made
        QByteArrayList intestazioni;
    };

    /// Throws when an address is refused or a file can't be opened.
    MessaggioEmail(const SoggettoEmail &da, const QList<SoggettoEmail> &a, const QList<SoggettoEmail> &nascosti,
                   const QString &oggetto, const QString &corpo, const QStringList &file);

    QByteArray mittente;
    QByteArrayList destinatari; ///< with the hidden ones, which no header names
    QByteArrayList intestazioni;
    QByteArray testo;
    QList<Allegato> allegati;
};
