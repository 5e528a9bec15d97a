import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    width: Math.floor(Math.min(parent.width * 0.8, 480))
    onOpened: campi.inizia()

    Etichetta {
        width: parent.width
        stile: ZelvoTheme.TEXT_HEADER_2
        text: qsTrId("LOGIN_TITLE")
        horizontalAlignment: Text.AlignHCenter
    }
    Etichetta {
        width: parent.width
        text: pagina.popup.nota
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    CampiLogin {
        id: campi
        width: parent.width
        modulo: pagina.popup.modulo
        onInviato: pagina.popup.login()
    }
    Row {
        id: pulsanti
        readonly property real larghezza: annulla.visible ? (width - spacing) / 2 : width
        width: parent.width
        spacing: 16

        Bottone {
            id: annulla
            objectName: "annulla"
            width: pulsanti.larghezza
            height: 48
            stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
            visible: pagina.popup.isAnnullabile
            enabled: pagina.popup.modulo.isAttivo
            text: qsTrId("ANNULLA")
            onClicked: pagina.popup.annulla()
        }
        BottoneAttesa {
            objectName: "accedi"
            width: pulsanti.larghezza
            height: 48
            isInCorso: !pagina.popup.modulo.isAttivo
            text: qsTrId("LOGIN_TITLE")
            onClicked: pagina.popup.login()
        }
    }
}
