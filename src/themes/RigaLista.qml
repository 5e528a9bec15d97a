import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A row of a list: a text of its own, or whatever lies in it.
T.ItemDelegate {
    id: riga

    property int stile: ZelvoTheme.PREDEFINITO
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.RigaLista, stile)

    implicitWidth: ListView.view ? ListView.view.width : 200
    implicitHeight: Math.max(48, contentItem.implicitHeight + topPadding + bottomPadding)
    padding: 8
    horizontalPadding: 16
    spacing: aspetto.spazio

    background: Pelle {
        figura: riga.highlighted ? riga.aspetto.figuraScelta : riga.aspetto.figura
        tinta: riga.highlighted ? riga.aspetto.scelto : riga.down ? riga.aspetto.premuto : riga.aspetto.riposo
        opacity: riga.aspetto.opacita

        Fuoco {
            visible: riga.visualFocus
        }
    }
    contentItem: Etichetta {
        text: riga.text
        color: riga.aspetto.testo
        horizontalAlignment: riga.aspetto.allineamento
    }
}
