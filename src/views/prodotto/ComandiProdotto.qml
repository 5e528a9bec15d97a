import QtQuick
import Zelvo

/// How much of the article the open order holds, between its minus and its plus.
Item {
    id: comandi

    required property ProductView vista

    visible: vista.isOrdine
    height: 48

    BottoneQuantita {
        id: meno
        objectName: "meno"
        width: height
        height: parent.height
        isPiu: false
        onClicked: comandi.vista.minus()
    }
    Etichetta {
        objectName: "quantita"
        anchors { left: meno.right; right: piu.left; margins: 8 }
        height: parent.height
        stile: ZelvoTheme.TESTO_TITOLO
        text: comandi.vista.quantita
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 12
    }
    Bottone {
        id: piu

        // Shift with Enter stands for a long press.
        function premi(evento) {
            if (evento.modifiers & Qt.ShiftModifier)
                pressAndHold()
            else if (!evento.isAutoRepeat)
                clicked()
        }

        objectName: "piu"
        anchors.right: parent.right
        width: Math.min(176, Math.floor(comandi.width * 0.48))
        height: parent.height
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        icona: "plus.png"
        text: qsTrId("COMANDO_AGGIUNGI")
        onClicked: comandi.vista.plus()
        onPressAndHold: comandi.vista.ordina()
    }
}
