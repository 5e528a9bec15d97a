import QtQuick
import Zelvo

PaginaFumetto {
    id: pagina

    required property FumettoColori popup

    padding: 12
    contentWidth: griglia.width
    contentHeight: griglia.height

    Grid {
        id: griglia
        columns: pagina.popup.colori.length > 16 ? 6 : 4
        spacing: 6

        Repeater {
            model: pagina.popup.colori

            ColorItemRenderer {
                required property int modelData
                required property int index

                objectName: "colore" + index
                width: Math.min(griglia.columns > 4 ? 48 : 56, // or what the shorter side of a small screen has for it
                                Math.floor((Math.min(pagina.palco.width, pagina.palco.height) - 34) / griglia.columns) - 6)
                height: width
                focusPolicy: Qt.TabFocus
                colore: modelData
                onClicked: pagina.popup.scegli(modelData)
            }
        }
    }
}
