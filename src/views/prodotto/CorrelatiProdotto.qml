import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The row of the articles that go with the one shown.
Column {
    id: correlati

    required property ProductView vista

    width: parent.width
    visible: vista.conCorrelati
    spacing: 8

    Etichetta {
        x: 4
        stile: ZelvoTheme.TESTO_GRUPPO
        text: qsTrId("ARTICOLI_CORRELATI")
        Accessible.role: Accessible.Heading
    }
    Lista {
        id: elenco
        objectName: "correlati"
        width: parent.width
        height: correlati.vista.latoCorrelato + 28 + 4 * ZelvoTheme.fontSize2
        orientation: ListView.Horizontal
        spacing: 12
        model: correlati.vista.correlati
        T.ScrollBar.horizontal: BarraScorrimento { }

        delegate: CorrelatoItemRenderer {
            required property int index
            required property var model

            objectName: "correlato" + index
            height: ListView.view.height
            lato: correlati.vista.latoCorrelato
            indirizzo: model.immagine
            text: model.testo
            prezzo: model.prezzo
            onClicked: correlati.vista.apriCorrelato(index)
        }
    }
    Connections { // others stand here now, from the first: the keyboard isn't left on a row that may be out of sight
        target: correlati.vista
        function onArticoloChanged() {
            elenco.currentIndex = -1
            elenco.focus = false
        }
    }
}
