import QtQuick
import Zelvo

/// The main button of a form. It waits, and says so, while what it started is under way.
Bottone {
    id: bottone

    property bool isInCorso: false

    implicitHeight: 48
    stile: ZelvoTheme.BOTTONE_PRIMARIO
    enabled: !isInCorso

    Attesa {
        anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
        width: 28
        height: 28
        colore: bottone.colore
        running: bottone.isInCorso
    }
}
