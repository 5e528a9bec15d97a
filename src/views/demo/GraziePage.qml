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
        Etichetta {
            width: parent.width
            stile: ZelvoTheme.TEXT_HEADER_2
            text: qsTrId("GRAZIE_TESTO")
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
        Etichetta {
            width: parent.width
            text: qsTrId("GRAZIE_RICONTATTO")
            wrapMode: Text.Wrap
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
