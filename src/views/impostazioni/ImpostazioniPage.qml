import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ImpostazioniView vista

    titolo: qsTrId("IMPOSTAZIONI_TITLE")

    Binding {
        target: pagina.vista
        property: "area"
        value: Qt.size(area.width, area.height)
    }
    Scorrimento {
        id: area
        anchors.fill: parent
        margine: pagina.vista.spazio
        altura: 0.5
        conRiquadri: true

        Grid {
            anchors.horizontalCenter: parent.horizontalCenter
            columns: pagina.vista.colonne
            spacing: pagina.vista.spazio

            Repeater {
                model: pagina.vista.lato > 0 ? pagina.vista.riquadri : [] // no icon is drawn before its size is known

                RiquadroIcona {
                    required property var modelData

                    objectName: modelData.nome
                    stile: pagina.vista.stileRiquadri
                    lato: pagina.vista.lato
                    icona: modelData.icona
                    text: modelData.testo
                    enabled: modelData.isAttivo
                    onClicked: pagina.vista.apri(modelData.nome)
                }
            }
        }
    }
}
