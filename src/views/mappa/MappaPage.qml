import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaView vista

    titolo: vista.titolo

    RiquadroWeb {
        objectName: "mappa"
        anchors.fill: parent
        web: pagina.vista.web
    }
    GroupListaVuota {
        objectName: "labelErrore"
        visible: pagina.vista.isErrore
        immagine: "mappa.png"
        testoNiente: qsTrId("MAPPA_NON_SUPPORTATA")
    }
}
