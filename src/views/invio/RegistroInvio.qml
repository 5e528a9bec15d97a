import QtQuick
import Zelvo

/// The messages of a sending, one below the other.
Paragrafo {
    required property var messaggi

    objectName: "messaggi"
    stile: messaggi.length ? ZelvoTheme.PREDEFINITO : ZelvoTheme.TESTO_DIDASCALIA
    text: messaggi.length ? messaggi.join("\n") : qsTrId("ELENCO_VUOTO")
    lineHeight: 1.3
}
