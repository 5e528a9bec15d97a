import QtQuick
import Zelvo

/// The orders of the customer list to choose from, and whether the search follows them.
FumettoColonna {
    id: fumetto

    required property ClientiView vista

    Repeater {
        model: fumetto.vista.ordinamenti

        Scelta {
            required property string modelData
            required property int index

            objectName: "ordinamento" + index
            width: Math.max(implicitWidth, parent.width)
            text: modelData
            checked: index === fumetto.vista.ordinamento
            onToggled: fumetto.vista.ordinamento = index
        }
    }
    Line { width: parent.width }
    Casella {
        objectName: "cercaComeOrdinamento"
        spacing: 20 // its caption in line with the others
        text: qsTrId("CLIENTI_CERCA_COME_ORDINAMENTO")
        checked: fumetto.vista.cercaComeOrdinamento
        onToggled: fumetto.vista.cercaComeOrdinamento = checked
    }
}
