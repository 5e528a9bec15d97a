import QtQuick
import Zelvo

/// The page base of every kind of field.
Item {
    id: base

    required property CampoModulo campo
    /// What takes the focus when the form sends the user here.
    property Item controllo: base

    /// Enter leads to the next field in sight, which may belong to another form. The last one ends its own.
    function prosegui() {
        let pagina = parent
        while (pagina && !(pagina instanceof Scorrimento))
            pagina = pagina.parent
        for (let altro = controllo.nextItemInFocusChain(); altro !== controllo && pagina?.contiene(altro);
             altro = altro.nextItemInFocusChain()) {
            let suo = altro
            while (suo && !(suo instanceof BaseCampo))
                suo = suo.parent
            if ((altro instanceof TextInput || altro instanceof TextEdit) && suo?.campo.isModificabile) {
                altro.forceActiveFocus(Qt.TabFocusReason)
                return
            }
        }
        campo.prosegui()
    }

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
