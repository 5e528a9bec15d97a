import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The page base of every popup: it darkens the screen, shows a panel in the middle, and fades out once the popup has
/// closed. A page names its popup by its own type: required property PopupOk popup.
T.Popup {
    id: pagina

    /// The same popup; the stage sets both.
    required property PopupBase gestito
    /// The room between the panel's edge and its content.
    readonly property int margine: 15
    /// What darkens the screen below.
    property int velo: ZelvoTheme.VELO_MESSAGGIO
    readonly property size schermo: parent ? Qt.size(parent.width, parent.height) : Qt.size(0, 0)
    /// A panel is measured on a stage of at most this width: a short question must not fill a large window.
    readonly property int palco: Math.min(schermo.width, 520)
    /// The height that the content asks for. The panel grows to it as far as the window lets it.
    property real altezzaContenuto: 0

    parent: T.Overlay.overlay
    x: Math.floor((schermo.width - width) / 2)
    y: Math.floor((schermo.height - height) / 2)
    width: Math.floor(palco * 0.95)
    height: Math.floor(Math.min(Math.max(palco * 0.5, Math.ceil(altezzaContenuto) + 2 * padding), schermo.height - 2 * margine))
    padding: margine
    modal: true
    focus: true
    enabled: !gestito.isChiuso && opacity > 0 // a second tap must not answer what nobody has seen yet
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
        NumberAnimation { property: "opacity"; to: 0; duration: pagina.gestito.durataChiusura }
    }
    T.Overlay.modal: Rectangle {
        color: ZelvoTheme.velo(pagina.velo)
        Behavior on opacity { NumberAnimation { duration: pagina.gestito.isChiuso ? pagina.gestito.durataChiusura : 300 } }
    }
}
