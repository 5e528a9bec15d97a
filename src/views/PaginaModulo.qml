import QtQuick
import Zelvo

/// The content of a screen that holds one short card: a login, a message, the progress of a transfer.
Scorrimento {
    default property alias righe: carta.contenuto
    property alias spazio: carta.spacing

    anchors.fill: parent
    margine: 16
    larghezzaMassima: 480
    altura: 0.33

    contenuto: Carta {
        id: carta
        margine: width < 300 ? 16 : 24
        spacing: 20
    }
}
