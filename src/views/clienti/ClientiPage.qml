import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ClientiView vista

    titolo: qsTrId("CLIENTI_TITLE")

    Component.onCompleted: lista.setPosizione(vista.getPosizione())
    Connections {
        target: pagina.vista
        function onAperta() { lista.setPosizione(pagina.vista.getPosizione()) }
    }
    CampoRicerca {
        id: ricerca
        width: parent.width
        ricerca: pagina.vista.ricerca
    }
    Flow {
        id: scelte
        anchors { top: ricerca.bottom; topMargin: 4; left: lista.left; right: lista.right }
        spacing: 8

        Bottone {
            id: ordina
            objectName: "ordina"
            icona: "dropdown.png"
            colore: ZelvoTheme.firstColor
            text: pagina.vista.ordinaPer
            onClicked: { ordinamenti.active = true; ordinamenti.item.open() }

            Loader {
                id: ordinamenti
                active: false
                sourceComponent: OrdinamentoClienti {
                    origine: ordina
                    vista: pagina.vista
                }
            }
        }
        Bottone {
            objectName: "gruppo"
            visible: pagina.vista.isFiltroGruppo
            icona: "dropdown.png"
            colore: ZelvoTheme.firstColor
            text: pagina.vista.gruppo
            onClicked: pagina.vista.scegliGruppo()
        }
        Bottone {
            objectName: "agente"
            visible: pagina.vista.isFiltroAgente
            icona: "dropdown.png"
            colore: ZelvoTheme.firstColor
            text: pagina.vista.agente
            onClicked: pagina.vista.scegliAgente()
        }
        Casella {
            objectName: "soloSospesi"
            text: qsTrId("CLIENTI_SOLO_SOSPESI")
            checked: pagina.vista.soloSospesi
            onToggled: pagina.vista.soloSospesi = checked
        }
    }
    Lista {
        id: lista
        objectName: "clienti"
        anchors { top: scelte.bottom; topMargin: 4; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width - 16, 960)
        spacing: 8
        bottomMargin: 88 // the last row clears the button
        visible: !pagina.vista.isVuota
        model: pagina.vista.clienti
        delegate: RigaCliente {
            required property int index

            objectName: "riga" + index
            onClicked: pagina.vista.apri(index, lista.getPosizione())
        }
    }
    GroupListaVuota {
        visible: pagina.vista.isVuota
        immagine: "nienteclienti.png"
        testoNiente: qsTrId("CLIENTI_VUOTI")
        icona: "plusgrigio.png"
        labelOperazioni: qsTrId("CLIENTI_PREMI_PIU")
    }
    BottoneNuovo {
        objectName: "nuovo"
        elenco: lista
        visible: pagina.vista.isNuovoVisibile
        enabled: pagina.vista.isNuovoPermesso
        onClicked: pagina.vista.nuovo(lista.getPosizione())
    }
}
