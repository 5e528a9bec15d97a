import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupInput popup

    testo: popup.text

    CampoTesto {
        id: campo
        width: parent.width
        stile: ZelvoTheme.TEXT_INPUT_ROUND
        text: pagina.popup.defaultText
        focus: true
        Accessible.name: pagina.testo
        onAccepted: pagina.popup.ok(text)
    }
    RigaPulsanti {
        spacing: 10

        Bottone {
            objectName: "annulla"
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
            text: qsTrId("ANNULLA")
            onClicked: pagina.popup.close()
        }
        Bottone {
            objectName: "ok"
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("OK")
            onClicked: pagina.popup.ok(campo.text)
        }
    }
}
