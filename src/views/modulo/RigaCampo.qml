import QtQuick
import Zelvo

/// A field of a form, with its button where it has one.
Item {
    id: riga

    required property CampoModulo campo
    readonly property bool isScelta: campo.isScelta && campo.isModificabile

    /// Enter was pressed: the user goes on to the next field.
    signal finito

    /// Nobody is kept at a field that he can't change.
    function attiva() {
        if (campo.isModificabile)
            testo.campo.forceActiveFocus(Qt.TabFocusReason)
        else
            finito()
    }

    implicitHeight: testo.implicitHeight
    enabled: campo.isAttivo

    LabeledTextInput {
        id: testo
        objectName: riga.campo.nome
        width: parent.width - (azione.visible ? azione.width : 0)
        etichetta: riga.campo.etichetta
        carattereEtichetta: ZelvoTheme.fontSize2
        text: riga.campo.testo
        stile: riga.campo.isModificabile ? ZelvoTheme.PREDEFINITO : ZelvoTheme.GREY_TEXT_INPUT
        conScelta: riga.isScelta
        campo.font.pixelSize: ZelvoTheme.fontSize3
        campo.readOnly: riga.isScelta || !riga.campo.isModificabile
        campo.maximumLength: riga.campo.lunghezza
        campo.inputMethodHints: riga.campo.tastiera
        campo.rightPadding: freccia.visible ? freccia.width : campo.leftPadding
        onTextEdited: riga.campo.testo = text
        onTapped: riga.campo.scegli(testo)
        onAccepted: if (riga.isScelta) riga.campo.scegli(testo); else riga.finito()

        Icona {
            id: freccia
            anchors { right: parent.right; bottom: parent.bottom; bottomMargin: 6 }
            visible: riga.isScelta
            nome: "dropdown.png"
            lato: 24
            colore: ZelvoTheme.textColor
        }
    }
    Bottone {
        id: azione
        objectName: riga.campo.nome + "Azione"
        anchors { right: parent.right; bottom: parent.bottom }
        width: 48
        visible: icona
        icona: riga.campo.icona
        latoIcona: 24
        colore: ZelvoTheme.firstColor
        onClicked: riga.campo.agisci()
    }
}
