import QtQuick
import Zelvo

/// How far an order has come: the state that the user chooses for it, and whether it is signed.
Carta {
    id: carta

    required property SchedaOrdine scheda

    visible: !scheda.isBloccata || scheda.notaFirma !== ""
    margine: 4
    spacing: 0

    component Voce: RigaLista {
        id: voce

        property string icona
        property color coloreIcona: ZelvoTheme.textColor

        width: parent.width
        leftPadding: 48
        contentItem: Etichetta {
            stile: ZelvoTheme.TESTO_FORTE
            text: voce.text
            wrapMode: Text.Wrap // the state comes last
            Accessible.ignored: true
        }

        Icona {
            x: 12
            anchors.verticalCenter: parent.verticalCenter
            nome: voce.icona
            colore: voce.coloreIcona
        }
    }

    Voce {
        id: stato
        objectName: "statoButton"
        visible: !carta.scheda.isBloccata
        rightPadding: 44
        icona: carta.scheda.iconaStato
        text: carta.scheda.testoStato
        onClicked: stati.open()

        Icona {
            anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
            nome: "dropdown.png"
        }
        Fumetto {
            id: stati
            origine: stato
            padding: 8
            contentWidth: 220
            contentHeight: listStati.height

            Column {
                id: listStati
                width: parent.width

                Repeater {
                    model: stati.visible ? carta.scheda.stati : []

                    Voce {
                        required property var modelData

                        objectName: "stato" + modelData.codice
                        icona: modelData.thumbnail
                        text: modelData.text
                        onClicked: {
                            stati.close()
                            carta.scheda.scegliStato(modelData.codice)
                        }
                    }
                }
            }
        }
    }
    Item {
        width: parent.width
        height: Math.max(48, nota.height + 16)
        visible: nota.text

        Icona {
            x: 12
            anchors.verticalCenter: parent.verticalCenter
            nome: carta.scheda.isFirmata ? "confermagrande.png" : "warning.png"
            colore: carta.scheda.isFirmata ? ZelvoTheme.successColor : ZelvoTheme.warningColor
        }
        Etichetta {
            id: nota
            objectName: "labelNotaFirma"
            x: 48
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width - 60
            text: carta.scheda.notaFirma
            wrapMode: Text.Wrap
        }
    }
}
