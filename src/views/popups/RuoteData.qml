import QtQuick
import QtQuick.Controls.Basic
import Zelvo

/// The wheels of a date, and of the time of day where it is asked for.
Row {
    id: ruote

    required property QtObject selettore
    readonly property var giorni: Array.from({ length: 31 }, (_, i) => i + 1)
    readonly property var ore: Array.from({ length: 24 }, (_, i) => String(i).padStart(2, "0"))
    readonly property var minuti: Array.from({ length: 60 }, (_, i) => String(i).padStart(2, "0"))

    /// Every wheel shows its part of the date that came of the last turn.
    function allinea() {
        for (let i = 0; i < parti.count; ++i)
            parti.itemAt(i).allinea()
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

            function allinea() { vaiA(ruote.selettore.getIndice(index)) }

            objectName: "ruota" + index
            width: modelData.larghezza
            height: ruote.height
            stile: ZelvoTheme.DATE_TIME_SPINNER_WHITE
            model: modelData.valori
            wrap: count < 100
            Component.onCompleted: allinea()
            onCurrentIndexChanged: if (moving) ruote.selettore.gira(index, currentIndex)
            onMovingChanged: if (!moving) ruote.allinea()

            WheelHandler {
                onWheel: evento => {
                    const passo = evento.angleDelta.y > 0 ? -1 : 1
                    ruote.selettore.gira(ruota.index, (ruota.currentIndex + passo + ruota.count) % ruota.count)
                    ruote.allinea()
                }
            }
        }
    }
}
