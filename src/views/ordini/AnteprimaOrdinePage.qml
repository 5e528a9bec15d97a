import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property AnteprimaOrdineView vista

    titolo: qsTrId("ORDINE_ANTEPRIMA_ORDINE")
    background: Rectangle { color: Qt.darker(ZelvoTheme.lineColor, 1.1) }

    Item {
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: piede.top }
        clip: true
        focus: true
        Keys.onRightPressed: pagina.vista.avanti()
        Keys.onLeftPressed: pagina.vista.indietro()
        Keys.onDownPressed: pagina.vista.sposta(Qt.point(0, -60))
        Keys.onUpPressed: pagina.vista.sposta(Qt.point(0, 60))
        Keys.onSpacePressed: pagina.vista.doppioTocco(Qt.point(palco.width / 2, 0))

        Item {
            id: palco
            objectName: "palco"
            anchors { fill: parent; margins: 8 }
            enabled: !GestorePopup.ultimo // its handlers would take what is dragged in a popup

            Binding {
                target: pagina.vista
                property: "palco"
                value: Qt.size(palco.width, palco.height)
            }
            Quadro {
                objectName: "foglio"
                x: pagina.vista.posto.x
                y: pagina.vista.posto.y
                width: pagina.vista.posto.width
                height: pagina.vista.posto.height
                immagine: pagina.vista.immagine
                Accessible.role: Accessible.Graphic
                Accessible.name: numero.text
            }
            TapHandler {
                onTapped: punto => { if (tapCount === 2) pagina.vista.doppioTocco(punto.position) }
            }
            DragHandler {
                property point percorso
                property double inizio

                target: null
                maximumPointCount: 1
                onActiveChanged: {
                    if (!active && !pizzico.active)
                        pagina.vista.rilascia(percorso, Date.now() - inizio)
                    percorso = Qt.point(0, 0)
                    inizio = Date.now()
                }
                onActiveTranslationChanged: {
                    if (!active)
                        return
                    pagina.vista.sposta(Qt.point(activeTranslation.x - percorso.x, activeTranslation.y - percorso.y))
                    percorso = Qt.point(activeTranslation.x, activeTranslation.y)
                }
            }
            PinchHandler {
                id: pizzico

                property double scala
                property point centro

                target: null
                onActiveChanged: {
                    scala = 1
                    centro = centroid.position
                }
                onUpdated: {
                    pagina.vista.sposta(Qt.point(centroid.position.x - centro.x, centroid.position.y - centro.y))
                    pagina.vista.pizzica(activeScale / scala, centroid.position)
                    scala = activeScale
                    centro = centroid.position
                }
            }
            WheelHandler {
                onWheel: evento => pagina.vista.pizzica(Math.pow(1.001, evento.angleDelta.y), point.position)
            }
        }
    }
    Rectangle {
        id: piede

        readonly property color fondo: color

        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: visible ? 50 : 0
        visible: pagina.vista.pagine > 1
        color: ZelvoTheme.cardColor

        Bottone {
            objectName: "precedente"
            anchors { left: parent.left; leftMargin: 4; verticalCenter: parent.verticalCenter }
            icona: "indietro.png"
            colore: ZelvoTheme.firstColor
            onClicked: pagina.vista.indietro()
        }
        Etichetta {
            id: numero
            anchors.centerIn: parent
            stile: ZelvoTheme.TESTO_FORTE
            text: qsTrId("ORDINEPDF_PAGINA") + " " + (pagina.vista.pagina + 1) + " / " + pagina.vista.pagine
        }
        Bottone {
            objectName: "successiva"
            anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
            icona: "avanti.png"
            colore: ZelvoTheme.firstColor
            onClicked: pagina.vista.avanti()
        }
    }
}
