#include "common/file/LineReader2.h"

#include "common/file/HelperFile.h"

QString LineReader2::readUTFLine()
{
    QByteArray riga = readLine();
    if (riga.endsWith('\n'))
        riga.chop(1);
    return HelperFile::decodifica(riga.replace('\r', ""));
}
