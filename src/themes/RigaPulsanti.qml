import QtQuick

/// Buttons side by side, which share the width evenly. Those of a form run from right to left: from its last field Tab
/// leads to the one that keeps what was typed, and not to Cancel.
Row {
    id: riga

    readonly property real larghezza: Math.floor((width + spacing) / Math.max(1, visibleChildren.length) - spacing)

    width: parent.width
    spacing: 12
    Component.onCompleted: {
        for (let i = 0; i < children.length; ++i)
            children[i].width = Qt.binding(() => riga.larghezza)
    }
}
