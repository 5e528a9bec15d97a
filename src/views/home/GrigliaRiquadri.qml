import QtQuick
import Zelvo

/// Large tiles, as large as all of them have room. They scroll where there is none.
Scorrimento {
    id: griglia

    /// RiquadroHome values.
    required property var riquadri
    required property int stile
    /// The room between the tiles, in hundredths of the width.
    required property int aria
    /// They wait unseen for entra, and come in one after the other.
    property bool isAnimata: false
    readonly property var misure: HelperButtons.disponi(Qt.size(width, height), aria, riquadri.length)
    readonly property alias quanti: voci.count

    signal scelto(nome: string)

    function entra() {
        isAnimata = false // those that come later stand there at once
        for (let i = 0; i < voci.count; ++i)
            voci.itemAt(i).entrata.start()
    }

    implicitHeight: 0 // the tiles go by its height, not it by theirs
    margine: misure.spazio
    altura: 0.5
    conRiquadri: true

    Grid {
        x: Math.floor((parent.width - width) / 2)
        columns: griglia.misure.colonne
        spacing: griglia.misure.spazio

        Repeater {
            id: voci
            // No icon is drawn before its size is known.
            model: Math.min(griglia.width, griglia.height) > 0 ? griglia.riquadri : []

            RiquadroIcona {
                id: riquadro

                required property var modelData
                required property int index

                objectName: modelData.nome
                stile: griglia.stile
                lato: griglia.misure.lato
                icona: modelData.icona
                text: modelData.testo
                enabled: modelData.isAttivo
                onClicked: griglia.scelto(modelData.nome)

                Component.onCompleted: if (griglia.isAnimata) opacity = 0
                readonly property SequentialAnimation entrata: SequentialAnimation {
                    PauseAnimation { duration: 100 + 200 * riquadro.index }
                    ParallelAnimation {
                        NumberAnimation { target: riquadro; property: "opacity"; from: 0; to: 1; duration: 400 }
                        NumberAnimation {
                            target: riquadro; property: "scale"; from: 0.8; to: 1; duration: 400
                            easing.type: Easing.OutBack
                        }
                    }
                }
            }
        }
    }
}
