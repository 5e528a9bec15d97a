import QtQuick
import Zelvo

/// What the article that is being ordered is, and how much of it can be had.
Carta {
    id: carta

    required property OrdinaArticoloView vista
    property int latoImmagine: 88
    /// Details that stand beside the article leave a turned phone's first quantity in sight.
    readonly property real parte: width < 492 || !vista.conDettagli ? width - 32 : (width - 44) / 2

    margine: 16

    Flow {
        width: parent.width
        spacing: 12

        Row {
            width: carta.parte
            spacing: 16

            ImmagineArticolo {
                width: carta.latoImmagine
                height: width
                visible: indirizzo
                indirizzo: carta.vista.immagine
            }
            Column {
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width - x
                spacing: 4

                Paragrafo {
                    visible: carta.vista.codice
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    text: qsTrId("ORDINA_ARTICOLO_CODICE") + ": " + carta.vista.codice
                    maximumLineCount: 3
                }
                Paragrafo {
                    stile: ZelvoTheme.TESTO_TITOLO
                    text: carta.vista.descrizione
                    Accessible.name: qsTrId("ORDINA_ARTICOLO_DESCRIZIONE") + ": " + text
                }
                Paragrafo {
                    objectName: "disponibilita"
                    visible: carta.vista.conDisponibilita
                    text: qsTrId("ORDINA_ARTICOLO_DISPONIBILITA") + ": " + carta.vista.disponibilita
                }
            }
        }
        TestoLimitato {
            width: carta.parte
            visible: carta.vista.conDettagli
            etichetta: qsTrId("ORDINA_ARTICOLO_DETTAGLI")
            text: carta.vista.dettagli
            altezza: carta.vista.altezzaDettagli
        }
    }
    BottoneAttesa {
        objectName: "verifica"
        width: parent.width
        visible: carta.vista.conVerifica
        stile: ZelvoTheme.BOTTONE_SECONDARIO
        icona: "aggiorna.png"
        text: qsTrId("DISPONIBILITA_AGGIORNA")
        isInCorso: carta.vista.verifica.isInCorso
        onClicked: carta.vista.aggiornaDisponibilita()
    }
}
