import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property GrazieView vista

    titolo: qsTrId("GRAZIE_TITLE")

    PaginaModulo {
        Icona {
            anchors.horizontalCenter: parent.horizontalCenter
            nome: "confermagrande.png"
            lato: 96
            colore: ZelvoTheme.firstColor
        }
        Paragrafo {
            stile: ZelvoTheme.TEXT_HEADER_2
            text: qsTrId("GRAZIE_TESTO")
            horizontalAlignment: Text.AlignHCenter
        }
        Paragrafo {
            text: qsTrId("GRAZIE_RICONTATTO")
            horizontalAlignment: Text.AlignHCenter
        }
        Bottone {
            width: parent.width
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("GRAZIE_MAGGIORI_INFORMAZIONI")
            onClicked: pagina.vista.apriInformazioni()
        }
    }
}
