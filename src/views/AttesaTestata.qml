import QtQuick
import Zelvo

/// Turns in a screen's header while the screen waits for something.
Item {
    id: posto

    required property Lavoro lavoro

    width: 48
    height: 48
    visible: lavoro.isInCorso

    Attesa {
        objectName: "attesa"
        anchors.centerIn: parent
        width: 28
        height: 28
        colore: ZelvoTheme.textOnFirstColor
        running: posto.visible
    }
}
