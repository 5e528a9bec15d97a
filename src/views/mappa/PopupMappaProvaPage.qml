import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    required property PopupMappaProva popup

    width: schermo.width
    height: schermo.height
    padding: 12

    RiquadroWeb {
        width: parent.width
        height: chiudi.y - 12
        web: pagina.popup.web
    }
    BottoneOk {
        id: chiudi
        anchors.bottom: parent.bottom
        width: parent.width
        onClicked: pagina.popup.close()
    }
}
