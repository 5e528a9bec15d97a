import QtQuick
import Zelvo

/// The window as the application starts. In the second for which the splash screen stands still, the services start and
/// the first screen is made behind it, so that it comes up at once.
Finestra {
    id: finestra

    isPalco: false
    width: Math.min(Screen.width, 1280)
    height: Math.min(Screen.height, 800)

    Loader {
        id: sipario
        anchors.fill: parent
        sourceComponent: SplashPage {
            id: splash
            onFerma: {
                StackScreenNavigatorCatalogo.coperto = true
                finestra.isPalco = true
                splash.avvia()
            }
            onFinita: {
                StackScreenNavigatorCatalogo.coperto = false
                sipario.active = false
            }
        }
    }
}
