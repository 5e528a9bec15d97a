import QtQuick
import Zelvo

PaginaFumetto {
    id: pagina

    required property GroupOpzioniRapporto popup

    padding: 8
    contentWidth: righe.width
    contentHeight: righe.height

    Column {
        id: righe
        width: 272

        Repeater {
            model: pagina.popup.opzioni

            // The whole row takes the touch.
            MouseArea {
                id: riga

                required property var modelData
                required property int index

                width: righe.width
                height: interruttore.height
                onClicked: {
                    interruttore.toggle()
                    interruttore.toggled()
                }

                Etichetta {
                    anchors { fill: parent; leftMargin: 8; rightMargin: interruttore.width }
                    stile: ZelvoTheme.TESTO_FORTE
                    text: interruttore.text
                    Accessible.ignored: true
                }
                ToggleSwitchZelvo {
                    id: interruttore
                    objectName: riga.modelData.nome
                    anchors.right: parent.right
                    text: riga.modelData.etichetta
                    checked: riga.modelData.isAccesa
                    onToggled: pagina.popup.imposta(riga.index, checked)
                }
            }
        }
    }
}
