import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaFumetto {
    id: pagina

    modal: popup.isModale
    padding: 8
    contentWidth: Math.max(origine ? origine.width : 0, 320)
    contentHeight: popup.altezza ? popup.altezza - 2 * padding : lista.count * 55

    ListView {
        id: lista
        anchors.fill: parent
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { }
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
