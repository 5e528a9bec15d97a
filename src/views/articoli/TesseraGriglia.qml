import QtQuick
import Zelvo

/// A card of a GrigliaTessere. It stands for one item after another while the grid scrolls.
RigaLista {
    id: tessera

    required property GrigliaTessere griglia
    required property int posto
    readonly property int primaRiga: griglia.getPrimaRiga(posto % griglia.colonne)
    readonly property int riga: {
        const righe = griglia.righe
        const mia = Math.floor(posto / griglia.colonne)
        return mia < righe ? mia + righe * Math.ceil((primaRiga - mia) / righe) : -1
    }
    /// The item that it shows, -1 for none.
    readonly property int indice: {
        const suo = riga * griglia.colonne + posto % griglia.colonne
        return suo >= 0 && suo < griglia.count ? suo : -1
    }

    /// A key was pressed while the keyboard is on it.
    signal tasto(codice: int)
    /// Shift with Enter, which stands for a long press.
    signal tastoLungo

    x: posto % griglia.colonne * griglia.cellWidth
    y: (riga - griglia.primaRiga) * griglia.cellHeight
    width: griglia.cellWidth
    height: griglia.cellHeight
    visible: indice >= 0
    activeFocusOnTab: false // its grid keeps the focus
    stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
    onTasto: codice => {
        if (codice === Qt.Key_Return || codice === Qt.Key_Enter || codice === Qt.Key_Space)
            clicked()
    }

    Loader {
        anchors.fill: tessera.background
        z: 1
        active: tessera.griglia.activeFocus && tessera.griglia.currentIndex === tessera.indice
        sourceComponent: Fuoco { }
    }
}
