import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaSelezionaView vista

    titolo: qsTrId("GEO_TITOLO_VIEW")

    Scorrimento {
        anchors.fill: parent
        margine: 16
        larghezzaMassima: 480
        altura: 0.33

        Carta {
            margine: 24
            spacing: 16

            IntestazioneMappa {
                objectName: "labelCerca"
                icona: "mappa.png"
                titolo: pagina.vista.testoCerca
            }
            Bottone {
                objectName: "btnCerca"
                width: parent.width
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                text: qsTrId("MAPPA_CERCA")
                onClicked: pagina.vista.cerca()
            }
        }
        Carta {
            margine: 24
            spacing: 16

            IntestazioneMappa {
                objectName: "labelPosiziona"
                icona: "map2.png"
                titolo: pagina.vista.testoPosiziona
                testo: pagina.vista.isIgnorati ? qsTrId("MAPPA_TESTO_RIPRISTINA") : ""
            }
            Bottone {
                objectName: "btnPosiziona"
                width: parent.width
                enabled: pagina.vista.isPosizionabile
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                text: qsTrId("MAPPA_POSIZIONA")
                onClicked: pagina.vista.posiziona()
            }
        }
    }
}
