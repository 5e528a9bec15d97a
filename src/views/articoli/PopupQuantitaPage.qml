import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupQuantita popup
    /// On a phone that lies on its side the keys stand in two rows.
    readonly property bool isBasso: schermo.height < Math.min(560, schermo.width)

    width: Math.min(schermo.width - 24, isBasso ? 560 : 380)
    titolo: isBasso ? "" : popup.articolo
    spazio: 12
    enabled: !popup.isChiuso // it was held to open, not tapped: who types on at once means these keys
    versoPulsanti: Qt.RightToLeft
    pulsanti: [
        BottoneOk {
            id: conferma
            onClicked: pagina.popup.ok()
        },
        BottoneAnnulla { popup: pagina.popup }
    ]

    Item {
        readonly property bool isScrivibile: true

        width: parent.width
        height: 48
        Component.onCompleted: forceActiveFocus()
        KeyNavigation.tab: conferma
        Keys.onPressed: evento => {
            evento.accepted = true
            if (/^[0-9,.]$/.test(evento.text))
                pagina.popup.aggiungiTesto(evento.text.replace(".", ","))
            else if (evento.key === Qt.Key_Backspace)
                pagina.popup.cancella()
            else if (evento.key !== Qt.Key_Return && evento.key !== Qt.Key_Enter)
                evento.accepted = false
            else if (!evento.isAutoRepeat) // of the key that has opened it
                pagina.popup.ok()
        }

        Etichetta {
            id: invito
            width: Math.min(implicitWidth, parent.width * 0.6) // the number needs the rest
            height: parent.height
            text: qsTrId("POPUP_QUANTITA_INSERISCI_QUANTITA")
            wrapMode: Text.WordWrap
            lineHeight: 1
        }
        Etichetta {
            objectName: "quantita"
            anchors { fill: parent; leftMargin: invito.width + 12; rightMargin: 4 }
            stile: ZelvoTheme.TEXT_HEADER_1
            colore: ZelvoTheme.firstColor
            text: pagina.popup.testoAttuale.trim() || "0"
            font.bold: true
            fontSizeMode: Text.HorizontalFit
            elide: Text.ElideLeft
            horizontalAlignment: Text.AlignRight
        }
    }
    Grid {
        id: tastierino
        width: parent.width
        columns: pagina.isBasso ? 6 : 3
        spacing: 8

        Repeater {
            model: pagina.isBasso ? ["1", "2", "3", "4", "5", "", "6", "7", "8", "9", "0", ","]
                                  : ["1", "2", "3", "4", "5", "6", "7", "8", "9", ",", "0", ""]

            Bottone {
                required property string modelData

                objectName: modelData ? "tasto" + modelData : "cancella"
                width: (tastierino.width + 8) / tastierino.columns - 8
                height: pagina.schermo.height < 320 ? 41 : 52 // both rows show with larger letters, too
                focusPolicy: Qt.NoFocus // the keyboard has these keys itself
                stile: ZelvoTheme.BOTTONE_TASTO
                text: modelData
                icona: modelData ? "" : "cancella.png"
                descrizione: qsTrId("COMANDO_ELIMINA")
                onClicked: modelData ? pagina.popup.aggiungiTesto(modelData) : pagina.popup.cancella()
            }
        }
    }
    Bottone {
        objectName: "opzioni"
        width: parent.width
        height: 44
        colore: ZelvoTheme.firstColor
        text: qsTrId("POPUP_QUANTITA_ALTRE_OPZIONI")
        onClicked: pagina.popup.opzioni()
    }
}
