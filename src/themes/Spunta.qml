import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The mark of a check box or radio button.
Pelle {
    id: spunta

    required property T.AbstractButton controllo
    required property Aspetto aspetto

    y: (controllo.height - height) / 2
    width: aspetto.icona
    height: aspetto.icona
    figura: controllo.checked ? aspetto.figuraScelta : aspetto.figura
    tinta: !controllo.enabled ? ZelvoTheme.disabledColor : controllo.checked ? aspetto.scelto : aspetto.riposo

    Fuoco {
        visible: spunta.controllo.visualFocus
    }
}
