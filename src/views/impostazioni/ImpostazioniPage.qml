import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ImpostazioniView vista

    titolo: qsTrId("IMPOSTAZIONI_TITLE")

    GrigliaRiquadri {
        anchors.fill: parent
        riquadri: pagina.vista.riquadri
        stile: pagina.vista.stileRiquadri
        aria: 1
        onScelto: nome => pagina.vista.apri(nome)
    }
}
