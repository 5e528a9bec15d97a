import QtQuick
import QtQuick.Controls.Basic
import Zelvo

/// The page base of every screen: a header with the back button, the title and the page's own buttons, and the content
/// below.
Page {
    id: schermata

    property string titolo
    /// The looks of the header; a page without one sets header to null.
    property int stileIntestazione: ZelvoTheme.HEADER_FIRST_COLOR
    /// The buttons at the right of the header.
    property alias azioni: azioni.data

    header: Pelle {
        readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Intestazione, schermata.stileIntestazione)

        implicitHeight: aspetto.altezza
        figura: aspetto.figura
        tinta: aspetto.riposo

        BackButton {
            id: indietro
            anchors.verticalCenter: parent.verticalCenter
            colore: parent.aspetto.testo
        }
        Etichetta {
            anchors { left: indietro.right; right: azioni.left; top: parent.top; bottom: parent.bottom; margins: 8 }
            text: schermata.titolo
            color: parent.aspetto.testo
            font.bold: true
        }
        Row {
            id: azioni
            anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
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
