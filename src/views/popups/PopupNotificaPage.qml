import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupNotifica popup

    pulsanti: BottoneOk { onClicked: pagina.popup.close() }

    Icona {
        anchors.horizontalCenter: parent.horizontalCenter
        nome: "notifiche.png"
        lato: 56
        colore: ZelvoTheme.firstColor
    }
    Paragrafo {
        stile: ZelvoTheme.TESTO_FORTE
        text: pagina.popup.text
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.AlertMessage
    }
}
