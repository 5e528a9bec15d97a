import QtQuick

/// A callout with a column, which scrolls where it lacks room.
Fumetto {
    default property alias contenuto: colonna.data

    contentWidth: colonna.implicitWidth
    contentHeight: colonna.implicitHeight

    Scorrimento {
        anchors { fill: parent; rightMargin: -10 } // its scroll bar runs in the panel's padding

        Column { id: colonna }
    }
}
