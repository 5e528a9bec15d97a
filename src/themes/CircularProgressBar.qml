import QtQuick
import Zelvo

/// A percentage in a ring that closes.
Item {
    id: barra

    readonly property int lato: 130
    property int percentuale: 0

    function setProgress(nuova: int) { percentuale = nuova }

    implicitWidth: lato
    implicitHeight: lato
    Accessible.role: Accessible.ProgressBar
    Accessible.name: percentuale + "%"

    SettoreFigura {
        anchors.centerIn: parent
        width: barra.lato
        height: barra.lato
        visible: barra.percentuale !== 0
        opacity: 0.3
        figura: "progresscircle.png"
        tinta: ZelvoTheme.firstColor
    }
    SettoreFigura {
        anchors.centerIn: parent
        width: barra.lato
        height: barra.lato
        figura: "progresscircle.png"
        tinta: ZelvoTheme.firstColor
        parte: barra.percentuale / 100
        Behavior on parte { NumberAnimation { duration: 400 } }
    }
    Etichetta {
        anchors.centerIn: parent
        visible: barra.percentuale !== 0
        text: barra.percentuale + "%"
        colore: ZelvoTheme.firstColor
        font.pixelSize: ZelvoTheme.fontSize4
    }
}
