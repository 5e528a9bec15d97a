import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupOk popup

    testo: popup.text

    Bottone {
        objectName: "ok"
        width: parent.width
        focus: true
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId("OK")
        enabled: pagina.popup.isOkAttivo
        onClicked: pagina.popup.ok()
    }
}
