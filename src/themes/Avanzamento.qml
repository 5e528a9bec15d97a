import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A progress bar from 0 to 100.
T.ProgressBar {
    id: barra

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Avanzamento)

    implicitWidth: 200
    implicitHeight: 8
    to: 100
    Accessible.name: Math.round(100 * position) + "%"

    background: Rectangle {
        radius: height / 2
        color: barra.aspetto.riposo
        opacity: barra.aspetto.opacita
    }
    contentItem: Item {
        Rectangle {
            width: barra.visualPosition * parent.width
            height: parent.height
            radius: height / 2
            color: barra.aspetto.riposo
        }
    }
}
