import QtQuick
import Zelvo

/// A field of one line that is typed, picked, or both, with its button where it has one.
BaseCampo {
    id: riga

    readonly property bool isScelta: campo.isScelta && campo.isModificabile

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
        isDaSovrascrivere: riga.campo.tastiera & (Qt.ImhFormattedNumbersOnly | Qt.ImhPreferNumbers)
        onTextEdited: riga.campo.testo = text
        onTapped: riga.campo.scegli(testo)
        onAccepted: riga.prosegui()
        Keys.onDownPressed: riga.campo.scegli(testo)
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
                id: azione
                objectName: riga.campo.nome + "Azione"
                implicitWidth: 44
                implicitHeight: 44
                focusPolicy: Qt.NoFocus // Tab leads to the next field, and Ctrl+Enter presses the button
                enabled: riga.campo.isAzionabile
                icona: riga.campo.icona
                latoIcona: 22
                colore: ZelvoTheme.firstColor
                Accessible.name: (descrizione ? descrizione + ": " : "") + riga.campo.etichetta
                onClicked: riga.campo.agisci()

                Shortcut {
                    id: scorciatoia
                    enabled: testo.campo.activeFocus && azione.enabled
                    sequence: "Ctrl+Return"
                    sequences: ["Ctrl+Enter"]
                    autoRepeat: false
                    onActivated: riga.campo.agisci()
                }
                Binding {
                    target: testo.campo.Accessible
                    property: "description"
                    value: scorciatoia.nativeText + ": " + azione.Accessible.name
                }
            }
        }
    }
}
