import QtQuick
import Zelvo

/// A small card for an article that goes with the one shown: its picture over its text and its price.
RigaLista {
    id: tessera

    property alias indirizzo: immagine.indirizzo
    property alias prezzo: prezzo.text
    property int lato: 130

    implicitWidth: lato + 16
    implicitHeight: colonna.implicitHeight + 18
    horizontalPadding: 8
    stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
    Accessible.description: prezzo.text

    contentItem: Column {
        id: colonna
        spacing: 4

        ImmagineArticolo {
            id: immagine
            width: tessera.lato
            height: tessera.lato
        }
        Etichetta {
            width: tessera.lato
            height: Math.ceil(2.6 * font.pixelSize)
            stile: ZelvoTheme.TESTO_DIDASCALIA
            text: tessera.text
            wrapMode: Text.Wrap
            lineHeight: 1
            verticalAlignment: Text.AlignTop
            Accessible.ignored: true
        }
        Etichetta {
            id: prezzo
            width: tessera.lato
            stile: ZelvoTheme.TESTO_GRUPPO
            colore: ZelvoTheme.strongTextColor
            Accessible.ignored: true
        }
    }
}
