import QtQuick
import Zelvo

/// An icon of the atlas by its name. It takes the colour, unless it has colours of its own.
Image {
    id: icona

    property string nome
    property color colore: ZelvoTheme.textColor
    property int lato: 24
    /// What it is drawn in. A page sets it only where the colour must stay as it is, readable or not.
    property color tinta: ZelvoTheme.contrasto && Window.window ? ZelvoTheme.leggibile(colore, icona) : colore

    width: lato
    height: lato
    sourceSize { width: lato; height: lato }
    fillMode: Image.PreserveAspectFit
    source: nome ? "image://icone/" + nome + "/" + String(tinta).slice(1) : ""
}
