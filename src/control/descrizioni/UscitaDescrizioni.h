#pragma once

#include <QStringList>

/// What every value goes through on its way into a text. An export writer sets it for the length of one export.
class UscitaDescrizioni
{
public:
    static inline bool isMaiuscolo = false; ///< values are written in capitals
    static inline bool isXML = false; ///< "&" and "<" of values are escaped
    /// Patterns whose every match is deleted from values, in this order. None clears them.
    static void setCaratteriEsclusi(const QStringList &modelli = {});

protected:
    friend class Tag;
    static void normalizza(QString &valore);
    static void proteggi(QString &valore);
};
