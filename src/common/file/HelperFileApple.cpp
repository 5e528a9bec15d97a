// The mark that keeps a file out of the device's backups, which only Apple's systems have.
#include "common/file/HelperFile.h"

#ifdef Q_OS_DARWIN

#include <QUrl>

#include <CoreFoundation/CoreFoundation.h>

void HelperFile::escludiDaBackup(const QString &file)
{
    const CFURLRef indirizzo = QUrl::fromLocalFile(file).toCFURL();
    CFURLSetResourcePropertyForKey(indirizzo, kCFURLIsExcludedFromBackupKey, kCFBooleanTrue, nullptr);
    CFRelease(indirizzo);
}

#else

void HelperFile::escludiDaBackup(const QString &)
{ }

#endif
