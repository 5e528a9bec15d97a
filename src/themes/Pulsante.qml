import QtQuick
import QtQuick.Templates as T

/// What every button does, without a look: Enter presses it, and it has a name.
T.Button {
    /// What a screen reader calls it when it shows no text.
    property string descrizione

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
    Accessible.name: text || descrizione
    Keys.onReturnPressed: evento => premi(evento)
    Keys.onEnterPressed: evento => premi(evento)
}
