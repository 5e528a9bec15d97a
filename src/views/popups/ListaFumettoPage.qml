import QtQuick
import Zelvo

PaginaFumetto {
    id: pagina

    required property ListaFumetto popup

    modal: popup.isModale
    padding: 8
    contentWidth: Math.max(120, popup.getLarghezzaTesti(ZelvoTheme.fontSize3) + 40)
    contentHeight: popup.altezza ? popup.altezza - 2 * padding : lista.count * 55

    FocusScope {
        anchors.fill: parent
        focus: true
        Keys.onDownPressed: lista.entra()

        Lista {
            id: lista
            anchors.fill: parent
            conBarraFissa: true
            model: pagina.popup.righe
            delegate: RigaLista {
                id: riga

                required property string testo
                required property int index

                objectName: "riga" + index
                implicitHeight: 55
                verticalPadding: 0 // two lines of a long text
                text: testo
                onClicked: pagina.popup.scelta(index)

                Line {
                    anchors.bottom: parent.bottom
                    width: parent.width
                    visible: riga.index === pagina.popup.separatore - 1 && riga.index < lista.count - 1
                }
            }
        }
    }
}
