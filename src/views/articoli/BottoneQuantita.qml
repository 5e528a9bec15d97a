import QtQuick
import Zelvo

/// The round plus or minus of an article. Its touch reaches a little beyond the disc.
Pulsante {
    id: bottone

    property bool isPiu: true

    implicitWidth: 44
    implicitHeight: 44
    descrizione: qsTrId(isPiu ? "COMANDO_AGGIUNGI" : "COMANDO_TOGLI")

    Icona {
        anchors.centerIn: parent
        nome: "circle.png"
        lato: bottone.height
        tinta: bottone.isPiu ? (bottone.down ? ZelvoTheme.firstColorDown : ZelvoTheme.firstColor)
                             : (bottone.down ? ZelvoTheme.lineColor : ZelvoTheme.firstColorLight)
    }
    Icona {
        anchors.centerIn: parent
        nome: bottone.isPiu ? "plus.png" : "minus.png"
        lato: 2 * Math.round(bottone.height / 4)
        tinta: bottone.isPiu ? ZelvoTheme.textOnFirstColor : ZelvoTheme.strongTextColor
    }
    Loader {
        anchors.fill: parent
        active: bottone.visualFocus
        sourceComponent: Fuoco { }
    }
}
