import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A row of a list: a text of its own, or whatever lies in it.
T.ItemDelegate {
    id: riga

    property int stile: ZelvoTheme.PREDEFINITO
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.RigaLista, stile)
    /// What the texts in it must be readable on.
    readonly property color fondo: stile === ZelvoTheme.ITEM_RENDERER_LINE ? "transparent" : aspetto.riposo

    implicitWidth: ListView.view ? ListView.view.width : 200
    implicitHeight: Math.max(48, contentItem.implicitHeight + topPadding + bottomPadding)
    padding: 8
    horizontalPadding: 16
    spacing: aspetto.spazio
    focusPolicy: Qt.NoFocus // its list hands it the focus
    activeFocusOnTab: !ListView.view && !GridView.view
    Keys.onReturnPressed: evento => { if (!evento.isAutoRepeat) clicked() }
    Keys.onEnterPressed: evento => { if (!evento.isAutoRepeat) clicked() }
    // A row that will stand for another record keeps no focus, and meanwhile no key or screen reader finds it.
    ListView.onReused: visible = true
    ListView.onPooled: {
        visible = false
        const fuoco = Window.activeFocusItem
        for (let voce = fuoco; voce; voce = voce.parent)
            if (voce === riga)
                fuoco.focus = false
    }

    background: Pelle {
        figura: riga.highlighted ? riga.aspetto.figuraScelta : riga.aspetto.figura
        tinta: riga.highlighted ? riga.aspetto.scelto : riga.down ? riga.aspetto.premuto : riga.aspetto.riposo
        opacity: riga.aspetto.opacita
        radius: 8
    }
    contentItem: Etichetta {
        text: riga.text
        colore: riga.aspetto.testo
        horizontalAlignment: riga.aspetto.allineamento
        wrapMode: Text.Wrap // what tells two rows apart may come last
        Accessible.ignored: true
    }
    Loader {
        anchors.fill: parent
        active: riga.activeFocus
        sourceComponent: Fuoco { }
    }
}
