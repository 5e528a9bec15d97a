import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property PickingView vista

    titolo: qsTrId("PICKING_TITLE")

    PaginaElenco {
        model: pagina.vista.ordini
        delegate: RigaElenco {
            required property int index
            required property string testo
            required property string dettaglio

            objectName: "riga" + index
            titolo: testo
            sottotitolo: dettaglio
            righeSottotitolo: 4 // as in the orders list
            icona: "red.png"
            coloreSegno: ZelvoTheme.faintColor
            conMenu: true
            onClicked: pagina.vista.apri(index)
        }
        immagineVuota: "picking.png"
        testoVuoto: qsTrId("ORDINI_NIENTE_ORDINI")
        piede: RigaPulsanti {
            Bottone {
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                text: qsTrId("PICKING_SCARICA_ORDINI")
            }
            Bottone {
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                text: qsTrId("PICKING_INVIA_COMPLETATI")
            }
        }
    }
}
