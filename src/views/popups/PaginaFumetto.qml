import QtQuick
import Zelvo

/// The page base of what opens in a callout. A page names its popup by its own type, as those of PaginaPopup do.
Fumetto {
    required property PopupFumetto gestito

    origine: gestito.origine as Item
    enabled: !gestito.isChiuso
    onAboutToHide: gestito.close()
}
