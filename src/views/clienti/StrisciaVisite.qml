import QtQuick
import Zelvo

/// The strip below a customer's row, where the agent plans his visits.
Column {
    id: striscia

    required property SoggettoItemRenderer voce

    leftPadding: 64
    rightPadding: 8
    bottomPadding: 12
    spacing: 4

    Etichetta {
        width: striscia.width - striscia.leftPadding - striscia.rightPadding
        text: striscia.voce.dataVisita
        stile: ZelvoTheme.TESTO_DIDASCALIA
        colore: ZelvoTheme.strongTextColor
        wrapMode: Text.Wrap
    }
    Etichetta {
        width: striscia.width - striscia.leftPadding - striscia.rightPadding
        visible: text
        text: striscia.voce.notaVisita
        stile: ZelvoTheme.TESTO_DIDASCALIA
        font.italic: true
        wrapMode: Text.Wrap
        maximumLineCount: 3
    }
    Flow {
        width: striscia.width - striscia.leftPadding
        topPadding: 4
        spacing: 8

        Bottone {
            id: cambia
            objectName: "cambiaData"
            width: Math.max(104, implicitWidth)
            height: 40
            focusPolicy: Qt.TabFocus
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: striscia.voce.cambiaVisita
            onClicked: striscia.voce.cambiaData(cambia)
        }
        Bottone {
            objectName: "visitato"
            width: Math.max(104, implicitWidth)
            height: 40
            focusPolicy: Qt.TabFocus
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("CLIENTI_VISITATO")
            onClicked: striscia.voce.visitato()
        }
        Bottone {
            id: notifica
            objectName: "notifica"
            height: 40
            visible: striscia.voce.isNotificabile
            focusPolicy: Qt.TabFocus
            icona: striscia.voce.isNotifica ? "notifichesi.png" : "notificheno.png"
            colore: ZelvoTheme.firstColor
            descrizione: qsTrId("CLIENTI_NOTIFICA")
            onClicked: striscia.voce.cambiaNotifica(notifica)
        }
    }
}
