import QtQuick
import Zelvo

/// What stands in place of an empty list: that it is empty, and what the user can do about it.
Item {
    id: gruppo

    property alias immagine: figura.nome
    property alias testoNiente: niente.text
    property alias icona: indicazione.nome
    property alias labelOperazioni: operazioni.text
    /// The icon that shows what to do does it.
    property bool isPremibile: false

    signal premuto

    anchors.fill: parent

    Column {
        anchors.centerIn: parent
        width: Math.min(gruppo.width - 48, 420)
        spacing: 8

        Icona {
            id: figura
            anchors.horizontalCenter: parent.horizontalCenter
            visible: nome && gruppo.height >= 160
            lato: gruppo.height < 320 ? 56 : 96
            colore: ZelvoTheme.faintColor
        }
        Paragrafo {
            id: niente
            topPadding: 8
            stile: ZelvoTheme.TESTO_TITOLO
            horizontalAlignment: Text.AlignHCenter
        }
        Paragrafo {
            id: operazioni
            visible: text
            horizontalAlignment: Text.AlignHCenter
        }
        Icona {
            id: indicazione
            objectName: "suggerimento"
            anchors.horizontalCenter: parent.horizontalCenter
            visible: nome && gruppo.height >= 320
            lato: 32
            colore: ZelvoTheme.faintColor

            TapHandler {
                enabled: gruppo.isPremibile
                margin: 8
                onTapped: gruppo.premuto()
            }
        }
    }
}
