import QtQuick
import Zelvo

/// A caption at the left and its value at the right: a line of totals.
Item {
    id: riga

    property alias etichetta: etichetta.text
    property alias valore: valore.text
    property alias colore: valore.colore
    /// The one that counts among several.
    property bool isTotale: false

    width: parent.width
    implicitHeight: Math.max(etichetta.height, valore.height)

    Etichetta {
        id: etichetta
        anchors.verticalCenter: parent.verticalCenter
        width: riga.width - valore.width - 16
        stile: riga.isTotale ? ZelvoTheme.TESTO_TITOLO : ZelvoTheme.PREDEFINITO
        wrapMode: Text.Wrap
    }
    Etichetta {
        id: valore
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        width: Math.min(Math.ceil(misura.advanceWidth) + 2, riga.width * 0.65)
        stile: riga.isTotale ? ZelvoTheme.TESTO_TITOLO : ZelvoTheme.TESTO_FORTE
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignRight
    }
    TextMetrics {
        id: misura
        font: valore.font
        text: valore.text
    }
}
