#include "control/immagini/SpazioImmagini.h"

#include <QFileInfo>

#include <filesystem>

bool SpazioImmagini::isLibero(const QString &file)
{
    constexpr quint64 DA_LASCIARE = 256 << 20;
    std::error_code ignoto;
    const std::filesystem::space_info disco = std::filesystem::space(QFileInfo(file).filesystemPath(), ignoto);
    const bool isLibero = ignoto || disco.available >= DA_LASCIARE;
    if (!isLibero)
        s_isMancato = true;
    return isLibero;
}
