import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupArticoloPicking popup

    width: Math.floor(palco * 0.9)
    spazio: 12
    closePolicy: opened ? T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose // not by the second touch of a double tap
    onAboutToHide: popup.close()
    pulsanti: Bottone {
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId("PICKING_POPUP_CONFERMA")
    }

    Image {
        width: parent.width
        height: Math.min(pagina.palco * 0.7, Math.max(64, pagina.schermo.height - 480))
        visible: pagina.popup.foto
        source: pagina.popup.foto
        sourceSize { width: 520; height: 520 }
        fillMode: Image.PreserveAspectFit
        asynchronous: true
        autoTransform: true
    }
    Column {
        width: parent.width
        spacing: 4

        Paragrafo {
            stile: ZelvoTheme.TESTO_TITOLO
            text: pagina.popup.descrizione
            horizontalAlignment: Text.AlignHCenter
        }
        Etichetta {
            width: parent.width
            visible: text
            stile: ZelvoTheme.TESTO_DIDASCALIA
            text: pagina.popup.dettagli
            horizontalAlignment: Text.AlignHCenter
        }
    }
    Etichetta {
        id: didascalia
        width: parent.width
        stile: ZelvoTheme.TESTO_DIDASCALIA
        text: qsTrId("FUORI_MAGAZZINO_QUANTITA")
        horizontalAlignment: Text.AlignHCenter
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter

        Bottone {
            icona: "btnminus.png"
            latoIcona: 32
            colore: ZelvoTheme.firstColor
        }
        CampoTesto {
            objectName: "quantita"
            width: 120
            height: 48
            padding: 0
            background: null
            text: pagina.popup.quantita
            color: ZelvoTheme.strongTextColor
            font.pixelSize: ZelvoTheme.fontSize4
            horizontalAlignment: TextInput.AlignHCenter
            inputMethodHints: Qt.ImhFormattedNumbersOnly
            Accessible.name: didascalia.text
        }
        Bottone {
            icona: "btnplus.png"
            latoIcona: 32
            colore: ZelvoTheme.firstColor
        }
    }
    LabeledTextInput {
        width: parent.width
        etichetta: qsTrId("PICKING_POPUP_NOTA")
    }
}
