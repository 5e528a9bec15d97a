import QtQuick
import Zelvo

/// Fields below one another; where there is room, those that are typed stand in two columns.
Flow {
    id: griglia

    /// CampoModulo objects.
    required property var campi

    width: parent.width
    spacing: width < 560 ? 12 : 16

    Repeater {
        model: griglia.campi

        Column {
            id: cella

            required property CampoModulo modelData

            width: modelData.isLargo || griglia.width < 560 ? griglia.width : Math.floor((griglia.width - griglia.spacing) / 2)
            visible: modelData.isVisibile
            spacing: 4

            Loader {
                width: parent.width
                Component.onCompleted: setSource(cella.modelData.pagina, { campo: cella.modelData })
            }
            Loader {
                width: parent.width
                active: cella.modelData.spiegazione !== ""
                visible: active
                sourceComponent: Etichetta {
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    text: cella.modelData.spiegazione
                    wrapMode: Text.Wrap
                }
            }
        }
    }
}
