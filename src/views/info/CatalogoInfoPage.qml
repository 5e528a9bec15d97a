import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property CatalogoInfoView vista

    titolo: "Informazioni azienda"

    Lista {
        anchors { fill: parent; leftMargin: 24; rightMargin: 24 }
        spacing: 12
        header: Etichetta {
            width: ListView.view.width
            topPadding: 24
            bottomPadding: 24
            text: pagina.vista.nomeAzienda
            stile: ZelvoTheme.TEXT_HEADER_2
            font.bold: true
            wrapMode: Text.Wrap
        }
        model: pagina.vista.gruppo
        delegate: Row {
            id: riga

            required property var modelData
            required property int index

            width: ListView.view.width
            spacing: 20

            Bottone {
                id: pulsante
                objectName: "recapito" + riga.index
                width: 55
                height: 55
                stile: ZelvoTheme.ROUND_SMALL_BUTTON
                icona: riga.modelData.figura
                latoIcona: 30
                Accessible.name: riga.modelData.testo
                onClicked: pagina.vista.apri(riga.index)
            }
            Etichetta {
                width: riga.width - pulsante.width - riga.spacing
                height: Math.max(implicitHeight, pulsante.height)
                text: riga.modelData.testo
                wrapMode: Text.Wrap
            }
        }
    }
}
