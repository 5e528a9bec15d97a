import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The page base of every popup: it darkens the screen, shows a panel in the middle, and fades out once the popup has
/// closed.
T.Popup {
    id: pagina

    required property QtObject popup
    /// The room between the panel's edge and its content.
    readonly property int margine: 15
    /// What darkens the screen below.
    property color velo: "#4d303030"

    parent: T.Overlay.overlay
    x: Math.floor((parent.width - width) / 2)
    y: Math.floor((parent.height - height) / 2)
    width: Math.floor(parent.width * 0.95)
    height: Math.floor(Math.min(parent.width * 0.5, parent.height - 2 * margine))
    padding: margine
    modal: true
    focus: true
    enabled: !popup.isChiuso && opacity > 0 // a second tap must not answer what nobody has seen yet
    closePolicy: T.Popup.NoAutoClose

    background: Pelle {
        objectName: "pannello"
        figura: "popupbackground.png"
    }
    enter: Transition {
        SequentialAnimation {
            PropertyAction { property: "opacity"; value: 0 }
            PauseAnimation { duration: 300 }
            NumberAnimation { property: "opacity"; to: 1; duration: 300 }
        }
    }
    exit: Transition {
        NumberAnimation { property: "opacity"; to: 0; duration: pagina.popup.durataChiusura }
    }
    T.Overlay.modal: Rectangle {
        color: pagina.velo
        Behavior on opacity { NumberAnimation { duration: pagina.popup.isChiuso ? pagina.popup.durataChiusura : 300 } }
    }

    Component.onCompleted: open()
    readonly property Connections _: Connections {
        target: pagina.popup
        function onChiuso() { pagina.close() }
        function onRimosso() { pagina.destroy() }
    }
}
