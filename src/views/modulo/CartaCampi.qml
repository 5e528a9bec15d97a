import QtQuick
import Zelvo

/// A white card with fields of a form, under a title where it has one.
Gruppo {
    id: carta

    property string titolo
    required property Modulo modulo

    height: colonna.height + 48
    stile: ZelvoTheme.LAYOUTGROUP_WHITE

    Column {
        id: colonna
        x: 24
        y: 24
        width: parent.width - 48
        spacing: 16

        Etichetta {
            width: parent.width
            visible: text
            text: carta.titolo
            font.bold: true
        }
        ModuloCampi {
            width: parent.width
            modulo: carta.modulo
        }
    }
}
