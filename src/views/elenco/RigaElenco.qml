import QtQuick
import Zelvo

/// The row that lists share. Each part shows when it is given: a mark at the left, a title over a second line, a value
/// over a second value, buttons, the menu, and a strip below.
RigaLista {
    id: riga

    property string titolo
    property int righeTitolo: 2
    property int righeSottotitolo: 2
    /// Where the interface is enlarged, names and amounts take more lines.
    readonly property int righeInPiu: width < 300 ? 2 : 0
    property int altezzaMinima: 60
    property string sottotitolo
    property string valore
    property string sottovalore
    property color coloreValore: ZelvoTheme.strongTextColor

    // The mark: a letter in a disc, an icon of the atlas, or a picture
    property string iniziale
    property string icona
    property url immagine
    property color coloreSegno: ZelvoTheme.firstColor

    /// BottoneRiga buttons, or a check box.
    property alias azioni: azioni.data
    property bool conMenu: false
    /// An arrow says that the row leads on.
    property bool conFreccia: false
    property Component sotto
    property bool isAperta: true ///< the strip below shows

    signal menu(origine: Item)

    height: implicitHeight
    padding: 0
    horizontalPadding: 0
    stile: ZelvoTheme.RIGA_ELENCO
    text: titolo
    Accessible.description: sottotitolo + " " + valore + " " + sottovalore

    contentItem: Column {
        Item {
            id: parti

            /// Beside the value a date would break.
            readonly property bool isValoreSotto: valori.active && coda.x - valori.width - testi.x < 112
            readonly property real altezzaSotto: isValoreSotto ? valori.height + 3 : 0

            width: parent.width
            height: Math.max(riga.altezzaMinima, testi.height + altezzaSotto + 20, coda.height)

            Loader {
                id: segno
                anchors { left: parent.left; leftMargin: 12; verticalCenter: parent.verticalCenter }
                active: riga.iniziale !== "" || riga.icona !== "" || riga.immagine.toString() !== ""
                sourceComponent: SegnoRiga {
                    iniziale: riga.iniziale
                    icona: riga.icona
                    immagine: riga.immagine
                    colore: riga.coloreSegno
                }
            }
            Column {
                id: testi
                x: segno.active ? 64 : 16
                anchors { verticalCenter: parent.verticalCenter; verticalCenterOffset: -Math.floor(parti.altezzaSotto / 2) }
                width: parti.isValoreSotto ? coda.x - x : valori.x - x - (valori.active ? 12 : 0)
                spacing: 3

                Paragrafo {
                    stile: ZelvoTheme.TESTO_FORTE
                    text: riga.titolo
                    maximumLineCount: riga.righeTitolo + riga.righeInPiu
                    lineHeight: 1
                    Accessible.ignored: true
                }
                Paragrafo {
                    visible: text
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    text: riga.sottotitolo
                    maximumLineCount: riga.righeSottotitolo + riga.righeInPiu
                    Accessible.ignored: true
                }
            }
            Loader {
                id: valori
                x: parti.isValoreSotto ? testi.x : coda.x - (active ? width : 0) - (coda.width ? 0 : 12)
                anchors.verticalCenter: parent.verticalCenter
                anchors.verticalCenterOffset: parti.isValoreSotto ? Math.ceil(testi.height / 2) + 2 : 0
                active: riga.valore !== "" || riga.sottovalore !== ""
                sourceComponent: Column {
                    spacing: 3

                    Etichetta {
                        anchors.right: parent.right
                        visible: text
                        stile: ZelvoTheme.TESTO_TITOLO
                        colore: riga.coloreValore
                        text: riga.valore
                        Accessible.ignored: true
                    }
                    Etichetta {
                        anchors.right: parent.right
                        visible: text
                        stile: ZelvoTheme.TESTO_DIDASCALIA
                        text: riga.sottovalore
                        Accessible.ignored: true
                    }
                }
            }
            Grid {
                id: coda
                anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
                columns: riga.width < 240 ? 1 : 3 // below each other they leave a name its words

                Grid {
                    id: azioni
                    columns: coda.columns
                }
                Loader {
                    id: menu
                    active: riga.conMenu
                    visible: active
                    sourceComponent: BottoneRiga {
                        objectName: "menu"
                        rigaDi: riga
                        icona: "menupallini.png"
                        onClicked: riga.menu(menu)
                    }
                }
                Icona {
                    width: 36
                    height: 48
                    visible: riga.conFreccia
                    nome: riga.conFreccia ? "avanti.png" : ""
                    fillMode: Image.Pad
                    colore: ZelvoTheme.faintColor
                }
            }
        }
        Loader {
            width: parent.width
            active: riga.sotto !== null && riga.isAperta
            visible: active
            sourceComponent: riga.sotto
        }
    }
}
