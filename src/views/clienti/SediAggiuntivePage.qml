import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property SediAggiuntiveView vista

    titolo: qsTrId("SEDI_AGGIUNTIVE_TITLE")

    CampoRicerca {
        id: barra
        width: parent.width
        ricerca: pagina.vista.ricerca
    }
    Lista {
        id: lista
        anchors { top: barra.bottom; topMargin: 8; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width - 16, 960)
        spacing: 8
        bottomMargin: 88 // the last row clears the button
        model: pagina.vista.sedi
        delegate: SediAggiuntiveItemRenderer {
            isEliminabile: pagina.vista.isEliminabile
            onClicked: pagina.vista.scegli(index)
            onElimina: pagina.vista.chiediElimina(index)
        }
    }
    BottoneNuovo {
        objectName: "aggiungi"
        elenco: lista
        visible: pagina.vista.isModificabile
        onClicked: pagina.vista.apriNuovaSede()
    }
}
