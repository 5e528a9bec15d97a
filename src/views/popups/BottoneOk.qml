import QtQuick
import Zelvo

/// Confirms what a popup asks or says.
Bottone {
    objectName: "ok"
    stile: ZelvoTheme.BOTTONE_PRIMARIO
    text: qsTrId("OK")
}
