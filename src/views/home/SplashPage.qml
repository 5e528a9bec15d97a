import QtQuick
import Zelvo

/// The splash screen: its pictures come up one after the other, and it is done when the first screen stands behind it.
Rectangle {
    id: pagina

    signal ferma ///< nothing moves any more
    signal finita

    property bool isAvviata: false

    function avvia() {
        avvio.start()
    }

    component Figura: Image {
        required property int numero
        required property real partenza
        required property real arrivo
        /// 0 to 1: it fades in while it moves.
        property real avanzamento: 0

        x: Math.floor((pagina.width - width) / 2)
        y: Math.floor(pagina.height * (partenza + (arrivo - partenza) * avanzamento))
        opacity: avanzamento
        sourceSize { width: width; height: height }
        fillMode: Image.PreserveAspectFit
        asynchronous: true
        source: avvio.figure[numero] ?? ""
    }

    /// The pictures follow the window's width, as far as its height has room for them.
    readonly property real larghezza: Math.min(width, height * 0.75)

    readonly property color fondo: color

    Component.onCompleted: {
        color = ZelvoTheme.backgroundColor // not bound: the account's colours are for what comes after
        avvio.carica()
    }

    SplashScreen {
        id: avvio
        onPronta: comparsa.start()
        onAvviata: pagina.isAvviata = true
    }
    Figura {
        id: titolo
        numero: SplashScreen.Titolo
        partenza: 0.45
        arrivo: 0.55
        width: pagina.larghezza * 0.5
        height: width * 0.2
    }
    Figura {
        id: logo
        numero: SplashScreen.Logo
        partenza: 0.23
        arrivo: 0.26
        width: pagina.larghezza * 0.35
        height: width
    }
    Figura {
        id: velmora
        numero: SplashScreen.Velmora
        partenza: 0.9
        arrivo: 0.85
        width: pagina.larghezza * 0.4
        height: width * 0.25
    }
    Loader {
        anchors { top: titolo.bottom; bottom: velmora.top; left: parent.left; right: parent.right; margins: 24 }
        active: avvio.errore
        sourceComponent: Etichetta {
            objectName: "errore"
            text: avvio.errore
            stile: ZelvoTheme.TESTO_ERRORE
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
    }
    SequentialAnimation {
        id: comparsa
        NumberAnimation { target: titolo; property: "avanzamento"; to: 1; duration: 500; easing.type: Easing.OutCubic }
        NumberAnimation { target: logo; property: "avanzamento"; to: 1; duration: 500; easing.type: Easing.OutCubic }
        NumberAnimation { target: velmora; property: "avanzamento"; to: 1; duration: 500; easing.type: Easing.OutCubic }
        ScriptAction { script: pagina.ferma() }
        PauseAnimation { duration: 1000 }
        ScriptAction { script: if (pagina.isAvviata) pagina.finita() }
    }
}
