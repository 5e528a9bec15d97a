import QtQuick
import Zelvo

/// The page base of the popups that say something and wait for the answer: the text above, the controls below it.
PaginaPopup {
    id: pagina

    default property alias contenuto: colonna.data
    property alias testo: messaggio.text

    altezzaContenuto: messaggio.implicitHeight + colonna.height + 2 * margine
    padding: 20

    contentData: [
        TestoScorrevole {
            id: messaggio
            anchors { fill: parent; bottomMargin: colonna.height + pagina.margine }
        },
        Column {
            id: colonna
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            spacing: pagina.margine
        }
    ]
}
