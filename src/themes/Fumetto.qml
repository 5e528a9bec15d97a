import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A callout: a panel that points at the control it belongs to, below it, or above where there is more room.
T.Popup {
    id: fumetto

    /// The control it points at.
    required property Item origine
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Fumetto)
    readonly property size palco: parent ? Qt.size(parent.width, parent.height) : Qt.size(0, 0)
    /// Where that stands. In a window that is turned it moves a frame later than the stage.
    property rect posto
    readonly property bool isSotto: posto.y + posto.height / 2 < palco.height / 2
    /// The height that is free on its side of the control. Where that is too little, it covers the control.
    readonly property real spazio: (isSotto ? palco.height - posto.y - posto.height : posto.y) - 18

    function segui() {
        if (visible && origine && origine.visible && palco.width)
            posto = origine.mapToItem(parent, 0, 0, origine.width, origine.height)
    }

    parent: T.Overlay.overlay
    x: Math.round(Math.max(8, Math.min(posto.x + (posto.width - width) / 2, palco.width - width - 8)))
    y: Math.round(Math.max(8, Math.min(isSotto ? posto.y + posto.height + 10 : posto.y - height - 10, palco.height - height - 8)))
    width: Math.min(implicitWidth, palco.width - 16)
    height: Math.min(implicitHeight, Math.max(spazio, 280), palco.height - 16)
    implicitWidth: contentWidth + leftPadding + rightPadding
    implicitHeight: contentHeight + topPadding + bottomPadding
    padding: aspetto.margine
    modal: true
    focus: true
    // The second touch of a double tap must not close it, or a date would be chosen that nobody has seen.
    closePolicy: opened ? T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose
    onAboutToShow: GestorePopup.fumetto = fumetto
    onAboutToHide: GestorePopup.fumetto = null
    // The field that was tapped would take the first arrow key, and open its list once more.
    onOpened: if (modal && !activeFocus) forceActiveFocus(Qt.PopupFocusReason)
    onVisibleChanged: segui()
    onPalcoChanged: segui()
    readonly property Connections inseguimento: Connections {
        target: fumetto.visible ? fumetto.contentItem.Window.window : null
        function onAfterAnimating() { fumetto.segui() }
    }

    background: Pelle {
        figura: fumetto.aspetto.figura
        tinta: fumetto.aspetto.riposo

        Pelle {
            x: Math.max(12, Math.min(fumetto.posto.x + (fumetto.posto.width - width) / 2 - fumetto.x, parent.width - width - 12))
            y: fumetto.isSotto ? -18 : parent.height - 6
            width: 24
            height: 24
            visible: fumetto.origine !== null && fumetto.height <= fumetto.spazio
            figura: fumetto.isSotto ? "arrowup.png" : "arrowdown.png"
            tinta: fumetto.aspetto.riposo
        }
    }
    enter: Transition {
        SequentialAnimation {
            NumberAnimation { property: "opacity"; from: 0; to: 1; duration: 150 }
            PauseAnimation { duration: 150 }
        }
    }
    exit: Transition { NumberAnimation { property: "opacity"; to: 0; duration: 150 } }
    T.Overlay.modal: Rectangle { color: ZelvoTheme.velo(ZelvoTheme.VELO_LEGGERO) }
}
