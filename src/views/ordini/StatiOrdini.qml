import QtQuick
import Zelvo

/// The states that stored orders are in, to filter the list by.
Fumetto {
    id: fumetto

    required property OrdiniView vista

    padding: 8
    contentWidth: 260
    contentHeight: lista.count * 52

    FocusScope {
        anchors.fill: parent
        focus: true
        Keys.onDownPressed: lista.entra()

        Lista {
            id: lista
            anchors.fill: parent
            conBarraFissa: true
            model: fumetto.vista.stati
            delegate: RigaLista {
                id: riga

                required property var modelData
                required property int index

                objectName: "stato" + index
                implicitHeight: 52
                leftPadding: 48
                text: modelData.testo
                onClicked: {
                    fumetto.close()
                    fumetto.vista.setStato(index)
                }

                Icona {
                    x: 12
                    anchors.verticalCenter: parent.verticalCenter
                    nome: riga.modelData.icona
                }
            }
        }
    }
}
