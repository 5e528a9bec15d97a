import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The caption beside the mark of a check box or radio button.
Etichetta {
    required property T.AbstractButton controllo

    leftPadding: controllo.indicator.width + controllo.spacing
    text: controllo.text
    colore: controllo.enabled ? ZelvoTheme.strongTextColor : ZelvoTheme.disabledColor
    wrapMode: Text.Wrap
}
