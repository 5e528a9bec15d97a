import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The turning ring that says: wait.
T.BusyIndicator {
    id: attesa

    property color colore: ZelvoTheme.firstColor

    implicitWidth: 48
    implicitHeight: 48
    visible: running
    Accessible.name: qsTrId("COMANDO_ATTENDERE")

    contentItem: SettoreFigura {
        parte: 0.3
        figura: "progresscircle.png"
        tinta: attesa.colore
        RotationAnimator on rotation {
            running: attesa.visible
            from: 0
            to: 360
            duration: 1000
            loops: Animation.Infinite
        }
    }
}
