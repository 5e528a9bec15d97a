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
        required property var di // a ContaQuantita, which qmllint can't name here

        objectName: di.nome + (isPiu ? "Piu" : "Meno")
        enabled: di.isPremibile
        opacity: !di.conPulsanti ? 0 : enabled ? 1 : 0.45
        activeFocusOnTab: false // Tab goes from quantity to quantity, and the arrow keys count
        Accessible.name: descrizione + ": " + di.descrizione
        Accessible.ignored: !di.conPulsanti
        onClicked: di.premuto(isPiu ? 1 : -1)
    }

    spacing: 4
    // Who types after a touch on plus or minus means this number: his Enter would press that once more.
    Keys.onPressed: evento => {
        evento.accepted = !ascoltatore && !campo.activeFocus && /^[0-9]$/.test(evento.text)
        if (evento.accepted)
            campo.comincia(evento.text)
    }

    Passo {
        di: conta
        isPiu: false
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
        di: conta
    }
}
