import QtQuick
import Zelvo

/// The messages of a sending, one below the other.
Etichetta {
    required property var messaggi

    objectName: "messaggi"
    width: parent.width
    stile: messaggi.length ? ZelvoTheme.PREDEFINITO : ZelvoTheme.TESTO_DIDASCALIA
    text: messaggi.length ? messaggi.join("\n") : qsTrId("ELENCO_VUOTO")
    wrapMode: Text.Wrap
    lineHeight: 1.3
}
