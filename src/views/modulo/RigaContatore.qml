import QtQuick
import Zelvo

/// A caption, and its number between a minus and a plus.
BaseCampo {
    id: riga

    component Passo: Bottone {
        implicitWidth: 44
        implicitHeight: 44
        stile: ZelvoTheme.BOTTONE_SECONDARIO
        horizontalPadding: 0
        latoIcona: 20
        autoRepeat: true
        activeFocusOnTab: false // Tab leads to the number, and from there to the next field
    }

    /// Beside the number the caption's words would break.
    readonly property bool isSopra: width < 280

    implicitHeight: isSopra ? titolo.height + 4 + comandi.height : Math.max(comandi.height, titolo.height)
    controllo: numero

    Etichetta {
        id: titolo
        anchors { verticalCenter: parent.verticalCenter; verticalCenterOffset: riga.isSopra ? -comandi.height / 2 - 2 : 0 }
        width: riga.isSopra ? riga.width : comandi.x - 12
        stile: ZelvoTheme.TESTO_FORTE
        text: riga.campo.etichetta
        wrapMode: Text.Wrap
        Accessible.ignored: true
    }
    Row {
        id: comandi
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        anchors.verticalCenterOffset: riga.isSopra ? Math.round(titolo.height / 2) + 2 : 0
        enabled: riga.campo.isModificabile
        spacing: 4

        Passo {
            objectName: riga.campo.nome + "Meno"
            icona: "minus.png"
            onClicked: riga.campo.conta(-1)
        }
        CampoTesto {
            id: numero
            objectName: riga.campo.nome
            width: 72
            leftPadding: 4
            rightPadding: 4
            stile: ZelvoTheme.CAMPO_MODULO
            isDaSovrascrivere: true
            inErrore: riga.campo.isErrato
            horizontalAlignment: Text.AlignHCenter
            inputMethodHints: riga.campo.tastiera
            text: riga.campo.testo
            Accessible.name: riga.campo.etichetta
            onTextEdited: riga.campo.testo = text
            onEditingFinished: riga.campo.conferma()
            onAccepted: riga.prosegui()
        }
        Passo {
            objectName: riga.campo.nome + "Piu"
            icona: "plus.png"
            onClicked: riga.campo.conta(1)
        }
    }
}
