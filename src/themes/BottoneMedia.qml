import QtQuick
import Zelvo

/// Plays a film or a recording, and pauses it: it is checked while it plays.
Pulsante {
    id: bottone

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.BottoneMedia)

    implicitWidth: aspetto.larghezza
    implicitHeight: aspetto.altezza
    checkable: true
    descrizione: qsTrId("COMANDO_RIPRODUCI")
    opacity: enabled ? 1 : 0.45

    background: Item {
        Fuoco {
            visible: bottone.visualFocus
        }
    }
    contentItem: Item {
        Pelle {
            anchors.centerIn: parent
            width: bottone.aspetto.icona
            height: bottone.aspetto.icona
            figura: bottone.checked ? bottone.aspetto.figuraScelta : bottone.aspetto.figura
            tinta: bottone.aspetto.riposo
        }
    }
}
