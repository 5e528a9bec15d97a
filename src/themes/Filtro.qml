import QtQuick
import Zelvo

/// A filter or an order above a list. It opens a choice; a checkable one is switched on and off.
Bottone {
    stile: ZelvoTheme.BOTTONE_FILTRO
    icona: !checkable ? "dropdown.png" : checked ? "conferma.png" : ""
    latoIcona: 20
    isIconaDopo: !checkable
    rightPadding: checkable ? 12 : 6
    colore: checked ? ZelvoTheme.firstColor : aspetto.testo
}
