import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupNumeroDocumenti popup

    versoPulsanti: Qt.RightToLeft
    pulsanti: [
        Bottone {
            objectName: "btnOk"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("NUMERAZIONE_SALVA")
            onClicked: pagina.popup.salva()
        },
        Bottone {
            objectName: "btnChiudi"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("NUMERAZIONE_CHIUDI")
            onClicked: pagina.popup.close()
        }
    ]

    Item {
        width: parent.width
        height: Math.max(32, titolo.height)

        Icona {
            anchors.verticalCenter: parent.verticalCenter
            nome: "ordini.png"
            colore: ZelvoTheme.firstColor
        }
        Etichetta {
            id: titolo
            anchors { left: parent.left; leftMargin: 36; right: chiudi.left; verticalCenter: parent.verticalCenter }
            stile: ZelvoTheme.TESTO_TITOLO
            text: qsTrId("IMPOSTAZIONI_AGENTE_NUMERAZIONE")
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }
        Bottone {
            id: chiudi
            objectName: "btnX"
            anchors { right: parent.right; rightMargin: -12; verticalCenter: parent.verticalCenter }
            icona: "x.png"
            descrizione: qsTrId("NUMERAZIONE_CHIUDI")
            onClicked: pagina.popup.close()
        }
    }
    GrigliaCampi {
        campi: pagina.popup.modulo.campi
    }
}
