import QtQuick
import Zelvo

/// The two fields of a login. Enter leads from the name to the password, and from there on.
Column {
    id: campi

    required property ModuloLogin modulo
    signal inviato

    /// Typing begins in the name. Called before the fields are shown: who is already typing keeps his field.
    function inizia() { nome.campo.focus = true }

    enabled: modulo.isAttivo
    spacing: 16

    LabeledTextInput {
        id: nome
        objectName: "nome"
        width: parent.width
        etichetta: qsTrId("LOGIN_NOME_UTENTE")
        placeholderText: qsTrId("LOGIN_FORMA_NOME")
        text: campi.modulo.nome
        onTextChanged: campi.modulo.nome = text
        onAccepted: password.campo.forceActiveFocus()
        campo.inputMethodHints: Qt.ImhNoAutoUppercase | Qt.ImhNoPredictiveText
    }
    LabeledTextInput {
        id: password
        objectName: "password"
        width: parent.width
        etichetta: qsTrId("LOGIN_PASSWORD")
        echoMode: TextInput.Password
        isDaSovrascrivere: true // a refused one is typed anew, and nobody sees what stands there
        text: campi.modulo.password
        onTextChanged: campi.modulo.password = text
        onAccepted: campi.inviato()
        campo.inputMethodHints: Qt.ImhSensitiveData | Qt.ImhNoAutoUppercase | Qt.ImhNoPredictiveText
    }
}
