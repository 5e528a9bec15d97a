import QtQuick
import Zelvo

/// The choosers of a variant on demand, and the button that adds it.
Carta {
    id: carta

    required property SceltaVariante varianti

    visible: varianti.isTestoLibero || varianti.livelli > 0
    margine: 16

    Grid {
        id: scelte
        width: parent.width
        visible: carta.varianti.livelli > 0
        columns: carta.varianti.livelli > 1 ? 2 : 1
        spacing: 12

        Repeater {
            model: carta.varianti.livelli

            CampoScelto {
                id: livello

                required property int index

                objectName: "livello" + index
                width: Math.floor((scelte.width + scelte.spacing) / scelte.columns - scelte.spacing)
                text: carta.varianti.testi[index]
                onClicked: carta.varianti.apri(index, livello)
            }
        }
    }
    Bottone {
        objectName: "creaVariante"
        width: parent.width
        stile: ZelvoTheme.BOTTONE_SECONDARIO
        icona: "plus.png"
        text: qsTrId("ORDINA_ARTICOLO_CREA_VARIANTE")
        onClicked: carta.varianti.crea()
    }
}
