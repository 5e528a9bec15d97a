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

        BottoneOk { onClicked: pagina.popup.ok() }
        BottoneAnnulla { popup: pagina.popup }
    }
}
