import QtQuick
import Zelvo

/// A field whose value the screen keeps: it shows one text, and is edited from another.
CampoTesto {
    id: campo

    property string mostrato
    property string daModificare: mostrato
    readonly property string atteso: activeFocus && !readOnly ? daModificare : mostrato

    /// Each text that the user types.
    signal digitato(string testo)
    /// He has finished; the field then shows what the screen made of it.
    signal finito

    function allinea() {
        text = atteso
        if (activeFocus && !readOnly)
            selectAll()
    }

    stile: readOnly ? ZelvoTheme.CAMPO_LETTURA : ZelvoTheme.CAMPO_MODULO
    onAttesoChanged: allinea()
    // A press that brings the focus puts the cursor afterwards. What is typed takes the place of the number.
    onActiveFocusChanged: if (activeFocus) Qt.callLater(allinea)
    onTextEdited: digitato(text)
    onEditingFinished: {
        finito()
        allinea()
    }
    onAccepted: Qt.inputMethod.hide()
}
