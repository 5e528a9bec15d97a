import QtQuick
import Zelvo

/// The page base of every kind of field.
Item {
    id: base

    required property CampoModulo campo
    /// What takes the focus when the form sends the user here.
    property Item controllo: base

    enabled: campo.isAttivo

    Connections {
        target: base.campo
        function onFuoco() {
            base.controllo.forceActiveFocus()
            for (let voce = base.parent; voce; voce = voce.parent)
                if (voce instanceof Scorrimento)
                    voce.porta(base.controllo)
        }
    }
}
