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
    Bottone {
        id: chiudi
        objectName: "ok"
        anchors.bottom: parent.bottom
        width: parent.width
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId("OK")
        onClicked: pagina.popup.close()
    }
}
