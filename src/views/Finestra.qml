import QtQuick
import QtQuick.Controls.Basic
import Zelvo

/// The window of the application.
ApplicationWindow {
    width: 500
    height: 800
    minimumWidth: 320
    minimumHeight: 480
    visible: true
    title: "Zelvo Catalog"

    Palco {
        anchors.fill: parent
    }
}
