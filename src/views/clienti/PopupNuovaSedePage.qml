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
        BottoneAnnulla {
            popup: pagina.popup
            text: qsTrId("SEDI_AGGIUNTIVE_ANNULLA")
        }
    ]

    GrigliaCampi {
        campi: pagina.popup.modulo.campi
    }
}
