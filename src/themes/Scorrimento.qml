import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A column that scrolls when it is too long. What has the focus is in sight, whatever brought the focus there.
Flickable {
    id: scorri

    default property alias contenuto: colonna.data
    property alias spacing: colonna.spacing
    /// The room around the column.
    property int margine: 0
    property int larghezzaMassima: 100000
    /// Where a column that is shorter than its room stands: 0 at the top, 0.5 in the middle.
    property real altura: 0
    /// The scroll bar stays in sight.
    property bool conBarraFissa: true
    /// It holds tiles, and the arrow keys move through them.
    property bool conRiquadri: false
    readonly property Item fuoco: Window.activeFocusItem
    /// The line in it that is being written.
    readonly property var riga: (fuoco as TextInput)?.cursorRectangle ?? (fuoco as TextEdit)?.cursorRectangle
    /// A turned window gives the column another shape, and what has the focus another place, only after its size.
    property bool isRimpaginata: false

    function contiene(voce: Item): bool {
        while (voce && voce !== colonna)
            voce = voce.parent
        return voce !== null
    }
    /// The tile that an arrow key leads to: the next one, or the nearest in another row.
    function getRiquadro(tasto: int): Item {
        const passo = { [Qt.Key_Right]: 1, [Qt.Key_Left]: -1, [Qt.Key_Down]: 1, [Qt.Key_Up]: -1 }[tasto]
        if (!passo)
            return null
        const vicino = voce => {
            const altro = voce.nextItemInFocusChain(passo > 0)
            return contiene(altro) ? altro : null
        }
        if (!contiene(fuoco) || tasto === Qt.Key_Right || tasto === Qt.Key_Left)
            return vicino(contiene(fuoco) ? fuoco : scorri)
        const centro = voce => voce.mapToItem(colonna, voce.width / 2, voce.height / 2)
        const inizio = centro(fuoco)
        let scelto = null
        let minima = Infinity
        for (let voce = vicino(fuoco); voce && voce !== fuoco; voce = vicino(voce)) {
            const qui = centro(voce)
            const righe = (qui.y - inizio.y) * passo
            const distanza = righe * 100 + Math.abs(qui.x - inizio.x)
            if (righe > 8 && distanza < minima) {
                minima = distanza
                scelto = voce
            }
        }
        return scelto
    }
    /// Brings an item into sight, and its caption where there is room. A note can be higher than what a turned phone's
    /// keyboard leaves: there it is the line that counts.
    function porta(voce: Item) {
        if (!contiene(voce))
            return
        const campo = voce instanceof TextEdit ? voce.parent.parent : voce // a long note scrolls in its field
        const parte = voce === fuoco && riga && campo.height > height - 48 ? voce.mapToItem(contentItem, riga)
                      : campo.mapToItem(contentItem, Qt.rect(0, 0, 0, campo.height))
        const inizio = parte.y - Math.max(0, Math.min(32, height - parte.height - 4))
        const y = Math.min(inizio, Math.max(contentY, parte.y + parte.height + 16 - height))
        contentY = Math.max(0, Math.min(y, contentHeight - height))
    }

    implicitHeight: contentHeight
    contentHeight: colonna.height + 2 * margine
    clip: contentHeight > height
    flickableDirection: Flickable.VerticalFlick // also a column that fits: it stays in place, but a swipe presses nothing
    interactive: !conRiquadri || contentHeight > height // else a tile takes the thumb that slips on it
    boundsBehavior: Flickable.DragOverBounds // a swipe that finds the end presses nothing
    boundsMovement: contentHeight > height ? Flickable.FollowBoundsBehavior : Flickable.StopAtBounds
    onFuocoChanged: {
        isRimpaginata = false
        if ((fuoco as T.AbstractButton)?.focusReason !== Qt.MouseFocusReason) // it stays under the finger
            porta(fuoco)
        if (conRiquadri && fuoco === parent?.parent) // a login has brought other tiles, and left it to the page
            Qt.callLater(() => focus = true)
    }
    onRigaChanged: {
        isRimpaginata = Boolean(riga) // a note grows with its lines
        if (riga)
            porta(fuoco)
    }
    onHeightChanged: porta(fuoco) // a keyboard came up
    onWidthChanged: isRimpaginata = true
    onContentHeightChanged: if (isRimpaginata) porta(fuoco)
    onMovementStarted: isRimpaginata = false
    focus: conRiquadri
    Keys.enabled: conRiquadri
    Keys.onPressed: evento => {
        const riquadro = getRiquadro(evento.key)
        evento.accepted = riquadro !== null
        if (riquadro)
            riquadro.forceActiveFocus(Qt.TabFocusReason)
    }
    T.ScrollBar.vertical: BarraScorrimento { policy: scorri.conBarraFissa ? T.ScrollBar.AlwaysOn : T.ScrollBar.AsNeeded }

    MouseArea { // a tap on the ground ends the typing, as on a page without a column
        width: scorri.width
        height: scorri.height
        enabled: scorri.interactive && scorri.contentHeight <= scorri.height
        onClicked: if (scorri.riga) scorri.fuoco.focus = false
    }
    Column {
        id: colonna
        x: Math.floor((scorri.width - width) / 2)
        y: scorri.margine + Math.floor(Math.max(0, scorri.height - scorri.contentHeight) * scorri.altura)
        width: Math.min(scorri.width - 2 * scorri.margine, scorri.larghezzaMassima)
        spacing: 16
    }
}
