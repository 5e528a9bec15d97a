import QtQuick
import Zelvo

PaginaFumetto {
    id: pagina

    modal: popup.isModale
    padding: 8
    contentWidth: Math.max(origine ? origine.width : 0, 24 * ZelvoTheme.fontSize3)
    contentHeight: popup.altezza ? popup.altezza - 2 * padding : lista.count * 55

    Lista {
        id: lista
        anchors.fill: parent
        model: pagina.popup.righe
        delegate: RigaLista {
            required property string testo
            required property int index

            objectName: "riga" + index
            implicitHeight: 55
            stile: ZelvoTheme.BLANK_ITEM_RENDERER
            text: testo
            onClicked: pagina.popup.scelta(index)
        }
    }
}
