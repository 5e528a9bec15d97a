import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property InvioView2 vista

    titolo: qsTrId("INVIO_TITLE")
    azioni: BottoneTestata {
        objectName: "registro"
        icona: "elenco.png"
        descrizione: qsTrId("INVIO_MESSAGGI")
        onClicked: pagina.vista.apriRegistro()
    }

    Item {
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: piede.top }

        FaseInvio {
            isMostrata: pagina.vista.fase === InvioView2.Scelta
            focus: true

            PaginaElenco {
                id: elenco

                testata: Etichetta {
                    width: parent.width
                    leftPadding: 4
                    visible: elenco.lista.count > 0
                    stile: ZelvoTheme.TESTO_GRUPPO
                    text: qsTrId("INVIO_SELEZIONA_DA_INVIARE")
                }
                model: pagina.vista.oggetti
                delegate: RigaDaSpuntare {
                    required titolo
                    required sottotitolo
                    required icona
                    required coloreSegno

                    righeSottotitolo: 4 // on a phone the first one wraps, and the total comes last
                    onClicked: pagina.vista.inverti(index)
                }
                immagineVuota: "nienteordini.png"
                testoVuoto: qsTrId("INVIO_NIENTE_ORDINI")
            }
        }
        FaseInvio {
            isMostrata: pagina.vista.fase === InvioView2.InCorso

            Column {
                anchors.centerIn: parent
                spacing: 16

                CircularProgressBar {
                    anchors.horizontalCenter: parent.horizontalCenter
                    percentuale: pagina.vista.percentuale

                    // The ring is empty until the first order has arrived.
                    Attesa {
                        anchors.centerIn: parent
                        running: pagina.vista.fase === InvioView2.InCorso && pagina.vista.percentuale === 0
                    }
                }
                Etichetta {
                    objectName: "attesa"
                    anchors.horizontalCenter: parent.horizontalCenter
                    stile: ZelvoTheme.TESTO_TITOLO
                    text: qsTrId("INVIO_IN_CORSO")
                }
            }
        }
        FaseInvio {
            id: completato
            isMostrata: pagina.vista.fase === InvioView2.Completato
            durata: 300

            Column {
                anchors.centerIn: parent
                spacing: 8

                Icona {
                    anchors.horizontalCenter: parent.horizontalCenter
                    nome: "confermagrande.png"
                    lato: 128
                    colore: ZelvoTheme.successColor
                    scale: completato.opacity < 1 ? 50 / lato : 1
                    Behavior on scale { NumberAnimation { duration: 800; easing.type: Easing.OutElastic } }
                }
                Etichetta {
                    objectName: "completato"
                    anchors.horizontalCenter: parent.horizontalCenter
                    stile: ZelvoTheme.TESTO_TITOLO
                    text: qsTrId("INVIO_COMPLETATO")
                    Accessible.role: Accessible.AlertMessage
                }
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
            text: qsTrId(pagina.vista.isInControllo ? "COMANDO_ATTENDERE" : "INVIO_INVIA")
            enabled: pagina.vista.isInviabile
            onClicked: pagina.vista.invia()
        }
    }
}
