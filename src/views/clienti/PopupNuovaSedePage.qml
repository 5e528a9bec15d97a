import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupNuovaSede popup

    titolo: qsTrId("SEDI_AGGIUNTIVE_NUOVA")
    Component.onCompleted: popup.modulo.campi[0].fuoco()
    versoPulsanti: Qt.RightToLeft
    pulsanti: [
        Bottone {
            objectName: "aggiungi"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("SEDI_AGGIUNTIVE_AGGIORNA")
            onClicked: pagina.popup.aggiungi()
        },
        Bottone {
            objectName: "annulla"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("SEDI_AGGIUNTIVE_ANNULLA")
            onClicked: pagina.popup.close()
        }
    ]

    GrigliaCampi {
        campi: pagina.popup.modulo.campi
    }
}
