import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupSiNo popup

    testo: popup.text

    RigaPulsanti {
        Bottone {
            objectName: "si"
            focus: !pagina.popup.isPericolo && !pagina.popup.isSenzaInvio
            stile: pagina.popup.isPericolo ? ZelvoTheme.BOTTONE_PERICOLO : ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("SI")
            onClicked: pagina.popup.triggered(true)
        }
        Bottone {
            objectName: "no"
            focus: pagina.popup.isPericolo
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("NO")
            onClicked: pagina.popup.triggered(false)
        }
    }
}
