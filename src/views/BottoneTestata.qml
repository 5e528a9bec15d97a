import QtQuick
import Zelvo

/// An icon button in a screen's header.
Bottone {
    colore: ZelvoTheme.textOnFirstColor
}
