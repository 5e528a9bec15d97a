import QtQuick
import Zelvo

/// The wheels of a date, and of the time of day where it is asked for.
Row {
    id: ruote

    required property SelettoreData selettore
    readonly property var giorni: Array.from({ length: 31 }, (_, i) => i + 1)
    readonly property var ore: Array.from({ length: 24 }, (_, i) => String(i).padStart(2, "0"))
    readonly property var minuti: Array.from({ length: 60 }, (_, i) => String(i).padStart(2, "0"))
    /// The width that the wheels would like. With less, each gives up its share.
    readonly property int larghezza: (selettore.isConOra ? 360 : 248) + spacing * (parti.count - 1)

    /// Every wheel shows its part of the date that came of the last turn. One that still turns goes on.
    function allinea() {
        const ferme = Array.from({ length: parti.count }, (_, i) => i).filter(i => !(parti.itemAt(i) as Ruota).moving)
        if (ferme.length === parti.count)
            selettore.ferma()
        for (const i of ferme)
            (parti.itemAt(i) as Ruota).vaiA(selettore.getIndice(i))
    }

    height: 180
    spacing: 4

    Repeater {
        id: parti
        model: [
            { valori: ruote.giorni, larghezza: 56 },
            { valori: ruote.selettore.mesi, larghezza: 120 },
            { valori: ruote.selettore.anni, larghezza: 72 },
        ].concat(ruote.selettore.isConOra ? [{ valori: ruote.ore, larghezza: 56 },
                                             { valori: ruote.minuti, larghezza: 56 }] : [])

        Ruota {
            id: ruota

            required property var modelData
            required property int index

            function gira(posto: int) {
                ruote.selettore.gira(index, wrap ? (posto + count) % count : Math.max(0, Math.min(posto, count - 1)))
                ruote.allinea()
            }

            objectName: "ruota" + index
            width: Math.floor(modelData.larghezza * Math.min(1, (ruote.width - 4) / ruote.larghezza))
            height: ruote.height
            stile: ZelvoTheme.DATE_TIME_SPINNER_WHITE
            model: modelData.valori
            wrap: count < 100
            activeFocusOnTab: true
            focus: index === 0
            Accessible.name: String(modelData.valori[currentIndex])
            Keys.onUpPressed: gira(currentIndex - 1)
            Keys.onDownPressed: gira(currentIndex + 1)
            Component.onCompleted: vaiA(ruote.selettore.getIndice(index))
            onCurrentIndexChanged: if (moving) ruote.selettore.gira(index, currentIndex)
            onMovingChanged: if (!moving) ruote.allinea()
            onToccata: indice => gira(indice)

            Item { // above the list of the years, which would scroll by itself
                z: 1
                anchors.fill: parent

                WheelHandler {
                    property real resto // a touchpad sends a notch in many parts

                    acceptedDevices: PointerDevice.Mouse | PointerDevice.TouchPad
                    onWheel: evento => {
                        resto += evento.angleDelta.y
                        const tacche = Math.trunc(resto / 120)
                        resto %= 120
                        if (tacche)
                            ruota.gira(ruota.currentIndex - tacche)
                    }
                }
            }
            Fuoco {
                visible: ruota.visualFocus
            }
        }
    }
}
