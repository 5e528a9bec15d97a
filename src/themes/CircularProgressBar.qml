import QtQuick
import Zelvo

/// A percentage in a ring that closes.
Item {
    id: barra

    property int lato: 130
    property int percentuale: 0
    /// The pale ring that it fills.
    property alias conTraccia: traccia.visible

    function setProgress(nuova: int) { percentuale = nuova }

    implicitWidth: lato
    implicitHeight: lato
    Accessible.role: Accessible.ProgressBar
    Accessible.name: percentuale + "%"

    SettoreFigura {
        id: traccia
        anchors.fill: parent
        visible: barra.percentuale !== 0
        opacity: 0.3
        figura: "progresscircle.png"
        tinta: ZelvoTheme.firstColor
    }
    SettoreFigura {
        anchors.fill: parent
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
