import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaFumetto {
    id: pagina

    contentWidth: ruote.width
    contentHeight: ruote.height + 64
    closePolicy: T.Popup.NoAutoClose

    RuoteData {
        id: ruote
        selettore: pagina.popup.selettore
    }
    Row {
        anchors { bottom: parent.bottom; left: parent.left; right: parent.right }
        spacing: 12

        Bottone {
            objectName: "annulla"
            width: (parent.width - parent.spacing) / 2
            height: 48
            stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
            icona: "x.png"
            colore: ZelvoTheme.firstColor
            Accessible.name: qsTrId("ANNULLA")
            onClicked: pagina.popup.close()
        }
        Bottone {
            objectName: "ok"
            width: (parent.width - parent.spacing) / 2
            height: 48
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            icona: "conferma.png"
            Accessible.name: qsTrId("OK")
            onClicked: pagina.popup.ok()
        }
    }
}
