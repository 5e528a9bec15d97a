#pragma once

#include <QList>

/// The palette from which users choose colours and reports take those of their series.
class Colors
{
public:
    static constexpr quint32 AZURE = 0x44D4FF;
    static constexpr quint32 LIGHT_BLUE = 0x0072DD;
    static constexpr quint32 DARK_BLUE = 0x1D3198;
    static constexpr quint32 PINK = 0xF593A4;
    static constexpr quint32 FUCHSIA = 0xFF6C86;
    static constexpr quint32 PURPLE = 0x8D63AA;
    static constexpr quint32 DARK_PURPLE = 0x3C274F;
    static constexpr quint32 PEACH = 0xFFCF70;
    static constexpr quint32 ORANGE = 0xF47644;
    static constexpr quint32 RED = 0xFF2829;
    static constexpr quint32 DARK_RED = 0x9E0018;
    static constexpr quint32 GREEN = 0x3BE356;
    static constexpr quint32 LIME = 0xAFD242;
    static constexpr quint32 DARK_GREEN = 0x007A7A;
    static constexpr quint32 WHITE = 0xFFFFFF;
    static constexpr quint32 LIGHT_GREY = 0xDCDCE2;
    static constexpr quint32 MEDIUM_GREY = 0x9D9D9D;
    static constexpr quint32 DARK_GREY = 0x4C4C4D;
    static constexpr quint32 BLACK = 0x000001; ///< 0 means "no colour" where colours are stored
    static constexpr quint32 BACKGROUND_1 = 0xF3F3F3;
    static constexpr quint32 BACKGROUND_2 = 0xC9C6E3;
    static constexpr quint32 BACKGROUND_3 = 0xE9DAEA;
    static constexpr quint32 BACKGROUND_4 = 0xDAE8E6;
    static constexpr quint32 BACKGROUND_5 = 0xCECED8;
    static constexpr quint32 BACKGROUND_6 = 0xE5E5DA;

    static QList<quint32> getPrimaryColors()
    {
        return {AZURE,  LIGHT_BLUE, DARK_BLUE, PINK,  FUCHSIA, PURPLE,     DARK_PURPLE, PEACH,
                ORANGE, RED,        DARK_RED,  GREEN, LIME,    DARK_GREEN, DARK_GREY,   BLACK};
    }
    static QList<quint32> getBackgoundColors()
    {
        return {WHITE,        LIGHT_GREY,   MEDIUM_GREY,  DARK_GREY,    BLACK,       BACKGROUND_1,
                BACKGROUND_2, BACKGROUND_3, BACKGROUND_4, BACKGROUND_5, BACKGROUND_6};
    }
    static QList<quint32> getAllColors() { return getPrimaryColors() << MEDIUM_GREY << WHITE; }

    /// The primary colours in turn. A chart that starts its series anew sets colorIndex to 0.
    static quint32 getNextColor()
    {
        const QList<quint32> colori = getPrimaryColors();
        return colori.at(colorIndex++ % colori.size());
    }
    static inline int colorIndex = 0;
};
