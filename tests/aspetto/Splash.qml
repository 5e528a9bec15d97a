import QtQuick
import QtQuick.Controls.Basic
import Zelvo

Schermata {
    id: pagina

    property QtObject vista

    header: null

    // It goes at once when the next page comes, before it starts the application.
    Loader {
        anchors.fill: parent
        active: pagina.StackView.status !== StackView.Deactivating
        sourceComponent: SplashPage { }
    }
}
