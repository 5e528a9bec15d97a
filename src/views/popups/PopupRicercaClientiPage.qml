import QtQuick
import Zelvo

PaginaLista {
    id: pagina

    Etichetta {
        id: titolo
        width: parent.width
        height: 40
        text: qsTrId("SELEZIONA_CLIENTE_TITLE")
        font.bold: true
        horizontalAlignment: Text.AlignHCenter
    }
    CampoTesto {
        id: ricerca
        objectName: "ricerca"
        anchors.top: titolo.bottom
        width: parent.width
        height: 48
        stile: ZelvoTheme.TEXT_INPUT_ROUND
        placeholderText: qsTrId("SELEZIONA_CLIENTE_CERCA")
        inputMethodHints: Qt.ImhNoPredictiveText // each letter counts at once, not each word
        onTextEdited: pagina.popup.cerca(text)
    }
    Lista {
        id: lista
        anchors { top: ricerca.bottom; topMargin: 8; bottom: linea.top; left: parent.left; right: parent.right }
        model: pagina.popup.clienti
        delegate: RigaLista {
            required property string voce
            required property int index

            objectName: "riga" + index
            text: voce
            onClicked: pagina.popup.scegli(index)
        }

        Etichetta {
            anchors.centerIn: parent
            visible: !lista.count
            text: qsTrId("CLIENTI_VUOTI")
        }
    }
    Line {
        id: linea
        anchors { bottom: pulsanti.top; bottomMargin: 8 }
        width: parent.width
    }
    Row {
        id: pulsanti

        readonly property int quanti: pagina.popup.isNuovoPossibile ? 2 : 1

        anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, 260 * quanti)
        spacing: 12

        Bottone {
            objectName: "nonOra"
            width: (parent.width + parent.spacing) / parent.quanti - parent.spacing
            height: 48
            stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
            text: pagina.popup.isNuovoPossibile ? qsTrId("SELEZIONA_CLIENTE_NON_ORA")
                                                : qsTrId("SELEZIONA_CLIENTE_ANNULLA")
            onClicked: pagina.popup.close()
        }
        Bottone {
            objectName: "nuovo"
            width: (parent.width + parent.spacing) / parent.quanti - parent.spacing
            height: 48
            visible: pagina.popup.isNuovoPossibile
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("SELEZIONA_CLIENTE_NUOVO")
            onClicked: pagina.popup.nuovo()
        }
    }
}
