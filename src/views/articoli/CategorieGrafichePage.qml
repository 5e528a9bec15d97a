import QtQuick
import QtQuick.Templates as T
import Zelvo

Schermata {
    id: pagina

    required property CategorieGraficheView vista

    titolo: qsTrId("CATEGORIE_GRAFICHE_TITLE")
    T.StackView.onActivating: elenco.setPosizione(vista.posizione) // the page has its size by now
    Keys.onDownPressed: elenco.entra()

    GrigliaTessere {
        id: elenco

        readonly property int larghezza: Math.max(1, pagina.width - 12)
        readonly property int possibili: pagina.vista.isOrizzontale ? Math.max(1, larghezza / 380) : Math.max(2, larghezza / 200)

        objectName: "categorie"
        x: Math.floor((pagina.width - width) / 2)
        height: parent.height
        clip: true
        topMargin: 6
        bottomMargin: 6
        colonne: Math.max(1, Math.min(possibili, count, pagina.vista.isOrizzontale || (count <= 6 && height > 600) ? 3 : 5))
        cellWidth: Math.min(Math.floor(larghezza / colonne), pagina.vista.isOrizzontale ? 640 : 328)
        // Upright tiles grow with a large page, so that their pictures keep their shape.
        cellHeight: pagina.vista.isOrizzontale ? pagina.vista.altezza + 12
                                               : Math.max(pagina.vista.altezza + 12, Math.min(cellWidth + 40, height - 12))
        count: pagina.vista.categorie.length
        delegate: CategorieGraficheItemRenderer {
            readonly property var categoria: pagina.vista.categorie[Math.max(0, indice)] || ({ })

            objectName: "categoria" + indice
            griglia: elenco
            text: categoria.nome || " "
            isNome: categoria.isNome === true
            indirizzo: categoria.immagine || ""
            isOrizzontale: pagina.vista.isOrizzontale
            larghezzaImmagine: pagina.vista.larghezzaImmagine
            onClicked: pagina.vista.scegli(indice, elenco.getPosizione())
        }
    }
}
