import QtQuick
import Zelvo

/// Shows a VistaWeb: a new browser for each of its requests, and none before the first.
Item {
    id: riquadro

    required property var web

    Repeater {
        model: riquadro.web.richiesta ? [riquadro.web.richiesta] : []

        Loader {
            id: pannello

            required property int modelData
            readonly property var browser: item

            width: riquadro.width
            height: riquadro.height
            visible: riquadro.web.isVisibile
            source: "PannelloWeb.qml"
            onLoaded: item.url = riquadro.web.indirizzo
            onStatusChanged: if (status === Loader.Error) riquadro.web.riferisciErrore(modelData, "WebView")

            Connections {
                target: pannello.item
                function onCompletato() { riquadro.web.riferisciCaricata(pannello.modelData) }
                function onErrore(testo) { riquadro.web.riferisciErrore(pannello.modelData, testo) }
                function onTitleChanged() { riquadro.web.riferisciTitolo(pannello.modelData, pannello.browser.title) }
                function onUrlChanged() { riquadro.web.riferisciLuogo(pannello.modelData, pannello.browser.url) }
            }
            Connections {
                target: riquadro.web
                enabled: pannello.item !== null && pannello.modelData === riquadro.web.richiesta
                function onDaEseguire(script) { pannello.browser.runJavaScript(script) }
                function onDaFermare() { pannello.browser.stop() }
            }
        }
    }
    Attesa {
        anchors.centerIn: parent
        running: riquadro.web.isInCorso && riquadro.web.isVisibile
    }
}
