import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaSelezionaDistanza vista

    titolo: qsTrId("GEO_TITOLO_VIEW")

    PaginaModulo {
        spazio: pagina.height < 480 ? 4 : 12

        IntestazioneMappa {
            icona: "target.png"
            titolo: qsTrId("MAPPA_DISTANZA_CERCA_DA")
        }
        Grid {
            id: scelte
            width: parent.width
            columns: width > 400 ? 2 : 1

            Scelta {
                objectName: "radioMiaPosizione"
                width: scelte.width / scelte.columns
                text: qsTrId("MAPPA_DISTANZA_MIA_POSIZIONE")
                checked: !pagina.vista.isDaCliente
                onClicked: pagina.vista.scegliMiaPosizione()
            }
            Scelta {
                objectName: "radioCliente"
                width: scelte.width / scelte.columns
                text: qsTrId("MAPPA_DISTANZA_POSIZIONE_CLIENTE")
                checked: pagina.vista.isDaCliente
                onClicked: pagina.vista.scegliCliente()
            }
        }
        LabeledTextInput {
            objectName: "textCliente"
            width: parent.width
            visible: pagina.vista.isDaCliente
            placeholderText: qsTrId("MAPPA_CLIENTE_NON_SELEZIONATO")
            text: pagina.vista.cliente
            conScelta: true
            conFreccia: true
            onTapped: pagina.vista.scegliCliente()
        }
        Column {
            width: parent.width
            topPadding: 8

            Etichetta {
                objectName: "labelSlider"
                stile: ZelvoTheme.TESTO_FORTE
                text: pagina.vista.testoDistanza
            }
            Cursore {
                objectName: "slider"
                width: parent.width
                from: 1
                to: 200
                stepSize: 1
                value: pagina.vista.distanza
                Accessible.name: qsTrId("MAPPA_DISTANZA")
                onMoved: pagina.vista.distanza = value
            }
        }
        BottoneAttesa {
            objectName: "btnCerca"
            width: parent.width
            isInCorso: pagina.vista.isInAttesa
            enabled: !isInCorso
            text: qsTrId("MAPPA_CERCA")
            onClicked: pagina.vista.cerca()
        }
        Paragrafo {
            objectName: "labelCercaPosizione"
            visible: pagina.vista.isInAttesa
            stile: ZelvoTheme.TESTO_DIDASCALIA
            text: qsTrId("MAPPA_RICERCA_POSIZIONE_IN_CORSO")
            horizontalAlignment: Text.AlignHCenter
        }
    }
}
