import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property InfoView vista

    titolo: qsTrId("INFORMAZIONI")

    PaginaModulo {
        Rectangle {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 88
            height: 88
            radius: 22
            color: ZelvoTheme.firstColor

            Icona {
                anchors.centerIn: parent
                nome: "logocatalogo.png"
                lato: 56
                colore: ZelvoTheme.textOnFirstColor
            }
        }
        Column {
            width: parent.width
            spacing: 8
            visible: pagina.vista.isContattiVisibili

            Paragrafo {
                text: qsTrId("INFO_ABOUT1")
                stile: ZelvoTheme.TESTO_TITOLO
                horizontalAlignment: Text.AlignHCenter
            }
            Paragrafo {
                text: qsTrId("INFO_ABOUT2")
                horizontalAlignment: Text.AlignHCenter
            }
        }
        Paragrafo {
            text: qsTrId("INFO_TESTO_LUNGO")
            horizontalAlignment: Text.AlignHCenter
        }
        Column {
            width: parent.width
            spacing: 12
            visible: pagina.vista.isContattiVisibili

            Bottone {
                objectName: "email"
                width: parent.width
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                icona: "mail2.png"
                text: pagina.vista.email
                onClicked: pagina.vista.scrivi()
            }
            Bottone {
                objectName: "sito"
                width: parent.width
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                icona: "web2.png"
                text: pagina.vista.sito
                onClicked: pagina.vista.apriSito()
            }
        }
    }
}
