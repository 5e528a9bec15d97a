import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The tabs above what they choose. Give it their texts.
T.TabBar {
    id: schede

    property alias testi: testi.model
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Scheda)

    implicitWidth: 300
    implicitHeight: 48

    contentItem: ListView {
        model: schede.contentModel
        currentIndex: schede.currentIndex
        orientation: ListView.Horizontal
        interactive: false
    }
    Repeater {
        id: testi

        T.TabButton {
            id: scheda

            required property string modelData

            implicitHeight: schede.implicitHeight
            text: modelData
            background: Pelle {
                figura: scheda.checked ? "" : schede.aspetto.figura
                tinta: schede.aspetto.riposo

                Fuoco {
                    visible: scheda.visualFocus
                }
            }
            contentItem: Etichetta {
                text: scheda.text
                colore: scheda.checked ? schede.aspetto.testoScelto : schede.aspetto.testo
                font.pixelSize: schede.aspetto.carattere
                fontSizeMode: Text.HorizontalFit
                horizontalAlignment: Text.AlignHCenter
            }
        }
    }
}
