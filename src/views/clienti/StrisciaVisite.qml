import QtQuick
import Zelvo

/// The strip below a customer's row, where the agent plans his visits.
Column {
    id: striscia

    required property SoggettoItemRenderer voce

    leftPadding: 68
    rightPadding: 8
    bottomPadding: 8
    spacing: 4

    Etichetta {
        width: parent.width - parent.leftPadding - parent.rightPadding
        text: striscia.voce.dataVisita
        font.pixelSize: ZelvoTheme.fontSize2
        wrapMode: Text.Wrap
    }
    Etichetta {
        width: parent.width - parent.leftPadding - parent.rightPadding
        visible: text
        text: striscia.voce.notaVisita
        font { pixelSize: ZelvoTheme.fontSize2; italic: true }
        wrapMode: Text.Wrap
        maximumLineCount: 3
    }
    Row {
        topPadding: 4
        spacing: 8

        Bottone {
            id: cambia
            objectName: "cambiaData"
            width: Math.max(128, implicitWidth + 24)
            focusPolicy: Qt.TabFocus
            stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
            text: striscia.voce.cambiaVisita
            onClicked: striscia.voce.cambiaData(cambia)
        }
        Bottone {
            objectName: "visitato"
            width: Math.max(128, implicitWidth + 24)
            focusPolicy: Qt.TabFocus
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("CLIENTI_VISITATO")
            onClicked: striscia.voce.visitato()
        }
        Bottone {
            id: notifica
            objectName: "notifica"
            visible: striscia.voce.isNotificabile
            focusPolicy: Qt.TabFocus
            icona: striscia.voce.isNotifica ? "notifichesi.png" : "notificheno.png"
            colore: ZelvoTheme.firstColor
            Accessible.name: qsTrId("CLIENTI_NOTIFICA")
            onClicked: striscia.voce.cambiaNotifica(notifica)
        }
    }
}
