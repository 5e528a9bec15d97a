import QtQuick
import QtQuick.Controls.Basic
import QtQuick.Templates as T
import Zelvo

/// The stage: the pages of the navigator's screens, and over them popups and toasts.
Rectangle {
    id: palco

    color: StackScreenNavigatorCatalogo.coloreSfondo
    enabled: !StackScreenNavigatorCatalogo.coperto
    Component.onCompleted: GestorePopup.sorveglia(Window.window, pagine)
    // A note that is only read keeps every key from the shortcut below, and has no use for these.
    Keys.onEscapePressed: evento => { if (!evento.isAutoRepeat) StackScreenNavigatorCatalogo.indietro() }
    Keys.onBackPressed: evento => { if (!evento.isAutoRepeat) StackScreenNavigatorCatalogo.indietro() }

    StackView {
        id: pagine
        objectName: "pagine"
        focus: true
        anchors { fill: parent; topMargin: StackScreenNavigatorCatalogo.topPadding }
    }

    Connections {
        target: StackScreenNavigatorCatalogo
        function onAperta(vista, pagina, tolte) {
            const dati = { vista: vista }
            const nuova = tolte === 0 ? pagine.push(pagina, dati)
                        : tolte === 1 ? pagine.replace(pagina, dati) : pagine.replace(null, pagina, dati)
            StackScreenNavigatorCatalogo.affida(vista, nuova)
        }
        function onChiusa() {
            pagine.pop()
        }
    }
    StratoToast {
        parent: Overlay.overlay
        z: 1
    }

    Connections {
        target: GestorePopup
        function onAperto(popup, pagina) {
            const componente = Qt.createComponent(pagina)
            if (componente.status === Component.Error)
                return console.error(componente.errorString())
            const nuova = componente.createObject(palco, { popup: popup, gestito: popup }) as T.Popup
            GestorePopup.affida(popup, nuova.contentItem.parent)
            popup.chiuso.connect(nuova.close)
            popup.rimosso.connect(nuova.destroy)
            nuova.open()
        }
    }
    Shortcut {
        sequences: ["Back", "Escape"]
        enabled: palco.enabled
        context: Qt.ApplicationShortcut
        autoRepeat: false
        onActivated: StackScreenNavigatorCatalogo.indietro()
    }
}
