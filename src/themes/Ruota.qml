import QtQuick
import QtQuick.Controls.Basic
import Zelvo

/// A wheel of values to turn, as in a date picker.
Tumbler {
    id: ruota

    property int stile: ZelvoTheme.PREDEFINITO
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Ruota, stile)
    signal toccata(int indice)

    /// Turns to a value at once.
    function vaiA(indice: int) {
        const vista = contentItem.children[0]
        if (!wrap) { // its own way to position stops short of the first and last values
            vista.highlightMoveVelocity = -1
            vista.highlightMoveDuration = 0
        }
        currentIndex = indice
        if (wrap)
            positionViewAtIndex(indice, Tumbler.Center)
    }

    implicitWidth: 80
    implicitHeight: visibleItemCount * aspetto.altezza
    visibleItemCount: 5

    background: Item {
        Pelle {
            anchors.fill: parent
            figura: ruota.aspetto.figura
            tinta: ruota.aspetto.riposo
            opacity: ruota.aspetto.opacita
        }
        Pelle {
            anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
            anchors { leftMargin: ruota.aspetto.margineLati; rightMargin: ruota.aspetto.margineLati }
            height: ruota.aspetto.altezza
            figura: ruota.aspetto.figuraScelta
            tinta: ruota.aspetto.scelto
        }
    }
    delegate: Etichetta {
        id: valore
        required property var modelData
        required property int index

        width: ruota.availableWidth
        height: ruota.availableHeight / ruota.visibleItemCount // a list places rows by the height they are made with
        text: modelData
        fontSizeMode: Text.HorizontalFit
        colore: ruota.aspetto.testo
        horizontalAlignment: Text.AlignHCenter
        opacity: 1 - Math.abs(Tumbler.displacement) / (ruota.visibleItemCount / 2 + 0.5)

        TapHandler { // above the whole wheel, it would let a mouse through to what lies below the popup
            property int prima

            enabled: !ruota.moving // a finger upon a running wheel only stops it
            onPressedChanged: if (pressed) prima = ruota.currentIndex
            onTapped: if (ruota.currentIndex === prima) ruota.toccata(valore.index) // a mouse that turned it taps, too
        }
    }
}
