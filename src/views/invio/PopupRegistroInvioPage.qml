import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupRegistroInvio popup

    titolo: qsTrId("INVIO_MESSAGGI")
    pulsanti: Bottone {
        objectName: "chiudi"
        focus: true
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId("COMANDO_CHIUDI")
        onClicked: pagina.popup.close()
    }

    RegistroInvio {
        messaggi: pagina.popup.messaggi
    }
}
