import QtQuick
import QtQuick.Templates as T
import Zelvo

/// An on/off switch. Its colour comes and goes with the change.
T.Switch {
    id: interruttore

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Interruttore)

    implicitWidth: 60
    implicitHeight: 48

    indicator: Item {
        width: 60
        height: interruttore.height

        Pelle {
            anchors.centerIn: parent
            width: interruttore.aspetto.larghezza
            height: interruttore.aspetto.altezza
            figura: interruttore.aspetto.figura
            tinta: pomello.tinta
            opacity: 1 - 0.55 * interruttore.visualPosition
        }
        Pelle {
            id: pomello
            anchors.verticalCenter: parent.verticalCenter
            x: (parent.width - width) / 2 + (interruttore.visualPosition - 0.5) * interruttore.aspetto.altezza
            width: interruttore.aspetto.icona
            height: interruttore.aspetto.icona
            figura: interruttore.aspetto.figuraScelta
            tinta: interruttore.checked ? interruttore.aspetto.scelto : interruttore.aspetto.riposo
            Behavior on tinta { ColorAnimation { duration: 500 } }
            Behavior on x { NumberAnimation { duration: 150 } }
        }
        Fuoco {
            visible: interruttore.visualFocus
        }
    }
}
