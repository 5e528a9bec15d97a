import QtQuick
import Zelvo

/// A row that does something when it is touched; the field's text stands at its right.
BaseCampo {
    id: riga

    implicitHeight: Math.max(36, titolo.height)
    controllo: tasto
    opacity: enabled ? 1 : 0.45

    Bottone {
        id: tasto
        objectName: riga.campo.nome
        anchors { fill: parent; margins: -6 }
        descrizione: riga.campo.etichetta
        onClicked: riga.campo.agisci()
    }
    Icona {
        id: icona
        anchors.verticalCenter: parent.verticalCenter
        nome: riga.campo.icona
        colore: ZelvoTheme.firstColor
    }
    Etichetta {
        id: titolo
        x: icona.nome ? 36 : 0
        anchors.verticalCenter: parent.verticalCenter
        width: valore.x - x - 8
        stile: ZelvoTheme.TESTO_FORTE
        text: riga.campo.etichetta
        wrapMode: Text.Wrap
        Accessible.ignored: true
    }
    Etichetta {
        id: valore
        anchors { right: freccia.left; verticalCenter: parent.verticalCenter }
        width: text ? riga.width * 0.35 : 0
        text: riga.campo.testo
        horizontalAlignment: Text.AlignRight
    }
    Icona {
        id: freccia
        anchors { right: parent.right; rightMargin: -4; verticalCenter: parent.verticalCenter }
        nome: "avanti.png"
        colore: ZelvoTheme.faintColor
    }
}
