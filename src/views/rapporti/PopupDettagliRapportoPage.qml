import QtQuick
import Zelvo

PaginaLista {
    id: pagina

    required property PopupDettagliRapporto popup

    width: Math.floor(palco * 0.9) // any wider, and the eye loses the row between a month and its figure
    height: Math.floor(Math.max(schermo.height * 0.8, Math.min(420, schermo.height - 16)))
    titolo: popup.titolo
    testoVuoto: qsTrId("RAPPORTI_VUOTO")
    model: popup.dettagli
    delegate: Item {
        id: riga

        required property var modelData
        required property int index

        objectName: "dettaglio" + index
        width: ListView.view.width
        height: Math.max(42, valore.height + 12)

        Line {
            width: parent.width
            visible: riga.index > 0
        }
        RigaValore {
            id: valore
            x: 4
            width: parent.width - 16
            anchors.verticalCenter: parent.verticalCenter
            etichetta: riga.modelData.etichetta
            valore: riga.modelData.valore
        }
    }
    pulsanti: BottoneOk { onClicked: pagina.popup.close() }
}
