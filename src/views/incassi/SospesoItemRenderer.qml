import QtQuick
import Zelvo

/// An open item: its mark, reference and due date, with its amounts beside them or, on a phone, below.
RigaLista {
    id: riga

    required property string scadenza
    required property string riferimento
    required property string dare
    required property string avere
    required property string saldo
    required property bool isScaduto
    required property bool isSceglibile
    required property bool isScelto
    /// The list has a column for ticks.
    property bool conSpunta: false
    property bool isLarga: false
    property int larghezzaImporti

    height: implicitHeight
    padding: 12
    stile: ZelvoTheme.RIGA_ELENCO
    highlighted: isScelto
    text: riferimento
    Accessible.role: isSceglibile ? Accessible.CheckBox : Accessible.ListItem
    Accessible.checked: isScelto
    Accessible.description: (isScaduto ? qsTrId("ESTRATTICONTO_SCADUTO") + " " : "") + scadenza + " " + saldo

    contentItem: Item {
        implicitHeight: riga.isLarga ? Math.max(testi.height, importi.height) : importi.y + importi.height

        Loader {
            x: -6
            y: Math.floor((testi.height - height) / 2)
            active: riga.isSceglibile
            sourceComponent: Casella {
                width: 40
                focusPolicy: Qt.NoFocus
                checked: riga.isScelto
                nextCheckState: () => checkState // the model has the tick
                Accessible.name: riga.riferimento
                onClicked: riga.clicked()
            }
        }
        Column {
            id: testi
            x: riga.conSpunta ? 40 : 0
            width: (riga.isLarga ? importi.x - 12 : parent.width) - x
            spacing: 3

            Etichetta {
                width: testi.width
                stile: ZelvoTheme.TESTO_FORTE
                text: riga.riferimento
                wrapMode: Text.Wrap
                maximumLineCount: 3
                lineHeight: 1
                Accessible.ignored: true
            }
            Row {
                spacing: 6

                Icona {
                    anchors.verticalCenter: parent.verticalCenter
                    nome: riga.isScaduto ? "red.png" : "green.png"
                    lato: 14
                }
                Etichetta {
                    width: testi.width - 20
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    text: riga.scadenza
                    Accessible.ignored: true
                }
            }
        }
        ImportiConto {
            id: importi
            anchors.right: parent.right
            y: riga.isLarga ? 0 : testi.height + 8
            width: riga.larghezzaImporti
            dare: riga.dare
            avere: riga.avere
            saldo: riga.saldo
            coloreSaldo: riga.isScaduto ? ZelvoTheme.errorTextColor : ZelvoTheme.strongTextColor
        }
    }
}
