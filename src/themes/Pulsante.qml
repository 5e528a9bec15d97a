import QtQuick
import QtQuick.Templates as T

/// What every button does, without a look: Enter presses it, and it has a name.
T.Button {
    /// What a screen reader calls it when it shows no text.
    property string descrizione
    /// The keyboard has led here: the ring comes back when a popup or another screen gives the focus back.
    property bool isDaTasti: false

    function premi(evento) {
        if (evento.isAutoRepeat)
            return
        if (checkable) {
            toggle()
            toggled()
        }
        clicked()
    }

    // What a button does counts with the word that is still being composed.
    onPressed: Qt.inputMethod.commit()
    onActiveFocusChanged: if (activeFocus) {
        if (isDaTasti && focusReason !== Qt.MouseFocusReason)
            focusReason = Qt.TabFocusReason
        isDaTasti = visualFocus
    }
    Accessible.name: text || descrizione
    Keys.onReturnPressed: evento => premi(evento)
    Keys.onEnterPressed: evento => premi(evento)
}
