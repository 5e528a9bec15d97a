import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A field for several lines of text, which scrolls when they need more room.
Pelle {
    id: area

    property int stile: ZelvoTheme.TEXT_INPUT_AREA
    property bool inErrore: false
    /// What a screen reader calls it.
    property string descrizione: placeholderText
    property alias campo: testo
    property alias text: testo.text
    property alias readOnly: testo.readOnly
    property alias placeholderText: testo.placeholderText
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.CampoTesto, stile)

    implicitWidth: 200
    implicitHeight: 120
    figura: aspetto.figura
    tinta: !enabled ? aspetto.spento : inErrore ? aspetto.errore : testo.activeFocus ? aspetto.fuoco : aspetto.riposo

    Flickable {
        anchors { fill: parent; margins: area.aspetto.margine; leftMargin: Math.max(5, area.aspetto.margineLati - 6) }
        clip: true
        flickableDirection: Flickable.AutoFlickIfNeeded // what needs no scrolling leaves the finger to the page
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { }

        T.TextArea.flickable: T.TextArea {
            id: testo
            implicitHeight: contentHeight + topPadding + bottomPadding // some versions of Qt leave it at one line
            padding: 6
            color: ZelvoTheme.contrasto && Window.window ? ZelvoTheme.leggibile(area.aspetto.testo, area) : area.aspetto.testo
            selectionColor: ZelvoTheme.firstColor
            selectedTextColor: ZelvoTheme.textOnFirstColor
            selectByMouse: hovered // else it keeps the finger, too
            wrapMode: TextEdit.Wrap
            textFormat: TextEdit.PlainText
            font.pixelSize: area.aspetto.carattere
            horizontalAlignment: area.aspetto.allineamento
            Accessible.name: area.descrizione
            // The Tab key leads on, as from every field.
            Keys.onTabPressed: nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)

            Etichetta {
                anchors { fill: parent; margins: 6 }
                visible: !testo.length && !testo.preeditText
                text: testo.placeholderText
                opacity: 0.8
                Accessible.ignored: true
                verticalAlignment: Text.AlignTop
            }
        }
    }
}
