import QtQuick
import Zelvo

/// What a card of the maps is about: an icon, a title, and a line below it.
Row {
    id: testa

    property alias icona: segno.icona
    property alias titolo: titolo.text
    property alias testo: testo.text

    width: parent.width
    spacing: 12

    SegnoRiga {
        id: segno
        anchors.verticalCenter: parent.verticalCenter
        colore: ZelvoTheme.firstColor
    }
    Column {
        anchors.verticalCenter: parent.verticalCenter
        width: testa.width - segno.width - testa.spacing
        spacing: 3

        Paragrafo {
            id: titolo
            stile: ZelvoTheme.TESTO_FORTE
            maximumLineCount: 3
            Accessible.role: Accessible.Heading
        }
        Paragrafo {
            id: testo
            visible: text
            stile: ZelvoTheme.TESTO_DIDASCALIA
            maximumLineCount: 3
        }
    }
}
