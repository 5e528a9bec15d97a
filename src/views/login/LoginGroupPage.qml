import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property LoginGroup popup

    titolo: qsTrId("LOGIN_TITLE")
    Component.onCompleted: campi.inizia()
    versoPulsanti: Qt.RightToLeft
    pulsanti: [
        BottoneAttesa {
            objectName: "accedi"
            isInCorso: !pagina.popup.modulo.isAttivo
            text: qsTrId("LOGIN_TITLE")
            onClicked: pagina.popup.login()
        },
        Bottone {
            objectName: "annulla"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            visible: pagina.popup.isAnnullabile
            enabled: pagina.popup.modulo.isAttivo
            text: qsTrId("ANNULLA")
            onClicked: pagina.popup.annulla()
        }
    ]

    Paragrafo {
        text: pagina.popup.nota
    }
    CampiLogin {
        id: campi
        width: parent.width
        modulo: pagina.popup.modulo
        onInviato: pagina.popup.login()
    }
}
