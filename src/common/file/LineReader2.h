#pragma once

#include <QFile>

/// A file that is read one text line at a time, while bytes remain.
class LineReader2 : public QFile
{
public:
    using QFile::QFile;

    /// The next line without its end; every CR in it is dropped.
    QString readUTFLine();
};
