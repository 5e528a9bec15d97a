import QtQuick
import Zelvo

PaginaLista {
    id: pagina

    required property PopupSconti popup
    readonly property int larghezzaImporti: width < 300 ? 72 : 120
    readonly property int margineBarra: 12

    titolo: qsTrId("CLIENTE_SCONTI_DETTAGLI")
    testoVuoto: qsTrId("CLIENTE_SCONTI_VUOTI")
    testata: Row {
        x: 4
        width: parent.width - x - pagina.margineBarra

        Etichetta {
            width: parent.width - importi.width
            stile: ZelvoTheme.TESTO_DIDASCALIA
            text: qsTrId("CLIENTE_SCONTI_DESCRIZIONE")
            fontSizeMode: Text.HorizontalFit
        }
        Etichetta {
            id: importi
            stile: ZelvoTheme.TESTO_DIDASCALIA
            text: qsTrId("CLIENTE_SCONTI_IMPORTO")
        }
    }
    model: popup.righe
    delegate: FocusScope {
        id: riga

        required property string descrizione
        required property string importo
        required property int index

        width: ListView.view.width - pagina.margineBarra
        height: Math.max(campo.height, nome.height) + 8

        Etichetta {
            id: nome
            x: 4
            anchors.verticalCenter: parent.verticalCenter
            width: campo.x - x - 12
            colore: ZelvoTheme.strongTextColor
            text: riga.descrizione
            wrapMode: Text.Wrap
            Accessible.ignored: true
        }
        CampoTesto {
            id: campo
            objectName: "importo" + riga.index
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            width: pagina.larghezzaImporti
            focus: true
            stile: readOnly ? ZelvoTheme.CAMPO_LETTURA : ZelvoTheme.CAMPO_MODULO
            readOnly: !pagina.popup.isModificabile
            isDaSovrascrivere: !readOnly
            text: riga.importo
            horizontalAlignment: Text.AlignRight
            inputMethodHints: Qt.ImhPreferNumbers | Qt.ImhNoPredictiveText
            Accessible.name: riga.descrizione
            onPressed: riga.ListView.view.currentIndex = riga.index // or the list hands the keyboard to its first row
            onActiveFocusChanged: {
                if (!activeFocus)
                    return
                riga.ListView.view.currentIndex = riga.index // scrolled away, it is not taken up for another discount
                riga.ListView.view.positionViewAtIndex(riga.index, ListView.Contain)
            }
            onTextEdited: pagina.popup.scrivi(riga.index, text)
            onEditingFinished: pagina.popup.conferma(riga.index)

            Etichetta {
                anchors { right: parent.right; rightMargin: campo.rightPadding + 2; verticalCenter: parent.verticalCenter }
                visible: !campo.length && !campo.activeFocus
                text: "%"
                Accessible.ignored: true
            }
        }
    }
    pulsanti: Bottone {
        objectName: "chiudi"
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId("COMANDO_CHIUDI")
        onClicked: pagina.popup.close()
    }
}
