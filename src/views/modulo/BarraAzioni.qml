import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The buttons that lead on from a record, side by side: an icon above its text. Those that find no room scroll.
Gruppo {
    id: barra

    /// Values with nome, testo, icona and isAttiva.
    required property var azioni

    signal scelta(nome: string)

    height: 88
    stile: ZelvoTheme.LAYOUTGROUP_WHITE

    ListView {
        id: lista
        readonly property real larghezza: Math.max(88, Math.min(144, barra.width / count))

        anchors { top: parent.top; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(barra.width, count * larghezza)
        clip: true
        orientation: ListView.Horizontal
        boundsBehavior: Flickable.StopAtBounds
        model: barra.azioni
        delegate: T.Button {
            id: tasto
            required property var modelData

            objectName: modelData.nome
            width: lista.larghezza
            height: lista.height
            enabled: modelData.isAttiva
            opacity: enabled ? 1 : 0.4
            text: modelData.testo
            background: Rectangle {
                color: "black"
                opacity: tasto.down ? 0.08 : 0
            }
            contentItem: Item {
                Column {
                    y: 16
                    width: parent.width
                    spacing: 4

                    Icona {
                        anchors.horizontalCenter: parent.horizontalCenter
                        nome: tasto.modelData.icona
                        lato: 28
                        colore: ZelvoTheme.firstColor
                    }
                    Etichetta {
                        width: parent.width
                        text: tasto.text
                        font.pixelSize: ZelvoTheme.fontSize2
                        lineHeight: 1
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        horizontalAlignment: Text.AlignHCenter
                    }
                }
            }
            onClicked: barra.scelta(modelData.nome)

            Fuoco {
                visible: tasto.visualFocus
            }
        }
    }
}
