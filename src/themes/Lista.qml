import QtQuick
import QtQuick.Templates as T

/// A list that scrolls, with the mark that shows where.
ListView {
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: BarraScorrimento { }
}
