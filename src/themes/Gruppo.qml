import QtQuick
import Zelvo

/// A group with the look that its style names, around whatever lies in it.
Pelle {
    property int stile: ZelvoTheme.PREDEFINITO
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Gruppo, stile)
    /// What the texts in it must be readable on.
    readonly property color fondo: tinta

    figura: aspetto.figura
    tinta: aspetto.riposo
}
