import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A message: in the middle of its room, or scrolled when it is longer.
Flickable {
    id: messaggio

    property alias text: testo.text

    clip: true
    contentHeight: testo.height
    topMargin: Math.max(0, (height - contentHeight) / 2)
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: BarraScorrimento { policy: T.ScrollBar.AlwaysOn }

    Etichetta {
        id: testo
        width: messaggio.width
        leftPadding: 12
        rightPadding: 12
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
}
