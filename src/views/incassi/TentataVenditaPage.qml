import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property TentataVenditaView vista

    titolo: qsTrId("TENTATA_VENDITA_TITLE")
    azioni: AttesaTestata { lavoro: pagina.vista.lavoro }

    Scorrimento {
        anchors.fill: parent
        margine: 12
        spacing: 12
        larghezzaMassima: 640

        Carta {
            titolo: qsTrId("TENTATA_VENDITA_STAMPE")

            Grid {
                id: stampe

                readonly property int larghezza: Math.floor((width + spacing) / columns - spacing)

                width: parent.width
                columns: width < 480 ? 1 : 2
                spacing: 12

                Bottone {
                    objectName: "documenti"
                    width: stampe.larghezza
                    stile: ZelvoTheme.BOTTONE_SECONDARIO
                    icona: "stampa.png"
                    text: qsTrId("TENTATA_VENDITA_DOCUMENTI")
                    onClicked: pagina.vista.stampaDocumenti()
                }
                Bottone {
                    objectName: "incassi"
                    width: stampe.larghezza
                    stile: ZelvoTheme.BOTTONE_SECONDARIO
                    icona: "stampa.png"
                    text: qsTrId("TENTATA_VENDITA_INCASSI")
                    onClicked: pagina.vista.stampaIncassi()
                }
            }
        }
        Carta {
            titolo: qsTrId("TENTATA_VENDITA_CHIUSURA_GIORNATA")

            Bottone {
                objectName: "chiudi"
                width: parent.width
                enabled: pagina.vista.isChiudibile
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                icona: "finegiornata.png"
                text: qsTrId("TENTATA_VENDITA_CHIUSURA")
                onClicked: pagina.vista.chiudi()
            }
        }
    }
}
