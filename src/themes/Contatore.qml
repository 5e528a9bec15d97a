import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A whole number between its minus and plus buttons.
T.SpinBox {
    id: contatore

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Contatore)

    implicitWidth: 3 * aspetto.larghezza
    implicitHeight: 48
    leftPadding: aspetto.larghezza
    rightPadding: aspetto.larghezza
    editable: true
    inputMethodHints: Qt.ImhDigitsOnly
    validator: IntValidator { bottom: contatore.from; top: contatore.to }

    down.indicator: BottoneContatore {
        aspetto: ZelvoTheme.aspetto(ZelvoTheme.ContatoreMeno)
        segno: "stepperminus.png"
        isPremuto: contatore.down.pressed
    }
    up.indicator: BottoneContatore {
        x: contatore.width - width
        aspetto: ZelvoTheme.aspetto(ZelvoTheme.ContatorePiu)
        segno: "stepperplus.png"
        isPremuto: contatore.up.pressed
    }
    background: Item {
        Pelle {
            anchors { fill: parent; leftMargin: contatore.leftPadding - 1; rightMargin: contatore.rightPadding - 1 }
            figura: contatore.aspetto.figura
            tinta: contatore.enabled ? contatore.aspetto.riposo : contatore.aspetto.spento
        }
    }
    contentItem: TextInput {
        text: contatore.displayText
        color: contatore.aspetto.testo
        font.pixelSize: contatore.aspetto.carattere
        horizontalAlignment: TextInput.AlignHCenter
        verticalAlignment: TextInput.AlignVCenter
        selectByMouse: true
        selectionColor: ZelvoTheme.firstColor
        readOnly: !contatore.editable
        validator: contatore.validator
        inputMethodHints: contatore.inputMethodHints
        Accessible.name: contatore.Accessible.name
    }
}
