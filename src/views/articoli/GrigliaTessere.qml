import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A grid of any length made of a screenful of tiles: the row that leaves at one end comes back at the other. Qt's own
/// grid makes every tile anew, and far down a long list it places them less exactly than to the pixel.
Flickable {
    id: griglia

    property int count
    property int colonne: 1
    property real cellWidth: 1
    property real cellHeight: 1
    /// A TesseraGriglia.
    property alias delegate: tessere.delegate
    /// The tile that the keyboard works on.
    property int currentIndex: -1
    /// How far it is scrolled from its very top.
    readonly property real scorrimento: contentY + topMargin
    /// How far it can be, where a finger doesn't pull it beyond its end.
    readonly property real fine: contentHeight + topMargin + bottomMargin - height
    property real margineTenuto

    /// How far it is scrolled, in notches of a row. Each column moves its tile at a notch of its own: a whole row
    /// filled at once would not fit into a frame.
    readonly property int tacche: 2 * colonne
    readonly property int tacca: Math.max(0, contentY / cellHeight * tacche)
    /// Tiles are placed from this row.
    readonly property int primaRiga: tacca / tacche
    /// The rows that exist: those in sight, and about half a row beyond each edge whose pictures are loading.
    readonly property int righe: height > 0 && cellHeight > 1 ? Math.ceil(height / cellHeight) + 2 : 0
    readonly property int urgenti: Math.min(righe, Math.ceil((contentY + height) / cellHeight)) * colonne

    function getPrimaRiga(colonna: int): int {
        return Math.max(0, (tacca - Math.ceil(colonne / 2) - colonna) / tacche)
    }
    /// How far it is scrolled, in tiles: unlike a distance, this holds after a rotation or another text size.
    function getPosizione(): real {
        return Math.max(0, scorrimento) / cellHeight * colonne
    }
    function setPosizione(posizione: real) {
        cancelFlick()
        contentY = Math.round(Math.max(0, Math.min(posizione / colonne * cellHeight, fine))) - topMargin
    }
    /// Null for one that is not in sight.
    function itemAtIndex(indice: int): Item {
        const tessera = tessere.itemAt(indice % (righe * colonne)) as TesseraGriglia
        return tessera && tessera.indice === indice && tessera.visible ? tessera : null
    }
    /// Other items stand in the tiles now. A finger that is on its way means what stood there before.
    function sostituisci() { sostituzione.restart() }
    /// Gives the keyboard to a tile, and brings it into sight.
    function vaiA(indice: int) {
        if (!count)
            return
        currentIndex = Math.max(0, Math.min(indice, count - 1))
        const alto = Math.floor(currentIndex / colonne) * cellHeight
        const basso = alto + cellHeight + topMargin + bottomMargin - height
        setPosizione(Math.min(alto, Math.max(basso, scorrimento)) / cellHeight * colonne)
        forceActiveFocus()
    }
    function entra() {
        vaiA(Math.round(scorrimento / cellHeight) * colonne)
    }

    width: colonne * cellWidth
    contentHeight: Math.ceil(count / colonne) * cellHeight
    flickableDirection: Flickable.VerticalFlick
    pixelAligned: true
    boundsBehavior: Flickable.DragOverBounds // a swipe that finds the end opens no article
    flickDeceleration: 3000
    activeFocusOnTab: count > 0 || activeFocus
    Accessible.role: Accessible.List
    T.ScrollBar.vertical: BarraScorrimento { }

    // A list that is there before the page has its shape must not open half a tile down.
    onTopMarginChanged: {
        contentY -= topMargin - margineTenuto
        margineTenuto = topMargin
    }
    onActiveFocusChanged: if (activeFocus && !itemAtIndex(currentIndex)) entra()
    onUrgentiChanged: {
        while (posti.count < urgenti)
            posti.append({ posto: posti.count })
    }
    Keys.onPressed: evento => {
        const pagina = Math.max(1, Math.floor(height / cellHeight)) * colonne
        const passo = ({ [Qt.Key_Right]: 1, [Qt.Key_Left]: -1, [Qt.Key_Down]: colonne, [Qt.Key_Up]: -colonne,
                         [Qt.Key_PageDown]: pagina, [Qt.Key_PageUp]: -pagina,
                         [Qt.Key_End]: count, [Qt.Key_Home]: -count })[evento.key]
        const tessera = itemAtIndex(currentIndex) as TesseraGriglia
        evento.accepted = passo !== undefined
        if (evento.accepted)
            vaiA(currentIndex + passo)
        else if (!tessera || evento.isAutoRepeat)
            return
        else if (evento.modifiers & Qt.ShiftModifier && (evento.key === Qt.Key_Return || evento.key === Qt.Key_Enter))
            tessera.tastoLungo()
        else
            tessera.tasto(evento.key)
    }

    Item {
        parent: griglia
        y: griglia.primaRiga * griglia.cellHeight - griglia.contentY
        enabled: !sostituzione.running

        Repeater {
            id: tessere
            model: ListModel { id: posti }
        }
    }
    FermaCorsa { corsa: griglia }
    PauseAnimation {
        id: sostituzione
        duration: 250
    }
    // The tiles that the first frame can do without
    Timer {
        interval: 20
        repeat: true
        running: posti.count < griglia.righe * griglia.colonne
        onTriggered: posti.append({ posto: posti.count })
    }
}
