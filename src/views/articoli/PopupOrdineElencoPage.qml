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
        enabled: !appenaFinito.running
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId(pagina.popup.isInCorso ? "SYNC_ANNULLA" : "OK")
        onClicked: pagina.popup.premi()

        // Who wants to stop it a moment too late must not close a report that he has not read.
        PauseAnimation {
            id: appenaFinito
            running: !pagina.popup.isInCorso
            duration: 250
        }
    }
}
