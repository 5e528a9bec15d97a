import QtQuick
import Zelvo

/// The round button over the end of a list, which adds to it.
Bottone {
    required property Item elenco

    anchors { right: elenco.right; rightMargin: 8; bottom: elenco.bottom; bottomMargin: 16 }
    width: 64
    height: 64
    stile: ZelvoTheme.FLOATING_ACTION_BUTTON
    icona: "plus.png"
}
