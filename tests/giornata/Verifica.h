#pragma once

#include <QStringList>

class Aziende;
struct Diario;

/// What must hold at any moment of a working day. It looks at the files in the home folder and at what the companies
/// have received, never into the application's memory: what passes would also survive the process.
class Verifica
{
public:
    /// What does not hold, one line each.
    static QStringList getDifetti(const Aziende &aziende, const Diario &diario);
    /// In the clear, or merely encoded.
    static bool isConPassword(QByteArrayView byte);
};
