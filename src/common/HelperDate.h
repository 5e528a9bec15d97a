#pragma once

#include <QString>

/// The fixed text forms of dates, and the arithmetic of days. A moment is in milliseconds since the epoch, read in
/// local time; 0 stands for none.
class HelperDate
{
public:
    static constexpr qint64 MILLISECONDS_PER_DAY = 86'400'000;

    static QString getYMD(qint64 data); ///< 20240305
    static QString getYMDm(qint64 data); ///< 2024-03-05
    static QString getDMYnumerico(qint64 data); ///< 05/03/2024
    static QString getDMYbreve(qint64 data); ///< 050324
    static QString getDMY(qint64 data); ///< 5 Marzo 2024
    static QString dateToString(qint64 data) { return getDMY(data); }
    static QString getDMYHM(qint64 data); ///< 5 Marzo 2024 09:07
    static QString getDMYHMnumerico(qint64 data); ///< 05/03/2024 09:07
    static QString getHMdp(qint64 data); ///< 09:07
    static QString getHMSdp(qint64 data); ///< 09:07:03
    static QString getHMS(qint64 data); ///< 090703
    static QString getHM(qint64 data, const QString &separatore = {}); ///< 0907
    static QString getYmdhms(qint64 data = 0); ///< 20240305090703; now when there is none
    static QString getYmdhmsUTC(qint64 data); ///< 2024-03-05 08:07:03, null when there is none

    /// A number from outside as a moment: none when it is no number, or beyond every calendar.
    static qint64 getDate(double millisecondi);
    // Texts that are no date give 0.
    static qint64 getFromYMD(QStringView testo);
    static qint64 getFromDMYm(QStringView testo);
    static qint64 getFromYMDHMSm(QStringView testo);

    static bool isInitialized(qint64 data) { return data != 0; }
    static bool isBefore(qint64 a, qint64 b) { return a < b; }
    static bool isAfter(qint64 a, qint64 b) { return a > b; }
    static bool isSameDay(qint64 a, qint64 b);
    static qint64 getDataMinOrario(qint64 data);
    static qint64 getDataMaxOrario(qint64 data);
    static int getDifferenzaGiorni(qint64 a, qint64 b);
    static int getGiorniDa1900(qint64 data);
    /// The milliseconds since something was done. A moment yet to come, from a clock that was ahead, counts as none.
    static double getTrascorsi(double momento);
    static qint64 getProssimaOraIntera(qint64 adesso = 0); ///< at the full hour itself, that hour

    static QString getMese(int mese); ///< 0 is January
    static QString getGiornoSettimana(int giorno); ///< 0 is Sunday
    static int getNumGiorni(const QString &nomeMese, int anno);
    static bool isBisestile(int anno);
    static int getOffsetGiorni(int giorno);
};
