import QtQuick
import Zelvo

/// The window as the application starts: the splash screen covers it until the first screen is there.
Finestra {
    Loader {
        id: avvio
        anchors.fill: parent
        sourceComponent: SplashPage { onFinita: avvio.active = false }
    }
}
