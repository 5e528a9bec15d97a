import QtQuick
import Zelvo

/// The seek bar of a film or a recording: what has been played is a broad band up to the thumb.
Cursore {
    id: cursore

    aspetto: ZelvoTheme.aspetto(ZelvoTheme.CursoreMedia)

    background: Item {
        Rectangle {
            x: cursore.aspetto.icona / 2
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width - cursore.aspetto.icona
            height: 6
            radius: 3
            color: "#d5d9df"
        }
        Pelle {
            anchors.verticalCenter: parent.verticalCenter
            width: cursore.handle.x + cursore.handle.width
            height: cursore.aspetto.altezza
            figura: cursore.aspetto.figuraScelta
            tinta: cursore.enabled ? cursore.aspetto.scelto : ZelvoTheme.disabledColor
        }
    }
}
