import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupNotifica popup

    pulsanti: Bottone {
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId("OK")
        onClicked: pagina.popup.close()
    }

    Icona {
        anchors.horizontalCenter: parent.horizontalCenter
        nome: "notifiche.png"
        lato: 56
        colore: ZelvoTheme.firstColor
    }
    Etichetta {
        width: parent.width
        stile: ZelvoTheme.TESTO_FORTE
        text: pagina.popup.text
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.AlertMessage
    }
}
