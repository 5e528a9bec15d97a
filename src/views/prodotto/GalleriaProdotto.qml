import QtQuick
import Zelvo

/// The article's picture between the arrows to its neighbours, and below it the others to choose from.
Item {
    id: galleria

    required property ProductView vista
    /// The most that the picture may measure.
    required property real latoMassimo
    readonly property int altezzaScelta: !vista.immagini.length ? 0 : vista.isAnteprime ? vista.latoAnteprima + 12 : 36

    Item {
        id: riquadro

        /// The arrows stand beside the picture where there is room, else on it.
        readonly property int fianco: Math.floor((width - figura.width) / 2)
        readonly property int rientro: fianco >= 52 ? fianco - 52 : fianco + 8

        width: galleria.width
        height: galleria.height - galleria.altezzaScelta

        Pulsante {
            id: figura
            objectName: "immagine"
            x: Math.floor((riquadro.width - width) / 2) + trascina.spostamento
            y: Math.floor((riquadro.height - height) / 2)
            width: Math.floor(Math.min(galleria.latoMassimo, riquadro.width, riquadro.height))
            height: width
            focusPolicy: Qt.TabFocus // the page would scroll to it under the finger
            descrizione: qsTrId("COMANDO_INGRANDISCI")
            onClicked: galleria.vista.zoom(mapToItem(null, 0, 0, width, height))

            contentItem: ImmagineArticolo {
                indirizzo: galleria.vista.immagine
                isRiempi: galleria.vista.isRitagliata

                Behavior on indirizzo {
                    SequentialAnimation {
                        NumberAnimation { target: figura; property: "opacity"; to: 0; duration: 100 }
                        PropertyAction { }
                        NumberAnimation { target: figura; property: "opacity"; to: 1; duration: 100 }
                    }
                }
            }
            Fuoco { visible: figura.visualFocus }
        }
        DragHandler { // within the picture, it would keep a swipe up or down from the page
            id: trascina

            property real spostamento: 0

            enabled: active || !GestorePopup.ultimo // it takes no drag in a popup, but hears how its own ends
            target: null
            yAxis.enabled: false
            onActiveTranslationChanged: if (active) spostamento = activeTranslation.x / 2
            onActiveChanged: {
                if (!active && !GestorePopup.ultimo && Math.abs(spostamento) > 24)
                    galleria.vista.sfoglia(spostamento < 0 ? 1 : -1)
                spostamento = 0
            }
        }
        BottoneTondo {
            objectName: "precedente"
            anchors { left: parent.left; leftMargin: riquadro.rientro; verticalCenter: parent.verticalCenter }
            enabled: galleria.vista.hasPrevious
            icona: "indietro.png"
            descrizione: qsTrId("PRODUCT_PRECEDENTE")
            onClicked: galleria.vista.sfoglia(-1)
        }
        BottoneTondo {
            objectName: "successivo"
            anchors { right: parent.right; rightMargin: riquadro.rientro; verticalCenter: parent.verticalCenter }
            enabled: galleria.vista.hasNext
            icona: "avanti.png"
            descrizione: qsTrId("PRODUCT_SUCCESSIVO")
            onClicked: galleria.vista.sfoglia(1)
        }
    }
    Lista {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: Math.min(galleria.width, count * (lato + spacing) - spacing)
        height: galleria.vista.isAnteprime ? lato : 32
        orientation: ListView.Horizontal
        spacing: galleria.vista.isAnteprime ? 8 : 0
        model: galleria.vista.immagini

        readonly property int lato: galleria.vista.isAnteprime ? galleria.vista.latoAnteprima : 32

        delegate: Pulsante {
            id: scelta

            required property int index
            required property string modelData
            readonly property bool isScelta: index === galleria.vista.indiceImmagine

            objectName: "anteprima" + index
            width: ListView.view.height
            height: width
            focusPolicy: Qt.NoFocus // the list hands it the focus
            descrizione: qsTrId("BOTTONI_IMPOSTAZIONI_IMMAGINE") + " " + (index + 1)
            Accessible.selected: isScelta
            onClicked: galleria.vista.scegliImmagine(index)

            Rectangle {
                anchors { fill: parent; margins: galleria.vista.isAnteprime ? 0 : 11 }
                radius: 8
                color: galleria.vista.isAnteprime ? ZelvoTheme.cardColor : border.color
                border.width: scelta.isScelta || scelta.activeFocus ? 2 : 1
                border.color: scelta.activeFocus ? ZelvoTheme.strongTextColor : scelta.isScelta ? ZelvoTheme.firstColor : ZelvoTheme.lineColor
            }
            ImmagineArticolo {
                anchors { fill: parent; margins: 4 }
                visible: galleria.vista.isAnteprime
                indirizzo: visible ? scelta.modelData : ""
            }
        }
    }
}
