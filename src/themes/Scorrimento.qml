import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A column that scrolls when it is too long. What has the focus is in sight, whatever brought the focus there.
Flickable {
    id: scorri

    default property alias contenuto: colonna.data
    property alias spacing: colonna.spacing
    /// The room around the column.
    property int margine: 0
    property int larghezzaMassima: 100000
    /// Where a column that is shorter than its room stands: 0 at the top, 0.5 in the middle.
    property real altura: 0
    /// The scroll bar stays in sight.
    property bool conBarraFissa: true
    readonly property Item fuoco: Window.activeFocusItem
    /// A turned window gives the column another shape, and what has the focus another place, only after its size.
    property bool isRimpaginata: false

    /// Brings an item into sight, with its caption.
    function porta(voce: Item) {
        let dentro = voce
        while (dentro && dentro !== colonna)
            dentro = dentro.parent
        if (!dentro)
            return
        const sopra = voce.mapToItem(contentItem, 0, 0).y - 32
        const y = Math.min(sopra, Math.max(contentY, sopra + voce.height + 48 - height))
        contentY = Math.max(0, Math.min(y, contentHeight - height))
    }

    implicitHeight: contentHeight
    contentHeight: colonna.height + 2 * margine
    clip: contentHeight > height
    interactive: contentHeight > height
    boundsBehavior: Flickable.StopAtBounds
    onFuocoChanged: {
        isRimpaginata = false
        if ((fuoco as T.AbstractButton)?.focusReason !== Qt.MouseFocusReason) // it stays under the finger
            porta(fuoco)
    }
    onHeightChanged: porta(fuoco) // a keyboard came up
    onWidthChanged: isRimpaginata = true
    onContentHeightChanged: if (isRimpaginata) porta(fuoco)
    onMovementStarted: isRimpaginata = false
    T.ScrollBar.vertical: BarraScorrimento { policy: scorri.conBarraFissa ? T.ScrollBar.AlwaysOn : T.ScrollBar.AsNeeded }

    Column {
        id: colonna
        x: Math.floor((scorri.width - width) / 2)
        y: scorri.margine + Math.floor(Math.max(0, scorri.height - scorri.contentHeight) * scorri.altura)
        width: Math.min(scorri.width - 2 * scorri.margine, scorri.larghezzaMassima)
        spacing: 16
    }
}
