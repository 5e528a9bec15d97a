import QtQuick
import Zelvo

PaginaLista {
    id: pagina

    required property PopupRicercaClienti popup

    titolo: qsTrId("SELEZIONA_CLIENTE_TITLE")
    conRicerca: true
    suggerimentoRicerca: popup.invito
    testoVuoto: qsTrId("CLIENTI_VUOTI")
    onCerca: testo => popup.cerca(testo)
    model: popup.clienti
    delegate: RigaLista {
        required property string voce
        required property int index

        objectName: "riga" + index
        text: voce
        onClicked: pagina.popup.scegli(index)
    }
    pulsanti: [
        Bottone {
            objectName: "nonOra"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId(pagina.popup.isNuovoPossibile ? "SELEZIONA_CLIENTE_NON_ORA" : "SELEZIONA_CLIENTE_ANNULLA")
            onClicked: pagina.popup.close()
        },
        Bottone {
            objectName: "nuovo"
            visible: pagina.popup.isNuovoPossibile
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("SELEZIONA_CLIENTE_NUOVO")
            onClicked: pagina.popup.nuovo()
        }
    ]
}
