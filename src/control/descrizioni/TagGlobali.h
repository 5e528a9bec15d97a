#pragma once

#include "common/preferenze/Chiave.h"

/// The tags that hold in every text, whatever record it is about: the company, the user, today, texts and settings.
class TagGlobali
{
public:
    struct Voce
    {
        QStringView nome;
        QString (*valore)(QStringView argomento);
        /// What the function is about. An entry whose name is a beginning takes the rest of the tag's name instead.
        Chiave argomento = u"";
        bool isGrezzo = false; ///< the tag's options don't count
        bool isPrefisso = false;
    };
    /// None when the name belongs to a record, or to nobody.
    static const Voce *cerca(QStringView nome);
    static QString getValore(const Voce &voce, QStringView nome);
};
