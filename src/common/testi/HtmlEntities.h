#pragma once

#include <QString>

/// Plain text with HTML's named references and back. A blank is "&nbsp;" here and a "/" is "&frasl;".
class HtmlEntities
{
public:
    static QString encode(const QString &testo);
    static QString decode(const QString &testo);
};
