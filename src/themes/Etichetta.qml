import QtQuick
import Zelvo

/// A text. What it shows is never read as markup, and it stays readable on whatever colours the user chose.
Text {
    id: etichetta

    property int stile: ZelvoTheme.PREDEFINITO
    property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Etichetta, stile)
    /// One of the theme's colours in place of the style's own.
    property color colore: aspetto.testo

    textFormat: Text.PlainText
    elide: Text.ElideRight
    minimumPixelSize: 10 // where it may shrink
    lineHeight: wrapMode === Text.NoWrap ? 1 : 1.1
    color: ZelvoTheme.contrasto && Window.window ? ZelvoTheme.leggibile(colore, etichetta) : colore
    font.pixelSize: aspetto.carattere
    font.bold: aspetto.isGrassetto
    horizontalAlignment: aspetto.allineamento
    verticalAlignment: Text.AlignVCenter
    Accessible.role: Accessible.StaticText
    Accessible.name: text
}
