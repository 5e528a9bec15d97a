import QtQuick
import QtQuick.Templates as T

/// A list that makes only the rows in sight, and takes them up again for others while it scrolls.
ListView {
    id: lista

    /// How far it is scrolled, in rows: unlike a distance, this holds for rows of any height and in any window.
    function getPosizione() {
        const riga = itemAt(0, contentY)
        return riga ? indexAt(0, contentY) + (contentY - riga.y) / riga.height : 0
    }
    function setPosizione(righe) {
        const prima = Math.floor(righe)
        positionViewAtIndex(prima, ListView.Beginning)
        const riga = itemAtIndex(prima)
        if (riga)
            contentY = Math.min(riga.y + (righe - prima) * riga.height, originY + contentHeight + bottomMargin - height)
    }

    clip: true
    cacheBuffer: 0
    reuseItems: true
    currentIndex: -1
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: BarraScorrimento { }
}
