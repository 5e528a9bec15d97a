import QtQuick
import Zelvo

/// The minus or plus button of a number.
Pelle {
    required property Aspetto aspetto
    required property string segno
    /// Its half of the number's state: whether it is pressed.
    required property QtObject attivo

    width: aspetto.larghezza
    height: parent.height
    figura: aspetto.figura
    tinta: !enabled ? aspetto.spento : attivo.pressed ? ZelvoTheme.firstColorDown : aspetto.riposo

    Pelle {
        anchors.centerIn: parent
        width: 28
        height: 28
        figura: parent.segno
    }
}
