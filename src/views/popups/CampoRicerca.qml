import QtQuick
import Zelvo

/// The search bar above a list, in the colour of the header.
Pelle {
    id: barra

    required property SearchInput ricerca

    implicitWidth: 320
    implicitHeight: 56
    tinta: ZelvoTheme.firstColor

    Row {
        id: pulsanti
        anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
        spacing: barra.ricerca.spazio

        Repeater {
            model: [
                { azione: "cercaManuale", icona: "cerca.png", isVisibile: true },
                { azione: "svuota", icona: "x.png", isVisibile: barra.ricerca.isX },
                { azione: "leggiBarcode", icona: "barcode.png", isVisibile: barra.ricerca.isBarcode },
                { azione: "leggiQr", icona: "qr.png", isVisibile: barra.ricerca.isQr },
            ]

            Bottone {
                required property var modelData

                objectName: modelData.azione
                visible: modelData.isVisibile
                focusPolicy: Qt.TabFocus
                icona: modelData.icona
                latoIcona: 24
                colore: "white"
                onClicked: barra.ricerca[modelData.azione]()
            }
        }
    }
    Pelle {
        anchors { left: parent.left; leftMargin: 12; right: pulsanti.left; rightMargin: 4 }
        anchors.verticalCenter: parent.verticalCenter
        height: 35
        figura: testo.activeFocus ? "textfieldroundfocused.png" : "textfieldround.png"
        tinta: testo.activeFocus ? "#66000000" : "#33000000"

        TextInput {
            id: testo
            objectName: "testoRicerca"
            anchors { fill: parent; leftMargin: 16; rightMargin: 16 }
            clip: true
            activeFocusOnTab: true
            selectByMouse: true
            color: "white"
            selectionColor: "white"
            selectedTextColor: ZelvoTheme.firstColor
            inputMethodHints: Qt.ImhNoPredictiveText // each letter counts at once, not each word
            text: barra.ricerca.text
            font.pixelSize: ZelvoTheme.fontSize3
            verticalAlignment: TextInput.AlignVCenter
            onTextEdited: barra.ricerca.text = text
            onAccepted: barra.ricerca.cercaManuale()
            onActiveFocusChanged: if (!activeFocus) barra.ricerca.lascia()
        }
        Etichetta {
            anchors.fill: testo
            visible: !testo.length && !testo.preeditText
            text: qsTrId("CERCA")
            color: "#d9ffffff"
        }
    }
    Connections {
        target: barra.ricerca
        function onFuoco(isSeleziona) {
            testo.forceActiveFocus()
            if (isSeleziona)
                testo.selectAll()
        }
    }
}
