import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A button with a text, an icon, or both.
T.Button {
    id: bottone

    property int stile: ZelvoTheme.PREDEFINITO
    /// The icon's name in the atlas.
    property string icona
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Bottone, stile)

    implicitWidth: Math.max(48, contentItem.implicitWidth + leftPadding + rightPadding)
    implicitHeight: aspetto.altezza || Math.max(48, contentItem.implicitHeight + topPadding + bottomPadding)
    padding: aspetto.margine
    horizontalPadding: aspetto.margineLati
    spacing: aspetto.spazio
    scale: down ? aspetto.riduzione : 1

    background: Pelle {
        figura: bottone.down ? bottone.aspetto.figuraPremuta : bottone.aspetto.figura
        tinta: !bottone.enabled ? bottone.aspetto.spento : bottone.down ? bottone.aspetto.premuto
             : bottone.checked ? bottone.aspetto.scelto : bottone.aspetto.riposo
        opacity: bottone.aspetto.opacita
    }
    contentItem: Text {
        text: bottone.text
        textFormat: Text.PlainText
        color: bottone.aspetto.testo
        font.pixelSize: bottone.aspetto.carattere
        horizontalAlignment: bottone.aspetto.allineamento
        verticalAlignment: Text.AlignVCenter
        elide: Text.ElideRight
    }
}
