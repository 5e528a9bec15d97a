import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property CatalogoHomeView vista

    header: IntestazioneHome {
        vista: pagina.vista
    }

    Binding {
        target: pagina.vista
        property: "area"
        value: Qt.size(area.width, area.height)
    }
    Scorrimento {
        id: area
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: demo.top }
        margine: pagina.vista.spazio
        altura: 0.5
        conBarraFissa: false
        conRiquadri: true

        Grid {
            x: Math.floor((parent.width - width) / 2)
            columns: pagina.vista.colonne
            spacing: pagina.vista.spazio

            Repeater {
                id: riquadri
                model: pagina.vista.lato > 0 ? pagina.vista.riquadri : [] // no icon is drawn before its size is known

                RiquadroIcona {
                    id: riquadro

                    required property var modelData
                    required property int index

                    objectName: modelData.evento
                    stile: pagina.vista.stileRiquadri
                    lato: pagina.vista.lato
                    icona: modelData.icona
                    text: modelData.testo
                    enabled: modelData.isAttivo
                    onClicked: pagina.vista.apri(modelData.evento)

                    Component.onCompleted: if (pagina.vista.isAnimata) opacity = 0
                    readonly property SequentialAnimation entrata: SequentialAnimation {
                        PauseAnimation { duration: 100 + 200 * riquadro.index }
                        ParallelAnimation {
                            NumberAnimation {
                                target: riquadro; property: "opacity"; from: 0; to: riquadro.enabled ? 1 : 0.45
                                duration: 400
                            }
                            NumberAnimation {
                                target: riquadro; property: "scale"; from: 0.8; to: 1; duration: 400
                                easing.type: Easing.OutBack
                            }
                        }
                    }
                }
            }
        }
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
            PauseAnimation { duration: Math.max(0, 200 * riquadri.count - 100) } // as the last tile comes in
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
            for (let i = 0; i < riquadri.count; ++i)
                riquadri.itemAt(i).entrata.start()
            scuoti.start()
        }
    }
}
