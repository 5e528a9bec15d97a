import QtQuick
import Zelvo

/// A ring of the download over its caption. While it has nothing to count, it shows what it stands for.
Column {
    id: anello

    property alias percentuale: barra.percentuale
    property alias didascalia: didascalia.text
    property string icona

    spacing: 8

    CircularProgressBar {
        id: barra
        anchors.horizontalCenter: parent.horizontalCenter
        Accessible.name: anello.didascalia + " " + percentuale + "%"

        SettoreFigura {
            anchors.fill: parent
            visible: barra.percentuale === 0
            opacity: 0.3
            figura: "progresscircle.png"
            tinta: ZelvoTheme.firstColor
        }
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
