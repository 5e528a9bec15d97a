import QtQuick
import Zelvo

/// The content of a form's screen: cards below one another, which scroll over a bar with what must stay in sight and the
/// buttons that save the form or leave it.
Item {
    id: pagina

    default property alias contenuto: scorri.contenuto
    /// What stays in sight, a total for one: above the buttons, or beside them where there is room.
    property alias piede: piede.data
    /// Without them the form is saved when the user goes back.
    property bool conPulsanti: true
    property string testoSalva: qsTrId("IMPOSTAZIONI_AGENTE_SALVA")
    property string testoAnnulla: qsTrId("ANNULLA")
    property bool isSalvabile: true
    /// The record is on its way: nobody saves or leaves it now.
    property bool isInCorso: false
    property alias larghezzaMassima: barra.larghezzaMassima
    readonly property bool isAmpia: width >= (height < 270 ? 420 : 640)

    signal salva

    anchors.fill: parent

    data: [
        MouseArea { // a touch beside a field ends the typing: the totals follow it
            anchors.fill: parent
            onClicked: scorri.forceActiveFocus()
        },
        Scorrimento {
            id: scorri
            anchors { left: parent.left; right: parent.right; top: parent.top; bottom: barra.top }
            margine: 12
            spacing: 12
            larghezzaMassima: barra.larghezzaMassima
            flickableData: MouseArea { // no touch in here reaches the one behind
                z: -1
                anchors.fill: parent
                onClicked: scorri.forceActiveFocus()
            }
        },
        BarraPiede {
            id: barra
            // It gives way to a turned phone's keyboard where no line of what is written would stay in sight.
            anchors.bottomMargin: scorri.riga !== undefined && pagina.height - barra.height < 32 ? -barra.height : 0
            larghezzaMassima: 880

            Item {
                width: parent.width
                height: Math.max(piede.height, pulsanti.visible ? pulsanti.y + pulsanti.height : 0)

                Column {
                    id: piede
                    y: pagina.isAmpia ? Math.floor((parent.height - height) / 2) : 0
                    width: pagina.isAmpia && pulsanti.visible ? pulsanti.x - 32 : parent.width
                    spacing: 4
                }
                RigaPulsanti {
                    id: pulsanti
                    x: parent.width - width
                    y: pagina.isAmpia || !piede.height ? 0 : piede.height + 12
                    width: pagina.isAmpia ? Math.max(180, Math.min(360, pagina.width - 280)) : parent.width
                    visible: pagina.conPulsanti
                    layoutDirection: Qt.RightToLeft

                    BottoneAttesa {
                        objectName: "salva"
                        isInCorso: pagina.isInCorso
                        enabled: pagina.isSalvabile && !isInCorso
                        text: pagina.testoSalva
                        onClicked: pagina.salva()
                    }
                    Bottone {
                        objectName: "annulla"
                        stile: ZelvoTheme.BOTTONE_SECONDARIO
                        enabled: !pagina.isInCorso
                        text: pagina.testoAnnulla
                        onClicked: StackScreenNavigatorCatalogo.goBack()
                    }
                }
            }
        }
    ]
}
