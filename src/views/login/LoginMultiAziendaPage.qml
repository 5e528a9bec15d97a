import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property LoginMultiAziendaView vista
    readonly property int larghezza: Math.min(width - 32, 560)

    titolo: qsTrId("LOGIN_LOGINS_ATTIVI")

    Lista {
        id: lista
        anchors { top: parent.top; bottom: aggiungi.top; bottomMargin: 16; horizontalCenter: parent.horizontalCenter }
        width: pagina.larghezza
        topMargin: 24
        spacing: 8
        model: pagina.vista.logins
        delegate: LoginItemRenderer {
            required property int index
            highlighted: index === pagina.vista.selezionato
            onClicked: pagina.vista.seleziona(index)
            onElimina: pagina.vista.eliminaLogin(index)
        }
    }
    Image {
        anchors.centerIn: lista
        visible: lista.count === 0
        height: Math.min(200, lista.height - 32)
        fillMode: Image.PreserveAspectFit
        source: "image://icone/omino.png/"
    }
    Bottone {
        id: aggiungi
        objectName: "aggiungi"
        anchors { bottom: parent.bottom; bottomMargin: 24; horizontalCenter: parent.horizontalCenter }
        width: pagina.larghezza
        height: 56
        stile: ZelvoTheme.LONG_ROUND_BUTTON
        icona: "plus.png"
        latoIcona: 24
        text: qsTrId("LOGIN_AGGIUNGI_LOGIN")
        onClicked: pagina.vista.aggiungiLogin()
    }
}
