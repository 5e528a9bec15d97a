import QtQuick
import Zelvo

/// Fields below one another; where there is room, those that are typed stand in two columns. Two short ones do wherever
/// their captions fit.
Flow {
    id: griglia

    /// CampoModulo objects.
    required property var campi
    readonly property int meta: Math.floor((width - spacing) / 2)

    function isCorto(campo: CampoModulo): bool {
        return campo !== null && campo.isCorto && didascalia.advanceWidth(campo.etichetta) <= meta
    }
    function isAccoppiato(posto: int): bool {
        const vicino = passo => {
            let altro = posto + passo
            while (campi[altro] && !campi[altro].isVisibile)
                altro += passo
            return campi[altro] ?? null
        }
        return isCorto(campi[posto]) && (isCorto(vicino(-1)) || isCorto(vicino(1)))
    }

    width: parent.width
    spacing: width < 560 ? 12 : 16

    FontMetrics {
        id: didascalia
        font.pixelSize: ZelvoTheme.fontSize2
    }
    Repeater {
        model: griglia.campi

        Column {
            id: cella

            required property CampoModulo modelData
            required property int index

            width: !modelData.isLargo && (griglia.width >= 560 || griglia.isAccoppiato(index)) ? griglia.meta : griglia.width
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
