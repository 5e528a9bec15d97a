import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A message: in the middle of its room, or scrolled when it is longer. Its text can be selected, and a long press copies
/// all of it.
Flickable {
    id: messaggio

    property alias text: testo.text
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Etichetta, ZelvoTheme.TESTO_FORTE)

    implicitHeight: testo.height
    clip: true
    contentHeight: testo.height
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: BarraScorrimento { policy: T.ScrollBar.AlwaysOn }

    TextEdit {
        id: testo
        objectName: "messaggio"
        y: Math.max(0, Math.floor((messaggio.height - height) / 2))
        width: messaggio.width
        leftPadding: 12
        rightPadding: 12
        readOnly: true
        selectByMouse: topo.hovered // else it keeps the first finger that would scroll it
        activeFocusOnPress: false // the keyboard stays on the answer
        persistentSelection: true
        textFormat: TextEdit.PlainText
        wrapMode: TextEdit.Wrap
        color: ZelvoTheme.contrasto && Window.window ? ZelvoTheme.leggibile(messaggio.aspetto.testo, messaggio) : messaggio.aspetto.testo
        selectionColor: ZelvoTheme.firstColor
        selectedTextColor: ZelvoTheme.textOnFirstColor
        font.pixelSize: messaggio.aspetto.carattere
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.AlertMessage
        Accessible.name: text

        HoverHandler { id: topo }
        TapHandler {
            longPressThreshold: 1
            onLongPressed: Appunti.copia(testo.text)
        }
    }
    Shortcut {
        sequences: ["Ctrl+C"]
        enabled: testo.selectedText !== ""
        onActivated: testo.copy()
    }
}
