import QtQuick
import Zelvo

/// A category as a card: its picture over its name, or beside it.
TesseraGriglia {
    id: tessera

    property alias indirizzo: immagine.indirizzo
    property bool isNome: true
    property bool isOrizzontale: false
    property int larghezzaImmagine: 90

    leftInset: 6
    rightInset: 6
    topInset: 6
    bottomInset: 6
    padding: isOrizzontale ? 21 : 14
    horizontalPadding: padding
    opacity: down ? 0.7 : 1

    contentItem: Item {
        ImmagineArticolo {
            id: immagine
            width: !visible ? 0 : tessera.isOrizzontale ? tessera.larghezzaImmagine : parent.width
            height: !visible ? 0 : parent.height - (tessera.isOrizzontale || !tessera.isNome ? 0 : 44)
            visible: indirizzo !== ""
        }
        Etichetta {
            anchors {
                fill: parent
                leftMargin: tessera.isOrizzontale ? immagine.width + 16 : 0
                topMargin: tessera.isOrizzontale || !immagine.visible ? 0 : immagine.height + 4
            }
            visible: tessera.isNome
            stile: ZelvoTheme.TESTO_TITOLO
            text: tessera.text
            wrapMode: Text.Wrap
            lineHeight: 1
            horizontalAlignment: tessera.isOrizzontale ? Text.AlignLeft : Text.AlignHCenter
            Accessible.ignored: true
        }
    }
}
