import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupDatiMancanti popup
    readonly property var righe: popup.text.split("\n")

    titolo: righe[0]
    spazio: 12
    Component.onCompleted: popup.campi[0].fuoco()
    versoPulsanti: Qt.RightToLeft
    pulsanti: [
        Bottone {
            objectName: "avanti"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("ORDINE_DATI_MANCANTI_AVANTI")
            onClicked: pagina.popup.avanti()
        },
        BottoneAnnulla {
            popup: pagina.popup
            text: qsTrId("ORDINE_DATI_MANCANTI_ANNULLA")
        }
    ]

    Paragrafo {
        visible: text
        text: pagina.righe.slice(1).join("\n")
    }
    Repeater {
        model: pagina.popup.campi

        RigaCampo {
            id: riga

            required property CampoModulo modelData
            required property int index

            width: parent.width
            campo: modelData

            Icona {
                anchors { right: parent.right; top: parent.top; topMargin: -4 }
                visible: pagina.popup.isNecessario(riga.index)
                nome: "asterisco.png"
                lato: 18
            }
        }
    }
}
