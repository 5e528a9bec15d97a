#pragma once

#include "common/preferenze/DellAccount.h"
#include "themes/ZelvoTheme.h"

#include <QSizeF>

#include <optional>

/// How large tiles lie on a page.
struct MisureRiquadri
{
    Q_GADGET
    Q_PROPERTY(int spazio MEMBER spazio)
    Q_PROPERTY(int colonne MEMBER colonne)
    Q_PROPERTY(int lato MEMBER lato)

public:
    int spazio = 0; ///< between them, and around all of them
    int colonne = 1;
    int lato = 0;
};

/// The shape of the large tiles, which the user chooses, and their size. GrigliaRiquadri.qml shows them.
class HelperButtons : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// None until a tile asks for it. Whoever stores another shape empties it; so does every reload of the settings.
    static inline DellAccount<std::optional<ZelvoTheme::Stile>> styleName{Durata::ricarica()};

    static ZelvoTheme::Stile getStile();
    /// Of so many tiles, with so many hundredths of the page's width between them.
    Q_INVOKABLE static MisureRiquadri disponi(const QSizeF &area, int aria, int quanti);
};
