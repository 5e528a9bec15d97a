import QtQuick
import Zelvo

/// A field of one line that is typed, picked, or both, with its button where it has one.
BaseCampo {
    id: riga

    readonly property bool isScelta: campo.isScelta && campo.isModificabile
    /// A number that the user has just come to is typed over: a 5 before the 0 that stood there would be 50.
    property bool isDaSovrascrivere: false

    implicitHeight: testo.implicitHeight
    controllo: testo.campo

    LabeledTextInput {
        id: testo
        objectName: riga.campo.nome
        width: riga.width
        etichetta: riga.campo.etichetta
        text: riga.campo.testo
        stile: riga.campo.isModificabile ? ZelvoTheme.CAMPO_MODULO : ZelvoTheme.CAMPO_LETTURA
        inErrore: riga.campo.isErrato
        conScelta: riga.isScelta
        isScrivibile: riga.campo.isScrivibile
        echoMode: riga.campo.tastiera & Qt.ImhHiddenText ? TextInput.Password : TextInput.Normal
        campo.maximumLength: riga.campo.lunghezza
        campo.inputMethodHints: riga.campo.tastiera
        campo.rightPadding: Math.max(12, tasti.width)
        campo.onEditingFinished: riga.campo.conferma()
        campo.onActiveFocusChanged: {
            riga.isDaSovrascrivere = campo.activeFocus && isScrivibile
                                     && riga.campo.tastiera & (Qt.ImhFormattedNumbersOnly | Qt.ImhPreferNumbers)
            if (riga.isDaSovrascrivere)
                campo.selectAll()
        }
        campo.onReleased: if (riga.isDaSovrascrivere) ditoAlzato.start()
        onTextEdited: {
            riga.isDaSovrascrivere = false
            riga.campo.testo = text
        }
        onTapped: riga.campo.scegli(testo)
        onAccepted: if (riga.isScelta && !isScrivibile) riga.campo.scegli(testo); else riga.campo.prosegui()
        Keys.onDownPressed: riga.campo.scegli(testo)
    }
    Timer {
        id: ditoAlzato // the finger that brought the focus sets the cursor as it lifts
        interval: 0
        onTriggered: {
            if (riga.isDaSovrascrivere)
                testo.campo.selectAll()
            riga.isDaSovrascrivere = false
        }
    }
    Row {
        id: tasti
        anchors { right: parent.right; bottom: parent.bottom }

        Loader {
            active: riga.isScelta
            visible: active
            sourceComponent: Bottone {
                objectName: riga.campo.nome + "Scelta"
                implicitWidth: 44
                implicitHeight: 44
                focusPolicy: Qt.NoFocus
                icona: "dropdown.png"
                onClicked: riga.campo.scegli(testo)
            }
        }
        Loader {
            active: riga.campo.icona !== ""
            visible: active
            sourceComponent: Bottone {
                objectName: riga.campo.nome + "Azione"
                implicitWidth: 44
                implicitHeight: 44
                icona: riga.campo.icona
                latoIcona: 22
                colore: ZelvoTheme.firstColor
                Accessible.name: (descrizione ? descrizione + ": " : "") + riga.campo.etichetta
                onClicked: riga.campo.agisci()
            }
        }
    }
}
