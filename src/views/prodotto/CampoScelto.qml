import QtQuick
import Zelvo

/// Looks like a field, and opens the list that its value comes from.
Pulsante {
    id: scelto

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.CampoTesto, ZelvoTheme.CAMPO_MODULO)

    width: parent.width
    implicitHeight: aspetto.altezza
    leftPadding: aspetto.margineLati
    rightPadding: 40
    Accessible.name: descrizione ? descrizione + ": " + text : text

    background: Pelle {
        figura: scelto.aspetto.figura
        tinta: scelto.visualFocus || scelto.down ? scelto.aspetto.fuoco : scelto.aspetto.riposo

        Icona {
            anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
            nome: "dropdown.png"
        }
    }
    contentItem: Etichetta {
        text: scelto.text
        colore: scelto.aspetto.testo
        Accessible.ignored: true
    }
}
