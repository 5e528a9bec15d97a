import QtQuick
import QtQuick.Templates as T
import Zelvo

Schermata {
    id: pagina

    required property SelezionaAziendaView vista

    titolo: qsTrId("ORDINE_AZIENDA")

    ListView {
        anchors { top: parent.top; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width - 32, 560)
        topMargin: 24
        bottomMargin: 24
        spacing: 8
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        model: pagina.vista.aziende
        T.ScrollBar.vertical: BarraScorrimento { }

        delegate: RigaLista {
            required property string modelData
            height: 50
            stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
            text: modelData
            onClicked: pagina.vista.scegli(modelData)
        }
    }
}
