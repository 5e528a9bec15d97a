import QtQuick
import QtQuick.Templates as T

/// A list that makes only the rows in sight, and takes them up again for others while it scrolls.
ListView {
    id: lista

    /// How far it is scrolled, in rows: unlike a distance, this holds for rows of any height and in any window.
    function getPosizione() {
        const riga = itemAt(0, contentY) || itemAt(0, contentY + spacing) // none lies between two rows
        return riga ? indexAt(0, riga.y) + (contentY - riga.y) / (riga.height + spacing) : 0
    }
    function setPosizione(righe) {
        const prima = Math.floor(righe)
        positionViewAtIndex(prima, ListView.Beginning)
        const riga = itemAtIndex(prima)
        const fine = originY + contentHeight + bottomMargin - height // less than the start when the rows fill no page
        if (riga)
            contentY = Math.max(originY, Math.min(riga.y + (righe - prima) * (riga.height + spacing), fine))
    }

    clip: true
    cacheBuffer: 0
    reuseItems: true
    currentIndex: -1
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: BarraScorrimento { }
}
