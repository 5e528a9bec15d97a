import QtQuick
import Zelvo

/// The button that leads back, at the left of a screen's header.
Bottone {
    objectName: "indietro"
    implicitWidth: 48
    implicitHeight: 48
    icona: "back.png"
    focusPolicy: Qt.TabFocus // the screen itself takes what is being typed, and stays when it is refused
    onClicked: StackScreenNavigatorCatalogo.goBack()
}
