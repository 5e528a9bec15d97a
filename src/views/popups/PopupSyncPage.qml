import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupSync popup

    testo: popup.text

    Avanzamento {
        width: parent.width
        visible: pagina.popup.isAvviato
        value: pagina.popup.percentuale
    }
    RigaPulsanti {
        Bottone {
            objectName: "si"
            focus: true
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId(!pagina.popup.isAvviato ? "SI" : pagina.popup.isCompletato ? "SYNC_OK" : "SYNC_ANNULLA")
            onClicked: pagina.popup.triggered(true)
        }
        Bottone {
            objectName: "no"
            visible: !pagina.popup.isAvviato
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("NO")
            onClicked: pagina.popup.triggered(false)
        }
    }
}
