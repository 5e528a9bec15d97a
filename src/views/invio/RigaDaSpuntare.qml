import QtQuick
import Zelvo

/// A row with a tick, which a touch anywhere on it sets or takes away.
RigaElenco {
    id: riga

    required property bool isScelto
    required property int index

    objectName: "riga" + index
    righeTitolo: 3
    Accessible.role: Accessible.CheckBox
    Accessible.checked: isScelto
    azioni: Casella {
        objectName: "spunta" + riga.index
        width: 40
        focusPolicy: Qt.NoFocus
        checked: riga.isScelto
        nextCheckState: () => checkState // the model has the tick
        Accessible.name: riga.titolo
        onClicked: riga.clicked()
    }
}
