import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The row of the articles that go with the one shown.
Column {
    id: correlati

    required property ProductView vista
    readonly property int lato: vista.latoCorrelato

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
        objectName: "correlati"
        width: parent.width
        height: correlati.lato + 28 + 4 * ZelvoTheme.fontSize2
        orientation: ListView.Horizontal
        spacing: 12
        model: correlati.vista.correlati
        T.ScrollBar.horizontal: BarraScorrimento { }

        delegate: CorrelatoItemRenderer {
            required property int index
            required property var model

            objectName: "correlato" + index
            height: ListView.view.height
            lato: correlati.lato
            indirizzo: model.immagine
            text: model.testo
            prezzo: model.prezzo
            onClicked: correlati.vista.apriCorrelato(index)
        }
    }
}
