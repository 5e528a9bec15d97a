import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupDatiMancanti popup

    spazio: 12
    pulsanti: [
        Bottone {
            objectName: "annulla"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("ORDINE_DATI_MANCANTI_ANNULLA")
            onClicked: pagina.popup.close()
        },
        Bottone {
            objectName: "avanti"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("ORDINE_DATI_MANCANTI_AVANTI")
            onClicked: pagina.popup.avanti()
        }
    ]

    Etichetta {
        width: parent.width
        bottomPadding: 4
        stile: ZelvoTheme.TESTO_FORTE
        text: pagina.popup.text
        wrapMode: Text.Wrap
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
                anchors { right: parent.right; top: parent.top }
                visible: pagina.popup.isNecessario(riga.index)
                nome: "asterisco.png"
                lato: 18
            }
        }
    }
}
