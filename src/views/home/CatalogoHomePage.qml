import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property CatalogoHomeView vista

    header: IntestazioneHome {
        vista: pagina.vista
    }

    GrigliaRiquadri {
        id: riquadri
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: demo.top }
        riquadri: pagina.vista.riquadri
        stile: pagina.vista.stileRiquadri
        aria: 2
        isAnimata: pagina.vista.isAnimata
        conBarraFissa: false
        onScelto: evento => pagina.vista.apri(evento)
    }
    Item {
        id: demo
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: visible ? Math.min(Math.floor(width / 6), 96) : 0
        visible: pagina.vista.isDemoVisibile

        Line { width: parent.width }
        Bottone {
            anchors.centerIn: parent
            width: Math.min(parent.width - 24, 480)
            height: Math.min(48, parent.height - 8)
            objectName: "demo"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("RICHIEDI_DEMO_TITLE")
            onClicked: pagina.vista.richiediDemo()

            transform: Translate { id: scossa }
        }
        SequentialAnimation {
            id: scuoti
            PauseAnimation { duration: Math.max(0, 200 * riquadri.quanti - 100) } // as the last tile comes in
            SequentialAnimation {
                loops: 15
                NumberAnimation { target: scossa; property: "x"; to: -2; duration: 66 }
                NumberAnimation { target: scossa; property: "x"; to: 2; duration: 66 }
            }
            PropertyAction { target: scossa; property: "x"; value: 0 }
        }
    }
    Connections {
        target: pagina.vista
        function onEntrata() {
            riquadri.entra()
            scuoti.start()
        }
    }
}
