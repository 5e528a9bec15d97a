import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ClientiView vista

    titolo: qsTrId("CLIENTI_TITLE")

    Component.onCompleted: elenco.lista.setPosizione(vista.getPosizione())
    Connections {
        target: pagina.vista
        function onAperta() { elenco.lista.setPosizione(pagina.vista.getPosizione()) }
    }
    PaginaElenco {
        id: elenco

        ricerca: pagina.vista.ricerca
        filtri: [
            Filtro {
                id: ordina
                objectName: "ordina"
                text: pagina.vista.ordinaPer
                onClicked: {
                    ordinamenti.active = true
                    const fumetto = ordinamenti.item as OrdinamentoClienti
                    fumetto.open()
                }
            },
            Filtro {
                objectName: "soloSospesi"
                text: qsTrId("CLIENTI_SOLO_SOSPESI")
                checkable: true
                checked: pagina.vista.soloSospesi
                onToggled: pagina.vista.soloSospesi = checked
            },
            Filtro {
                objectName: "gruppo"
                visible: pagina.vista.isFiltroGruppo
                text: pagina.vista.gruppo
                onClicked: pagina.vista.scegliGruppo()
            },
            Filtro {
                objectName: "agente"
                visible: pagina.vista.isFiltroAgente
                text: pagina.vista.agente
                onClicked: pagina.vista.scegliAgente()
            }
        ]
        model: pagina.vista.clienti
        delegate: RigaCliente {
            required property int index

            objectName: "riga" + index
            onClicked: pagina.vista.apri(index, elenco.lista.getPosizione())
        }

        isFiltrato: !pagina.vista.isVuota
        immagineVuota: "nienteclienti.png"
        testoVuoto: qsTrId("CLIENTI_VUOTI")
        iconaSuggerimento: pagina.vista.isDaScaricare ? "sync.png" : "plusgrigio.png"
        suggerimento: pagina.vista.isDaScaricare ? qsTrId("ARTICOLI_VAI_A_SYNC") : qsTrId("CLIENTI_PREMI_PIU")
        isSuggerimentoAltrove: pagina.vista.isDaScaricare
        onSuggerimentoPremuto: pagina.vista.vaiAggiorna()

        conNuovo: pagina.vista.isNuovoVisibile
        isNuovoAttivo: pagina.vista.isNuovoPermesso
        testoNuovo: qsTrId("SELEZIONA_CLIENTE_NUOVO")
        onNuovo: pagina.vista.nuovo(lista.getPosizione())
    }
    Loader {
        id: ordinamenti
        active: false
        sourceComponent: OrdinamentoClienti {
            origine: ordina
            vista: pagina.vista
        }
    }
}
