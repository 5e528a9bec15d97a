import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    TestoScorrevole {
        anchors { top: parent.top; left: parent.left; right: parent.right; bottom: campo.top; bottomMargin: pagina.margine }
        text: pagina.popup.text
    }
    CampoTesto {
        id: campo
        anchors { left: parent.left; right: parent.right; bottom: annulla.top; bottomMargin: pagina.margine }
        stile: ZelvoTheme.TEXT_INPUT_ROUND
        text: pagina.popup.defaultText
        focus: true
        onActiveFocusChanged: if (activeFocus) cursorPosition = length // who answers goes on writing
        onAccepted: pagina.popup.ok(text)
    }
    Bottone {
        id: annulla
        objectName: "annulla"
        anchors { left: parent.left; bottom: parent.bottom }
        width: Math.floor(pagina.width * 0.4)
        height: 55
        stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
        text: qsTrId("ANNULLA")
        onClicked: pagina.popup.close()
    }
    Bottone {
        objectName: "ok"
        anchors { right: parent.right; bottom: parent.bottom }
        width: annulla.width
        height: 55
        stile: ZelvoTheme.LONG_ROUND_BUTTON
        text: qsTrId("OK")
        onClicked: pagina.popup.ok(campo.text)
    }
}
