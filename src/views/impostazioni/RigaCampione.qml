import QtQuick
import Zelvo

/// A caption with a swatch of its colour. The whole row opens the palette.
BaseCampo {
    id: riga

    implicitHeight: Math.max(campione.height, titolo.height)
    controllo: tasto

    Bottone {
        id: tasto
        objectName: riga.campo.nome
        anchors { fill: parent; margins: -6 }
        descrizione: riga.campo.etichetta
        onClicked: riga.campo.scegli(campione)
    }
    Etichetta {
        id: titolo
        anchors.verticalCenter: parent.verticalCenter
        width: campione.x - 12
        stile: ZelvoTheme.TESTO_FORTE
        text: riga.campo.etichetta
        wrapMode: Text.Wrap
        Accessible.ignored: true
    }
    Rectangle {
        id: campione
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        width: 60
        height: 40
        radius: 10
        color: riga.campo.testo
        border.color: ZelvoTheme.faintColor
    }
}
