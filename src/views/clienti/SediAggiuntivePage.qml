import QtQuick
import QtQuick.Templates as T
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
    ListView {
        id: lista
        anchors { top: barra.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { }
        footer: Item { height: aggiungi.visible ? 96 : 0 }
        model: pagina.vista.sedi
        delegate: SediAggiuntiveItemRenderer {
            isEliminabile: pagina.vista.isEliminabile
            onClicked: pagina.vista.scegli(index)
            onElimina: pagina.vista.chiediElimina(index)
        }
    }
    Bottone {
        id: aggiungi
        objectName: "aggiungi"
        anchors { right: parent.right; bottom: parent.bottom; margins: 16 }
        width: 64
        height: 64
        visible: pagina.vista.isModificabile
        stile: ZelvoTheme.FLOATING_ACTION_BUTTON
        icona: "plus.png"
        onClicked: pagina.vista.apriNuovaSede()
    }
}
