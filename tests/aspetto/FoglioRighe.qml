import QtQuick
import Zelvo

Schermata {
    property QtObject vista

    titolo: "Righe"
    stileIntestazione: ZelvoTheme.HEADER_TRANSPARENT

    Column {
        anchors { fill: parent; margins: 16 }
        spacing: 12

        TestataGruppo { width: parent.width; text: "Testata di un gruppo" }
        Repeater {
            model: ["PREDEFINITO", "BLANK_ITEM_RENDERER", "ITEM_RENDERER_SELECTABLE", "ITEM_RENDERER_LINE",
                    "LAYOUTGROUP_ITEMRENDERER_WHITE", "LAYOUTGROUP_ITEMRENDERER_WHITE_SELECTABLE",
                    "LAYOUTGROUP_ITEMRENDERER_WHITE_ROUND"]
            Row {
                id: riga
                required property string modelData
                width: parent.width
                spacing: 16
                RigaLista { width: parent.width / 2 - 8; stile: ZelvoTheme[riga.modelData]; text: riga.modelData }
                RigaLista { width: parent.width / 2 - 8; stile: ZelvoTheme[riga.modelData]; text: "scelta"; highlighted: true }
            }
        }
        Row {
            spacing: 8
            ColorItemRenderer { colore: 0x0072dd }
            ColorItemRenderer { colore: 0x000001 }
            ColorItemRenderer { colore: 0 }
        }
    }
}
