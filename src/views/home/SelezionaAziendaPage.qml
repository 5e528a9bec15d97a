import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property SelezionaAziendaView vista

    titolo: qsTrId("ORDINE_AZIENDA")

    Lista {
        anchors { top: parent.top; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width - 32, 560)
        topMargin: 24
        bottomMargin: 24
        spacing: 8
        model: pagina.vista.aziende
        delegate: RigaLista {
            required property string modelData
            height: 50
            stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
            text: modelData
            onClicked: pagina.vista.scegli(modelData)
        }
    }
}
