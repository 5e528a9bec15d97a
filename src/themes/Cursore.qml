import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A slider.
T.Slider {
    id: cursore

    property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Cursore)

    implicitWidth: 200
    implicitHeight: 48

    background: Rectangle {
        x: cursore.aspetto.icona / 2
        y: (cursore.height - height) / 2
        width: cursore.width - cursore.aspetto.icona
        height: 6
        radius: 3
        color: "#d5d9df"

        Rectangle {
            width: cursore.visualPosition * parent.width
            height: parent.height
            radius: 3
            color: cursore.aspetto.riposo
            opacity: cursore.aspetto.opacita
        }
    }
    handle: Pelle {
        x: cursore.visualPosition * (cursore.width - width)
        y: (cursore.height - height) / 2
        width: cursore.aspetto.icona
        height: cursore.aspetto.icona
        figura: cursore.aspetto.figura
        tinta: cursore.enabled ? cursore.aspetto.riposo : ZelvoTheme.disabledColor

        Fuoco {
            visible: cursore.visualFocus
        }
    }
}
