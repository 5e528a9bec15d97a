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
        width: parent.width
        focus: true
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId(pagina.popup.isInCorso ? "SYNC_ANNULLA" : "OK")
        onClicked: pagina.popup.premi()
    }
}
