import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    width: parent.width - 40

    Icona {
        anchors.horizontalCenter: parent.horizontalCenter
        nome: "notifiche.png"
        lato: 56
        colore: ZelvoTheme.firstColor
    }
    Etichetta {
        width: parent.width
        text: pagina.popup.text
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    Bottone {
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, 320)
        height: 48
        stile: ZelvoTheme.LONG_ROUND_BUTTON
        text: qsTrId("OK")
        onClicked: pagina.popup.close()
    }
}
