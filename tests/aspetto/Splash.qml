import QtQuick
import Zelvo

Schermata {
    id: pagina

    property QtObject vista

    header: null

    SplashPage {
        anchors.fill: parent
    }
}
