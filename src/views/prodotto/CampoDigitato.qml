import QtQuick
import Zelvo

/// A field whose value the screen keeps: it shows one text, and is edited from another.
CampoTesto {
    property string mostrato
    property string daModificare: mostrato
    readonly property string atteso: activeFocus && !readOnly ? daModificare : mostrato

    /// Each text that the user types.
    signal digitato(string testo)
    /// He has finished; the field then shows what the screen made of it.
    signal finito

    /// Begins anew with what was typed elsewhere.
    function comincia(lettera: string) {
        forceActiveFocus(Qt.TabFocusReason)
        text = lettera
        cursorPosition = 1 // the same text would stay selected
        digitato(lettera)
    }
    function allinea() {
        text = atteso
        if (activeFocus && !readOnly)
            selectAll()
    }

    isDaSovrascrivere: !readOnly
    stile: readOnly ? ZelvoTheme.CAMPO_LETTURA : ZelvoTheme.CAMPO_MODULO
    onAttesoChanged: if (text !== atteso) allinea() // what the screen took from a hand that is still typing stays as it is
    onActiveFocusChanged: allinea()
    onTextEdited: digitato(text)
    onEditingFinished: {
        finito()
        allinea()
    }
    onAccepted: Qt.inputMethod.hide()
}
