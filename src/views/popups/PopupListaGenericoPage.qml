import QtQuick
import Zelvo

PaginaLista {
    id: pagina

    Etichetta {
        id: titolo
        width: parent.width
        height: text ? 40 : 0
        text: pagina.popup.titolo
        font.bold: true
        horizontalAlignment: Text.AlignHCenter
    }
    CampoTesto {
        id: ricerca
        objectName: "ricerca"
        anchors.top: titolo.bottom
        width: parent.width
        height: visible ? 48 : 0
        visible: pagina.popup.isRicerca
        stile: ZelvoTheme.TEXT_INPUT_ROUND
        placeholderText: qsTrId("CERCA")
        onTextEdited: pagina.popup.cerca(text)
    }
    Lista {
        anchors { top: ricerca.bottom; topMargin: 8; bottom: linea.top; left: parent.left; right: parent.right }
        model: pagina.popup.righe
        delegate: RigaLista {
            required property string testo
            required property int index

            objectName: "riga" + index
            text: testo
            onClicked: pagina.popup.scegli(index)
        }
    }
    Line {
        id: linea
        anchors { bottom: annulla.top; bottomMargin: 8 }
        width: parent.width
    }
    Bottone {
        id: annulla
        objectName: "annulla"
        anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, 320)
        height: 48
        stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
        text: qsTrId("POPUP_GENERICO_ANNULLA")
        onClicked: pagina.popup.annulla()
    }
}
