import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ScaricaStoricoView vista

    /// Wide enough for the fields, and for the things of the foot, to share a line.
    readonly property bool isLarga: width >= 540

    titolo: qsTrId("STORICO_TITLE")

    component Svuota: Bottone {
        anchors.bottom: parent.bottom
        width: 40
        icona: "x.png"
        latoIcona: 20
        descrizione: qsTrId("COMANDO_SVUOTA")
    }

    PaginaElenco {
        testata: Carta {
            margine: 12

            Flow {
                id: campi

                width: parent.width
                spacing: 8

                Row {
                    id: date

                    readonly property int larghezza: (pagina.isLarga ? campi.width * 0.64 : campi.width) / 2 - 28

                    spacing: 8

                    LabeledTextInput {
                        id: inizio
                        objectName: "dataInizio"
                        width: date.larghezza
                        etichetta: qsTrId("ORDINI_DATA_INIZIO")
                        conScelta: true
                        conFreccia: true
                        text: pagina.vista.dataInizio
                        campo.attivo: pagina.vista.campoAperto === inizio
                        onTapped: pagina.vista.selezionaData(inizio, false)
                    }
                    LabeledTextInput {
                        id: fine
                        objectName: "dataFine"
                        width: date.larghezza
                        etichetta: qsTrId("ORDINI_DATA_FINE")
                        conScelta: true
                        conFreccia: true
                        text: pagina.vista.dataFine
                        campo.attivo: pagina.vista.campoAperto === fine
                        onTapped: pagina.vista.selezionaData(fine, true)
                    }
                    Svuota {
                        objectName: "annullaDate"
                        enabled: inizio.text || fine.text
                        onClicked: {
                            inizio.campo.forceActiveFocus(focusReason) // this button goes dark
                            pagina.vista.annullaDate()
                        }
                    }
                }
                Row {
                    spacing: 8

                    LabeledTextInput {
                        id: agente
                        objectName: "agente"
                        width: (pagina.isLarga ? campi.width - date.width - campi.spacing : campi.width) - 48
                        etichetta: qsTrId("STORICO_AGENTE")
                        text: pagina.vista.agente
                        onTextEdited: pagina.vista.agente = text
                    }
                    Svuota {
                        objectName: "annullaAgente"
                        enabled: agente.text
                        onClicked: {
                            agente.campo.forceActiveFocus(focusReason)
                            pagina.vista.agente = ""
                        }
                    }
                }
            }
        }
        model: pagina.vista.documenti
        delegate: RigaDaSpuntare {
            required titolo
            required sottotitolo

            icona: "cloud.png"
            onClicked: pagina.vista.inverti(index)
        }
        isInCorso: pagina.vista.ricerca.isInCorso || pagina.vista.scaricamento.isInCorso
        isFiltrato: !pagina.vista.isSenzaDocumenti
        immagineVuota: "cloud.png"
        testoVuoto: qsTrId(pagina.vista.isCercato ? "STORICO_NESSUN_DOCUMENTO_UTENTE" : "STORICO_PREMI_CERCA")

        piede: Flow {
            id: comandi

            readonly property int larghezza: pagina.isLarga ? width / 2 : width

            width: parent.width

            Casella {
                objectName: "rinumera"
                width: comandi.larghezza
                text: qsTrId("STORICO_RINUMERA")
                checked: pagina.vista.isRinumera
                onToggled: pagina.vista.isRinumera = checked
            }
            RigaPulsanti {
                width: comandi.larghezza

                Bottone {
                    objectName: "cerca"
                    stile: pagina.vista.isCercato ? ZelvoTheme.BOTTONE_SECONDARIO : ZelvoTheme.BOTTONE_PRIMARIO
                    text: qsTrId("STORICO_CERCA")
                    onClicked: pagina.vista.cerca()
                }
                Bottone {
                    objectName: "scarica"
                    stile: pagina.vista.isCercato ? ZelvoTheme.BOTTONE_PRIMARIO : ZelvoTheme.BOTTONE_SECONDARIO
                    text: qsTrId("STORICO_SCARICA")
                    onClicked: pagina.vista.scarica()
                }
            }
        }
    }
}
