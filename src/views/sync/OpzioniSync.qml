import QtQuick
import Zelvo

/// The options of a download.
FumettoColonna {
    id: fumetto

    required property SyncView vista

    Casella {
        objectName: "sovrascrivi"
        enabled: fumetto.vista.isPronta
        text: qsTrId("SYNC_SOVRASCRIVI")
        checked: fumetto.vista.sovrascrivi
        onToggled: fumetto.vista.sovrascrivi = checked
    }
    Casella {
        objectName: "verbose"
        enabled: fumetto.vista.isPronta
        text: qsTrId("INVIO_VERBOSE")
        checked: fumetto.vista.verbose
        onToggled: fumetto.vista.verbose = checked
    }
    Line {
        width: parent.width
        visible: parti.count
    }
    Repeater {
        id: parti
        model: fumetto.vista.parti

        Casella {
            required property string modelData
            required property int index

            objectName: "parte" + index
            text: modelData
            checked: fumetto.vista.partiScelte[index]
            onToggled: fumetto.vista.scegliParte(index, checked)
        }
    }
}
