import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property BackupView vista

    titolo: qsTrId("BACKUP_TITOLO")

    Scorrimento {
        id: scorri
        anchors.fill: parent
        margine: 12
        spacing: 12
        larghezzaMassima: 640
        onContentHeightChanged: Qt.callLater(() => { if (punti?.visible) scorri.porta(punti) })

        Carta {
            margine: 16

            Item {
                width: parent.width
                height: Math.max(56, spiegazione.height) + 8

                Icona {
                    y: (parent.height - 8 - height) / 2
                    visible: !attesa.running
                    nome: "impostazionibackup.png"
                    lato: 48
                    colore: ZelvoTheme.firstColor
                }
                Attesa {
                    id: attesa
                    objectName: "attesa"
                    y: (parent.height - 8 - height) / 2
                    running: pagina.vista.isInCorso
                }
                Etichetta {
                    id: spiegazione
                    x: 64
                    y: (parent.height - 8 - height) / 2
                    width: parent.width - x
                    text: qsTrId("BACKUP_SPIEGAZIONE")
                          + (pagina.vista.isInizializzato || pagina.vista.isInCorso ? "" : " " + qsTrId("BACKUP_PREMI_INIZIALIZZA"))
                    wrapMode: Text.Wrap
                }
            }
            Bottone {
                objectName: "btnInizializza"
                width: parent.width
                height: 48
                enabled: !pagina.vista.isInCorso
                stile: pagina.vista.isPronto ? ZelvoTheme.BOTTONE_SECONDARIO : ZelvoTheme.BOTTONE_PRIMARIO
                icona: pagina.vista.isPronto ? "conferma.png" : "login.png"
                text: qsTrId("BACKUP_INIZIALIZZA")
                onClicked: pagina.vista.inizializzaGestore()
            }
            Bottone {
                objectName: "btnBackup"
                width: parent.width
                height: 48
                enabled: pagina.vista.isPronto
                stile: enabled ? ZelvoTheme.BOTTONE_PRIMARIO : ZelvoTheme.BOTTONE_SECONDARIO
                icona: "invio.png"
                text: qsTrId("BACKUP_ESEGUI_BACKUP")
                onClicked: pagina.vista.eseguiBackup()
            }
            Bottone {
                objectName: "btnRipristino"
                width: parent.width
                height: 48
                enabled: pagina.vista.isPronto
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                icona: "impostazioniripristino.png"
                text: qsTrId("BACKUP_ESEGUI_RIPRISTINO")
                onClicked: pagina.vista.elencaPunti()
            }
        }
        Column {
            id: punti
            width: parent.width
            visible: pagina.vista.isElencato
            spacing: 8

            Etichetta {
                width: parent.width
                leftPadding: 4
                stile: ZelvoTheme.TESTO_GRUPPO
                text: qsTrId("BACKUP_PUNTI_RIPRISTINO")
                Accessible.role: Accessible.Heading
            }
            Paragrafo {
                leftPadding: 4
                visible: pagina.vista.punti.length === 0
                text: qsTrId("BACKUP_NESSUN_PUNTO_RIPRISTINO")
            }
            Repeater {
                model: pagina.vista.punti

                RigaElenco {
                    required property int index
                    required property string modelData

                    objectName: "punto" + index
                    width: punti.width
                    enabled: pagina.vista.isPronto
                    icona: "storico.png"
                    titolo: modelData
                    righeTitolo: 3
                    conFreccia: true
                    onClicked: pagina.vista.ripristina(index)
                }
            }
        }
    }
}
