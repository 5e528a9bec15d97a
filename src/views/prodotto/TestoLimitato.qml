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
        height: Math.min(contentHeight, testo.riga * Math.max(1, Math.round(blocco.altezza / testo.riga))) // whole lines
        contentHeight: testo.height
        clip: interactive
        interactive: contentHeight > height
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { policy: T.ScrollBar.AlwaysOn }

        Etichetta {
            id: testo

            readonly property real riga: Math.max(1, implicitHeight / Math.max(1, lineCount))

            width: blocco.width - 10
            colore: ZelvoTheme.strongTextColor
            wrapMode: Text.Wrap
        }
    }
}
