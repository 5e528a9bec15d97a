import QtQuick
import Zelvo

/// A caption with its switch. The whole row takes the touch.
BaseCampo {
    id: riga

    implicitHeight: Math.max(36, titolo.height)
    controllo: interruttore

    Etichetta {
        id: titolo
        anchors.verticalCenter: parent.verticalCenter
        width: interruttore.x - 8
        stile: riga.campo.isErrato ? ZelvoTheme.TESTO_ERRORE : ZelvoTheme.TESTO_FORTE
        opacity: interruttore.opacity
        text: riga.campo.etichetta
        wrapMode: Text.Wrap
        Accessible.ignored: true
    }
    MouseArea {
        anchors { fill: parent; margins: -6 }
        enabled: interruttore.enabled
        onClicked: riga.campo.isAcceso = !riga.campo.isAcceso
    }
    ToggleSwitchZelvo {
        id: interruttore
        objectName: riga.campo.nome
        anchors { right: parent.right; rightMargin: -8; verticalCenter: parent.verticalCenter }
        enabled: riga.campo.isModificabile
        opacity: enabled ? 1 : 0.45
        text: riga.campo.etichetta
        checked: riga.campo.isAcceso
        onToggled: riga.campo.isAcceso = checked
    }
}
