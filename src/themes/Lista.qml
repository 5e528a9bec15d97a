import QtQuick
import QtQuick.Templates as T

/// A list that makes only the rows in sight, and takes them up again for others while it scrolls.
ListView {
    id: lista

    /// The scroll bar stays in sight: in a small panel nothing else may tell that more rows follow.
    property bool conBarraFissa: false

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

    /// Gives the keyboard to a row, and brings it into sight.
    function vaiA(riga: int) {
        if (!count)
            return
        currentIndex = Math.max(0, Math.min(riga, count - 1))
        positionViewAtIndex(currentIndex, ListView.Contain)
        forceActiveFocus()
    }
    /// The keyboard comes into the list: where it left, while that is in sight.
    function entra() {
        const isInVista = currentItem && currentItem.y + currentItem.height > contentY && currentItem.y < contentY + height
        vaiA(isInVista ? currentIndex : Math.ceil(getPosizione()))
    }

    /// Other rows stand here now. A finger that is on its way means what stood there before.
    function sostituisci() { sostituzione.restart() }

    clip: true
    cacheBuffer: 0
    reuseItems: true
    currentIndex: -1
    highlightFollowsCurrentItem: false // only keys scroll to the current row
    keyNavigationEnabled: false
    // The list is one stop of the Tab key. Its current row has the focus, and that row is never taken up for another.
    activeFocusOnTab: count > 0 || activeFocus
    onActiveFocusChanged: if (activeFocus && currentIndex < 0) entra()
    Accessible.role: Accessible.List
    Keys.onPressed: evento => {
        const pagina = Math.max(1, Math.floor(height * count / Math.max(1, contentHeight)) - 1)
        const isOrizzontale = orientation === ListView.Horizontal
        const passo = ({ [isOrizzontale ? Qt.Key_Right : Qt.Key_Down]: 1, [isOrizzontale ? Qt.Key_Left : Qt.Key_Up]: -1,
                         [Qt.Key_PageDown]: pagina, [Qt.Key_PageUp]: -pagina,
                         [Qt.Key_End]: count, [Qt.Key_Home]: -count })[evento.key]
        evento.accepted = passo !== undefined
        if (evento.accepted)
            vaiA(currentIndex + passo)
    }
    boundsBehavior: Flickable.DragOverBounds // a swipe that finds the end opens no row
    T.ScrollBar.vertical: BarraScorrimento { policy: lista.conBarraFissa ? T.ScrollBar.AlwaysOn : T.ScrollBar.AsNeeded }

    FermaCorsa { corsa: lista }
    Scudo {
        objectName: "sostituzione"
        parent: lista
        anchors.fill: parent
        z: 1
        visible: sostituzione.running
    }
    PauseAnimation { id: sostituzione; duration: 250 }
}
