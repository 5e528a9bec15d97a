import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A message: in the middle of its room, or scrolled when it is longer.
Flickable {
    id: messaggio

    property alias text: testo.text

    implicitHeight: testo.height
    clip: true
    contentHeight: testo.height
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: BarraScorrimento { policy: T.ScrollBar.AlwaysOn }

    Etichetta {
        id: testo
        y: Math.max(0, Math.floor((messaggio.height - height) / 2))
        width: messaggio.width
        leftPadding: 12
        rightPadding: 12
        stile: ZelvoTheme.TESTO_FORTE
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.AlertMessage
    }
}
