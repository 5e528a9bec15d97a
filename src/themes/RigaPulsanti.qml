import QtQuick

/// Buttons side by side, which share the width evenly. Those of a form run from right to left: from its last field Tab
/// leads to the one that keeps what was typed, and not to Cancel.
Row {
    id: riga

    readonly property real larghezza: Math.floor((width + spacing) / Math.max(1, visibleChildren.length) - spacing)

    /// The arrow keys move between them, as in every dialog. Else Enter presses the one that nobody meant.
    function passa(passo: int) {
        const pulsanti = Array.from(visibleChildren).filter(p => p.enabled).sort((a, b) => a.x - b.x)
        const vicino = pulsanti[pulsanti.findIndex(p => p.activeFocus) + passo]
        if (vicino)
            vicino.forceActiveFocus(Qt.TabFocusReason)
    }

    width: parent.width
    spacing: 12
    Keys.onLeftPressed: passa(-1)
    Keys.onRightPressed: passa(1)
    Component.onCompleted: {
        for (let i = 0; i < children.length; ++i)
            children[i].width = Qt.binding(() => riga.larghezza)
    }
}
