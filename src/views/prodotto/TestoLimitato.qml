import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A text under its caption, which scrolls beyond a height.
Column {
    id: blocco

    property alias etichetta: etichetta.text
    property alias text: testo.text
    required property int altezza

    width: parent.width
    spacing: 4

    Etichetta {
        id: etichetta
        width: parent.width
        visible: text
        stile: ZelvoTheme.TESTO_DIDASCALIA
    }
    Flickable {
        width: parent.width
        height: Math.min(contentHeight, blocco.altezza)
        contentHeight: testo.height
        clip: interactive
        interactive: contentHeight > height
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { policy: T.ScrollBar.AlwaysOn }

        Etichetta {
            id: testo
            width: blocco.width - 10
            colore: ZelvoTheme.strongTextColor
            wrapMode: Text.Wrap
        }
    }
}
