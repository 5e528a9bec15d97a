import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property QtObject vista

    titolo: vista.titolo

    Bottone {
        objectName: "rapporti"
        anchors.centerIn: parent
        stile: ZelvoTheme.LONG_ROUND_BUTTON
        text: "goRapporti"
        onClicked: pagina.vista.vai("goRapporti")
    }
}
