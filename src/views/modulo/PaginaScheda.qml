import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The content of a record's screen: parts below one another, which scroll over the buttons that save it or leave it.
Item {
    id: pagina

    default property alias contenuto: colonna.data
    /// The record is on its way: nobody saves or leaves it now.
    property bool isInCorso: false

    signal salva

    Flickable {
        id: scorri
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: barra.top }
        clip: true
        contentHeight: colonna.height + 32
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { }

        Column {
            id: colonna
            x: Math.floor((scorri.width - width) / 2)
            y: 16
            width: Math.min(scorri.width - 32, 960)
            spacing: 16
        }
    }
    // The field with the focus is in sight, whatever brought the focus there.
    Connections {
        target: pagina.Window.window
        function onActiveFocusItemChanged() {
            const campo = pagina.Window.window.activeFocusItem
            let voce = campo
            while (voce && voce !== colonna)
                voce = voce.parent
            if (!voce)
                return
            const sopra = campo.mapToItem(scorri.contentItem, 0, 0).y - 48
            const sotto = sopra + campo.height + 64
            scorri.contentY = Math.max(0, Math.min(sopra, Math.max(scorri.contentY, sotto - scorri.height)))
        }
    }

    Gruppo {
        id: barra
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: 72
        stile: ZelvoTheme.LAYOUTGROUP_CARD_TOP

        Row {
            anchors.centerIn: parent
            width: Math.min(parent.width - 32, 480)
            spacing: 16

            Bottone {
                objectName: "annulla"
                width: (parent.width - parent.spacing) / 2
                height: 48
                stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
                enabled: !pagina.isInCorso
                text: qsTrId("ANNULLA")
                onClicked: StackScreenNavigatorCatalogo.goBack()
            }
            BottoneAttesa {
                objectName: "salva"
                width: (parent.width - parent.spacing) / 2
                isInCorso: pagina.isInCorso
                text: qsTrId("IMPOSTAZIONI_AGENTE_SALVA")
                onClicked: pagina.salva()
            }
        }
    }
}
