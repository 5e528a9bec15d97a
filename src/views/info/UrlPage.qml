import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property UrlView vista

    Loader {
        id: pannello
        anchors.fill: parent
        active: pagina.vista.isAperta
        source: "PannelloWeb.qml"
        onLoaded: {
            if (pagina.vista.isDaRipulire)
                item.deleteAllCookies()
            item.url = pagina.vista.indirizzo
        }
        onStatusChanged: if (status === Loader.Error) pagina.vista.errore("WebView")
    }
    Connections {
        target: pannello.item
        function onCompletato() { pagina.vista.completato() }
        function onErrore(testo) { pagina.vista.errore(testo) }
    }
    Attesa {
        anchors.centerIn: parent
        running: !pagina.vista.isCaricata
    }
}
