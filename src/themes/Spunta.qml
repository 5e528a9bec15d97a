import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The mark of a check box or radio button.
Pelle {
    id: spunta

    required property T.AbstractButton controllo
    required property Aspetto aspetto
    readonly property color scelto: ZelvoTheme.contrasto && Window.window ? ZelvoTheme.leggibile(aspetto.scelto, spunta) : aspetto.scelto

    y: (controllo.height - height) / 2
    width: aspetto.icona
    height: aspetto.icona
    figura: controllo.checked ? aspetto.figuraScelta : aspetto.figura
    tinta: !controllo.enabled ? ZelvoTheme.disabledColor : controllo.checked ? scelto : aspetto.riposo

    Fuoco {
        visible: spunta.controllo.visualFocus
    }
}
