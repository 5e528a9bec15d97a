import QtQuick
import QtQuick.Templates as T
import Zelvo
import Zelvo

/// A grid that makes only the tiles in sight, and takes them up again for others while it scrolls.
GridView {
    id: griglia

    property int colonne: 1
    /// How far it is scrolled from its very top.
    readonly property real scorrimento: contentY - originY + topMargin

    /// The same in tiles: unlike a distance, this holds after a rotation or another text size.
    function getPosizione(): real {
        return Math.max(0, scorrimento) / cellHeight * colonne
    }
    function setPosizione(tessere: real) {
        cancelFlick()
        forceLayout()
        const fine = Math.ceil(count / colonne) * cellHeight + topMargin + bottomMargin - height
        contentY = originY - topMargin + Math.round(Math.max(0, Math.min(tessere / colonne * cellHeight, fine)))
    }
    /// Gives the keyboard to a tile, and brings it into sight.
    function vaiA(tessera: int) {
        if (!count)
            return
        currentIndex = Math.max(0, Math.min(tessera, count - 1))
        const alto = Math.floor(currentIndex / colonne) * cellHeight
        const basso = alto + cellHeight + topMargin + bottomMargin - height
        setPosizione(Math.min(alto, Math.max(basso, scorrimento)) / cellHeight * colonne)
        forceActiveFocus()
    }
    function entra() {
        vaiA(Math.round(scorrimento / cellHeight) * colonne)
    }

    width: colonne * cellWidth
    reuseItems: true
    currentIndex: -1
    highlightFollowsCurrentItem: false
    keyNavigationEnabled: false
    pixelAligned: true
    boundsBehavior: Flickable.StopAtBounds
    flickDeceleration: 3000
    activeFocusOnTab: count > 0 || activeFocus
    onActiveFocusChanged: if (activeFocus && currentIndex < 0) entra()
    Accessible.role: Accessible.List
    Keys.onPressed: evento => {
        const pagina = Math.max(1, Math.floor(height / cellHeight)) * colonne
        const passo = ({ [Qt.Key_Right]: 1, [Qt.Key_Left]: -1, [Qt.Key_Down]: colonne, [Qt.Key_Up]: -colonne,
                         [Qt.Key_PageDown]: pagina, [Qt.Key_PageUp]: -pagina,
                         [Qt.Key_End]: count, [Qt.Key_Home]: -count })[evento.key]
        evento.accepted = passo !== undefined
        if (evento.accepted)
            vaiA(currentIndex + passo)
    }
    T.ScrollBar.vertical: BarraScorrimento { }
}
