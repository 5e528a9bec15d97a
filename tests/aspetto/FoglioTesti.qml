import QtQuick
import Zelvo

Schermata {
    property QtObject vista

    titolo: "Testi e gruppi"

    Flickable {
        anchors { fill: parent; margins: 16 }
        contentHeight: colonna.height

        Column {
            id: colonna
            width: parent.width
            spacing: 12

            Repeater {
                model: ["TEXT_HEADER_1", "TEXT_HEADER_2", "TEXT_LABEL_1", "TEXT_LABEL_1_JUSTIFIED", "TEXT_LABEL_2",
                        "TEXT_LABEL_2_JUSTIFIED", "FIRST_COLOR_LABEL"]
                Etichetta {
                    required property string modelData
                    width: parent.width
                    stile: ZelvoTheme[modelData]
                    text: modelData + ": una riga più lunga della sua etichetta finisce con i puntini"
                }
            }
            Line {
                width: parent.width
            }
            Flow {
                width: parent.width
                spacing: 16

                Repeater {
                    model: ["LAYOUTGROUP_WHITE", "LAYOUTGROUP_CARD_TOP", "LAYOUTGROUP_CARD_BOTTOM", "LAYOUTGROUP_TOAST",
                            "LAYOUTGROUP_POPUP", "LAYOUTGROUP_GREY_RECT", "SCROLLCONTAINER_WHITE"]
                    Gruppo {
                        required property string modelData
                        width: 214
                        height: 64
                        stile: ZelvoTheme[modelData]
                        Etichetta {
                            anchors { fill: parent; margins: 8 }
                            stile: ZelvoTheme.TEXT_LABEL_2
                            font.pixelSize: 12
                            color: parent.modelData === "LAYOUTGROUP_TOAST" ? "white" : ZelvoTheme.textColor
                            text: parent.modelData
                        }
                    }
                }
            }
        }
    }
}
