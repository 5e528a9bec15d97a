import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The page base of the popups that hold a long list: large, over a dark screen, and gone at a touch beside it.
PaginaPopup {
    id: pagina

    width: Math.floor(parent.width * 0.9)
    height: Math.floor(parent.height * 0.7)
    velo: "#d9101418"
    closePolicy: opened ? T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose // not by the second touch of a double tap
    onAboutToHide: popup.close()
}
