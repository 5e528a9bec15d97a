import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaFumetto {
    id: pagina

    required property PopupDataSiNo popup

    contentWidth: ruote.larghezza
    contentHeight: ruote.height + 60
    closePolicy: T.Popup.NoAutoClose

    RuoteData {
        id: ruote
        width: pagina.availableWidth
        selettore: pagina.popup.selettore
    }
    RigaPulsanti {
        anchors.bottom: parent.bottom
        layoutDirection: Qt.RightToLeft

        Bottone {
            objectName: "ok"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("OK")
            onClicked: pagina.popup.ok()
        }
        Bottone {
            objectName: "annulla"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("ANNULLA")
            onClicked: pagina.popup.close()
        }
    }
}
