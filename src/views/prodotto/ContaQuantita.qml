import QtQuick
import Zelvo

/// A quantity that can be typed, between its minus and its plus.
Row {
    id: conta

    /// The field's name; the buttons add "Meno" and "Piu" to it.
    property string nome
    /// What a screen reader says that it counts.
    property string descrizione
    property alias campo: campo
    property bool isPremibile: true
    property bool conPulsanti: true
    /// Hears the field's keys before it does.
    property Item ascoltatore: null

    signal premuto(int verso)

    component Passo: BottoneQuantita {
        required property string nome
        required property string oggetto

        objectName: nome + (isPiu ? "Piu" : "Meno")
        activeFocusOnTab: false // Tab goes from quantity to quantity, and the arrow keys count
        Accessible.name: descrizione + ": " + oggetto
    }

    spacing: 4
    // Who types after a touch on plus or minus means this number: his Enter would press that once more.
    Keys.onPressed: evento => {
        evento.accepted = !ascoltatore && !campo.activeFocus && /^[0-9]$/.test(evento.text)
        if (evento.accepted)
            campo.comincia(evento.text)
    }

    Passo {
        isPiu: false
        nome: conta.nome
        oggetto: conta.descrizione
        enabled: conta.isPremibile
        opacity: !conta.conPulsanti ? 0 : enabled ? 1 : 0.45
        Accessible.ignored: !conta.conPulsanti
        onClicked: conta.premuto(-1)
    }
    CampoDigitato {
        id: campo
        objectName: conta.nome
        width: 70
        height: 44
        leftPadding: 4
        rightPadding: 4
        horizontalAlignment: Text.AlignHCenter
        inputMethodHints: Qt.ImhFormattedNumbersOnly
        Accessible.name: conta.descrizione
        Keys.forwardTo: conta.ascoltatore ? [conta.ascoltatore] : []
        Keys.onUpPressed: if (conta.isPremibile) conta.premuto(1)
        Keys.onDownPressed: if (conta.isPremibile) conta.premuto(-1)
    }
    Passo {
        nome: conta.nome
        oggetto: conta.descrizione
        enabled: conta.isPremibile
        opacity: !conta.conPulsanti ? 0 : enabled ? 1 : 0.45
        Accessible.ignored: !conta.conPulsanti
        onClicked: conta.premuto(1)
    }
}
