import QtQuick
import Zelvo

/// What stands in place of an empty list: that it is empty, and what the user can do about it.
Column {
    id: gruppo

    property alias immagine: figura.nome
    property alias testoNiente: niente.text
    property alias icona: indicazione.nome
    property alias labelOperazioni: operazioni.text

    width: Math.min(parent.width - 48, 420)
    anchors.centerIn: parent
    spacing: 16

    Icona {
        id: figura
        anchors.horizontalCenter: parent.horizontalCenter
        lato: 120
        colore: "#9aa3ad"
    }
    Etichetta {
        id: niente
        width: parent.width
        font.bold: true
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }
    Icona {
        id: indicazione
        anchors.horizontalCenter: parent.horizontalCenter
        lato: 40
        colore: "#9aa3ad"
    }
    Etichetta {
        id: operazioni
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }
}
