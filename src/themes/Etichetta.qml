import QtQuick
import Zelvo

/// A text. What it shows is never read as markup.
Text {
    property int stile: ZelvoTheme.PREDEFINITO
    property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Etichetta, stile)

    textFormat: Text.PlainText
    elide: Text.ElideRight
    lineHeight: 1.15
    color: aspetto.testo
    font.pixelSize: aspetto.carattere
    horizontalAlignment: aspetto.allineamento
    verticalAlignment: Text.AlignVCenter
}
