#pragma once

#include <QStringList>

class QQuickWindow;

/// What a user could not read in a window that has come to rest.
class Difetti
{
public:
    /// Texts that are cut or lie over one another, and keys in place of texts. A company's own long texts may be cut
    /// short, its amounts may not.
    static QStringList trova(const QQuickWindow &finestra, const QString &lingua);
};
