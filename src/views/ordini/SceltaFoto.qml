import QtQuick
import QtQuick.Dialogs
import Zelvo

/// The system's dialog for the file of a visit. A page of its own, since its module is slow to load.
FileDialog {
    id: scelta

    required property PopupFoto popup

    objectName: "sceltaFoto"
    title: popup.titoloScelta
    nameFilters: [popup.filtroScelta]
    // Where the system has no dialog this one lies in our window, and gets the keys as a callout does.
    onVisibleChanged: GestorePopup.fumetto = visible ? scelta : null
    onAccepted: popup.scegliFile(selectedFile)
    Component.onCompleted: Qt.callLater(scelta.open) // once it knows its window
}
