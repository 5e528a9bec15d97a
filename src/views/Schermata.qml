import QtQuick
import QtQuick.Controls.Basic
import Zelvo

/// The page base of every screen: a header with the back button, the title and the page's own buttons, and the content
/// below.
Page {
    id: schermata

    property string titolo
    property bool conIndietro: true
    /// The looks of the header; a page without one sets header to null.
    property int stileIntestazione: ZelvoTheme.HEADER_FIRST_COLOR
    /// BottoneTestata buttons, at the right of the header.
    property alias azioni: azioni.data
    /// What a text that lies on no card must be readable on.
    readonly property color fondo: ZelvoTheme.backgroundColor

    title: titolo
    Accessible.ignored: true // the Tab key stops at it, and a screen reader would then read its texts as one
    header: Pelle {
        id: testata

        readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Intestazione, schermata.stileIntestazione)
        readonly property color fondo: tinta

        implicitHeight: aspetto.altezza
        figura: aspetto.figura
        tinta: aspetto.riposo

        BackButton {
            id: indietro
            width: visible ? implicitWidth : 8
            visible: schermata.conIndietro
            anchors { left: parent.left; leftMargin: 4; verticalCenter: parent.verticalCenter }
            colore: testata.aspetto.testo
        }
        Etichetta {
            anchors { left: indietro.right; right: azioni.left; top: parent.top; bottom: parent.bottom; margins: 4 }
            text: schermata.titolo
            colore: testata.aspetto.testo
            font.bold: true
            wrapMode: Text.WordWrap
            fontSizeMode: Text.Fit
            Accessible.role: Accessible.Heading
        }
        Row {
            id: azioni
            anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
        }
    }
    background: Rectangle {
        gradient: Gradient {
            GradientStop { position: 0; color: ZelvoTheme.backgroundColor }
            GradientStop { position: 2; color: ZelvoTheme.backgroundColorDown }
        }
    }
    StackView.onActivated: StackScreenNavigatorCatalogo.transizioneCompletata()
}
