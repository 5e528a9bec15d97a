import QtQuick
import QtQuick.Controls.Basic

ApplicationWindow {
    width: 500
    height: 800
    visible: true
    title: "Zelvo Catalog"
    color: "#f4f7fb"

    Label {
        anchors.centerIn: parent
        text: "Zelvo Catalog"
        color: "#0072dd"
        font.pixelSize: 34
    }
}
