import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupOk popup

    testo: popup.text

    BottoneOk {
        width: parent.width
        focus: true
        enabled: pagina.popup.isOkAttivo
        onClicked: pagina.popup.ok()
    }
}
