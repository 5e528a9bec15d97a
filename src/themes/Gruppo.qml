import QtQuick
import Zelvo

/// A group with the look that its style names, around whatever lies in it.
Pelle {
    property int stile: ZelvoTheme.PREDEFINITO
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Gruppo, stile)

    figura: aspetto.figura
    tinta: aspetto.riposo
}
