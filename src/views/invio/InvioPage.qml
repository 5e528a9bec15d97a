import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property InvioView vista

    titolo: qsTrId("INVIO_TITLE")
    azioni: BottoneTestata {
        id: impostazioni
        objectName: "impostazioni"
        icona: "impostazioni.png"
        descrizione: qsTrId("IMPOSTAZIONI_TITLE")
        onClicked: opzioni.open()
    }

    Scorrimento {
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: piede.top }
        margine: 12
        spacing: 12
        larghezzaMassima: 760

        Carta {
            visible: stato.text

            Row {
                spacing: 12

                Icona {
                    nome: "invio.png"
                    lato: 32
                    visible: !pagina.vista.isInCorso
                    colore: ZelvoTheme.firstColor
                }
                Attesa {
                    width: 32
                    height: 32
                    running: pagina.vista.isInCorso
                    visible: running
                }
                Etichetta {
                    id: stato
                    objectName: "numeroOrdini"
                    height: 32
                    stile: ZelvoTheme.TESTO_TITOLO
                    text: pagina.vista.isInCorso ? qsTrId("INVIO_IN_CORSO") : pagina.vista.numeroOrdini
                }
            }
        }
        Carta {
            titolo: qsTrId("INVIO_MESSAGGI")

            RegistroInvio {
                messaggi: pagina.vista.messaggi
            }
        }
    }
    BarraPiede {
        id: piede
        larghezzaMassima: 420

        Bottone {
            objectName: "invia"
            width: parent.width
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            icona: "invia.png"
            text: qsTrId("INVIO_INVIA")
            enabled: !pagina.vista.isInCorso
            onClicked: pagina.vista.invia()
        }
    }
    Fumetto {
        id: opzioni
        origine: impostazioni
        contentWidth: scelte.implicitWidth
        contentHeight: scelte.implicitHeight

        Column {
            id: scelte

            Casella {
                objectName: "verbose"
                text: qsTrId("INVIO_VERBOSE")
                checked: pagina.vista.isVerbose
                onToggled: pagina.vista.isVerbose = checked
            }
            Casella {
                objectName: "alternativa"
                text: qsTrId("INVIO_ALTERNATIVA")
                checked: pagina.vista.isAlternativa
                onToggled: pagina.vista.isAlternativa = checked
            }
            Casella {
                objectName: "cloud"
                text: qsTrId("INVIO_CLOUD")
                enabled: pagina.vista.isCloudAbilitato
                checked: pagina.vista.isCloud
                onToggled: pagina.vista.isCloud = checked
            }
        }
    }
}
