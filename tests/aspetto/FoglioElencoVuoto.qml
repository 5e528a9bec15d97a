import QtQuick
import Zelvo

Schermata {
    required property QtObject vista

    titolo: "GroupListaVuota"

    LabeledTextInput {
        objectName: "origine"
        x: 24
        y: 24
        width: 240
        etichetta: "Data"
        text: "03/05/2024"
        conScelta: true
    }
    GroupListaVuota {
        anchors.topMargin: 100
        immagine: "nienteclienti.png"
        testoNiente: qsTrId("CLIENTI_VUOTI")
        icona: "plusgrigio.png"
        labelOperazioni: qsTrId("CLIENTI_PREMI_PIU")
    }
}
