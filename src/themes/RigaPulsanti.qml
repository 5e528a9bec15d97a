import QtQuick

/// Buttons side by side, which share the width evenly.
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
