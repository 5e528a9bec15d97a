import QtQuick
import Zelvo

/// A form: each of its groups on a card.
Column {
    id: carte

    required property Modulo modulo
    /// Those of its groups that stand here.
    property var gruppi: modulo ? modulo.gruppi : []

    width: parent.width
    visible: modulo
    spacing: 12

    Repeater {
        model: carte.gruppi

        Carta {
            id: carta

            required property var modelData

            width: carte.width
            visible: modelData.campi.some(campo => campo.isVisibile)
            titolo: modelData.titolo ? qsTrId(modelData.titolo) : ""

            GrigliaCampi {
                campi: carta.modelData.campi
            }
        }
    }
}
