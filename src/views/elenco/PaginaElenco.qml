import QtQuick
import Zelvo

/// The content of a list's screen: the search, the filters, the rows or the word that there are none, the button that
/// adds one, and a bar for totals and buttons.
FocusScope {
    id: pagina

    property alias model: lista.model
    property alias delegate: lista.delegate
    readonly property alias lista: lista
    property SearchInput ricerca
    /// Filtro buttons, in a row that scrolls.
    property alias filtri: filtri.data
    /// What stands above the rows, and what below them on a white bar. Give each thing its parent's width.
    property alias testata: testata.data
    property alias piede: piede.contenuto

    // Without rows
    property string immagineVuota: "elenco.png"
    property string testoVuoto: qsTrId("ELENCO_VUOTO")
    property string iconaSuggerimento
    property string suggerimento
    /// The icon of the suggestion adds one, or, when this is set, leads elsewhere.
    property bool isSuggerimentoAltrove: false
    signal suggerimentoPremuto
    /// A search or a filter is at work: an empty list means that nothing was found.
    property bool isFiltrato: ricerca !== null && ricerca.text !== ""
    /// The rows are on their way.
    property bool isInCorso: false

    property bool conNuovo: false
    property bool isNuovoAttivo: true
    property string testoNuovo: qsTrId("COMANDO_AGGIUNGI")
    signal nuovo

    property int larghezzaMassima: 880
    readonly property int larghezza: Math.min(width - 24, larghezzaMassima)
    readonly property int sinistra: Math.floor((width - larghezza) / 2)
    /// The filters stand beside the search where both have room.
    readonly property bool isAffiancati: ricerca !== null && filtri.width > 0 && filtri.width + 292 <= larghezza

    /// On a phone it may stand beyond the edge.
    function mostraFiltro(filtro: Item) {
        filtri.forceLayout()
        const inizio = filtri.x + filtro.x - 12
        const x = Math.min(inizio, Math.max(scelte.contentX, inizio + filtro.width + 24 - scelte.width))
        scelte.contentX = Math.max(0, Math.min(x, scelte.contentWidth - scelte.width))
    }

    anchors.fill: parent
    focus: true
    Keys.onPressed: evento => {
        const campo = cerca.item as CampoRicerca
        const isTesto = campo !== null && /^[^\x00-\x20\x7f]/.test(evento.text)
        evento.accepted = isTesto || evento.key === Qt.Key_Down || evento.key === Qt.Key_PageDown
        if (isTesto) // who just types means the search
            campo.comincia(evento.text)
        else if (evento.accepted && lista.count)
            lista.entra()
        else if (evento.accepted && aggiungi.visible) // what an empty list asks for
            aggiungi.forceActiveFocus(Qt.TabFocusReason)
    }

    Connections {
        target: pagina.ricerca
        function onCercato() { lista.sostituisci() }
    }
    Rectangle {
        id: fascia

        readonly property color fondo: color

        width: pagina.width
        height: pagina.ricerca ? 52 : 0
        color: ZelvoTheme.firstColor

        Loader {
            id: cerca
            x: pagina.sinistra
            width: pagina.larghezza - (pagina.isAffiancati ? filtri.width + 12 : 0)
            active: pagina.ricerca !== null
            sourceComponent: CampoRicerca { ricerca: pagina.ricerca }
        }
    }
    Bottone { // here, since the Tab key must not go through all filters and rows to it
        id: aggiungi

        /// It stands beside the rows, not over them.
        readonly property bool isAccanto: x >= pagina.sinistra + lista.width

        objectName: "nuovo"
        x: corpo.width - 1.5 * width
        y: corpo.y + Math.max(corpo.height - 1.5 * height, (corpo.height - height) / 2)
        z: 1
        width: 60
        height: 60
        visible: pagina.conNuovo
        enabled: pagina.isNuovoAttivo
        stile: ZelvoTheme.FLOATING_ACTION_BUTTON
        icona: "plus.png"
        latoIcona: 28
        descrizione: pagina.testoNuovo
        onClicked: pagina.nuovo()
    }
    Flickable {
        id: scelte
        x: pagina.isAffiancati ? pagina.sinistra + pagina.larghezza - width : 0
        y: pagina.isAffiancati ? 0 : fascia.height + 6
        width: pagina.isAffiancati ? filtri.width : pagina.width
        height: filtri.width > 0 ? 44 : 0
        contentWidth: filtri.width + 2 * filtri.x
        interactive: contentWidth > width
        boundsBehavior: Flickable.DragOverBounds
        Window.onActiveFocusItemChanged: {
            const filtro = Window.activeFocusItem as Bottone
            if (filtro?.parent === filtri && filtro.focusReason !== Qt.MouseFocusReason) pagina.mostraFiltro(filtro)
        }

        Row {
            id: filtri
            x: pagina.isAffiancati ? 0 : pagina.sinistra
            spacing: 8
        }
    }
    Column {
        id: testata
        x: pagina.sinistra
        y: pagina.isAffiancati || !scelte.height ? fascia.height + 8 : scelte.y + scelte.height + 2
        width: pagina.larghezza
        topPadding: children.length ? 4 : 0
        bottomPadding: topPadding
        spacing: 8
    }
    Item {
        id: corpo
        anchors { left: parent.left; right: parent.right; top: testata.bottom; bottom: piede.top }
        clip: true

        Lista {
            id: lista

            /// The few rows of a turned phone leave the button a column: over them it would hide their menus.
            readonly property bool isStretta: aggiungi.visible && pagina.width >= 420 && corpo.height < 228

            objectName: "elenco"
            x: pagina.sinistra
            y: 4 // for the shadow of the first row
            width: isStretta ? Math.min(pagina.larghezza, aggiungi.x - 12 - x) : pagina.larghezza
            height: corpo.height - y
            clip: false
            spacing: 6
            bottomMargin: pagina.conNuovo && !aggiungi.isAccanto ? 1.5 * aggiungi.height + 12 : 12 // the last row clears the button
        }
        Loader {
            anchors { fill: parent; bottomMargin: corpo.height < 160 ? 0 : lista.bottomMargin - 12 }
            active: lista.count === 0 && !pagina.isInCorso
            sourceComponent: GroupListaVuota {
                objectName: "vuoto"
                immagine: pagina.isFiltrato ? "cerca.png" : pagina.immagineVuota
                testoNiente: pagina.isFiltrato ? qsTrId("ELENCO_NESSUN_RISULTATO") : pagina.testoVuoto
                icona: pagina.isFiltrato ? "" : pagina.iconaSuggerimento
                isPremibile: pagina.isSuggerimentoAltrove || (aggiungi.visible && aggiungi.enabled)
                onPremuto: pagina.isSuggerimentoAltrove ? pagina.suggerimentoPremuto() : pagina.nuovo()
                labelOperazioni: pagina.isFiltrato ? qsTrId("ELENCO_CAMBIA_RICERCA") : pagina.suggerimento
            }
        }
        Attesa {
            anchors.centerIn: parent
            running: pagina.isInCorso
        }
        Item { // over the rows: below them it would not hear of a touch that they take
            anchors.fill: parent

            PointHandler {
                enabled: pagina.ricerca !== null
                onActiveChanged: pagina.ricerca.isToccata = active
            }
        }
    }
    BarraPiede {
        id: piede
        larghezzaMassima: pagina.larghezzaMassima
    }
}
