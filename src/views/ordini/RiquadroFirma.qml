import QtQuick
import Zelvo

/// A signature's pad in its frame, over the line that says who signs.
Column {
    id: riquadro

    required property Firma firma
    required property string nome
    required property string descrizione
    property alias altezza: foglio.height
    property alias penna: penna

    spacing: 6

    Rectangle {
        id: foglio
        width: parent.width
        radius: 8
        color: ZelvoTheme.cardColor
        border { width: 2; color: riquadro.firma.isModificata ? ZelvoTheme.firstColor : ZelvoTheme.lineColor }

        Icona {
            anchors { left: riga.left; bottom: riga.top; bottomMargin: 6 }
            visible: !riquadro.firma.isModificata
            nome: "firma.png"
            colore: ZelvoTheme.faintColor
        }
        Rectangle {
            id: riga
            x: 20
            y: Math.floor(foglio.height * 0.78)
            width: foglio.width - 40
            height: 1
            color: ZelvoTheme.lineColor
        }
        TavolettaFirma {
            id: tavoletta
            objectName: riquadro.nome
            anchors.fill: parent
            firma: riquadro.firma
            Accessible.role: Accessible.Canvas
            Accessible.name: riquadro.descrizione
        }
        Item {
            anchors.fill: parent

            PointHandler { // mouse events come from the first touch only, and that may be the hand beside the pad
                id: penna
                acceptedDevices: PointerDevice.TouchScreen
                onActiveChanged: if (active) tavoletta.appoggia(point.position)
                onTranslationChanged: if (active) tavoletta.trascina(point.position)
            }
        }
    }
    Etichetta {
        width: parent.width
        stile: ZelvoTheme.TESTO_DIDASCALIA
        text: qsTrId("ORDINE_FIRMA_CLIENTE")
        horizontalAlignment: Text.AlignHCenter
    }
}
