#pragma once

#include "common/EspressioneRegolare.h"

#include <QStringList>

/// What every value goes through on its way into a file while this object lives. An export writer holds one for the
/// length of one export, within one call.
class UscitaDescrizioni
{
public:
    struct Opzioni
    {
        bool isMaiuscolo = false; ///< values are written in capitals
        bool isXML = false; ///< values are escaped
        QStringList caratteriEsclusi = {}; ///< patterns whose every match is deleted from values, in this order
        bool isCampoCSV = false; ///< line breaks and ";" in values are blanks
    };

    UscitaDescrizioni();
    explicit UscitaDescrizioni(const Opzioni &opzioni);
    ~UscitaDescrizioni();
    Q_DISABLE_COPY_MOVE(UscitaDescrizioni)

    /// Whether a program will read the text, and work on with its numbers.
    static bool isSuFile() { return s_isSuFile; }

private:
    friend class Tag;
    static void normalizza(QString &valore);
    static void proteggi(QString &valore);

    static inline bool s_isSuFile = false;
    static inline bool isMaiuscolo = false;
    static inline bool isXML = false;
    static inline bool isCampoCSV = false;
    const bool m_eraSuFile;
    const bool m_eraMaiuscolo;
    const bool m_eraXML;
    const bool m_eraCampoCSV;
    const QList<EspressioneRegolare> m_eranoEsclusi;
};
