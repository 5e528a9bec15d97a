import QtQuick
import Zelvo

/// The window as the application starts: the splash screen covers it until the first screen is there.
Finestra {
    id: finestra

    /// The page of the home, and below one of its tiles that nobody sees: what they need is read while the splash screen
    /// stands still, and the home comes up at once.
    property Component home

    isPalco: false
    width: Math.min(Screen.width, 1280)
    height: Math.min(Screen.height, 800)

    Loader {
        id: avvio
        anchors.fill: parent
        sourceComponent: SplashPage {
            onFerma: {
                finestra.isPalco = true
                finestra.home = Qt.createComponent("CatalogoHomePage.qml", Component.Asynchronous)
                riquadro.setSource("RiquadroIcona.qml", {
                    stile: ZelvoTheme.ROUND_BIG_BUTTON, icona: "clienti.png", text: qsTrId("BOTTONI_CLIENTI")
                })
            }
            onFinita: {
                avvio.active = false
                riquadro.active = false
            }
        }
    }
    Loader {
        id: riquadro
        visible: false
    }
}
