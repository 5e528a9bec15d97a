import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property SyncView vista
    /// Where it is too low for the log to stand below the rings.
    readonly property bool isAffiancata: vista.isMessaggiVisibili && width >= 640 && height < 560

    titolo: qsTrId("SYNC_TITLE")
    azioni: BottoneTestata {
        id: impostazioni
        objectName: "impostazioni"
        icona: "impostazioni.png"
        descrizione: qsTrId("IMPOSTAZIONI_TITLE")
        onClicked: opzioni.open()
    }

    OpzioniSync {
        id: opzioni
        origine: impostazioni
        vista: pagina.vista
    }

    Item {
        id: corpo
        anchors { top: parent.top; bottom: piede.top; margins: 12; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width - 24, piede.larghezzaMassima)

        Scorrimento {
            id: stato
            width: pagina.isAffiancata ? 352 : corpo.width
            height: pagina.vista.isMessaggiVisibili ? Math.min(contentHeight, corpo.height) : corpo.height
            altura: 0.4

            Carta {
                margine: width < 360 ? 16 : 24

                Row {
                    id: anelli

                    readonly property int lato: Math.min(130, (parent.width - spacing) / 2)

                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: parent.width < 320 ? 12 : parent.width < 480 ? 24 : 64

                    AnelloSync {
                        objectName: "anelloCatalogo"
                        lato: anelli.lato
                        didascalia: qsTrId("SYNC_CATALOGO")
                        icona: "catalogo.png"
                        percentuale: pagina.vista.percentuale
                    }
                    AnelloSync {
                        objectName: "anelloImmagini"
                        lato: anelli.lato
                        visible: pagina.vista.isAnelloImmagini
                        didascalia: qsTrId("SYNC_IMMAGINI")
                        icona: "immagine.png"
                        percentuale: pagina.vista.percentualeImmagini
                    }
                }
                Paragrafo {
                    objectName: "ultimaSync"
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    text: pagina.vista.ultimaSync
                    horizontalAlignment: Text.AlignHCenter
                }
                LabeledTextInput {
                    objectName: "debug"
                    width: parent.width
                    visible: pagina.vista.isDebug
                    etichetta: qsTrId("SYNC_ARTICOLO_DEBUG")
                    text: pagina.vista.debug
                    onTextChanged: pagina.vista.debug = text
                    campo.inputMethodHints: Qt.ImhNoPredictiveText
                }
            }
        }

        Carta {
            id: diario

            readonly property var righe: pagina.vista.messaggi

            objectName: "messaggi"
            x: pagina.isAffiancata ? stato.width + 12 : 0
            y: pagina.isAffiancata ? 0 : stato.height + 12
            width: corpo.width - x
            height: pagina.isAffiancata ? stato.height : corpo.height - y
            visible: pagina.vista.isMessaggiVisibili && height > 72
            margine: 16
            titolo: qsTrId("SYNC_MESSAGGI")

            Scorrimento {
                width: parent.width + 8 // its scroll bar runs in the margin
                height: diario.height - y - 28
                spacing: 8

                Paragrafo {
                    width: parent.width - 8
                    visible: !diario.righe.length
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    text: qsTrId("SYNC_NESSUN_MESSAGGIO")
                }
                Repeater {
                    model: diario.righe.length

                    Paragrafo {
                        required property int index

                        objectName: "messaggio" + index
                        width: diario.width - 32
                        stile: index ? ZelvoTheme.TESTO_DIDASCALIA : ZelvoTheme.TESTO_FORTE
                        text: diario.righe[index] ?? ""
                    }
                }
            }
        }
    }

    BarraPiede {
        id: piede

        RigaPulsanti {
            Bottone {
                objectName: "storico"
                visible: pagina.vista.isStorico
                enabled: pagina.vista.isPronta
                horizontalPadding: 8
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                text: qsTrId("SYNC_STORICO")
                onClicked: pagina.vista.apriStorico()
            }
            BottoneAttesa {
                objectName: "sincronizza"
                isInCorso: !pagina.vista.isPronta
                text: qsTrId("SYNC_SINCRONIZZA")
                onClicked: pagina.vista.sincronizza()
            }
        }
    }
}
