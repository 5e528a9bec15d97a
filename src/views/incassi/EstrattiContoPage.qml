import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property EstrattiContoView vista
    readonly property bool isLarga: width >= 700
    /// The totals stand right below the amounts of the rows.
    readonly property int larghezzaImporti: isLarga ? 360 : elenco.larghezza - 32

    titolo: qsTrId("ESTRATTICONTO_TITLE")
    azioni: [
        AttesaTestata { lavoro: pagina.vista.lavoro },
        BottoneTestata {
            objectName: "invia"
            visible: pagina.vista.isInviabile && !pagina.vista.lavoro.isInCorso
            icona: "mail2.png"
            descrizione: qsTrId("ESTRATTICONTO_INVIA")
            text: pagina.isLarga ? descrizione : ""
            horizontalPadding: 11
            onClicked: pagina.vista.invia()
        },
        BottoneTestata {
            objectName: "incassi"
            visible: pagina.vista.isListaIncassi
            icona: "storico.png"
            descrizione: qsTrId("ESTRATTICONTO_INCASSI")
            text: pagina.isLarga ? descrizione : ""
            horizontalPadding: 11
            onClicked: pagina.vista.apriIncassi()
        }
    ]

    PaginaElenco {
        id: elenco
        testata: Etichetta {
            width: parent.width
            leftPadding: 4
            stile: ZelvoTheme.TESTO_TITOLO
            text: pagina.vista.cliente
        }
        model: pagina.vista.sospesi
        delegate: SospesoItemRenderer {
            required property int index

            objectName: "sospeso" + index
            conSpunta: pagina.vista.isIncassi
            isLarga: pagina.isLarga
            larghezzaImporti: pagina.larghezzaImporti
            onClicked: pagina.vista.scegli(index)
        }
        immagineVuota: "estratto.png"
        testoVuoto: qsTrId("ESTRATTICONTO_VUOTO")
        piede: Item {
            width: parent.width
            height: incassa.visible ? incassa.y + incassa.height : totali.height

            ImportiConto {
                id: totali
                objectName: "totali"
                x: parent.width - width - 16
                y: pagina.isLarga ? Math.floor((parent.height - height) / 2) : 0
                width: pagina.larghezzaImporti
                dare: pagina.vista.dare
                avere: pagina.vista.avere
                saldo: pagina.vista.saldo
                stileSaldo: ZelvoTheme.TESTO_TITOLO
            }
            Bottone {
                id: incassa
                objectName: "incassa"
                y: pagina.isLarga ? 0 : totali.height + 12
                width: pagina.isLarga ? 260 : parent.width
                visible: pagina.vista.isIncassi
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                text: pagina.vista.testoIncasso
                onClicked: pagina.vista.incassa()
            }
        }
    }
}
