#pragma once

#include <QtGlobal>

#include <memory>

class QLockFile;

/// Keeps the application's files for one process: two would overwrite each other's settings. The claim ends with the
/// object or with the process, however that ends.
class IstanzaUnica
{
public:
    IstanzaUnica();
    ~IstanzaUnica();
    Q_DISABLE_COPY_MOVE(IstanzaUnica)

    /// False only when another holds the claim: a disk that knows no locks keeps nobody out.
    bool isUnica() const { return m_isUnica; }

private:
#ifdef Q_OS_UNIX
    int m_cartella = -1;
#else
    std::unique_ptr<QLockFile> m_blocco;
#endif
    bool m_isUnica = true;
};
