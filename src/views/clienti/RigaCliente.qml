import QtQuick
import Zelvo

/// The row of a customer, and its strip of visits when that is unfolded.
RigaLista {
    id: riga

    required property SoggettoItemRenderer voce

    height: implicitHeight
    padding: 4
    horizontalPadding: 4
    stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
    focusPolicy: Qt.TabFocus
    text: voce.riga1

    contentItem: Column {
        Item {
            width: parent.width
            height: 56

            Rectangle {
                id: iniziale
                anchors { left: parent.left; leftMargin: 8; verticalCenter: parent.verticalCenter }
                width: 44
                height: 44
                radius: 22
                color: riga.voce.isScaduto ? riga.voce.coloreScaduto : ZelvoTheme.firstColor

                Etichetta {
                    anchors.fill: parent
                    text: riga.voce.iniziale
                    color: "white"
                    font.pixelSize: ZelvoTheme.fontSize4
                    horizontalAlignment: Text.AlignHCenter
                }
            }
            Column {
                anchors { left: iniziale.right; leftMargin: 16; right: pulsanti.left; verticalCenter: parent.verticalCenter }
                spacing: 2

                Etichetta {
                    width: parent.width
                    text: riga.voce.riga1
                }
                Etichetta {
                    width: parent.width
                    visible: text
                    text: riga.voce.riga2
                    font.pixelSize: ZelvoTheme.fontSize2
                }
            }
            Row {
                id: pulsanti
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }

                Bottone {
                    objectName: "apriVisite"
                    visible: riga.voce.isGiroVisite
                    focusPolicy: Qt.TabFocus
                    icona: riga.voce.isDropDownAperto ? "sopra.png" : "sotto.png"
                    colore: ZelvoTheme.textColor
                    onClicked: riga.voce.isDropDownAperto = !riga.voce.isDropDownAperto
                }
                Bottone {
                    id: menu
                    objectName: "menu"
                    focusPolicy: Qt.TabFocus
                    icona: "menupallini.png"
                    colore: ZelvoTheme.textColor
                    onClicked: riga.voce.apriMenu(menu)
                }
            }
        }
        Loader {
            width: parent.width
            active: riga.voce.isDropDownAperto
            sourceComponent: StrisciaVisite {
                voce: riga.voce
            }
        }
    }
}
