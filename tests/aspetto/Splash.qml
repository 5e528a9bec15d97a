import QtQuick
import Zelvo

Schermata {
    property QtObject vista

    header: null

    SplashPage {
        anchors.fill: parent
    }
}
