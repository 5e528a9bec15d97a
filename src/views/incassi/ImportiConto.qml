import QtQuick
import Zelvo

/// Debit, credit and balance side by side, each below its caption: of one item, or of the whole statement.
Row {
    property alias dare: dare.valore
    property alias avere: avere.valore
    property alias saldo: saldo.valore
    property alias coloreSaldo: saldo.colore
    property alias stileSaldo: saldo.stile

    component Importo: Column {
        property alias didascalia: didascalia.text
        property alias valore: valore.text
        property alias stile: valore.stile
        property alias colore: valore.colore

        width: Math.floor(parent.width / 3)
        spacing: 2

        Etichetta {
            id: didascalia
            width: parent.width
            stile: ZelvoTheme.TESTO_DIDASCALIA
            horizontalAlignment: Text.AlignRight
        }
        Etichetta {
            id: valore
            width: parent.width
            height: 22
            leftPadding: 6 // no amount touches the one before it
            colore: ZelvoTheme.strongTextColor
            fontSizeMode: Text.HorizontalFit
            horizontalAlignment: Text.AlignRight
        }
    }

    Importo {
        id: dare
        didascalia: qsTrId("ESTRATTICONTO_DARE")
    }
    Importo {
        id: avere
        didascalia: qsTrId("ESTRATTICONTO_AVERE")
    }
    Importo {
        id: saldo
        didascalia: qsTrId("ESTRATTICONTO_SALDO")
        stile: ZelvoTheme.TESTO_FORTE
    }
}
