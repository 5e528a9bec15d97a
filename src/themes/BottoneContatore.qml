import QtQuick
import Zelvo

/// The minus or plus button of a number.
Pelle {
    id: bottone

    required property Aspetto aspetto
    required property string segno
    required property bool isPremuto

    width: aspetto.larghezza
    height: parent.height
    figura: aspetto.figura
    tinta: !enabled ? aspetto.spento : isPremuto ? ZelvoTheme.firstColorDown : aspetto.riposo

    Pelle {
        anchors.centerIn: parent
        width: 28
        height: 28
        figura: bottone.segno
        tinta: ZelvoTheme.textOnFirstColor
    }
}
