import QtQuick
import Zelvo

/// The filter buttons above the catalogue's grid, in a row that scrolls.
Rectangle {
    id: barra

    required property SelettoriCategorie categorie
    required property size pagina
    /// From the edge of the page to that of the tiles.
    property real margine: 8

    /// The keyboard has come to this button.
    function mostra(bottone: Item) {
        y = 0
        scorri.contentX = Math.min(bottone.x, Math.max(scorri.contentX, bottone.x + bottone.width + 2 * riga.x - width))
    }

    height: categorie.numero ? 52 : 0
    color: ZelvoTheme.backgroundColor

    // What lies under the bar must not be ordered through it.
    Scudo { anchors.fill: parent }
    Flickable {
        id: scorri
        anchors.fill: parent
        contentWidth: riga.width + 2 * riga.x
        interactive: contentWidth > width
        boundsBehavior: Flickable.DragOverBounds

        Row {
            id: riga
            x: barra.margine
            y: 4
            spacing: 8

            Repeater {
                model: barra.categorie.numero

                Filtro {
                    id: filtro

                    required property int index

                    objectName: "categoria" + index
                    width: Math.floor(barra.categorie.getLarghezza(barra.width - 2 * riga.x + 8, barra.pagina)) - 8
                    leftPadding: Math.min(aspetto.margineLati, barra.width / 48)
                    rightPadding: 2
                    spacing: 2
                    carattereMinimo: 11
                    text: barra.categorie.testi[index] || ""
                    colore: barra.categorie.scelte[index] ? ZelvoTheme.firstColor : aspetto.testo
                    onVisualFocusChanged: if (visualFocus) barra.mostra(filtro)
                    onClicked: barra.categorie.apri(index, filtro)
                }
            }
        }
    }
}
