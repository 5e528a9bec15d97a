import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaPopup {
    id: pagina

    width: Math.min(parent.width * 0.95, 560)
    height: Math.min(parent.height - 2 * margine, campi.height + pulsanti.height + 3 * margine)

    Flickable {
        anchors { top: parent.top; left: parent.left; right: parent.right; bottom: pulsanti.top; bottomMargin: pagina.margine }
        clip: true
        contentHeight: campi.height
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { }

        Column {
            id: campi
            width: parent.width
            spacing: 8

            Repeater {
                id: ripetitore
                model: pagina.popup.campi

                LabeledTextInput {
                    required property var modelData
                    required property int index

                    objectName: "campo" + index
                    width: campi.width
                    etichetta: modelData.etichetta
                    text: modelData.testo
                    onTextChanged: pagina.popup.scrivi(index, text)
                    onAccepted: {
                        const prossimo = ripetitore.itemAt(index + 1)
                        if (prossimo)
                            prossimo.campo.forceActiveFocus()
                        else
                            pagina.popup.aggiungi()
                    }
                }
            }
        }
    }
    Row {
        id: pulsanti
        anchors { bottom: parent.bottom; left: parent.left; right: parent.right }
        spacing: 12

        Bottone {
            objectName: "annulla"
            width: (parent.width - parent.spacing) / 2
            height: 48
            stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
            text: qsTrId("SEDI_AGGIUNTIVE_ANNULLA")
            onClicked: pagina.popup.close()
        }
        Bottone {
            objectName: "aggiungi"
            width: (parent.width - parent.spacing) / 2
            height: 48
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("SEDI_AGGIUNTIVE_AGGIORNA")
            onClicked: pagina.popup.aggiungi()
        }
    }
}
