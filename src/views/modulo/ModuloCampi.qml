import QtQuick
import Zelvo

/// The fields of a form, below one another; where there is room, in two columns.
Grid {
    id: griglia

    required property Modulo modulo
    readonly property int colonne: width < 640 ? 1 : 2

    flow: Grid.TopToBottom
    columns: colonne
    rows: Math.ceil(campi.count / colonne)
    columnSpacing: 40
    rowSpacing: 16

    Repeater {
        id: campi
        model: griglia.modulo ? griglia.modulo.campi : []

        RigaCampo {
            required property var modelData
            required property int index

            width: (griglia.width + griglia.columnSpacing) / griglia.colonne - griglia.columnSpacing
            campo: modelData
            onFinito: {
                const prossima = campi.itemAt(index + 1)
                if (prossima)
                    prossima.attiva()
                else
                    Qt.inputMethod.hide()
            }
        }
    }
}
