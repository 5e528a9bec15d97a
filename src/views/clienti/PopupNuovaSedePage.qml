import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupNuovaSede popup

    titolo: qsTrId("SEDI_AGGIUNTIVE_NUOVA")
    pulsanti: [
        Bottone {
            objectName: "annulla"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("SEDI_AGGIUNTIVE_ANNULLA")
            onClicked: pagina.popup.close()
        },
        Bottone {
            objectName: "aggiungi"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("SEDI_AGGIUNTIVE_AGGIORNA")
            onClicked: pagina.popup.aggiungi()
        }
    ]

    GrigliaCampi {
        campi: pagina.popup.modulo.campi
    }
}
