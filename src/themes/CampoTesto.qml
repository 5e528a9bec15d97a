import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A field for one line of text.
T.TextField {
    id: campo

    property int stile: ZelvoTheme.PREDEFINITO
    property bool inErrore: false
    /// A picker is filling the field.
    property bool attivo: false
    /// Who comes to the field types over what it has: a 20 beside the 0 that stood there would be 200.
    property bool isDaSovrascrivere: false
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.CampoTesto, stile)
    readonly property color tinta: !enabled ? aspetto.spento : inErrore ? aspetto.errore
                                 : activeFocus || attivo ? aspetto.fuoco : aspetto.riposo

    implicitWidth: 200
    implicitHeight: aspetto.altezza || 48
    padding: aspetto.margine
    leftPadding: aspetto.margineLati
    rightPadding: aspetto.margineLati
    color: !enabled ? ZelvoTheme.disabledColor
         : ZelvoTheme.contrasto && Window.window ? ZelvoTheme.leggibile(aspetto.testo, campo) : aspetto.testo
    placeholderTextColor: ZelvoTheme.textColor
    selectionColor: ZelvoTheme.firstColor
    selectedTextColor: ZelvoTheme.textOnFirstColor
    selectByMouse: true
    font.pixelSize: aspetto.carattere
    horizontalAlignment: aspetto.allineamento
    verticalAlignment: TextInput.AlignVCenter
    Accessible.name: placeholderText
    // Held down it counts once: the next field, or the popup that it has opened, would take it for an answer.
    Keys.onReturnPressed: evento => evento.accepted = evento.isAutoRepeat
    Keys.onEnterPressed: evento => evento.accepted = evento.isAutoRepeat

    // A cell that was copied from a spreadsheet ends with a line break.
    onTextEdited: {
        for (let trovato; (trovato = /[\r\n\u2028\u2029]+/.exec(text)); ) {
            const inizio = trovato.index
            remove(inizio, inizio + trovato[0].length)
            if (inizio > 0 && inizio < length)
                insert(inizio, " ")
        }
    }
    // A long text shows its beginning, except to who is writing it: he goes on at its end, or where he touched it.
    onTextChanged: if (!activeFocus || readOnly) cursorPosition = 0
    onReadOnlyChanged: if (!activeFocus || readOnly) cursorPosition = 0 // Qt has moved it to the end
    onActiveFocusChanged: {
        if (!activeFocus || focusReason !== Qt.MouseFocusReason)
            cursorPosition = activeFocus && !readOnly ? length : 0
        if (activeFocus && isDaSovrascrivere)
            selectAll()
    }

    background: Pelle {
        figura: campo.aspetto.figura
        tinta: campo.tinta
        opacity: campo.aspetto.opacita
    }

    // Each touch marks the whole number, for what is typed next: a 15 within a 12 that stood there would be 1152. Half a
    // password goes on.
    Loader {
        anchors.fill: parent
        active: campo.isDaSovrascrivere
        visible: !campo.activeFocus || campo.echoMode === TextInput.Normal
        sourceComponent: Scudo {
            onPressed: campo.pressed(null)
            onClicked: {
                campo.forceActiveFocus(Qt.MouseFocusReason)
                campo.selectAll()
                Qt.inputMethod.show() // an Enter has hidden it, and left the focus here
            }

            HoverHandler { cursorShape: Qt.IBeamCursor }
        }
    }
    Etichetta {
        anchors { fill: parent; leftMargin: campo.leftPadding; rightMargin: campo.rightPadding }
        visible: !campo.length && !campo.preeditText
        text: campo.placeholderText
        colore: campo.placeholderTextColor
        opacity: 0.8
        Accessible.ignored: true
    }
}
