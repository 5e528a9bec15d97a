import QtQuick
import Zelvo

/// Icon tiles side by side, which share the width.
Row {
    id: riga

    required property var riquadri
    required property int tipo

    signal scelto(evento: string)

    visible: riquadri.length
    spacing: 12

    Repeater {
        model: riga.riquadri

        HomeButton {
            required property var modelData

            objectName: modelData.nome
            width: (riga.width + riga.spacing) / riga.riquadri.length - riga.spacing
            height: implicitHeight
            tipo: riga.tipo
            source: modelData.icona
            text: modelData.testo
            onTriggered: riga.scelto(modelData.nome)
        }
    }
}
