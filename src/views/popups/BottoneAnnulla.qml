import QtQuick
import Zelvo

/// Closes a popup without an answer.
Bottone {
    required property PopupBase popup

    objectName: "annulla"
    stile: ZelvoTheme.BOTTONE_SECONDARIO
    text: qsTrId("ANNULLA")
    onClicked: popup.close()
}
