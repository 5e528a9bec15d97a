import QtQuick
import Zelvo

/// A ring of the download over its caption. While it has nothing to count, it shows what it stands for.
Column {
    id: anello

    property alias lato: barra.lato
    property alias percentuale: barra.percentuale
    property alias didascalia: didascalia.text
    property string icona

    spacing: 8

    CircularProgressBar {
        id: barra
        anchors.horizontalCenter: parent.horizontalCenter
        conTraccia: true
        Accessible.name: anello.didascalia + " " + percentuale + "%"

        Icona {
            anchors.centerIn: parent
            visible: barra.percentuale === 0
            nome: anello.icona
            lato: 40
            colore: ZelvoTheme.firstColor
        }
    }
    Etichetta {
        id: didascalia
        width: barra.width
        stile: ZelvoTheme.TESTO_FORTE
        horizontalAlignment: Text.AlignHCenter
        Accessible.ignored: true // the ring says it
    }
}
