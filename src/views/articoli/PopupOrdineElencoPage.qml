import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupOrdineElenco popup

    testo: popup.text

    Avanzamento {
        width: parent.width
        visible: pagina.popup.isInCorso
        value: pagina.popup.percentuale
    }
    Bottone {
        objectName: "ok"
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.floor(pagina.width / 2)
        height: 55
        focus: true
        stile: ZelvoTheme.LONG_ROUND_BUTTON
        text: qsTrId(pagina.popup.isInCorso ? "SYNC_ANNULLA" : "OK")
        onClicked: pagina.popup.premi()
    }
}
