import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The window of the application. A template: the style of the controls is loaded with the stage.
T.ApplicationWindow {
    id: finestra

    /// Whether the stage is set up. The start does it while the splash screen stands still.
    property bool isPalco: true

    width: 500
    height: 800
    minimumWidth: 320
    minimumHeight: 320
    visible: true
    title: "Zelvo Catalog"

    Loader {
        anchors.fill: parent
        focus: true
        active: finestra.isPalco
        source: "Palco.qml"
    }
}
