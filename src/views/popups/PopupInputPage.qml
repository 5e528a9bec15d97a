import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupInput popup

    testo: popup.text

    CampoTesto {
        id: campo
        width: parent.width
        stile: ZelvoTheme.CAMPO_MODULO
        text: pagina.popup.defaultText
        focus: true
        isDaSovrascrivere: pagina.popup.isNumero // a 3 beside the proposed 1 would be 13
        Accessible.name: pagina.testo
        onAccepted: pagina.popup.ok(text)
    }
    RigaPulsanti {
        layoutDirection: Qt.RightToLeft

        BottoneOk { onClicked: pagina.popup.ok(campo.text) }
        BottoneAnnulla { popup: pagina.popup }
    }
}
