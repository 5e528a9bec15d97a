import QtQuick
import Zelvo

/// A white card around a column of things that belong together, under a title where it has one.
Gruppo {
    id: carta

    default property alias contenuto: colonna.data
    property alias titolo: titolo.text
    property alias spacing: colonna.spacing
    property int margine: width < 480 ? 16 : 24

    width: parent.width
    implicitHeight: colonna.height + 2 * margine
    stile: ZelvoTheme.LAYOUTGROUP_WHITE

    Column {
        id: colonna
        x: carta.margine
        y: carta.margine
        width: carta.width - 2 * carta.margine
        spacing: 12

        Etichetta {
            id: titolo
            width: parent.width
            visible: text
            stile: ZelvoTheme.TESTO_GRUPPO
            Accessible.role: Accessible.Heading
        }
    }
}
